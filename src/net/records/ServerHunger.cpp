#include "net/records/ServerHunger.h"

#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "foundation/Format.h"
#include "net/records/Rows.h"

#include <cmath>

RECORD_FIELDS(ServerHungerScheduleSettings, IF_SET("min_reward", MinReward), IF_SET("max_reward", MaxReward),
              IF_SET("return_prc", ReturnProcent), IF_SET("random_step", RandomStep),
              IF_SET("round_time", RoundTime));
RECORD_FIELDS_FROM(ServerHungerScheduleItem, ServerScheduleItem, KEY("players", PlayersCount),
                   KEY("pause", Pause), KEY("reward", Reward), KEY("steps", NeedScore),
                   KEY("settings", Settings));
RECORD_FIELDS(HungerEventData, KEY("id", Id), KEY("cur_rwrd", CurrentReward), KEY("need_rwrd", NeedReward),
              KEY("need_players", NeedPlayers), KEY("max_remove_players", MaxRemovePlayers),
              KEY("remove_players_saved", RemovePlayersSaved), KEY("remove_players", RemovePlayers),
              KEY("scores_left_saved", ScoresLeftSaved), KEY("players_cnt", PlayersCount),
              KEY("lose", IsLose));
RECORD_FIELDS_FROM(ServerFireEventData, ServerEventData, KEY("rwrd", Reward),
                   KEY("max_players", InitialPlayersCount), KEY("players", PlayersCount), KEY("pause", Pause),
                   KEY("next_round", NextRoundAfterLoseTime), KEY("ns", NeedScore), KEY("cs", CurrentScore),
                   KEY("lose", IsLose), KEY("end", EndFlag), KEY("close", Closed),
                   KEY("min_reward", MinReward), KEY("max_reward", MaxReward),
                   KEY("return_prc", ReturnProcent), KEY("random_step", RandomStep),
                   KEY("end_round_time", EndRoundTime), KEY("cur_reward", CurrentReward),
                   KEY("lvl_saved", SavedNeedLevel));
RECORD_FIELDS(ServerHunger, IF_SET("schedule", Schedule), IF_SET("fire", Fire));

namespace {
int Rounded(float value) {
    return static_cast<int>(std::lrint(value));
}

/// Unlike std::clamp it takes bounds that are the wrong way round.
int Limited(int value, int low, int high) {
    return value < low ? low : std::min(value, high);
}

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
    if (!IsPlaying()) return nullptr;
    const HungerEventData round = SetParamsOnLevelEnd(rewardCount);
    Tell(round);
    return round;
}

Maybe<HungerEventData> ServerFireEventData::SetLose(int rewardCount) {
    if (!IsPlaying()) return nullptr;
    HungerEventData round = SetParamsOnLevelEnd(rewardCount);
    PlayersCount = std::max(1, *PlayersCount - 1);
    IsLose = round.IsLose = true;
    Tell(round);
    return round;
}

HungerEventData ServerFireEventData::SetParamsOnLevelEnd(int rewardCount) {
    const int scoresLeft = *NeedScore - CurrentScore.value_or(0);
    CurrentReward = CurrentReward.value_or(0) + rewardCount * ReturnProcent.value_or(100) / 100;
    CurrentScore = CurrentScore.value_or(0) + 1;

    const int share = Limited(*CurrentReward, MinReward.value_or(500), MaxReward.value_or(5000));
    const int pot = Reward.empty() ? 0 : Reward.front().Count;
    const int winners = Rounded(static_cast<float>(pot) / static_cast<float>(std::max(share, 1)));
    const int players = PlayersCount.value_or(100);
    const int tooMany = players - winners;
    const int even = tooMany / std::max(scoresLeft, 1);
    int removed = even;
    if (scoresLeft > 1) {
        const float spread = Random::Real(0.4f, 1) * static_cast<float>(RandomStep.value_or(0)) * 0.01f;
        const int sign = Random::Whole(0, 2) == 0 ? -1 : 1;
        removed = Limited(even + Rounded(spread * static_cast<float>(sign * even)), 0, tooMany);
    }
    PlayersCount = players - removed;
    if (Room) Room->LastActive[CurrentUid()] = GameTime::Now();
    return {Id,   CurrentReward, share,      winners,      tooMany,
            even, removed,       scoresLeft, PlayersCount, std::nullopt};
}
