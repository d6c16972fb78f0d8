#include "service/SentPurchases.h"

#include "offers/store/KeptPurchases.h"

static constexpr const char *PurchasesKey = "purchases", *CreditedKey = "credited_purchases";

void SentPurchases::AddTo(ServerUser& sent, const BaseApiResponse& profile) {
    OrderedMap<std::string, MetaPaymentWrapper> unfinished;
    for (const auto& [productId, purchase] : profile.MetaPayments)
        if (!purchase.MetaPayment["over"].Flag()) unfinished[productId] = purchase;
    if (!unfinished.Empty()) sent.Settings[PurchasesKey] = Json::Parse(WriteJson(unfinished));
    if (Json credited = KeptPurchases::Sent()) sent.Settings[CreditedKey] = std::move(credited);
}

void SentPurchases::LearnCredited(const ServerUser& sent) {
    if (const Json* credited = sent.Settings.Find(CreditedKey)) KeptPurchases::Learn(*credited);
}

void SentPurchases::TakeFromUser(BaseApiResponse& profile) {
    // What the former record had got of them may be in this one, or will be credited to it anew.
    for (auto& [productId, purchase] : profile.MetaPayments)
        for (const char* step : {"paid", "granted", "over"}) purchase.MetaPayment.Set(step, false);

    OrderedMap<std::string, MetaPaymentWrapper> purchases;
    std::string error;
    if (const Json& sent = profile.Setting(PurchasesKey)) ReadJson(sent.Print(), purchases, error);
    for (const auto& [productId, purchase] : purchases) profile.MetaPayments[productId] = purchase;
    LearnCredited(*profile.User);
    for (const char* key : {PurchasesKey, CreditedKey}) profile.User->Settings.Remove(key);
}
