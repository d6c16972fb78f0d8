/*
 * Gathers the player's payments from two sources and raises `Charged` for them: purchases that the
 * store reports, and payment operations that the game sends. The two static methods ask how far a
 * payment has got, and look either into the simulated store or, if the game runs in a web page,
 * into the saved game and the page's own payments.
 */
#include "devtools/wander/PaymentReports.h"

#include "core/Game.h"
#include "devtools/wander/Walk.h"
#include "engine/device/HostPage.h"
#include "engine/device/OutsideServices.h"
#include "engine/device/SimulatedServices.h"
#include "engine/device/SimulatedStore.h"
#include "net/IServiceProvider.h"
#include "net/operations/OperationWatch.h"
#include "net/operations/PaymentOperations.h"
#include "offers/bank/UserBank.h"
#include "profile/UserData.h"

namespace {
bool IsCredited(const std::string& transaction) {
    const Json& credited = Game::ServiceProvider->Data()->Setting("credited_transactions");
    return std::ranges::count(credited.Elements(), Json(transaction)) > 0;
}
} // namespace

PaymentReports::PaymentReports(Walk& walk) {
    walk.Launched.Add(this, [this] {
        OutsideServices::All().store->Purchased.Add(
            this, [this](const StoreProduct& product) { Charged.Raise(product.id, product.transactionId); });
    });
    // Some payments aren't reported by the store, such as those in a web page. But the game sends a
    // PaymentOperation for these, too.
    OperationWatch::Asked.Add(this, [this](const Operation& operation) {
        if (!operation.Is<PaymentOperation>()) return;
        const auto& payment = operation.RequestAs<PaymentOperation>();
        const UserBankItem* position = UserBank::Position(payment.Position);
        // Skips a payment that is already credited. One that is sent again before that raises
        // `Charged` again.
        if (position && !IsCredited(payment.TransactionId))
            Charged.Raise(position->ProductId(), payment.TransactionId);
    });
}

// In a web page, only the product decides, and `transaction` is ignored.
bool PaymentReports::IsOpen(const std::string& product, const std::string& transaction) {
    if (!OutsideServices::All().page->Exists())
        return SimulatedStore::OpenTransaction(product) == transaction;
    const MetaPaymentWrapper* stored = Game::ServiceProvider->Data()->MetaPayments.Find(product);
    return stored && stored->MetaPayment["paid"].Flag();
}

std::vector<std::string> PaymentReports::Forgotten() {
    std::vector<std::string> forgotten;
    const Json payments = SimulatedHostPage::Payments();
    // Stays empty outside a web page. The page's payments may belong to several users, so they are
    // filtered by the player's number.
    if (OutsideServices::All().page->Exists())
        for (const auto& [transaction, payment] : payments.Members())
            if (payment["user_id"].Text() == Game::User->Uid() && !IsCredited(transaction))
                forgotten.push_back(transaction);
    return forgotten;
}
