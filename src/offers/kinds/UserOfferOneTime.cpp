/*
 * Picks a pack that can be shown at this moment and opens its window. Update stores the server's
 * values, and IsAvailable joins them with the player's state and a count of shows. FirstAvailable
 * asks IsAvailable for its candidates, and Present asks again before it waits for the store and
 * goes on to CountAndShow. The count belongs to the type and not to the object, so a new offer of
 * a type that was shown before isn't available either.
 */
#include "offers/kinds/UserOfferOneTime.h"

#include "engine/time/Engine.h"
#include "net/GameNetwork.h"
#include "net/operations/OfferOperations.h"
#include "net/records/ServerOffers.h"
#include "net/records/TakeIfPresent.h"
#include "offers/UserOfferType.h"
#include "offers/UserOffers.h"
#include "offers/store/AbstractStorePurchases.h"
#include "profile/SendAndApply.h"
#include "profile/UserData.h"
#include "profile/UserItems.h"
#include "profile/collections/UserCollections.h"

namespace {
using OneTime = UserOfferOneTimeAbstract;

/// How often packs of each kind were shown. The numbers stay when the game loads anew.
std::map<std::string, int> showCounts;

const bool KNOWN[] = {
    UserOfferType::Know<OneTime>(OneTime::ChiefPack),
    UserOfferType::Know<OneTime>(OneTime::Electro),
    UserOfferType::Know<OneTime>(OneTime::BoostersPack),
    UserOfferType::Know<OneTime>(OneTime::BoostersTrolley),
    RegisterReset([] { showCounts.clear(); }),
};
} // namespace

// The order of `types` is the priority: AfterBank returns a BoostersTrolley only if no
// BoostersPack is available.
OneTime* OneTime::FirstAvailable(std::initializer_list<const char*> types) {
    for (const char* type : types)
        if (auto* offer = dynamic_cast<OneTime*>(Game::User->Offers->GetByType(type));
            offer && offer->IsAvailable())
            return offer;
    return nullptr;
}

void OneTime::Update(const Json& json) {
    UserOffer::Update(json);
    const auto record = ReadOffer<ServerOfferOneTime>(json);
    TakeIfPresent(Items, record.Items);
    TakePosition(BankItem, record.BankPosition);
    TakeIfPresent(Sale, record.Sale);
    TakeIfPresent(BuyLimit, record.BuyLimit);
    TakeIfPresent(MoneyLimit, record.MoneyLimit);
    TakeIfPresent(PreBoostFilter, record.PreBoostFilter);
    TakeIfPresent(CollectionsFilter, record.CollectionsFilter);
    // Stays true once it is set: a later update with false doesn't open the pack again.
    Closed |= record.Closed.value_or(false);
    // A missing limit counts as 1 here and keeps the offer, but IsAvailable counts it as 0 and
    // hides the pack.
    if (Closed || BuyLimit.value_or(1) <= 0) SetRemoved();
}

// --- Which players see the pack ---

bool OneTime::IsAvailable() const {
    return UserOffer::IsAvailable() && BuyLimit.value_or(0) > 0 && Game::Network &&
           Game::Network->IsOnline() && ShowsCount() < 1 && !Closed && IsAvailableByFilters();
}

int OneTime::ShowsCount() const {
    return showCounts[Type()];
}

bool OneTime::IsAvailableByFilters() const {
    return AvailableByMoney() && AvailableByCollections() && AvailableByLevelBoosts();
}

bool OneTime::AvailableByMoney() const {
    // With a limit of 500, a player with 500 coins still sees the pack, and one with 501 doesn't.
    return !MoneyLimit || Game::User->Items->Money1() <= *MoneyLimit;
}

bool OneTime::AvailableByCollections() const {
    // A missing filter equals neither number, so it lets everyone through, as a 2 would.
    if (CollectionsFilter != 0 && CollectionsFilter != 1) return true;
    return Game::User->Collections->IsSomeCollectionAvailable() == (CollectionsFilter == 1);
}

bool OneTime::AvailableByLevelBoosts() const {
    // Unlike in CollectionsFilter, a number other than 0 works like 1 here.
    return !PreBoostFilter || Game::User->Items->HasActiveUnlimitedLevelBoosts() == (*PreBoostFilter != 0);
}

// --- The pack's window ---

Promise<> OneTime::Present() {
    if (!IsAvailable()) return Promise<>::Resolved();
    return AbstractStorePurchases::Current()
        ->ShowLoaderAndWaitForInitAndRefresh()
        .Then(this, [this] { return CountAndShow(); })
        .EitherWay();
}

Promise<> OneTime::CountAndShow() {
    ++showCounts[Type()];
    return ShowWindow(this);
}

void OneTime::Refuse() {
    // Comes before the operation, because this object may be gone after it.
    SetRemoved();
    if (Game::ServiceProvider)
        SendAndApply(ActionCloseOperation(Id, Type())); // may destroy this offer, if its time is up
}
