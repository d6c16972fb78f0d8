/*
 * Fills the money box after won levels and sells its content. Fill works out the coins, remembers
 * them in _drop and sends them to the server; ShowDrop later takes them out of _drop and animates
 * them. Until then, a first drop keeps NeedShowIcon false. Buy and ContextAt build the same
 * payment from the current Count, and ConfirmPayment empties the box and ends the offer.
 */
#include "offers/kinds/UserOfferMoneyBox.h"
#include "offers/bank/UserBankItem.h"

#include "config/StaticData.h"
#include "config/items/Items.h"
#include "core/Screens.h"
#include "net/operations/OfferOperations.h"
#include "net/records/ServerOffers.h"
#include "net/records/TakeIfPresent.h"
#include "offers/UserOfferType.h"
#include "offers/UserOffers.h"
#include "offers/payments/OfferPayments.h"
#include "profile/SendAndApply.h"
#include "profile/UserData.h"

namespace {
const bool KNOWN = UserOfferType::Know<UserOfferMoneyBox>(UserOfferMoneyBox::TYPE);

constexpr int BonusLevelKey = 4;

UserOfferMoneyBox* CurrentBox() {
    return Game::User && Game::User->Offers ? Game::User->Offers->GetByType<UserOfferMoneyBox>(true)
                                            : nullptr;
}
} // namespace

UserOfferMoneyBox* UserOfferMoneyBox::GetOfferByItem(const ::Item* item) {
    UserOfferMoneyBox* box = CurrentBox();
    return box && box->Item.Get() == item ? box : nullptr;
}

void UserOfferMoneyBox::Update(const Json& json) {
    UserOffer::Update(json);
    const auto record = ReadOffer<ServerOfferMoneyBox>(json);
    TakeIfPresent(_needShow, record.NeedShow);
    if (record.Item) Item = StaticData::Find(&StaticData::Items, *record.Item);
    // A record without Thresholds leaves MaxCount as it is, but Thresholds without a Count set it
    // to 0.
    if (record.Thresholds) MaxCount = record.Thresholds->Count.value_or(0);
    TakePosition(BankPosition, record.BankPosition);
    // The table is replaced as a whole when tasks arrive, so that no keys of an older table
    // remain.
    if (record.Tasks) _dropCounts = {};
    for (const auto& [key, task] : record.Tasks) _dropCounts[key] = task.Count.value_or(0);
    TakeIfPresent(Count, record.Count);
}

// --- Filling ---

int UserOfferMoneyBox::GetDropCountByLevel(LevelDifficulty levelDifficulty, bool isBonusLevel) const {
    const int key = isBonusLevel ? BonusLevelKey : static_cast<int>(levelDifficulty) + 1;
    const int* coins = _dropCounts.Find(key);
    if (_dropCounts.Empty())
        LogError("Money box item not found: " + (Item ? Item->ToString() : ""));
    else if (!coins)
        LogError("Money box count not found: " + std::to_string(key));
    // Limits the coins to the room left: with 10 in the table, MaxCount 100 and Count 95, the
    // result is 5. The outer max gives 0 if Count is already above MaxCount.
    return coins ? std::max(std::min(*coins, MaxCount - Count), 0) : 0;
}

Promise<> UserOfferMoneyBox::Fill(LevelDifficulty levelDifficulty, bool isBonusLevel) {
    // Set before the operation is sent, because IsFirst must tell whether _needShow was still
    // false before this level, and an update may change that.
    _drop = {GetDropCountByLevel(levelDifficulty, isBonusLevel), !_needShow};
    if (_drop->Coins > 0) co_await SendAndApply(MoneyBoxProgressOperation(Id, _drop->Coins));
}

Promise<> UserOfferMoneyBox::ShowDrop() {
    if (!_drop) co_return;
    // _drop has to be cleared before NeedShowIcon() is asked, which would otherwise be false for a
    // first drop. It also means that a drop is shown once.
    const LevelDrop drop = *std::exchange(_drop, {});
    if (NeedShowIcon()) co_await ShowIconDrop(this, drop.Coins, drop.IsFirst);
}

// --- Breaking ---

Promise<> UserOfferMoneyBox::Buy() const {
    return BuyBankItem(BankPosition, Context());
}

Keep<MetaPayment> UserOfferMoneyBox::ContextAt(const UserBankItem& position) const {
    return BankPosition && BankPosition->Id == position.Id ? Context() : nullptr;
}

Keep<MetaPayment> UserOfferMoneyBox::Context() const {
    return Make<MoneyBoxMetaPayment>(BankPosition, Id, std::vector<ItemCount>{{Item, Count}});
}

void UserOfferMoneyBox::ConfirmPayment() {
    Count = 0;
    ForceOfferEndByTime(false);
    Game::ServiceProvider->ForceLog();
}

void UserOfferMoneyBox::OpenWindowAfterOfferUpdate() {
    if (UserOfferMoneyBox* next = CurrentBox()) return next->ShowMainWindow({});
    UserOffers* offers = Game::User ? Game::User->Offers.Get() : nullptr;
    if (!offers) return;
    // Static, so all calls share one subscription: a new call ends the earlier wait instead of
    // adding a second one.
    static Subscription waiting;
    waiting.End();
    waiting = offers->Updated.Add(offers, [] {
        // Ends the subscription first, so only one update is waited for, even if the window can't
        // open then.
        waiting.End();
        if (CurrentBox() && Screens::OpenedWindowsCount() == 0 && Game::IsInMenu())
            CurrentBox()->ShowMainWindow({});
    });
}
