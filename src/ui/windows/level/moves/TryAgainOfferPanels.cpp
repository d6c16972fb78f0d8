/*
 * Fills the panels that sell packs for real money and starts their purchases. Each `Init` looks up
 * what is on sale now and returns false if there is nothing. Otherwise it hands the pack and its
 * items to the shared `Fill`, which works out the moves and connects the buy button. A press on
 * that button calls the `Buy` of the derived class, which gives the player's bank a payment with
 * the number of moves. `Position` and `MovesCount` describe the pack only after `Fill` has run.
 */
#include "ui/windows/level/moves/TryAgainOfferPanels.h"

#include "config/items/Item.h"
#include "core/Game.h"
#include "engine/ui/Text.h"
#include "events/passes/GlobalPasses.h"
#include "foundation/Format.h"
#include "foundation/GameTime.h"
#include "offers/UserOffers.h"
#include "offers/bank/UserBank.h"
#include "offers/kinds/UserOfferFirstAid.h"
#include "offers/payments/MovesPayments.h"
#include "platform/adverts/RewardedAdvert.h"
#include "profile/UserData.h"
#include "ui/framework/controls/buttons/ButtonTextIcon.h"
#include "ui/framework/controls/items/CardChancesView.h"
#include "ui/framework/controls/items/ItemCountView.h"
#include "ui/framework/controls/lists/PrototypeList.h"
#include "ui/framework/windows/OpenWindowUpdates.h"
#include "ui/windows/bank/PurchaseButton.h"
#include "ui/windows/events/pass/BuyCafePassWindow.h"
#include "ui/windows/level/moves/MovesOnSale.h"

COMPONENT_FIELDS(TryAgainOfferPanel, FIELD(_movesCount), FIELD(_itemTemplate), FIELD(_buyButton));
COMPONENT_FIELDS(TryAgainFirstAidOfferPanel, FIELD(_offerSale), FIELD(_oldPrice));
COMPONENT_FIELDS(OfferFASmallPanel, FIELD(_desc));
COMPONENT_FIELDS(TryAgainCafePassPanel, FIELD(_cafePassName), FIELD(_timerText), FIELD(_infoButton),
                 FIELD(_cardChances));

std::string TryAgainOfferPanel::Position() const {
    return Format("{}:{}", _bankItem->Id, _bankItem->ProductId());
}

void TryAgainOfferPanel::Fill(const UserBankItem* bankItem, std::vector<ItemCount> items, int leastMoves) {
    _bankItem = bankItem;
    // The larger number wins: with `leastMoves` 5, a pack for which `TakeMoves` returns 3 gives 5
    // moves, and one for which it returns 10 gives 10.
    _moves = std::max(leastMoves, MovesOnSale::TakeMoves(items));
    _movesCount->Set("+" + std::to_string(_moves));
    _movesCount->Owner()->Parent()->SetActive(_moves > 0); // the badge behind the number
    for (const ItemCount& item : items) CopyOfPrototype(_itemTemplate.Get())->SetItemCount(item);

    const auto buy = [this] {
        // Asked at the press and not when the panel is filled, because an advert can start while
        // the panel is open. The press then has no effect.
        if (!RewardedAdvert::IsUnderWay()) PurchaseButton::LockUntil(_buyButton, Buy());
    };
    PurchaseButton::MakeBuyButton(_buyButton, bankItem, {this, buy});
}

// Touches only the button, so it also works on a panel that was never filled.
void TryAgainOfferPanel::UnlockButton() {
    _buyButton->SetLock(false);
}

// --- First aid ---

UserOfferFirstAid* TryAgainFirstAidOfferPanel::GetCurrentOffer() {
    auto* offer = Game::User->Offers->GetByType<UserOfferFirstAid>();
    return offer && offer->IsAvailableByMoney() ? offer : nullptr;
}

bool TryAgainFirstAidOfferPanel::Init(int movesCountFromStats) {
    _firstAid = GetCurrentOffer();
    if (!_firstAid) return false;
    if (!_firstAid->BankItem) {
        LogError("TryAgainFirstAidOfferPanel init failed init failed: BankItem was null");
        return false;
    }
    std::string share = _firstAid->Sale; // such as "30%" or "-30%"
    // Both "30%" and "-30%" become "30", so the text "x_profit" gets the bare number.
    std::erase_if(share, [](char each) { return each == '%' || each == '-'; });
    _offerSale->Set(Game::Localize("x_profit", {share}));
    _offerSale->Owner()->Parent()->SetActive(!_firstAid->Sale.empty());
    // Keeps the price up to date, because the store can still be starting when the window opens.
    const Ref<UserBankItem> former = _firstAid->OldBankItem.Get();
    _oldPrice->Owner()->SetActive(bool(former));
    if (former)
        OpenWindowUpdates::Follow(
            this, [former] { return PurchaseButton::PriceOf(*former); },
            [this](const std::string& price) { _oldPrice->Set(price); });
    Fill(_firstAid->BankItem, _firstAid->Items, movesCountFromStats);
    return true;
}

