/*
 * Takes over the count of watched adverts, where a record without one leaves the old value, and
 * saves records from the server locally.
 */
#include "profile/adverts/UserAdvertSavedData.h"

#include "core/Game.h"
#include "net/IServiceProvider.h"
#include "net/operations/LocalSaveOperations.h"

void UserAdvertSavedData::Update(const ServerUserAdvertSavedData* record, bool byServer) {
    if (!record) return;
    BuyMovesWatched = record->BuyMovesWatched.value_or(BuyMovesWatched);
    if (byServer)
        Game::ServiceProvider->RequestPromise(LocalSaveServerUserAdvertDataOperation(*record), false);
}
