/*
 * Passes purchases on through the settings of an uploaded saved game, with one purchase per
 * product. AddTo() fills the settings, and UnfinishedIn() and LearnCredited() read them on the
 * receiving device. There TakeFromUser() lets a downloaded purchase replace the device's entry for
 * the same product, whereas LearnFromOther() keeps the device's entry and requests just the
 * missing products.
 */
#include "service/SentPurchases.h"

#include "core/Game.h"
#include "net/IServiceProvider.h"
#include "net/operations/PaymentOperations.h"
#include "offers/store/KeptPurchases.h"

static constexpr const char *PurchasesKey = "purchases", *CreditedKey = "credited_purchases";

void SentPurchases::AddTo(ServerUser& sent, const BaseApiResponse& profile) {
    OrderedMap<std::string, MetaPaymentWrapper> unfinished;
    // Finished purchases stay out. If all are "over", the key isn't written at all.
    for (const auto& [productId, purchase] : profile.MetaPayments)
        if (!purchase.MetaPayment["over"].Flag()) unfinished[productId] = purchase;
    if (!unfinished.Empty()) sent.Settings[PurchasesKey] = Json::Parse(WriteJson(unfinished));
    if (Json credited = KeptPurchases::Sent()) sent.Settings[CreditedKey] = std::move(credited);
}

static void LearnCredited(const ServerUser& sent) {
    if (const Json* credited = sent.Settings.Find(CreditedKey)) KeptPurchases::Learn(*credited);
}

static OrderedMap<std::string, MetaPaymentWrapper> UnfinishedIn(const ServerUser& sent) {
    OrderedMap<std::string, MetaPaymentWrapper> purchases;
    std::string error;
    if (const Json* unfinished = sent.Settings.Find(PurchasesKey))
        ReadJson(unfinished->Print(), purchases, error);
    return purchases;
}

/// What the former game had got of it may be missing in this one.
static void TakeBackSteps(MetaPaymentWrapper& purchase) {
    // AddTo() tests "over", so a finished purchase counts as unfinished after this and is uploaded
    // again.
    for (const char* step : {"paid", "granted", "over"}) purchase.MetaPayment.Set(step, false);
}

void SentPurchases::LearnFromOther(const ServerUser& sent) {
    LearnCredited(sent);
    for (auto& [productId, purchase] : UnfinishedIn(sent)) {
        if (Game::ServiceProvider->Data()->MetaPayments.Has(productId)) continue;
        TakeBackSteps(purchase);
        Game::ServiceProvider->RequestPromise(AddMetaPaymentOperation(purchase.MetaPayment));
    }
}

void SentPurchases::TakeFromUser(BaseApiResponse& profile) {
    // Comes before the merge, so that the downloaded purchases keep the steps that were done in
    // their own game.
    for (auto& [productId, purchase] : profile.MetaPayments) TakeBackSteps(purchase);
    for (const auto& [productId, purchase] : UnfinishedIn(*profile.User))
        profile.MetaPayments[productId] = purchase;
    LearnCredited(*profile.User);
    // Without this, an old list would stay in the settings whenever AddTo() has nothing to write.
    for (const char* key : {PurchasesKey, CreditedKey}) profile.User->Settings.Remove(key);
}
