#include "service/SentPurchases.h"

static constexpr const char* Key = "purchases";

void SentPurchases::AddTo(ServerUser& sent, const BaseApiResponse& profile) {
    if (!profile.MetaPayments.Empty()) sent.Settings[Key] = Json::Parse(WriteJson(profile.MetaPayments));
}

void SentPurchases::TakeFromUser(BaseApiResponse& profile) {
    // What the former record had got of them may be in this one, or will be credited to it anew.
    for (auto& [productId, purchase] : profile.MetaPayments)
        for (const char* step : {"paid", "granted"}) purchase.MetaPayment.Set(step, false);

    OrderedMap<std::string, MetaPaymentWrapper> purchases;
    std::string error;
    if (const Json& sent = profile.Setting(Key)) ReadJson(sent.Print(), purchases, error);
    for (const auto& [productId, purchase] : purchases) profile.MetaPayments[productId] = purchase;
    profile.User->Settings.Remove(Key);
}
