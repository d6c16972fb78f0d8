/*
 * Offers the shop entry of one booster and buys it on a tap. Of looks up the entry for the
 * player's state first, so the window opens only if there is something to sell. Init then fills in
 * the texts, amount and price, and the money display stays invisible until the window starts.
 */
#include "ui/windows/level/boosts/BuyBoostWindow.h"

#include "config/StaticData.h"
#include "config/bank/ShopItem.h"
#include "config/items/Item.h"
#include "core/Game.h"
#include "engine/time/ObjectTweens.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Text.h"
#include "profile/UserData.h"
#include "profile/UserShop.h"
#include "profile/UserState.h"
#include "ui/framework/controls/buttons/ButtonTextIcon.h"
#include "ui/framework/controls/items/UIChipView.h"
#include "ui/framework/windows/WindowsController.h"

COMPONENT_FIELDS(BuyBoostWindow, FIELD(_title), FIELD(_subTitle), FIELD(_desc), FIELD(_boost),
                 FIELD(_boostCount), FIELD(_btnBuy), FIELD(_moneyCanvas));

BuyBoostWindow* BuyBoostWindow::Of(const Item* boost) {
    ShopItem* entry = Game::Static->Shop->GetByItem(boost, Game::User->StateData->State);
    if (!entry) return nullptr;
    return Game::Windows->ScreenChange<BuyBoostWindow>(
        OtherWindows::Minimize, [=](BuyBoostWindow* window) { window->Init(boost, entry); });
}

void BuyBoostWindow::Init(const Item* item, ShopItem* entry) {
    _title->Set(Game::Localize("buy_boost"));
    _subTitle->Set(item->Name());
    _desc->Set(item->Description());
    _boost->SetItem(item, true);
    const int count = entry->GetItemCountByState(Game::User->StateData->State).Count;
    // A single booster shows no number: a count of 1 gives an empty text, 3 gives "x3".
    _boostCount->Set(count > 1 ? "x" + std::to_string(count) : "");
    _moneyCanvas->alpha = 0;
    _btnBuy->SetItemCount(entry->Price());
    _btnBuy->SetOnClick(this, [this, entry] {
        // Without this check, another tap during the closing would buy the entry again.
        if (IsClosing()) return;
        Game::User->Shop->BuyItem(entry, true);
        Close();
    });
}

void BuyBoostWindow::OnWindowStart() {
    AbstractWindow::OnWindowStart();
    FadeCoins(1);
}

void BuyBoostWindow::FadeCoins(float alpha) {
    constexpr float FADE_DURATION = 0.4f;
    // Opening and closing fade the same canvas, so a window closed within 0.4 seconds would
    // otherwise have two tweens working against each other.
    _fadeTween.Kill();
    _fadeTween = FadeTween(_moneyCanvas.Get(), alpha, FADE_DURATION);
}
