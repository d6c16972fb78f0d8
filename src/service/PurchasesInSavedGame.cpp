/*
 * Carries purchases between devices inside the settings of a saved game. AddTo() writes them into
 * the copy that is about to be uploaded. On the receiving device UnfinishedIn() parses them, and
 * OnlyIn() finds those that one of two games lacks. TakeFromUser() merges them into the profile,
 * while LearnFromOther() sends an operation for each purchase that the device lacks.
 */
#include "service/PurchasesInSavedGame.h"

#include "core/Game.h"
#include "net/IServiceProvider.h"
#include "net/operations/PaymentOperations.h"
#include "offers/store/CreditedPurchases.h"

static constexpr const char *PurchasesKey = "purchases", *CreditedKey = "credited_purchases";

void PurchasesInSavedGame::AddTo(ServerUser& sent, const BaseApiResponse& profile) {
    if (!profile.MetaPayments.Empty())
        sent.Settings[PurchasesKey] = Json::Parse(WriteJson(profile.MetaPayments));
    if (Json credited = CreditedPurchases::Sent()) sent.Settings[CreditedKey] = std::move(credited);
}

static void LearnCredited(const ServerUser& sent) {
    if (const Json* credited = sent.Settings.Find(CreditedKey)) CreditedPurchases::Learn(*credited);
}

static OrderedMap<std::string, MetaPaymentWrapper> UnfinishedIn(const ServerUser& sent) {
    OrderedMap<std::string, MetaPaymentWrapper> purchases;
    std::string error;
    if (const Json* unfinished = sent.Settings.Find(PurchasesKey))
        ReadJson(unfinished->Print(), purchases, error);
    return purchases;
}

/// Forgets which steps of a purchase are done, because the rewards of these steps may have gone into another
/// saved game.
static void TakeBackSteps(Json& context) {
    for (const char* step : {"paid", "granted", "over"}) // "over" was written by former builds
        if (context.Has(step)) context.MakeMap().Remove(step);
}

/// Returns the unfinished purchases of a product that are in `one` and not in `other`.
static std::vector<Json> OnlyIn(const MetaPaymentWrapper& one, const MetaPaymentWrapper& other) {
    const auto allOf = [](const MetaPaymentWrapper& purchase) {
        // Works on copies, so the profile keeps its steps. Both sides lose them before the
        // comparison; otherwise a purchase that is "paid" in one game and not yet in the other
        // would count as two.
        std::vector<Json> all = purchase.Earlier;
        if (purchase.MetaPayment) all.push_back(purchase.MetaPayment);
        std::ranges::for_each(all, TakeBackSteps);
        return all;
    };
    std::vector<Json> begun = allOf(one);
    // A known purchase cancels at most one equal entry: A, A, B against A leaves A, B.
    for (const Json& known : allOf(other))
        if (const auto same = std::ranges::find(begun, known); same != begun.end()) begun.erase(same);
    return begun;
}

void PurchasesInSavedGame::LearnFromOther(const ServerUser& sent) {
    LearnCredited(sent);
    for (const auto& [productId, purchase] : UnfinishedIn(sent))
        for (Json& context : OnlyIn(purchase, Game::ServiceProvider->Data()->MetaPayments.Get(productId)))
            Game::ServiceProvider->RequestPromise(
                AddMetaPaymentOperation({.MetaPayment = std::move(context), .KeepsEarlier = true}));
}

void PurchasesInSavedGame::TakeFromUser(BaseApiResponse& profile) {
    for (auto& [productId, purchase] : profile.MetaPayments) TakeBackSteps(purchase.MetaPayment);
    for (auto& [productId, purchase] : UnfinishedIn(*profile.User)) {
        std::vector<Json> own = OnlyIn(profile.MetaPayments.Get(productId), purchase);
        // The downloaded purchase stays the current one, with its steps. If the device has X, and
        // the download has Y with the earlier Z, the result is Y with the earlier X, Z.
        purchase.Earlier.insert(purchase.Earlier.begin(), std::move_iterator(own.begin()),
                                std::move_iterator(own.end()));
        profile.MetaPayments[productId] = std::move(purchase);
    }
    LearnCredited(*profile.User);
    // Must follow the reading of both lists. AddTo() writes no empty list, so a key left here
    // would be uploaded again with outdated purchases.
    for (const char* key : {PurchasesKey, CreditedKey}) profile.User->Settings.Remove(key);
}
