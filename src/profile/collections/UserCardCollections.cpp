/*
 * Remembers for which albums the reward has been taken, and swaps golden cards for chosen ones
 * through an operation on the server.
 */
#include "profile/collections/UserCardCollections.h"

#include "config/collections/StaticCardCollection.h"
#include "config/collections/StaticCardCollectionItem.h"
#include "net/operations/CollectionOperations.h"
#include "profile/SendAndApply.h"
#include "profile/UserData.h"
#include "profile/UserItems.h"

bool UserCardCollections::Update(const ServerUserCardCollections* record) {
    if (!record) return false;
    // Merges: albums that the record doesn't mention keep their state.
    for (const auto& [id, isOpened] : record->OppenedCollections) _collections[id] = isOpened;
    return true;
}

// Registered while the program starts, long before there is a player, hence the checks for null.
// `KNOWN` exists just to make this run.
static const bool KNOWN = StaticCardCollection::IsRewardTaken.Answer([](int id) {
    return Game::User && Game::User->CardCollections && Game::User->CardCollections->IsOppened(id);
});
bool UserCardCollections::IsOppened(const StaticCardCollection* collection) const {
    return collection && IsOppened(collection->Id);
}

Promise<> UserCardCollections::ChangeCard(StaticCardCollectionItem* toCard) {
    if (!toCard || (*Game::User->Items)[Item::WILD_CARD] < 1) co_return;
    const auto answer = co_await SendAndApply(CardCollectionChangeOperation(toCard->Id));
    // The window opens only if the answer contains a drop.
    if (!answer->Drop.empty()) ShowChangeCard(toCard);
}
