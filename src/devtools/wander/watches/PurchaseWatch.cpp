#include "devtools/wander/watches/PurchaseWatch.h"

#include "config/StaticData.h"
#include "config/bank/StaticBankItem.h"
#include "engine/device/OutsideServices.h"
#include "engine/device/SimulatedStore.h"
#include "foundation/Format.h"
#include "net/operations/OfferOperations.h"
#include "net/operations/OperationWatch.h"
#include "net/operations/PaymentOperations.h"
#include "offers/payments/MovesPayments.h"
#include "offers/payments/OfferPayments.h"
#include "service/IServiceProvider.h"

namespace {
ServerItems Owned() {
    const BaseApiResponse& profile = *Game::ServiceProvider->Data();
    return profile.User && profile.User->Items ? *profile.User->Items : ServerItems();
}

/// Beside the items of its position.
std::vector<ItemCount> GoodsOf(const MetaPayment& context) {
    if (const auto* pack = dynamic_cast<const OfferPackMetaPayment*>(&context)) return pack->Items;
    if (const auto* box = dynamic_cast<const MoneyBoxMetaPayment*>(&context)) return box->Reward;
    if (const auto* aid = dynamic_cast<const FirstAidMetaPayment*>(&context)) return aid->ItemsWithoutMoves();
    return {};
}

/// The product whose offer's goods it gives; "" for other operations.
std::string ProductOf(const Operation& operation) {
    if (operation.GetKind().RequestFields == &OfferBuyRequest::Fields)
        return static_cast<const OfferBuyRequest*>(operation.Envelope())->ProductId;
    return operation.Is<MoneyBoxProgressOperation>() ? operation.RequestAs<MoneyBoxProgressOperation>().ProductId
                                                     : "";
}

bool MayGiveGoods(const Operation& operation) {
    return operation.Is<PaymentOperation>() || !ProductOf(operation).empty();
}
} // namespace

PurchaseWatch::PurchaseWatch(Walk& walk)
    : Watch(walk) {
    walk.Launched.Add(this,
                      [this] { OutsideServices::All().store->Purchased.Add(this, &PurchaseWatch::OnCharged); });
    walk.Wiped.Add(this, [this] { _charges.clear(); }); // the simulated store keeps its list on the device
    OperationWatch::Asked.Add(this, [this](const Operation& operation) {
        if (MayGiveGoods(operation)) _before = Owned();
    });
    OperationWatch::Answered.Add(this, [this](const Operation& operation, const BaseResponse&) {
        if (MayGiveGoods(operation) && _walk.Counts()) OnAnswered(operation);
    });
}

void PurchaseWatch::OnCharged(const StoreProduct& product) {
    if (!_walk.Counts()) return;
    if (const auto last = _charges.find(product.id); last != _charges.end()) {
        if (last->second.transaction == product.transactionId) return; // told again
        CloseBooks(last->second);
    }
    const MetaPaymentWrapper* stored = Game::ServiceProvider->Data()->MetaPayments.Find(product.id);
    if (!stored) return _walk.Fail(product.id + " is paid for, and nobody knows what for");
    const Keep<MetaPayment> context = MetaPayment::FromJson(stored->MetaPayment);
    const StaticBankItem* position = StaticData::Find(&StaticData::Bank, context->BankId);
    _charges[product.id] = {product.transactionId, context->Type, {position->Items()}, {GoodsOf(*context)}};
    _walk.diary.Note(Format("the store charges for {} ({})", product.id, context->Type));
}

void PurchaseWatch::OnAnswered(const Operation& operation) {
    for (auto& [product, charge] : _charges) {
        if (!operation.Is<PaymentOperation>()) {
            if (product == ProductOf(operation)) CountIfGained(charge, charge.ofOffer);
        } else if (operation.RequestAs<PaymentOperation>().TransactionId == charge.transaction) {
            CountIfGained(charge, charge.ofPosition);
        }
    }
}

void PurchaseWatch::CountIfGained(const Charge& charge, Parcel& parcel) {
    const ServerItems owned = Owned();
    if (std::ranges::equal(owned, _before)) return;
    if (++parcel.timesGiven > 1) _walk.Fail(Format("A purchase ({}) was given twice", charge.kind));
    ServerItems promised = _before;
    promised.AddItems(parcel.goods);
    for (const auto& [id, count] : promised)
        if (owned.GetCount(id) < count)
            _walk.Fail(Format("A purchase ({}) lacks {} of item {}", charge.kind, count - owned.GetCount(id), id));
}

void PurchaseWatch::CloseBooks(const Charge& charge) {
    for (const Parcel* parcel : {&charge.ofPosition, &charge.ofOffer})
        if (!parcel->goods.empty() && parcel->timesGiven == 0)
            _walk.Fail(Format("A purchase ({}) is over, and its goods never came", charge.kind));
}

void PurchaseWatch::AfterStep() {
    for (const auto& [product, charge] : _charges)
        if (!SimulatedStore::IsOpen(product)) CloseBooks(charge);
}

void PurchaseWatch::AtEnd() {
    AfterStep();
    for (const auto& [product, charge] : _charges)
        if (SimulatedStore::IsOpen(product))
            _walk.Fail(Format("A purchase ({}) stays open although all is well again", charge.kind));
}
