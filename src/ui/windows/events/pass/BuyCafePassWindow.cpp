/*
 * Sells the premium part of a pass and answers `UserPassCafe::ShowBuyWindow`. `Of` opens nothing
 * without a pass that has a scheduled bank position; otherwise `Init` fills in the text, the
 * items, the card chances and the buy button, and then follows the pass. From then on, each timer
 * tick checks whether the offer still stands.
 */
#include "ui/windows/events/pass/BuyCafePassWindow.h"

#include "config/items/Item.h"
#include "core/Game.h"
#include "core/Utils.h"
#include "engine/ui/Text.h"
#include "events/passes/UserPassCafe.h"
#include "offers/bank/UserBankItem.h"
#include "ui/framework/controls/buttons/SetUpButton.h"
#include "ui/framework/controls/items/CardChancesView.h"
#include "ui/framework/controls/items/ItemViews.h"
#include "ui/framework/controls/lists/PrototypeList.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/windows/bank/PurchaseButton.h"

COMPONENT_FIELDS(BuyCafePassWindow, FIELD(_windowDesc), FIELD(_itemTemplate), FIELD(_cardChances),
                 FIELD(_buyButton));

static const bool KNOWN =
    UserPassCafe::ShowBuyWindow.Answer([](UserPassCafe* pass) { BuyCafePassWindow::Of(pass); });

BuyCafePassWindow* BuyCafePassWindow::Of(UserPassCafe* pass, int moves) {
    if (!pass || !pass->ScheduleBankPosition) return nullptr;
    return Game::Windows->ScreenChange<BuyCafePassWindow>(
        OtherWindows::Stay, [&](BuyCafePassWindow* window) { window->Init(pass, moves); });
}

void BuyCafePassWindow::Init(UserPassCafe* pass, int moves) {
    _windowDesc->Set(Utils::Localize("pass_rewards_desc", pass->MarkedTitle()));
    ShowItems(pass->ScheduleBankPosition->BuyItems);
    ShowCardChances(*pass);
    // A level can have a bank position of its own. Without one, the common position is sold there
    // too, and `moves` goes unused. The choice is made once, so that the button's position and the
    // purchase agree.
    const bool isInLevel = Game::PlayField && pass->SheduleBankPositionLevel;
    const auto buy = [this, pass, isInLevel, moves] {
        PurchaseButton::LockUntil(_buyButton,
                                  isInLevel ? pass->BuyPremiumOnLevel(moves) : pass->BuyPremium());
    };
    PurchaseButton::MakeBuyButton(
        _buyButton, isInLevel ? pass->SheduleBankPositionLevel : pass->ScheduleBankPosition, {this, buy});
    Follow(pass);
}

void BuyCafePassWindow::ShowItems(const std::vector<ItemCount>& items) {
    int shown = 0;
    // `shown` goes up only for an entry that passes the first two conditions, so skipped entries
    // use up no place: of 8 entries with 2 profile items, the other 6 all appear.
    for (const ItemCount& entry : items)
        if (entry.Item() && !entry.Item()->IsProfileItem() && shown++ < MAX_ITEMS)
            CopyOfPrototype(_itemTemplate.Get())->SetItem(entry.Item());
}

void BuyCafePassWindow::ShowCardChances(const UserPassCafe& pass) {
    auto* chances = _cardChances->FirstBelow<CardChancesView>();
    chances->Init(pass.PremiumRewards());
    // The frame takes over the state that the view's object has after `Init`, so this line must
    // come last.
    _cardChances->SetActive(chances->Owner()->ActiveSelf());
}

void BuyCafePassWindow::OnTimer() {
    // The cast relies on `Init`, which gives `Follow` nothing but a `UserPassCafe`.
    if (_userEvent->IsAvailable() && static_cast<const UserPassCafe*>(_userEvent.Get())->LacksPremium())
        EventWindow::OnTimer();
    else
        Close();
}
