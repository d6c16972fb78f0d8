/*
 * Fills the common rules window with the texts about albums. It then runs either as a lesson or as
 * a plain window that the ok button closes.
 */
#include "ui/windows/menu/cards/CardCollectionInfoWindow.h"

#include "core/Game.h"
#include "ui/framework/controls/buttons/SetUpButton.h"
#include "ui/framework/windows/WindowsController.h"

COMPONENT_FIELDS(CardCollectionInfoWindow);

CardCollectionInfoWindow* CardCollectionInfoWindow::Of(bool withAnimation) {
    return Game::Windows->ScreenChange<CardCollectionInfoWindow>(
        OtherWindows::Stay, [&](CardCollectionInfoWindow* window) { window->Init(withAnimation); });
}

void CardCollectionInfoWindow::Init(bool withAnimation) {
    // The order of this list is deliberate to keep: the texts 1_1 and 1_2 stand before 1.
    SetTexts(Game::Localize("card_collections"),
             {Game::Localize("card_collections_info_1_1"), Game::Localize("card_collections_info_1_2"),
              Game::Localize("card_collections_info_1"), Game::Localize("card_collections_info_2"),
              Game::Localize("card_collections_info_3")});
    // The ok button is set up here only without the lesson.
    if (withAnimation)
        ShowAsLesson("card_collections_info");
    else
        SetUpButton(_continueButton, "ok", this, [this] { Close(); });
}
