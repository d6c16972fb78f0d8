/*
 * Chooses between the bomb view and the notice about the required level. The check is repeated at
 * each OnShow, so a player who has reached the level gets the bomb view the next time the screen
 * is shown.
 */
#include "ui/windows/menu/collections/CollectionsScreen.h"

#include "config/Settings.h"
#include "core/Game.h"
#include "core/Utils.h"
#include "engine/ui/Text.h"
#include "profile/GameChecks.h"
#include "ui/windows/menu/collections/CollectionsMainView.h"

COMPONENT_FIELDS(CollectionsLowLevelView, FIELD(_tabTitle));
COMPONENT_FIELDS(CollectionsScreen, FIELD(MainView), FIELD(_lowLevelView));

void CollectionsLowLevelView::Init() {
    _tabTitle->Set(
        Utils::Localize("collections_title", std::to_string(Game::Settings->LEVEL_NEED_COLLECTIONS)));
}

void CollectionsScreen::OnShow() {
    MenuScreen::OnShow();
    const bool isOpen = Game::Checks->IsCollectionsAvailable();
    MainView->Owner()->SetActive(isOpen);
    _lowLevelView->Owner()->SetActive(!isOpen);
    if (isOpen)
        MainView->OnShow();
    else
        _lowLevelView->Init();
}

IItemDropAnimated* CollectionsScreen::DropTargetFor(const Item& item) {
    // Null until MainView has created its tabs, even for a piece that belongs to a collection.
    return MainView->TabOf(item);
}
