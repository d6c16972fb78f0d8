/*
 * Turns a store's receipt into goods. Both public entry points pack their proof into a request for
 * Validate, which finds the bank position, asks the server, keeps the purchase's context and then
 * requests the credit. The position comes from a JSON list in the preferences: SaveOriginalBankId
 * has to add the note before the receipt is checked, or Validate falls back to the position that
 * sells the product now. The note is dropped only after the credit is on the disk, so an
 * interrupted purchase can be checked again.
 */
#include "offers/store/PurchaseHandler.h"

#include "engine/data/Preferences.h"
#include "engine/data/Records.h"
#include "foundation/Format.h"
#include "net/QueryErrors.h"
#include "net/ServerLogs.h"
#include "net/operations/PaymentOperations.h"
#include "offers/bank/UserBank.h"
#include "offers/store/CreditedPurchases.h"
#include "profile/SendAndApply.h"
#include "profile/UserData.h"
#include "service/LostAccount.h"
#include "service/MobileServiceProvider.h"

RECORD_FIELDS(PayData, FIELD(Id), FIELD(Pos), FIELD(OrderId));

namespace {
constexpr const char* Tag = "[PurchaseHandler]";

// SaveOriginalBankId appends, so the search runs from the back. With positions 7 for A, 9 for B
// and 8 for A, product A gives 8. Entries with Id 0 are skipped, because callers take 0 for "no
// note". The iterator points into `entries`, which must outlive it.
auto NewestOf(std::vector<PayData>& entries, const std::string& productId) {
    return std::find_if(entries.rbegin(), entries.rend(),
                        [&](const PayData& entry) { return entry.Id != 0 && entry.Pos == productId; });
}

// These overloads let Validate file a purchase under its transaction for either kind of request;
// for Huawei, the order id takes that role.
const std::string& TransactionOf(const ReceiptRequest& request) {
    return request.TransactionId;
}
const std::string& TransactionOf(const HuaweiReceiptRequest& request) {
    return request.OrderId;
}

/// Returns the number of a bank position that sells this product; 0 if there is none.
int PositionThatSells(const std::string& productId) {
    const UserBankItem* position = Game::User->Bank->GetByProductId(productId);
    return position ? position->Id : 0;
}

/// Asks the server to check a receipt. If the server refuses, asks again in the name of the device's former
/// accounts (see LostAccount): the player may have paid under one of them.
template <class Check>
Promise<std::shared_ptr<typename Check::Response>> AskServer(typename Check::Request request) {
    Failure refusal;
    try {
        co_return co_await Game::ServiceProvider->RequestPromise(Check(request), false);
    } catch (...) {
        refusal = Failure::Current();
    }
    // Handled outside the catch block, because C++ allows no co_await in a handler. A failure that
    // isn't a refusal goes to the caller at once, without the question for former accounts.
    if (!IsRefusal(refusal)) refusal.Throw();
    const auto asFormer = LostAccount::AskAsFormer(Check(request));
    co_await asFormer.EitherWay();
    // If the second question fails too, the caller gets the first refusal and not the later
    // failure.
    if (!asFormer.IsResolved()) refusal.Throw();
    co_return std::static_pointer_cast<typename Check::Response>(asFormer.Get());
}
} // namespace

// --- Checking and crediting ---

Promise<PurchaseHandler::Verdict> PurchaseHandler::PurchaseSuccessful(const std::string& productId,
                                                                      const PurchaseProof& proof,
                                                                      const std::string& productInfo,
                                                                      bool isQuiet) {
    return Validate<CheckPaymentOperation, PaymentOperation>(productId,
                                                             {.Sign = proof.Signature,
                                                              .Data = proof.Data,
                                                              .TransactionId = proof.TransactionId,
                                                              .ProductInfo = productInfo},
                                                             isQuiet);
}

Promise<PurchaseHandler::Verdict> PurchaseHandler::HuaweiPurchaseSuccessful(const std::string& productId,
                                                                            const std::string& orderID,
                                                                            const std::string& purchaseToken,
                                                                            bool isQuiet) {
    lastGAPosition = productId;
    return Validate<CheckPaymentHuaweiOperation, PaymentHuaweiOperation>(
        productId, {.OrderId = orderID, .PurchaseToken = purchaseToken, .ProductId = productId}, isQuiet);
}

