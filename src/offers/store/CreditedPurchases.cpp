#include "offers/store/CreditedPurchases.h"

#include "engine/data/Preferences.h"
#include "engine/data/Records.h"
#include "engine/time/DelayedCall.h"
#include "net/operations/PaymentOperations.h"
#include "offers/bank/UserBank.h"
#include "offers/store/AbstractStorePurchases.h"
#include "platform/PlatformMobile.h"
#include "profile/SendAndApply.h"
#include "profile/UserData.h"
#include "service/SaveChoice.h"
#include "service/local/LocalServiceProvider.h"

namespace {
/// The device remembers only half as many purchases as a saved game. If the saved game forgot a purchase
/// first, the device would give the goods again.
constexpr std::ptrdiff_t MostKept = 100;
constexpr float PauseBetween = 1;

struct KeptPurchase {
    std::string Uid, Transaction;
    int Position = 0;
    Json Context; ///< the MetaPayment as it was before the goods were given
    RECORD(KeptPurchase);
};
RECORD_FIELDS(KeptPurchase, KEY("uid", Uid), KEY("transaction_id", Transaction), KEY("pos", Position),
              KEY("context", Context));

using List = std::vector<KeptPurchase>;

List Read(const std::string& text) {
    List kept;
    std::string error;
    ReadJson(text, kept, error);
    return kept;
}

List Load() {
    return Read(Preferences::GetText(CreditedPurchases::PREFERENCE, "[]"));
}

void Save(const List& kept) {
    Preferences::SetText(CreditedPurchases::PREFERENCE, WriteJson(kept));
    Preferences::Flush();
}

void DropOldest(List& kept) {
    if (std::ssize(kept) > MostKept) kept.erase(kept.begin(), kept.end() - MostKept);
}

bool Has(const List& kept, const std::string& transaction) {
    return std::ranges::count(kept, transaction, &KeptPurchase::Transaction) > 0;
}

const Json& Credited() {
    return Game::ServiceProvider->Data()->Setting("credited_transactions");
}

bool IsInGame(const std::string& transaction) {
    // A saved game that comes from the server may lack the list of transactions.
    if (!Credited()) return Game::User->Bank->PayCount > 0;
    return CreditedPurchases::IsCredited(transaction);
}

Promise<> GiveAnew(KeptPurchase purchase) {
    const SavedTogether contextAndItems;
    co_await SendAndApply(AddMetaPaymentOperation({.MetaPayment = purchase.Context, .KeepsEarlier = true}));
    co_await SendAndApply(
        PaymentOperation({.Position = purchase.Position, .TransactionId = purchase.Transaction}));
}

/// Gives the goods of this purchase if the saved game lacks them. False if they must wait, because a purchase
/// of the same product is in process.
Promise<bool> GiveIfMissing(KeptPurchase purchase) {
    const UserBankItem* position = UserBank::Position(purchase.Position);
    if (purchase.Uid != CurrentUid() || !position) co_return true;
    const std::string productId = position->ProductId();
    const Keep<UserBank> bank = Game::User->Bank.Get();
    const bool isMissing = !IsInGame(purchase.Transaction);
    if (bank->IsAwaited(productId) || AbstractStorePurchases::Current()->IsInProcess(productId))
        co_return !isMissing;
    if (isMissing) co_await GiveAnew(purchase);
    co_await bank->FollowUp(productId);
    co_return true;
}
} // namespace

void CreditedPurchases::Add(const std::string& transaction, int position, const MetaPayment* context) {
    if (transaction.empty() || !context) return;
    List kept = Load();
    if (Has(kept, transaction)) return;
    kept.push_back({CurrentUid(), transaction, position, context->AsBegun()});
    DropOldest(kept);
    Save(kept);
}

bool CreditedPurchases::IsCredited(const std::string& transaction) {
    return std::ranges::count(Credited().Elements(), Json(transaction)) > 0;
}

Json CreditedPurchases::ContextOf(const std::string& transaction) {
    for (KeptPurchase& purchase : Load())
        if (purchase.Transaction == transaction && purchase.Uid == CurrentUid())
            return std::move(purchase.Context);
    return {};
}

void CreditedPurchases::ChangeOwner(const std::string& formerUid, const std::string& uid) {
    List kept = Load();
    for (KeptPurchase& purchase : kept)
        if (purchase.Uid == formerUid) purchase.Uid = uid;
    Preferences::SetText(PREFERENCE, WriteJson(kept));
}

Json CreditedPurchases::Sent() {
    List kept = Load();
    std::erase_if(kept, [](const KeptPurchase& purchase) { return purchase.Uid != CurrentUid(); });
    DropOldest(kept);
    return kept.empty() ? Json() : Json::Parse(WriteJson(kept));
}

/// Adds the credited purchases that came with a saved game, even if the device's list gets too long.
/// GiveWhatCanBe shortens the list after it has given the missing goods.
void CreditedPurchases::Learn(const Json& sent) {
    List kept = Load(), told = Read(sent.Print());
    DropOldest(told);
    std::erase_if(told, [&](const KeptPurchase& purchase) { return Has(kept, purchase.Transaction); });
    if (told.empty()) return;
    std::ranges::move(told, std::back_inserter(kept));
    Save(kept);
}

Promise<bool> CreditedPurchases::GiveWhatCanBe() {
    static int runs = 0;
    const int run = ++runs;
    bool isAllThere = true;
    for (const KeptPurchase& purchase : Load()) {
        if (run != runs) co_return true; // a later call has begun anew, as after a reload
        isAllThere &= co_await GiveIfMissing(purchase);
    }
    if (List kept = Load(); isAllThere && std::ssize(kept) > MostKept) {
        DropOldest(kept);
        Save(kept);
    }
    co_return isAllThere;
}

Promise<> CreditedPurchases::GiveWhatIsMissing() {
    // SocialPurchase itself calls GiveWhatCanBe, after it has credited the payments that the server reports.
    if (Game::Mobile->SocialPurchase) co_return;
    for (;;) {
        co_await SaveChoice::WhenSettled(); // before that, another saved game may replace this one
        if (co_await GiveWhatCanBe()) co_return;
        co_await DelayedCall::UnscaledWait(PauseBetween, Game::ServiceProvider.Get());
    }
}
