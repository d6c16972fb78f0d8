#include "devtools/wander/watches/PurchaseWatch.h"

#include "config/StaticData.h"
#include "config/bank/StaticBankItem.h"
#include "config/items/Items.h"
#include "engine/device/SimulatedServices.h"
#include "foundation/Format.h"
#include "net/IServiceProvider.h"
#include "net/operations/LocalSaveOperations.h"
#include "net/operations/OfferOperations.h"
#include "net/operations/OperationWatch.h"
#include "net/operations/PassOperations.h"
#include "net/operations/PaymentOperations.h"
#include "offers/payments/MovesPayments.h"
#include "offers/payments/OfferPayments.h"
#include "service/MobileServiceProvider.h"
#include "service/local/LocalServiceProvider.h"
#include "service/local/handlers/SparePicks.h"

namespace {
ServerItems OwnedWithPicks() {
    const BaseApiResponse& profile = *Game::ServiceProvider->Data();
    ServerItems owned = profile.User && profile.User->Items ? *profile.User->Items : ServerItems();
    std::int64_t& pickaxes = owned[Game::Static->Items->CaribbeanPickaxe()->Id];
    pickaxes = static_cast<int>(profile.Setting(SparePicks::SETTING).Integer());
    const ServerTemples* temples = profile.Global ? profile.Global->Temples.Get() : nullptr;
    if (temples && temples->Caribbean && temples->Caribbean->LocalData)
        pickaxes += temples->Caribbean->LocalData->Picks;
    return owned;
}

/// One that comes too late for its season is kept for the next. A season that was paid out tells nothing.
bool LacksPremium() {
    const BaseApiResponse& profile = *Game::ServiceProvider->Data();
    const ServerPasses* passes = profile.Global ? profile.Global->BattlePasses.Get() : nullptr;
    const ServerPassData* pass = passes ? passes->Cafe.Get() : nullptr;
    if (profile.Setting(PassStartOperation::PremiumOwed).Integer() != 0) return false;
    return !pass || (!pass->Ended() && pass->IsPremium != true);
}

std::vector<ItemCount> GoodsOfPosition(const Json& stored) {
    return StaticData::Find(&StaticData::Bank, MetaPayment::FromJson(stored)->BankId)->Items();
}

std::vector<ItemCount> GoodsOfOffer(const Json& stored) {
    const Keep<MetaPayment> context = MetaPayment::FromJson(stored);
    if (const auto* pack = dynamic_cast<const OfferPackMetaPayment*>(context.Get())) return pack->Items;
    if (const auto* box = dynamic_cast<const MoneyBoxMetaPayment*>(context.Get())) return box->Reward;
    if (const auto* aid = dynamic_cast<const FirstAidMetaPayment*>(context.Get()))
        return aid->ItemsWithoutMoves();
    return {};
}

/// The product whose offer's goods it gives; "" for other operations.
std::string ProductOf(const Operation& operation) {
    if (operation.GetKind().RequestFields == &OfferBuyRequest::Fields)
        return static_cast<const OfferBuyRequest*>(operation.Envelope())->ProductId;
    return operation.Is<MoneyBoxProgressOperation>()
               ? operation.RequestAs<MoneyBoxProgressOperation>().ProductId
               : "";
}

// A purchase's goods are sent in two parcels.
constexpr const char *Position = "position", *Offer = "offer", *Notes = "wanderer_given";

std::int64_t TimesGiven(const std::string& transaction, const char* parcel) {
    return Game::ServiceProvider->Data()->Setting(Notes)[transaction][parcel].Integer();
}

void NoteGiven(const std::string& transaction, const char* parcel) {
    const std::int64_t times = TimesGiven(transaction, parcel) + 1;
    Game::ServiceProvider->Data()->GetSettings()[Notes].MakeMap()[transaction].Set(parcel, times);
    MobileServiceProvider::Current()->Local->Commit();
}

/// Something may still be owed, or the store has only not heard that it has come.
bool HasAllGoods(const std::string& transaction, const Json& context) {
    return (TimesGiven(transaction, Position) > 0 || GoodsOfPosition(context).empty()) &&
           (TimesGiven(transaction, Offer) > 0 || GoodsOfOffer(context).empty());
}

bool MayGiveGoods(const Operation& operation) {
    return operation.Is<PaymentOperation>() || !ProductOf(operation).empty();
}
} // namespace