// The arguments are taken by value, because the coroutine goes on after the caller's own strings
// may be gone. Any exception before RemovePayments leaves the note in place for the next check.
template <class Check, class Credit>
Promise<PurchaseHandler::Verdict> PurchaseHandler::Validate(std::string productId,
                                                            typename Check::Request request, bool isQuiet) {
    const int startedFor = GetOriginalBankIdByProductIdReverse(productId);
    // The position is written into the request, so that check and credit name the same one. A note
    // for position 12 wins even if position 15 sells the product now; without a note it is 15, and
    // 0 if no position sells it. `startedFor` stays separate, because it also tells below whether
    // a note exists.
    const int bankId = request.Position = startedFor != 0 ? startedFor : PositionThatSells(productId);
    LogMessage(Format("{} BankId first = {}", Tag, startedFor));
    LogMessage(Format("{} BankId second = {}", Tag, bankId));
    ServerLogs::PaymentBefore(productId, bankId);

    bool wasPay = false;
    std::vector<ItemCount> soldThere;
    try {
        const auto answer = co_await AskServer<Check>(request);
        wasPay = answer->WasPay;
        soldThere = answer->Payment;
        // An error in the answer is thrown here to share the logging below with failed requests.
        // It doesn't count if the server says that the purchase was already paid out.
        if (!wasPay && !answer->Error.empty()) throw ServerLogicException(answer->Error);
    } catch (...) {
        const Failure failure = Failure::Current();
        if (failure.Is<ServerLogicException>()) ServerLogs::PaymentGotBadAnswerFromServer(productId, bankId);
        const std::string line = Format("{} Exception {}. {}", Tag, productId, failure.Text());
        IsForOtherGame(failure) || isQuiet || failure.Is<NoInternetException>() ? LogWarning(line)
                                                                                : LogError(line);
        throw;
    }
    wasPay ? ServerLogs::PaymentGotAlreadyProvidedFromServer(productId, bankId)
           : ServerLogs::PaymentGotGoodAnswerFromServer(productId, bankId);
    // The game is reloading, and checks this purchase again afterwards.
    if (!Game::User || !Game::User->Bank) throw Rejection();
    // The server may know the receipt though the player lacks the goods, such as when its first answer was
    // lost. In doubt, the purchase is credited, because the device credits no transaction twice.
    const Keep<UserBank> bank = Game::User->Bank.Get();
    const Keep<MetaPayment> context = co_await bank->GetMetaPayment(productId);
    // One of three signs is enough: a note of the started purchase, a context kept for this
    // transaction, or a context of the product that isn't marked as paid. If the server knows the
    // receipt and none of them exists, nothing is credited.
    const bool mayBeOwed = startedFor != 0 || CreditedPurchases::ContextOf(TransactionOf(request)) ||
                           (context && !context->IsPaid);
    if (wasPay && !mayBeOwed) co_return Verdict::AlreadyProvided;

    // The context is kept before the credit is requested, so an interruption between the two steps
    // can't leave a credit without its context.
    co_await bank->KeepMetaPayment(TransactionOf(request), productId, bankId, std::move(soldThere));
    const auto credited = co_await Game::ServiceProvider->RequestPromise(Credit(request));
    // If the write to the disk fails, the note stays. The next check then finds `startedFor` set
    // and goes on to the credit, even if the server answers that the purchase was paid out.
    if (MobileServiceProvider::WaitForDisk()) RemovePayments(productId);
    credited->Error.empty() ? ServerLogs::PaymentGotGoodAnswerFromLocal(productId)
                            : ServerLogs::PaymentGotBadAnswerFromLocal(productId);
    ApplyOrThrow(*credited);
    // An answer without a payment means that this call gave nothing new, whatever the server's
    // check said.
    co_return credited->Payment ? Verdict::Credited : Verdict::AlreadyProvided;
}

// --- The preference with the started purchases ---

std::vector<PayData> PurchaseHandler::Load() {
    // An empty preference gives an empty list. Text that can't be read is logged and not thrown,
    // so the check of a purchase still goes on.
    const std::string text = Preferences::GetText(PAYMENTS_PREF);
    std::vector<PayData> entries;
    if (std::string error; !text.empty() && !ReadJson(text, entries, error))
        LogWarning(Format("{} The started purchases can't be read: {}", Tag, error));
    return entries;
}

// Replaces the whole list, so callers load it, change it and save it without waiting in between.
void PurchaseHandler::Save(const std::vector<PayData>& data) {
    Preferences::SetText(PAYMENTS_PREF, WriteJson(data));
    Preferences::Flush();
    LogPaymentsPref();
}

void PurchaseHandler::LogPaymentsPref() {
    LogMessage("*** PAYMENTS ***");
    LogMessage(Format("{} {}", Tag, Preferences::GetText(PAYMENTS_PREF)));
}

// Starting the same product twice leaves two notes, and RemovePayments takes away one at a time.
void PurchaseHandler::SaveOriginalBankId(const std::string& productId, int originalId) {
    std::vector<PayData> entries = Load();
    entries.push_back({.Id = originalId, .Pos = productId});
    LogMessage(Format("{} Payment add with id {}", Tag, originalId));
    Save(entries);
}

int PurchaseHandler::GetOriginalBankIdByProductIdReverse(const std::string& productId) {
    std::vector<PayData> entries = Load();
    LogMessage(Format("{} trying get BankId for {}. Payments = {}", Tag, productId, WriteJson(entries)));
    const auto newest = NewestOf(entries, productId);
    return newest == entries.rend() ? 0 : newest->Id;
}

void PurchaseHandler::RemovePayments(const std::string& productId) {
    std::vector<PayData> entries = Load();
    // The base() of a reverse iterator points one element behind it, hence the std::next. If the
    // newest note is at index 2 of 3, newest.base() is the end, and std::next(newest).base() is
    // index 2, the one to erase.
    if (const auto newest = NewestOf(entries, productId); newest != entries.rend())
        entries.erase(std::next(newest).base());
    Save(entries);
}
