#include "config/StaticData.h"
#include "engine/device/SimulatedStore.h"
#include "net/operations/BankOperations.h"
#include "net/operations/PaymentOperations.h"
#include "offers/bank/UserBankItem.h"
#include "standin/StandInServer.h"

// Receipts. Only those of the simulated store are good, each of them once, and for its own product.

namespace {
struct SavedReceipts {
    static constexpr const char* Key = "receipts";

    std::vector<std::string> Orders;

    RECORD(SavedReceipts);
};
RECORD_FIELDS(SavedReceipts, KEY("orders", Orders));

/// Two stores share the action: the one sends its signed purchase, the other the whole receipt as a token.
struct AnyReceipt {
    struct Request : ReceiptRequest {
        std::string PurchaseToken;
        RECORD(Request);
    };
    using Response = CheckPaymentOperation::Response;
    static constexpr const OperationKind& Kind = CheckPaymentOperation::Kind;
};
RECORD_FIELDS_FROM(AnyReceipt::Request, ReceiptRequest, KEY("purchase_token", PurchaseToken));

Json Read(const std::string& text) {
    std::string error;
    return Json::Parse(text, error);
}

bool IsSoldAs(int positionId, const std::string& productId) {
    const StaticBankItem* entry = StaticData::Find(&StaticData::Bank, positionId);
    if (!entry) return false;
    const auto position = Make<UserBankItem>(positionId, *entry);
    return !productId.empty() &&
           (productId == position->ProductId() || productId == position->OldProductId());
}

void CheckPayment(StandInCall& call, const AnyReceipt::Request& request, AnyReceipt::Response& answer) {
    const Json signedPurchase = request.PurchaseToken.empty()
                                    ? Json::Map{{"json", request.Data}, {"signature", request.Sign}}
                                    : Read(Read(request.PurchaseToken)["Payload"].Text());
    const std::string purchase = signedPurchase["json"].Text();
    const std::string order = Read(purchase)["orderId"].Text();
    if (order.empty() || signedPurchase["signature"].Text() != SimulatedStore::Signature(purchase))
        throw StandInRefusal("Bad receipt");
    if (!IsSoldAs(request.Position, Read(purchase)["productId"].Text()))
        throw StandInRefusal("The receipt is for another product");

    std::vector<std::string>& orders = call.Server.Saved.Get<SavedReceipts>().Orders;
    answer.WasPay = std::ranges::count(orders, order) > 0;
    if (!answer.WasPay) orders.push_back(order);
}

const bool known[] = {
    StandInServer::Answer<AnyReceipt>(CheckPayment),
    // Statistics, which nobody reads here.
    StandInServer::Answer<ShowBankPosOperation>([](StandInCall&, const auto&, auto&) {}),
};
} // namespace
