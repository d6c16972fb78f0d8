#include "profile/UserState.h"

#include "core/Game.h"
#include "net/operations/LocalSaveOperations.h"
#include "service/IServiceProvider.h"

void UserState::Update(const ServerUserState* record, bool byServer) {
    if (!record) return;
    bool changed = false;
    const auto take = [&](auto& field, const auto& value) {
        changed |= std::exchange(field, value) != value;
    };
    if (!record->State.empty()) take(State, record->State);
    if (record->LevelDifficulty) take(LevelDifficulty, record->LevelDifficultyEnum());
    if (record->LevelDifficultyServer)
        take(LevelDifficulty, ServerDifficultyToLocal(*record->LevelDifficultyServer));
    if (record->IqWinRateKoef) take(IqWinRateKoef, *record->IqWinRateKoef);
    if (changed && byServer)
        Game::ServiceProvider->RequestPromise(LocalSaveServerUserStateOperation(*record), false);
}

LevelCurveDifficulty UserState::ServerDifficultyToLocal(int difficulty) {
    using enum LevelCurveDifficulty;
    return difficulty == 1 ? EASY : difficulty == 3 ? HARD : MEDIUM;
}

int UserState::LocalDifficultyToServer(LevelCurveDifficulty difficulty) {
    using enum LevelCurveDifficulty;
    return difficulty == EASY ? 1 : difficulty == HARD ? 3 : 2;
}
