/*
 * Gives the goods of packs, ladder steps and money boxes after the payment. OnConfirm may run more
 * than once for a purchase, so each version checks IsGranted before it gives anything. Packs share
 * one path: their type selects a row of `packKinds`, which names the window, the lock key and the
 * operation to send. The ladder and the money box look up their offer by id and also cope with one
 * that is gone.
 */
#include "offers/payments/OfferPayments.h"

#include "net/operations/OfferOperations.h"
#include "offers/UserOffers.h"
#include "offers/bank/UserBankItem.h"
#include "offers/kinds/UserOfferLadder.h"
#include "offers/kinds/UserOfferMoneyBox.h"
#include "offers/payments/PurchaseScreens.h"
#include "profile/HiddenRewards.h"
#include "profile/RewardScreens.h"
#include "profile/SendAndApply.h"
#include "profile/ServerDataUpdater.h"
#include "profile/UserData.h"
#include "profile/UserItems.h"

RECORD_FIELDS_FROM(OfferPackMetaPayment, MetaPayment, KEY("offer_id", OfferId), KEY("items", Items));
RECORD_FIELDS_FROM(OfferLadderMetaPayment, MetaPayment, KEY("offer_id", OfferId),
                   KEY("threshold_id", ThresholdId));
RECORD_FIELDS_FROM(MoneyBoxMetaPayment, MetaPayment, KEY("offer_id", OfferId), KEY("reward", Reward));

// --- Packs ---

namespace {
using Pack = OfferPackMetaPayment;

template <class Op>
Promise<> Send(const Pack& pack) {
    // A pack without items passes a default MaybeList to the operation and not an empty vector.
    const auto items = pack.Items.empty() ? MaybeList<ItemCount>() : pack.Items;
    return SendAndApply(Op({.OfferId = pack.OfferId, .Items = items, .ProductId = pack.ProductId}))
        .WithoutValue();
}

// A new type of pack needs a row here. IsKind searches this table, and MetaPayment::FromJson
// relies on IsKind to restore the right class.
constexpr struct PackKind {
    std::string_view type;
    const char *window, *lockKey;
    Promise<> (*grant)(const Pack&);
} packKinds[] = {
    {Pack::BoostersPack, "OfferBoostersPackWindow", "OfferBoostersPackBuy",
     Send<OfferBoostersPackBuyOperation>},
    {Pack::BoostersTrolley, "OfferBoostersTrolleyWindow", "OfferBoostersTrolleyBuy",
     Send<BoostersTrolleyBuyOperation>},
    {Pack::Electro, "OfferElectroWindow", "offerElectroBuy", Send<OfferElectroBuyOperation>},
    {Pack::ChiefPack, "OfferChiefPackWindow", "offerChiefPackBuy", Send<ChiefPackBuyOperation>},
    {Pack::StarterKit, "OfferStarterKitWindow", "offerStarterKitBuy", Send<StarterKitBuyOperation>},
    {Pack::Caribbean, "CaribbeanPartyOfferWindow", "CaribbeanPartyOfferWindow",
     Send<CaribbeanOfferBuyOperation>},
};

const PackKind& KindOf(const Pack& pack) {
    // Checked first, because for an unknown type `find` returns the end of the table, which must
    // not be dereferenced.
    if (!Pack::IsKind(pack.Type)) throw std::logic_error("No pack of the type " + pack.Type);
    return *std::ranges::find(packKinds, pack.Type, &PackKind::type);
}
} // namespace

bool OfferPackMetaPayment::IsKind(std::string_view type) {
    return std::ranges::count(packKinds, type, &PackKind::type) > 0;
}

std::string OfferPackMetaPayment::LockKey() const {
    return KindOf(*this).lockKey;
}

Promise<> OfferPackMetaPayment::OnConfirm() {
    // If the operation fails, the exception leaves OnConfirm here: the window stays open and no
    // reward is shown. When a later call finds IsGranted set, it skips the operation but still
    // does both.
    if (!IsGranted) co_await KindOf(*this).grant(*this);
    PurchaseScreens::CloseWindow(KindOf(*this).window);
    RewardScreens::ShowYouGot(Items, OtherWindows::Close);
}

// --- The ladder ---

Promise<> OfferLadderMetaPayment::OnConfirm() {
    if (IsGranted) co_return; // this step of the ladder is taken already
    // If the ladder no longer exists, the bank position's items are dropped instead, provided that
    // the bank still has the position.
    if (auto* ladder = dynamic_cast<UserOfferLadder*>(Game::User->Offers->GetById(OfferId)))
        co_await ladder->OnBuyComplete(ThresholdId, BankId);
    else if (BankItem())
        UserItems::DropItems(BankItem()->BuyItems, {}, true);
}

// --- The money box ---

Promise<> MoneyBoxMetaPayment::OnConfirm() {
    // Runs even if the reward was granted before, but only while the box still exists.
    if (auto* box = dynamic_cast<UserOfferMoneyBox*>(Game::User->Offers->GetById(OfferId)))
        box->ConfirmPayment();
    if (!IsGranted)
        co_await SendAndApply(
            MoneyBoxProgressOperation({.OfferId = OfferId, .Reward = Reward, .ProductId = ProductId}));

    // The counters keep their old numbers while the box breaks.
    const auto held = std::make_shared<HiddenRewards>(HiddenRewards::Of(Reward));
    // The callback shares ownership of `held`, because it may run after OnConfirm has returned. It
    // releases the counters before the reward window opens.
    const Callback<Promise<>()> showReward{this, [this, held] {
                                               held->Release();
                                               return RewardScreens::ShowYouGot(Reward,
                                                                                OtherWindows::Minimize);
                                           }};
    // If no box breaks on the screen, the callback is called directly; otherwise the counters
    // would stay held back.
    if (!PurchaseScreens::BreakMoneyBox(showReward)) showReward();
}

void MoneyBoxMetaPayment::OnCancel() {
    PurchaseScreens::CloseWindow("OfferMoneyBoxCoinWindow");
    Game::ServerDataUpdater->UnlockPaymentPromise();
}
