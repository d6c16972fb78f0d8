// How a level changes a round of the hot kitchen: the player's share of the pot, and how many others drop
// out.

#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "foundation/Format.h"
#include "foundation/GameTime.h"
#include "net/records/ServerHunger.h"

#include <cmath>

namespace {
int Rounded(float value) {
    return static_cast<int>(std::lrint(value));
}

/// Does the same as std::clamp, but is also defined if `low` is larger than `high`.
int Limited(int value, int low, int high) {
    return value < low ? low : std::min(value, high);
}

// Reads optional values without a check, so `round` must come from SetParamsOnLevelEnd, which
// fills all of them except `Id` and `IsLose`.
void Tell(const HungerEventData& round) {
    LogMessage(
        Format("Hunger:{} currentReward = {}, needReward = {}, needPlayers = {}, maxRemovePlayers = {}, "
               "removePlayersSaved = {}, removePlayers = {}, scoresLeftSaved = {}, PlayersCount = {}{}",
               round.Id.value_or(0), *round.CurrentReward, *round.NeedReward, *round.NeedPlayers,
               *round.MaxRemovePlayers, *round.RemovePlayersSaved, *round.RemovePlayers,
               *round.ScoresLeftSaved, *round.PlayersCount, round.IsLose ? ", IsLose = True" : ""));
}
} // namespace

bool ServerFireEventData::IsPlaying() const {
    return !IsLose.value_or(false) && NeedScore && (!CurrentScore || *CurrentScore < *NeedScore);
}

Maybe<HungerEventData> ServerFireEventData::AddWinScore(int rewardCount) {
    // This check must come first, because SetParamsOnLevelEnd reads `NeedScore` without testing
    // it.
    if (!IsPlaying()) return nullptr;
    const HungerEventData round = SetParamsOnLevelEnd(rewardCount);
    Tell(round);
    return round;
}

Maybe<HungerEventData> ServerFireEventData::SetLose(int rewardCount) {
    if (!IsPlaying()) return nullptr;
    HungerEventData round = SetParamsOnLevelEnd(rewardCount);
    // The player drops out in addition to those already removed. SetParamsOnLevelEnd has to run
    // before this, as it gives `PlayersCount` a value.
    PlayersCount = std::max(1, *PlayersCount - 1);
    IsLose = round.IsLose = true;
    Tell(round);
    return round;
}

HungerEventData ServerFireEventData::SetParamsOnLevelEnd(int rewardCount) {
    // Taken before the score rises, so it includes the level just played and is 1 on the last one.
    const int scoresLeft = *NeedScore - CurrentScore.value_or(0);
    CurrentReward = CurrentReward.value_or(0) + rewardCount * ReturnProcent.value_or(100) / 100;
    CurrentScore = CurrentScore.value_or(0) + 1;

    // Only the share used for the calculation is limited; `CurrentReward` keeps its full value.
    const int share = Limited(*CurrentReward, MinReward.value_or(500), MaxReward.value_or(5000));
    const int pot = Reward.empty() ? 0 : Reward.front().Count;
    // A pot of 10000 and a share of 500 leave room for 20 winners. With 100 players, 80 are too
    // many, and with 4 levels left an even pace removes 20 now.
    const int winners = Rounded(static_cast<float>(pot) / static_cast<float>(std::max(share, 1)));
    const int players = PlayersCount.value_or(100);
    const int tooMany = players - winners;
    const int even = tooMany / std::max(scoresLeft, 1);
    int removed = even;
    // The last level skips the random part and removes everyone who is too many, so the players
    // left match the winners. Before that, a `RandomStep` of 50 moves the 20 by 4 to 10 up or
    // down.
    if (scoresLeft > 1) {
        const float spread = Random::Real(0.4f, 1) * static_cast<float>(RandomStep.value_or(0)) * 0.01f;
        const int sign = Random::Whole(0, 2) == 0 ? -1 : 1;
        removed = Limited(even + Rounded(spread * static_cast<float>(sign * even)), 0, tooMany);
    }
    PlayersCount = players - removed;
    if (Room) Room->LastActive[CurrentUid()] = GameTime::Now();
    // The values go in by position, so their order must follow the fields of HungerEventData.
    return {Id,   CurrentReward, share,      winners,      tooMany,
            even, removed,       scoresLeft, PlayersCount, std::nullopt};
}
