/*
 * Copies the filled fields of a record into the player's state, and answers requests for that
 * state with `State`, or with "" while there is no user data.
 */
#include "profile/UserState.h"

#include "core/Game.h"
#include "net/IServiceProvider.h"
#include "net/operations/LocalSaveOperations.h"
#include "profile/UserData.h"

void UserState::Update(const ServerUserState* record, bool byServer) {
    if (!record) return;
    bool changed = false;
    const auto take = [&](auto& field, const auto& value) {
        // `exchange` returns the old value, so `changed` stays true once a field has differed.
        changed |= std::exchange(field, value) != value;
    };
    if (!record->State.empty()) take(State, record->State);
    if (record->LevelDifficulty) take(LevelDifficulty, record->LevelDifficultyEnum());
    // Comes second, so the server's difficulty wins if a record holds both.
    if (record->LevelDifficultyServer)
        take(LevelDifficulty, ServerDifficultyToLocal(*record->LevelDifficultyServer));
    if (record->IqWinRateKoef) take(IqWinRateKoef, *record->IqWinRateKoef);
    if (changed && byServer)
        Game::ServiceProvider->RequestPromise(LocalSaveServerUserStateOperation(*record), false);
}

static const bool KNOWN = BaseApiRequest::GetUserState.Answer(
    [] { return Game::User && Game::User->StateData ? Game::User->StateData->State : ""; });
