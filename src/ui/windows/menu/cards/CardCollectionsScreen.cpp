/*
 * Switches the tab between the album list and the notice about the needed level, and tells flying
 * items where to land. Both views are initialised once in `OnCreated`, whatever the level, so
 * `CheckLevel` only has to toggle them on each show. The list learns of hiding and finished swipes
 * through this class.
 */
#include "ui/windows/menu/cards/CardCollectionsScreen.h"

#include "config/Settings.h"
#include "config/collections/StaticCardCollectionItem.h"
#include "core/Game.h"
#include "core/Utils.h"
#include "engine/ui/Text.h"
#include "profile/GameChecks.h"
#include "ui/framework/controls/buttons/BasicButton.h"
#include "ui/windows/menu/cards/CardCollectionsMainView.h"

COMPONENT_FIELDS(CardCollectionsLowLevelView, FIELD(_lockText));
COMPONENT_FIELDS(CardCollectionsScreen, FIELD(MainView), FIELD(_lowLevelView));

void CardCollectionsLowLevelView::Init() {
    _lockText->Set(Utils::Localize("card_collections_lock_text",
                                   std::to_string(Game::Settings->LEVEL_NEED_CARD_COLLECTIONS)));
}

void CardCollectionsScreen::OnCreated() {
    MainView->Init();
    _lowLevelView->Init();
}

void CardCollectionsScreen::CheckLevel() {
    const bool isOpen = Game::Checks->IsCardCollectionsAvailable();
    MainView->Owner()->SetActive(isOpen);
    _lowLevelView->Owner()->SetActive(!isOpen);
}

void CardCollectionsScreen::OnShow() {
    MenuScreen::OnShow();
    CheckLevel();
}

void CardCollectionsScreen::OnHide() {
    MenuScreen::OnHide();
    MainView->OnHide();
}

void CardCollectionsScreen::OnSwipeToComplete() {
    // Below the level the list isn't told of the swipe, so it plays no unlocks, exchanges or
    // tutorial.
    if (MainView->Owner()->Active()) MainView->OnSwipeToComplete();
}

IItemDropAnimated* CardCollectionsScreen::DropTargetFor(const Item& item) {
    // Null means that this tab has no target for the item. A card whose album has no row gives
    // null as well.
    if (!MainView->Owner()->Active()) return nullptr;
    if (const auto* card = dynamic_cast<const StaticCardCollectionItem*>(&item))
        return MainView->RowOf(card->Collection());
    if (item.ModelId == Item::WILD_CARD) return MainView->GoldenCardButton;
    return item.ModelId == Item::TOKEN ? MainView->TokenAnimation.Get() : nullptr;
}
