/*
 * Fills the values with which a level is attempted. Test and league levels each get a new object
 * from a factory method, which runs the constructor first and then overrides what differs.
 * `Update` instead changes an existing object in place from a server record.
 */
#include "gameplay/level/UserLevelData.h"

#include "config/Settings.h"
#include "config/StaticData.h"
#include "config/items/Items.h"
#include "config/levels/LevelData.h"
#include "core/Game.h"
#include "net/records/ServerLevelData.h"

UserLevelData::UserLevelData() {
    // Without the settings or the static items, `Reward` stays empty.
    if (!Game::Settings || !Game::Static || !Game::Static->Items) return;
    Reward = ItemCount(Game::Static->Items->Star(), Game::Settings->LevelStarsReward);
}

Keep<UserLevelData> UserLevelData::OfTestLevel(const LevelData& level, std::optional<int> moves,
                                               std::optional<float> simplification,
                                               std::optional<int> mouseBonus, int difficulty) {
    const auto test = Make<UserLevelData>();
    // A clone, so that the test doesn't work on the caller's own level object.
    test->Level = level.Clone();
    test->Moves = moves;
    test->Simplification = simplification;
    test->MouseBonus = mouseBonus;
    test->NeedDifficulty = difficulty;
    test->TryCount = 1;
    test->NeedSaveStatsOnExit = false;
    return test;
}

Keep<UserLevelData> UserLevelData::OfLeagueLevel(const LevelData& level, const UserLevelData& userData) {
    const auto league = Make<UserLevelData>();
    league->Level = level.Clone();
    league->LevelId = level.Id;
    // The constructor may already have put stars here, so they have to be taken away again.
    league->Reward.reset();
    league->Moves = userData.Moves;
    league->NeedDifficulty = userData.NeedDifficulty;
    league->Simplification = userData.Simplification;
    league->TryCount = userData.TryCount;
    league->TryAgainSeenCount = userData.TryAgainSeenCount;
    return league;
}

// Leaves `Reward`, `MouseBonus` and `NeedSaveStatsOnExit` as they are. A first record with level 1
// changes `LevelId` from 0 to 1 and is therefore sent, although `LevelIdReactive` starts at 1. A
// second record with level 1 sends nothing.
void UserLevelData::Update(const ServerLevelData* record) {
    if (!record) return;
    // A count of 0 or less keeps the former value, while the fields below are overwritten
    // unconditionally.
    if (record->LevelPlayedCorrected() > 0) LevelPlayed = record->LevelPlayedCorrected();
    Level = record->Level;
    Moves = record->Moves;
    NeedDifficulty = record->LastDifficulty;
    Simplification = record->Simplification;
    TryCount = record->TryCount;
    TryAgainSeenCount = record->TryAgainSeenCount;
    TimeStarted = record->TimeStarted;
    EasyAttemptsCountInSection = record->EasyAttemptsCountInSection;
    HardAttemptsCountInSection = record->HardAttemptsCountInSection;
    EasyAddMinAttemptsInSection = record->EasyAddMinAttemptsInSection;
    HardAddMinAttemptsInSection = record->HardAddMinAttemptsInSection;
    EasyLevelIdInSection = record->EasyLevelIdInSection;
    HardLevelIdInSection = record->HardLevelIdInSection;
    // Set last, so that the observers of `LevelIdReactive` find the other members up to date.
    if (record->LevelId > 0 && std::exchange(LevelId, record->LevelId) != record->LevelId)
        LevelIdReactive.SetAndSend(LevelId);
}
