// How the player's wins and losses make the next levels harder or easier.

#include "config/Settings.h"
#include "config/StaticData.h"
#include "config/levels/WinRateSections.h"
#include "core/Game.h"
#include "foundation/Format.h"
#include "foundation/GameTime.h"
#include "foundation/UtilsRecords.h"
#include "net/records/BaseApiResponse.h"

namespace {
// Null means that no limits apply: callers then use 0 to 1 as the range and don't count the
// session's wins.
const LevelsWinRateSettings* CurrentSettings(const BaseApiResponse& profile) {
    if (!Game::Static || !Game::Static->LevelsWinRateSettingsData) return nullptr;
    return Game::Static->LevelsWinRateSettingsData->GetCurrentSettings(profile);
}

/// Finds the entry of `WinRates` for this number of wins: the first whose `LevelCount` is larger, or else the
/// last entry.
LevelsWinRateSettings::WinRateData StepFor(const LevelsWinRateSettings& settings, int wins) {
    LevelsWinRateSettings::WinRateData found{.WinRateMin = 1, .WinRateMax = 1};
    // Needs steps in ascending order of `LevelCount`. With 3, 5 and 10, two wins give the first
    // step, three wins the second, and five or more the last. An empty list leaves both rates at
    // 1.
    for (const auto& step : settings.WinRates) {
        found = step;
        if (step.LevelCount > wins) break;
    }
    return found;
}
} // namespace

float ServerLevelData::GetWinRateKoef(const BaseApiResponse& localData) const {
    const auto setting = [&](const char* key) { return UtilsRecords::Parse<float>(localData.Setting(key)); };
    // Levels with an empty list of deltas don't count as played.
    const auto played = static_cast<float>(
        std::ranges::count_if(DeltaWinRates, [](const std::vector<float>& level) { return !level.empty(); }));
    if (!DeltaWinRates || played < setting("levels_for_win_rate")) return setting("win_rate_koef");
    // Reached with no played levels only if the required number is 0 or less; it prevents a
    // division by zero below.
    if (played == 0) return 1;

    const float recent = std::max(setting("levels_for_calc_koef"), 0.f);
    // `played` is never more than the list's size, so the subtraction can't go below zero.
    const std::size_t first = recent < played ? DeltaWinRates.size() - static_cast<std::size_t>(recent) : 0;
    float sum = 0;
    for (const std::vector<float>& level : std::span(DeltaWinRates).subspan(first))
        for (const float delta : level) sum += delta;
    return setting("win_rate_koef_2") + sum / played;
}

// Starts a new session by clearing its wins and setting the next reset. With a `ResetTime` of
// 3600, 1200 seconds left change nothing, while 0 or 5000 cause a reset. GetMinWinRate and
// GetMaxWinRate don't look at the time, so this must run first if an expired session shouldn't
// affect them.
void ServerLevelData::CheckTimeToResetLevelsWinCount(const BaseApiResponse& localData) {
    const LevelsWinRateSettings* settings = CurrentSettings(localData);
    if (!settings) return;
    const std::int64_t left = GameTime::Until(TimeToResetLevelsWinCount);
    // A time more than `ResetTime` ahead is replaced: it may have been saved while the clock was wrong.
    if (left > 0 && left <= settings->ResetTime) return;
    LevelsWinInCurrentSession = 0;
    TimeToResetLevelsWinCount = GameTime::Now() + settings->ResetTime;
    LogMessage(Format("[ServerLevelData] WinRateKoefByLevels Reset time {}", TimeToResetLevelsWinCount));
}

// Each win ends the losing streak, and OnLevelLose does the reverse. `UseWR2` stays on between the
// two thresholds: if it takes 3 wins to set and 2 losses to clear, one loss after the third win
// leaves it on, and another win makes the count of losses start again.
void ServerLevelData::OnLevelWin(const BaseApiResponse& localData) {
    LevelsLooseCountStreak = 0;
    if (++LevelsWinCountStreak >= Game::Settings->MIN_WR_2_WINS_COUNT) {
        UseWR2 = true;
        LogMessage("[LevelProb] UseWR2 = True");
    }
    // The streaks above count even without settings; only the session's wins depend on them.
    if (!CurrentSettings(localData)) return;
    ++LevelsWinInCurrentSession;
    LogMessage(Format("[ServerLevelData] LevelsWinInCurrentSession = {}", LevelsWinInCurrentSession));
}

// Leaves `LevelsWinInCurrentSession` alone, so a loss doesn't move the player back to an earlier
// step of the win rates.
void ServerLevelData::OnLevelLose() {
    LevelsWinCountStreak = 0;
    if (++LevelsLooseCountStreak < Game::Settings->MIN_WR_2_RESET_LOOSE_COUNT) return;
    UseWR2 = false;
    LogMessage("[LevelProb] UseWR2 = False");
}

float ServerLevelData::GetMaxWinRate(const BaseApiResponse& localData) const {
    const LevelsWinRateSettings* settings = CurrentSettings(localData);
    if (!settings) return 1;
    const float result = StepFor(*settings, LevelsWinInCurrentSession).WinRateMax;
    LogMessage(Format("[ServerLevelData] GetMaxWinRate: id={}, result={}, levelsInSession = {}", settings->Id,
                      result, LevelsWinInCurrentSession));
    return result;
}

float ServerLevelData::GetMinWinRate(const BaseApiResponse& localData) const {
    const LevelsWinRateSettings* settings = CurrentSettings(localData);
    if (!settings) return 0;
    const float result = StepFor(*settings, LevelsWinInCurrentSession).WinRateMin;
    LogMessage(Format("GetMinWinRate: id={}, result={}, levelsInSession = {}", settings->Id, result,
                      LevelsWinInCurrentSession));
    return result;
}
