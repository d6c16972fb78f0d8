/*
 * Sells through the dialogs of a social network's page, and credits what the server reports. The
 * two halves are separate: MakePurchase only opens the dialog and notes the outcome, while the
 * goods come from the reported transactions, which wait in a map until they are credited.
 * OnGameStart and each new report start CheckPaymentTransactions, which lets only one run at a
 * time work through the map.
 */
#include "offers/store/SocialPurchase.h"

#include "foundation/Format.h"
#include "net/QueryErrors.h"
#include "net/ServerLogs.h"
#include "net/operations/PaymentOperations.h"
#include "offers/bank/UserBank.h"
#include "offers/store/CreditedPurchases.h"
#include "profile/SendAndApply.h"
#include "profile/UserData.h"
#include "social/SocialNetwork.h"
#include "social/adapters/AbstractSocialAdapter.h"

template <class Sale>
static Promise<Json> OpenDialog(const UserBankItem& item, Json others) {
    return Game::Social->Request(
        Sale(item.Name(), item.Description(), item.Position(), item.SnMoney, std::move(others)));
}

Promise<> SocialPurchase::MakePurchase(const UserBankItem& item, const std::string& referer,
                                       const Json& parametres) {
    LogMessage(Format("buySocial from {} SnMoney, id={}", item.SnMoney, item.Id));
    const Json others =
        Json::Map{{"ref", referer}, {"loc", UserData::Group()}, {"bk_ref", parametres.Print()}};
    const bool isOnce = item.Period < 1;
    ++_dialogs;
    // Must be read before `_dialog` is replaced in the next statement, because it asks about the
    // previous dialog. Once true, it stays true.
    _haveOverlapped |= _dialog.IsPending();
    const Promise<Json> dialog = _dialog =
        isOnce ? OpenDialog<Payment>(item, others) : OpenDialog<SocialSubscription>(item, others);
    // The page answers with a plain false when the player leaves. Throwing turns this into a
    // failure, so that it reaches the handler below that cancels the purchase.
    const auto refuse = [](const Json& outcome) {
        if (outcome == Json(false)) throw ExpectedError("The player has left the page's dialog");
    };
    return dialog.Then(refuse).Then(
        this,
        [isOnce, productId = item.ProductId()] {
            LogMessage(isOnce ? "get bank data" : "get subscription data");
            if (Game::User && Game::User->Bank) Game::User->Bank->OnPaid(productId);
        },
        [this, number = _dialogs, productId = item.ProductId()](const Failure& failure) {
            // If a later dialog was opened, this purchase isn't cancelled, because the page may still charge
            // for it.
            if (number != _dialogs) return;
            LogWarning(failure.Text());
            LogWarning("cancel payment");
            // The game loads anew, and nobody waits for the purchase.
            if (!Game::User || !Game::User->Bank) return;
            // After overlapping dialogs, the purchase is reported as failed but still open.
            Game::User->Bank->ExecErrorCallback(productId, failure, _haveOverlapped);
        });
}

Promise<> SocialPurchase::OnGameStart() {
    // Set first, or the check would return at once. Transactions that were reported earlier are
    // already in the map and are credited now.
    _canCheckTransactions = true;
    return CheckPaymentTransactions();
}

void SocialPurchase::OnServerPaymentTransaction(
    const OrderedMap<std::string, Json>& serverPaymentTransactions) {
    // A report that comes again replaces the record under its id, so a waiting transaction is not
    // listed twice.
    for (const auto& [id, record] : serverPaymentTransactions) _serverPaymentTransactions[id] = record;
    CheckPaymentTransactions();
}

Promise<> SocialPurchase::CheckPaymentTransactions() {
    if (!Game::IsLoaded || !_canCheckTransactions || !_crediting.expired()) co_return;
    const auto run = std::make_shared<bool>(); // expires when this coroutine ends, even if a reload ends it
    _crediting = run;
    // MetaPayment::OnConfirm may still have to run for purchases that are already credited.
    const auto contexts = Game::ServiceProvider->Data()->MetaPayments;
    // The loop walks a copy, because the saved contexts may change while it waits.
    for (const auto& [productId, stored] : contexts)
        co_await Game::User->Bank->FollowUp(productId).EitherWay();
    // A transaction that can't be credited must not hold up those that come after it.
    std::size_t failed = 0;
    do {
        // `failed` counts the failures and is also the index of the next transaction to try,
        // because a credited one leaves the map and the next moves up. With A, B, C where B fails:
        // A is removed, B raises `failed` to 1, C is then at index 1 and is removed, and the loop
        // ends with B left. New reports raise the count, so this run takes them too.
        while (failed < _serverPaymentTransactions.Count())
            if (!co_await TryToCredit(_serverPaymentTransactions.At(failed).first)) ++failed;
        // Gives the goods of earlier purchases that this saved game lacks.
        co_await CreditedPurchases::GiveWhatCanBe().EitherWay();
    } while (failed < _serverPaymentTransactions.Count());
}

Promise<bool> SocialPurchase::TryToCredit(std::string id) {
    LogMessage(
        Format("[SocialPurchase] CheckPaymentTransactions count = {}", _serverPaymentTransactions.Count()));
    try {
        // Removed only after Credit has finished, so a failed transaction stays for the next run.
        // The id is a copy, because removing the entry destroys the key in the map.
        co_await Credit(id, _serverPaymentTransactions.Get(id));
        _serverPaymentTransactions.Remove(id);
        co_return true;
    } catch (...) {
        const Failure failure = Failure::Current();
        const std::string line = "[SocialPurchase] Exception " + id + ". " + failure.Text();
        failure.Is<NoInternetException>() ? LogWarning(line) : LogError(line);
        co_return false;
    }
}

// No receipt check comes first, because the server itself has reported the transaction.
Promise<> SocialPurchase::Credit(std::string transactionId, Json record) {
    const TransactionQueueData sale = Game::Social->Adapter->ParseTransactionQueue(record);
    const UserBankItem* position = UserBank::Position(sale.PositionId);
    if (!position) throw std::runtime_error(Format("No bankItem id = {}", sale.PositionId));
    const std::string productId = position->ProductId();
    ServerLogs::PaymentBefore(productId, position->Id);

    co_await Game::User->Bank->KeepMetaPayment(transactionId, productId, sale.PositionId);
    const auto answer = co_await Game::ServiceProvider->RequestPromise(
        PaymentOperation({.Position = sale.PositionId,
                          .Sign = sale.Signature,
                          .Data = record.Print(),
                          .TransactionId = std::move(transactionId)}));
    answer->Error.empty() ? ServerLogs::PaymentGotGoodAnswerFromLocal(productId)
                          : ServerLogs::PaymentGotBadAnswerFromLocal(productId);
    ApplyOrThrow(*answer);
    // Without a payment there is nothing new to show. The call still succeeds, so TryToCredit
    // removes the transaction.
    if (answer->Payment) co_await Game::User->Bank->ExecSuccessCallback(productId);
}
