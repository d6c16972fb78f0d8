#include "config/bank/StaticBankItem.h"
#include "config/bank/StaticBankPack.h"
#include "foundation/GameTime.h"
#include "net/operations/BankOperations.h"
#include "net/operations/PaymentOperations.h"
#include "service/local/LocalHandler.h"

// Handlers for purchases with real money, and for packs that the player gets for an advert.

namespace {
/// Notes that a purchase of this bank position is paid for.
void MarkPaid(LocalCall& call, int position) {
    for (auto& [productId, stored] : call.profile.MetaPayments)
        if (stored.MetaPayment["bank_id"].Integer() == position) {
            stored.MetaPayment.Set("paid", true);
            stored.MetaPayment.Set("granted", false); // an earlier payment may have set this
        }
}

template <class Receipt, std::string Receipt::* transaction>
void Credit(LocalCall& call, const Receipt& request) {
    const StaticBankItem* position = StaticData::Find(&StaticData::Bank, request.Position);
    if (!position) return call.Error(Format("No bankItem id = {}", request.Position));
    // A store reports a purchase again if the program ended before confirming it.
    if (!call.NoteOnce("credited_transactions", request.*transaction)) return;
    MarkPaid(call, request.Position);
    // The server's last answer may have just corrected the clock, and endless lives are counted from now.
    GameTime::MarkNotActual();
    call.response.Payment = position->Items();
    call.profile.GetItems().AddItems(call.response.Payment);
}

void CountPurchase(LocalCall& call, const BankItemBuyOperation::Request& request) {
    ServerUserBank& bank = call.profile.GetUserBank();
    bank.PayCount = bank.FixedPayCount() + 1;
    bank.BuyWeightSum = bank.FixedBuyWeightSum() + request.WeighUsd;
    if (bank.BuyWeight.value_or(0) < request.WeighUsd) bank.BuyWeight = request.WeighUsd;
    bank.LevelLastPay = call.profile.GetLevelData().LevelPlayedCorrected();
    call.response.GetUserBank() = bank;
    call.TryChangeState();
}

void TakePackForAdvert(LocalCall& call, const BuyBankItemPackWithAdOperation::Request& request) {
    const StaticBankPack* pack = StaticData::Find(&StaticData::BankPacks, request.PackId);
    if (!pack) return call.Error(Format("No bankPack id = {}", request.PackId));
    if (!pack->BuyItems.empty()) return call.DropItems(pack->BuyItems);
    if (!pack->BankPos) return;
    const StaticBankItem* position = StaticData::Find(&StaticData::Bank, *pack->BankPos);
    if (!position) return call.Error(Format("No bankItem id = {}", *pack->BankPos));
    call.DropItems(position->Items());
}

// --- What a purchase is for: this is kept until the purchase ends, perhaps after a restart ---

/// Keeps what an unpaid purchase was for, because the store may charge the player all the same.
void KeepRefused(LocalCall& call, const std::string& product, const Json& context) {
    call.profile.GetSettings()[DeleteMetaPaymentOperation::Refused].Set(product, context);
}

void AddMetaPayment(LocalCall& call, const AddMetaPaymentOperation::Request& request) {
    constexpr std::size_t mostEarlier = 5;
    const std::string product = request.MetaPayment["product_id"].Text();
    // The refused purchase is paid for after all, so it is no longer kept as refused.
    if (request.WasRefused)
        call.profile.GetSettings()[DeleteMetaPaymentOperation::Refused].MakeMap().Remove(product);
    auto& [context, earlier] = call.profile.MetaPayments[product];
    if (context && request.KeepsEarlier)
        earlier.push_back(std::move(context));
    else if (context && !context["paid"].Flag())
        KeepRefused(call, product, context);
    if (earlier.size() > mostEarlier) earlier.erase(earlier.begin());
    context = request.MetaPayment;
}

void DeleteMetaPayment(LocalCall& call, const DeleteMetaPaymentOperation::Request& request) {
    MetaPaymentWrapper* stored = call.profile.MetaPayments.Find(request.ProductId);
    if (!stored) return;
    if (request.WasRefused) {
        // The stored purchase is paid for, so it isn't the refused one.
        if (stored->MetaPayment["paid"].Flag()) return;
        KeepRefused(call, request.ProductId, stored->MetaPayment);
    }
    stored->ForgetNewest();
    if (!stored->MetaPayment) call.profile.MetaPayments.Remove(request.ProductId);
}

void GetMetaPayment(LocalCall& call, const GetMetaPaymentOperation::Request& request,
                    GetMetaPaymentOperation::Response& response) {
    response.MetaPayment = call.profile.MetaPayments.Get(request.ProductId).MetaPayment;
}

void GetClosingProducts(LocalCall& call, const GetClosingOfferMetaPaymentOperation::Request& request,
                        GetClosingOfferMetaPaymentOperation::Response& response) {
    for (const auto& [productId, stored] : call.profile.MetaPayments) {
        const auto* position =
            StaticData::Find(&StaticData::Bank, static_cast<int>(stored.MetaPayment["bank_id"].Integer()));
        if (position && std::ranges::count(position->CloseActionIds(), request.OfferId))
            response.Products.push_back(productId);
    }
}

const bool KNOWN = LocalHandler::Know({
    Handle<PaymentOperation, Credit<ReceiptRequest, &ReceiptRequest::TransactionId>>(),
    Handle<PaymentHuaweiOperation, Credit<HuaweiReceiptRequest, &HuaweiReceiptRequest::OrderId>>(),
    Handle<BankItemBuyOperation, CountPurchase>(),
    Handle<BuyBankItemPackWithAdOperation, TakePackForAdvert>(),
    Handle<AddMetaPaymentOperation, AddMetaPayment>(),
    Handle<DeleteMetaPaymentOperation, DeleteMetaPayment>(),
    Handle<GetMetaPaymentOperation, GetMetaPayment>().WithoutCommit(),
    Handle<GetClosingOfferMetaPaymentOperation, GetClosingProducts>().WithoutCommit(),
});
} // namespace