PurchaseWatch::PurchaseWatch(Walk& walk)
    : Watch(walk) {
    walk.till->Charged.Add(this, &PurchaseWatch::OnCharged);
    walk.Wiped.Add(this, [this] { _charges.clear(); }); // the simulated store keeps its list on the device
    OperationWatch::Asked.Add(this, [this](const Operation& operation) {
        if (MayGiveGoods(operation)) _before = OwnedWithPicks();
        if (operation.Is<DeleteProfileLocalOperation>() && _walk.Counts()) Forfeit();
        if (!operation.Is<LocalSaveServerProfileOperation>() || !_walk.device.IsInPage) return;
        _charges.clear(); // a page credits anew what the server's saved game lacks
        _ofAnotherGame = SimulatedHostPage::Payments();
    });
    OperationWatch::Answered.Add(this, [this](const Operation& operation, const BaseResponse&) {
        if (MayGiveGoods(operation) && _walk.Counts()) OnAnswered(operation);
    });
}

/// What an account was owed goes with it.
void PurchaseWatch::Forfeit() {
    for (auto& [product, charge] : _charges) charge.isClosed = true;
}

void PurchaseWatch::OnCharged(const std::string& product, const std::string& transaction) {
    if (!_walk.Counts() || transaction.empty()) return;
    if (const auto last = _charges.find(product); last != _charges.end()) {
        if (last->second.transaction == transaction) return; // told again
        if (Game::IsLoaded) CloseBooks(last->second);
    }
    const MetaPaymentWrapper* stored = Game::ServiceProvider->Data()->MetaPayments.Find(product);
    const bool isOld = TimesGiven(transaction, Position) > 0;
    if (!stored && isOld) return;
    if (!stored && _ofAnotherGame.Has(transaction)) return _walk.Excuse(product + " drop with error");
    if (!stored) return _walk.Fail(product + " is paid for, and nobody knows what for");
    _charges[product] = {transaction, stored->MetaPayment, isOld};
    _walk.diary.Note(Format("the store charges for {} ({})", product, stored->MetaPayment["type"].Text()));
}

void PurchaseWatch::OnAnswered(const Operation& operation) {
    for (auto& [product, charge] : _charges) {
        if (charge.isClosed && Till::IsOpen(product)) _walk.Excuse(product + " drop with error");
        if (operation.Is<PaymentOperation>()) {
            const auto& payment = operation.RequestAs<PaymentOperation>();
            if (payment.Position != charge.context["bank_id"].Integer()) continue;
            charge.isCredited = payment.TransactionId == charge.transaction;
            if (charge.isCredited) CountIfGained(charge, GoodsOfPosition(charge.context), Position);
        } else if (product == ProductOf(operation) && charge.isCredited) {
            CountIfGained(charge, GoodsOfOffer(charge.context), Offer);
        }
    }
}

void PurchaseWatch::CountIfGained(const Charge& charge, const std::vector<ItemCount>& goods,
                                  const char* parcel) {
    const ServerItems owned = OwnedWithPicks();
    if (std::ranges::equal(owned, _before)) return;
    NoteGiven(charge.transaction, parcel);
    if (TimesGiven(charge.transaction, parcel) > 1) Fail(charge, "was given twice");
    ServerItems promised = _before;
    promised.AddItems(goods);
    for (const auto& [id, count] : promised)
        if (owned.GetCount(id) < count)
            Fail(charge, Format("lacks {} of item {}", count - owned.GetCount(id), id));
}

void PurchaseWatch::CloseBooks(Charge& charge) {
    if (std::exchange(charge.isClosed, true)) return;
    if (!HasAllGoods(charge.transaction, charge.context)) Fail(charge, "is over, and its goods never came");
    if (charge.context["type"].Text() == CafePassMetaPayment::Code && !charge.isOld && LacksPremium())
        Fail(charge, "is over, and the pass isn't premium");
}

/// What a game lacks that has taken another one's place, it gets once it is connected.
void PurchaseWatch::AfterStep() {
    if (!Game::IsLoaded || !_walk.Counts()) return;
    if (Game::ServiceProvider->OnConnect().IsPending() || !MobileServiceProvider::MayUpload()) return;
    for (auto& [product, charge] : _charges)
        if (!charge.isClosed && !Till::IsOpen(product)) CloseBooks(charge);
}

void PurchaseWatch::AtEnd() {
    AfterStep();
    for (const auto& [product, charge] : _charges)
        if (Till::IsOpen(product)) Fail(charge, "stays open although all is well again");
    for (const std::string& transaction : Till::Forgotten())
        _walk.Fail(transaction + " was paid for on the page, and never credited");
}

void PurchaseWatch::Fail(const Charge& charge, const std::string& fault) {
    _walk.Fail(Format("A purchase {}: {}", fault, charge.context.Print()));
}