// Asks `IsAvailable`, not the `IsAvailableByMoney` that `GetCurrentOffer` uses to decide whether
// the panel may be filled at all.
bool TryAgainFirstAidOfferPanel::IsOnSale() const {
    return _firstAid && _firstAid->IsAvailable();
}

// Passes `MovesCount()` beside the items, because `Fill` may have raised the number above what the
// pack itself contains. The payment so carries the number that the panel shows.
Promise<> TryAgainFirstAidOfferPanel::Buy() {
    return Game::User->Bank->Buy(_bankItem,
                                 Make<FirstAidMetaPayment>(FirstAidMetaPayment::Big, _bankItem, _firstAid->Id,
                                                           _firstAid->Items, MovesCount()));
}

bool OfferFASmallPanel::Init(int movesCountFromStats) {
    _firstAid = TryAgainFirstAidOfferPanel::GetCurrentOffer();
    // An offer without a small pack just leaves this panel out. Nothing is logged, unlike for a
    // missing big pack.
    if (!_firstAid || !_firstAid->BankItemSmall) return false;
    _desc->Set(_firstAid->Desc());
    Fill(_firstAid->BankItemSmall, _firstAid->ItemsSmall, movesCountFromStats);
    return true;
}

bool OfferFASmallPanel::IsOnSale() const {
    return _firstAid && _firstAid->IsAvailable();
}

Promise<> OfferFASmallPanel::Buy() {
    return Game::User->Bank->Buy(_bankItem, Make<FirstAidMetaPayment>(FirstAidMetaPayment::Small, _bankItem,
                                                                      _firstAid->Id, _firstAid->ItemsSmall,
                                                                      MovesCount()));
}

// --- The pass ---

std::optional<TryAgainCafePassPanel::Pass> TryAgainCafePassPanel::OnSale() {
    // Read afresh at each call, so `IsOnSale` notices when the pass ends or the player gets its
    // premium rewards. `Position` can be null in the result, which `Init` has to check.
    const UserPassCafe* pass = GlobalPasses::CurrentCafe();
    if (!pass || !pass->IsActive() || !pass->LacksPremium()) return {};
    return Pass{pass->Type(), pass->Title(), pass->SheduleBankPositionLevel};
}

bool TryAgainCafePassPanel::Init(int movesCountFromStats) {
    const std::optional<Pass> pass = OnSale();
    if (!pass) return false;
    if (!pass->Position) {
        const auto& premium = GlobalPasses::CurrentCafe()->ScheduleBankPosition;
        LogError(Format("TryAgainCafePassPanel init failed init failed: BankItem was null ({})",
                        premium ? premium->Id : 0));
        return false;
    }
    // Kept for `Buy`, so that the payment names the pass that this panel has shown.
    _passType = pass->Type;
    _cafePassName->Set(pass->Title);
    _cardChances->Init(GlobalPasses::CurrentCafe()->PremiumRewards());
    _infoButton->Owner()->SetActive(bool(GlobalPasses::CurrentCafe()->ScheduleBankPosition));
    _infoButton->SetOnClick(this, &TryAgainCafePassPanel::OnInfoClick);
    // Works on a copy, because entries are removed below and `BuyItems` belongs to the pack.
    std::vector<ItemCount> items = pass->Position->BuyItems;
    // The test for a missing item must come first, because the second test reads through the same
    // pointer.
    std::erase_if(items, [](const ItemCount& each) { return !each.Item() || each.Item()->IsProfileItem(); });
    Fill(pass->Position, std::move(items), movesCountFromStats);
    GameTime::NowAndEverySecond(this, [this] { ShowTimeLeft(); });
    return true;
}

void TryAgainCafePassPanel::ShowTimeLeft() {
    // The timer goes on while the panel exists, and the pass can be gone by then. The last text
    // then stays.
    if (const UserPassCafe* pass = GlobalPasses::CurrentCafe()) _timerText->Set(pass->TimeLeftString());
}

/// Buys the golden rewards of the pass. Rejected if the player has them already.
Promise<> TryAgainCafePassPanel::Buy() {
    const UserPassCafe* pass = GlobalPasses::CurrentCafe();
    if (pass && pass->IsPremiumActive) return Promise<>::Rejected();
    return Game::User->Bank->Buy(_bankItem, Make<CafePassMetaPayment>(_passType, _bankItem, MovesCount()));
}

void TryAgainCafePassPanel::OnInfoClick() {
    if (!RewardedAdvert::IsUnderWay()) BuyCafePassWindow::Of(GlobalPasses::CurrentCafe(), MovesCount());
}
