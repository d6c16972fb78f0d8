/*
 * Announces an unlocked item and, when the window closes, lets the item drop into the HUD. Init
 * must run before the close, because OnClose reads the item that it stores.
 */
#include "ui/windows/level/boosts/UnlockBoostWindow.h"

#include "config/items/Item.h"
#include "config/items/ItemCount.h"
#include "core/Game.h"
#include "engine/ui/Text.h"
#include "ui/framework/controls/buttons/ButtonText.h"
#include "ui/framework/controls/items/UIChipView.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/hud/drops/DropController.h"

COMPONENT_FIELDS(UnlockBoostWindow, FIELD(_title), FIELD(_subTitle), FIELD(_desc), FIELD(_count),
                 FIELD(_boost), FIELD(_btn));

UnlockBoostWindow* UnlockBoostWindow::Of(const Item* boost, Vector3 scale) {
    return Game::Windows->ScreenChange<UnlockBoostWindow>(
        OtherWindows::Minimize, [=](UnlockBoostWindow* window) { window->Init(boost, scale); });
}

void UnlockBoostWindow::Init(const Item* item, Vector3 scale) {
    _item = item;
    _title->Set(Game::Localize("unlock_boost_title"));
    _btn->SetText(Game::Localize("claim"));
    _subTitle->Set(item->Name());
    _desc->Set(item->Description());
    // This is the amount that the player has at this moment, not the size of a gift.
    _count->Set("x" + std::to_string(item->UserAmount()));
    // The scale goes to the parent of the icon, so the icon's own scale stays as it is.
    _boost->Owner()->Parent()->SetScale(scale);
    _boost->SetItem(item, true);
    _btn->SetOnClick(this, [this] { Close(); });
}

void UnlockBoostWindow::OnClose() {
    // Without a current DropController the window closes without the drop.
    if (DropController* drops = DropController::Current()) drops->DropItem(_item->UserItemCount(), {}, true);
}
