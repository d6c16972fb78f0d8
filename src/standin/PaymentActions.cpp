#include "config/Settings.h"
#include "engine/device/SimulatedServices.h"
#include "engine/device/SimulatedStore.h"
#include "net/operations/BankOperations.h"
#include "net/operations/PaymentOperations.h"
#include "offers/bank/UserBankItem.h"
#include "standin/AccountEndpoints.h"
#include "standin/StandInOffers.h"
#include "standin/StandInServer.h"

// The stand-in server's answers about payments. Only receipts of the simulated store are valid. Several
// players may share a store account, so `MayHaveGoods` decides who gets the goods of a payment.

namespace {
constexpr std::size_t LongestOrder = 100, MostOrders = 10'000;
constexpr std::int64_t LongestAbsence = 7 * 24 * 3600;

struct SavedReceipts {
    static constexpr const char* Key = "receipts";

    /// Uid of the player who gets the goods, by the store's order id.
    OrderedMap<std::string, std::string> Owners;
    std::vector<std::string> CreditedOnPages;
    std::size_t PagePayments = 0; ///< how many payments on web pages PushNewPayments has handled

    RECORD(SavedReceipts);
};
RECORD_FIELDS(SavedReceipts, KEY("owners", Owners), KEY("orders", CreditedOnPages),
              KEY("page", PagePayments));

bool HasCredited(const StandInAccount& account, const std::string& transaction) {
    const Json* noted = account.Profile ? account.Profile->Settings.Find("credited_transactions") : nullptr;
    return noted && std::ranges::count(noted->Elements(), Json(transaction)) > 0;
}

/// The request to check a receipt. A receipt of Huawei's store comes in `PurchaseToken`.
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

bool IsSoldAs(const StandInRules& rules, int positionId, const std::string& productId) {
    const StaticBankItem* entry = rules.Bank->Get(positionId);
    if (!entry) return false;
    const auto position = Make<UserBankItem>(positionId, *entry);
    position->prefix = rules.Settings->IAPPrefix;
    position->prefixOld = rules.Settings->IAPPrefixOld;
    return !productId.empty() &&
           (productId == position->ProductId() || productId == position->OldProductId());
}

bool IsAway(const StandInCall& call, const StandInAccount& owner) {
    return owner.LastSeen + LongestAbsence <= call.Now;
}

/// True if the player who asks may have the goods of a payment. `owner` is the player to whom the server has
/// promised them, or else the buyer. Another player gets them only if the owner seems to have given up their
/// account.
bool MayHaveGoods(StandInCall& call, const StandInAccount* owner, const StandInAccount* buyer,
                  std::int64_t paidAt) {
    // The owner is null if the server finds no account for the payment.
    if (!owner || owner == &call.Account) return true;
    const bool isAway = IsAway(call, *owner);
    const bool isGivenUp = AccountEndpoints::HasGivenUp(call.Account, owner->Uid);
    if (owner != buyer) return isGivenUp || isAway;
    if (buyer->HasSignIn) return false;
    const bool isSamePhone = buyer->LastSequences.Has(call.Muid);
    return isGivenUp || isSamePhone || (isAway && call.Account.RegisterTime > paidAt);
}

/// The goods that a payment brings, apart from those that bank.json lists. The coins of a money box are read
/// from the buyer's saved game.
std::vector<ItemCount> GoodsOf(const StandInAccount* buyer, const std::string& productId, int position) {
    std::vector<ItemCount> goods = StandInOffers::GoodsAt(position);
    if (!buyer || !buyer->Profile) return goods;
    const MaybeMap<std::string, Json>& noted = buyer->Profile->Settings;
    const Json refused = noted.Get(DeleteMetaPaymentOperation::Refused)[productId];
    const Json begun = noted.Get("purchases")[productId]["meta"];
    std::string error;
    if (const Json reward = (begun ? begun : refused)["reward"]) ReadJson(reward.Print(), goods, error);
    return goods;
}

void CheckPayment(StandInCall& call, const AnyReceipt::Request& request, AnyReceipt::Response& answer) {
    const Json signedPurchase = request.PurchaseToken.empty()
                                    ? Json::Map{{"json", request.Data}, {"signature", request.Sign}}
                                    : Read(Read(request.PurchaseToken)["Payload"].Text());
    const std::string signedText = signedPurchase["json"].Text();
    const Json purchase = Read(signedText);
    const std::string order = purchase["orderId"].Text();
    if (order.empty() || order.size() > LongestOrder ||
        signedPurchase["signature"].Text() != SimulatedStore::Signature(signedText))
        throw StandInRefusal("Bad receipt");
    if (!IsSoldAs(call.Server.Rules, request.Position, purchase["productId"].Text()))
        throw StandInRefusal("The receipt is for another product");

    auto& owners = call.Server.Saved.Get<SavedReceipts>().Owners;
    const StandInAccounts& accounts = call.Server.Accounts;
    const StandInAccount* const buyer = accounts.Find(Read(purchase["payload"].Text())["uid"].Text());
    // The player to whom an earlier answer has promised these goods; may be null.
    const StandInAccount* const first = accounts.Find(owners.Get(order));
    const StandInAccount* const owner = first ? first : buyer;
    const bool isOver = owner && HasCredited(*owner, order);
    const std::int64_t paidAt = purchase["time"].Integer();
    // Even after the answer "already given", the device could credit the goods. So a player who must not have
    // them is refused, unless the owner has them and has been away for a week.
    if (!MayHaveGoods(call, owner, buyer, call.IsOfTheFuture(paidAt) ? 0 : paidAt) &&
        !(isOver && IsAway(call, *owner)))
        throw StandInRefusal(CheckPaymentOperation::OfAnother);
    answer.WasPay = isOver;
    if (isOver) return;
    owners[order] = call.Account.Uid;
    answer.Payment = GoodsOf(buyer, purchase["productId"].Text(), request.Position);
    if (owners.Count() > MostOrders) owners.Remove(owners.At(0).first);
}

// --- Payments on a social network's page ---

/// Returns payments that the player has made on a social network's page, but that no uploaded saved game has
/// credited yet.
OrderedMap<std::string, Json> UncreditedOf(const StandInAccount& account, StandInServer& server) {
    std::vector<std::string>& credited = server.Saved.Get<SavedReceipts>().CreditedOnPages;
    const Json all = SimulatedHostPage::Payments();
    OrderedMap<std::string, Json> payments;
    for (const auto& [id, payment] : all.Members()) {
        if (payment["user_id"].Text() != account.Uid || std::ranges::count(credited, id)) continue;
        if (HasCredited(account, id))
            credited.push_back(id); // noted here, because the saved game forgets its oldest payments
        else
            payments[id] = payment;
    }
    return payments;
}

void TellPayments(StandInCall& call, BaseApiResponse& answer) {
    if (auto payments = UncreditedOf(call.Account, call.Server); !payments.Empty())
        answer.Server.Make()[call.Account.Uid].Transactions = std::move(payments);
}

/// Sends a push for each new payment on a hosting page, so that the player gets the goods without reloading
/// the page.
void PushNewPayments(StandInServer& server) {
    std::size_t& heard = server.Saved.Get<SavedReceipts>().PagePayments;
    const Json payments = SimulatedHostPage::Payments();
    for (; heard < payments.Count(); ++heard) {
        const auto& [id, payment] = payments.Members().At(heard);
        const StandInAccount* account = server.Accounts.Find(payment["user_id"].Text());
        if (!account) continue;
        BaseApiResponse news;
        news.Server.Make()[account->Uid].Transactions.Make()[id] = payment;
        server.Push(account->Channel().Name, news);
    }
}

const bool KNOWN[] = {
    StandInServer::Answer<AnyReceipt>(CheckPayment),
    StandInServer::OnInfo(TellPayments),
    StandInServer::EverySecond(PushNewPayments),
    // The stand-in server accepts this request, but has no use for it.
    StandInServer::Answer<ShowBankPosOperation>([](StandInCall&, const auto&, auto&) {}),
};
} // namespace
