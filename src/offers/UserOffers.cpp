#include "offers/UserOffers.h"

#include "core/Game.h"
#include "foundation/GameTime.h"
#include "net/IServiceProvider.h"
#include "net/records/BaseApiResponse.h"
#include "net/records/ServerOffers.h"
#include "offers/UserOfferType.h"
#include "profile/Guarded.h"

/// ReadMissing is called if the clock was set back by more than this many seconds. The server's answers often
/// correct the clock by less.
static constexpr std::int64_t SecondsOfWrongClock = 60;

UserOffers::UserOffers() {
    GameTime::EverySecond(this, [this, last = GameTime::Now()]() mutable {
        const std::int64_t now = GameTime::Now();
        if (std::exchange(last, now) > now + SecondsOfWrongClock) ReadMissing();
    });
}

/// Tries again to add the saved offers that aren't in the list. Called after the clock was set back: an offer
/// that had ended by the wrong clock may still run by the right one.
void UserOffers::ReadMissing() {
    const BaseApiResponse* profile = Game::ServiceProvider ? Game::ServiceProvider->Data() : nullptr;
    if (!profile || !profile->User || !profile->User->RemoteData) return;
    OrderedMap<int, Json> missing;
    for (const auto& [id, offer] : profile->User->RemoteData->Offers)
        if (!GetById(id)) missing[id] = offer;
    Update(missing);
}

void UserOffers::Update(const OrderedMap<int, Json>& offers) {
    bool changed = false;
    for (const auto& [id, json] : offers)
        Guarded("offer " + std::to_string(id), [&] { UpdateOne(id, json, changed); });
    if (changed) Updated.Raise();
}

void UserOffers::UpdateOne(int id, const Json& json, bool& changed) {
    const auto record = ReadOffer<ServerOffer>(json);
    if (const Keep<UserOffer> known = GetById(id)) {
        changed = true;
        const bool isNextRun = record.NeedReset && record.Stm != known->Stm; // NeedReset may be outdated
        if (record.Enabled() && !isNextRun) return known->Update(json);
        known->SetRemoved();
        RemoveOffer(known);
    }
    if (!record.Enabled()) return;

    const Keep<UserOffer> offer = CreateOffer(id, json);
    if (!offer || !offer->IsAvailable()) return;
    const auto isRival = [&](const UserOffer* other) {
        return other->Type() == offer->Type() && other->Id != id;
    };
    if (std::ranges::any_of(All, isRival)) return;
    std::erase_if(All, [&](const UserOffer* other) { return other->Id == id; });
    All.push_back(offer);
    changed = true;
}

Keep<UserOffer> UserOffers::CreateOffer(int id, const Json& json) {
    const UserOfferType::Maker make = UserOfferType::GetByType(json["type"].Text());
    if (!make) return nullptr;
    const Keep<UserOffer> offer = make(id);
    offer->Update(json);
    offer->OnCreate();
    return offer;
}

UserOffer* UserOffers::GetById(int id) const {
    const auto found = std::ranges::find(All, id, &UserOffer::Id);
    return found == All.end() ? nullptr : found->Get();
}

UserOffer* UserOffers::GetByType(std::string_view type) const {
    const auto found = std::ranges::find(All, type, &UserOffer::Type);
    return found == All.end() ? nullptr : found->Get();
}

void UserOffers::RemoveOffer(const UserOffer* offer) {
    if (offer->NeedRemoveOnEnd()) std::erase_if(All, [&](const UserOffer* each) { return each == offer; });
}
