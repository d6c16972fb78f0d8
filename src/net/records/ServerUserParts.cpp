/*
 * Ties the small parts of a player's record to their JSON keys, and holds those of their methods
 * that need the static tables, the clock or the JSON reader. Win bonus, return presents and
 * difficulty don't depend on each other. Presents go from text through a strict read into a list,
 * from which the current time picks one.
 */
#include "net/records/ServerUserParts.h"

#include "config/StaticData.h"
#include "config/levels/LevelWinRates.h"
#include "config/progress/StaticWinBonus.h"
#include "core/Game.h"
#include "foundation/GameTime.h"
#include "net/records/Rows.h"

RECORD_FIELDS(ServerUserInfo, KEY("uid", Uid), KEY("register", Register), KEY("avatar_id", AvatarId),
              KEY("frame_id", AvatarFrameId), KEY("fn", FirstName), KEY("ln", LastName),
              KEY("in_app_pref", InAppPrefix), KEY("grp", Group), KEY("rt", LastWasOnline),
              KEY("golden_name", GoldenNameTime), KEY("regtm", UserRegistrationDate), FIELD(level_end_try_1),
              FIELD(cmmnt_items_request_add_21), FIELD(cmmnt_items_request_get_21),
              FIELD(cmmnt_items_request_add_81), FIELD(cllsuse_2), FIELD(cllsuse_3), FIELD(locations_end),
              FIELD(league_all_score), FIELD(league_max_score), FIELD(league_place_1), FIELD(league_score));
RECORD_FIELDS(ServerUserBank, IF_SET("b_weight", BuyWeight), IF_SET("b_weight_sum", BuyWeightSum),
              IF_SET("pay_count", PayCount), IF_SET("level_last_pay", LevelLastPay));
RECORD_FIELDS(ServerUserState, IF_SET("state", State), IF_SET("dif", LevelDifficultyServer),
              IF_SET("dif_local", LevelDifficulty), IF_SET("iq_koef", IqWinRateKoef),
              COMPUTED("EffectiveIqWinRateKoef", EffectiveIqWinRateKoef));
RECORD_FIELDS(ServerWinBonus, IF_SET("p", Progress), KEY("ttl", TimeToLive));
RECORD_FIELDS(ServerReturnReward, KEY("tm", TimeWhen), KEY("reward", Rewards));
RECORD_FIELDS(ServerTimeRewards, IF_SET("time_rewards", Times));
RECORD_FIELDS(ServerLocation, IF_SET("q", FinishedQuests), IF_SET("finished", IsFinished));
RECORD_FIELDS(ServerLocations, IF_SET("current", Current), IF_SET("locs", Locations));
RECORD_FIELDS(ServerMarathon, KEY("user_reward", UserReward), KEY("other_reward", OtherRewards),
              KEY("point", AdType), KEY("x", Multiplier), KEY("last_tm", LastReceiveTime));
RECORD_FIELDS(ServerUserCardCollections, KEY("op", OppenedCollections));
RECORD_FIELDS(ServerLeaguesInfo, KEY("royal_score", LeagueScores));
RECORD_FIELDS(ServerNewEvent, KEY("ver", Version));

// Without the static table the maximum is 0, so even a bonus without progress counts as full, and
// Add() leaves it alone.
bool ServerWinBonus::IsMax() const {
    return Progress >= (Game::Static && Game::Static->WinBonus ? Game::Static->WinBonus->Max() : 0);
}

MaybeList<ServerReturnReward> ServerReturnReward::Deserialize(std::string_view json) {
    MaybeList<ServerReturnReward> rewards;
    std::string error;
    // A failed read gives null and not the presents read so far; the error text is dropped.
    if (!ReadJson(json, rewards, error, {.strict = true})) return nullptr;
    return rewards;
}

const ServerReturnReward* ServerReturnReward::GetReward(const List& rewards) {
    const ServerReturnReward* latest = nullptr;
    // The list needs no order, as every entry is compared. With times 100, 300 and 200 at time
    // 250, 100 is taken, 300 is still to come, and 200 replaces 100. If two times are equal, the
    // later entry wins. The result points into `rewards`, so it is valid only while that list is
    // unchanged.
    for (const ServerReturnReward& reward : rewards)
        if (reward.TimeWhen <= GameTime::Now() && (!latest || reward.TimeWhen >= latest->TimeWhen))
            latest = &reward;
    return latest;
}

std::string ServerReturnReward::DebugTimes(const List& rewards) {
    std::string times;
    for (const ServerReturnReward& reward : rewards)
        times += (times.empty() ? "" : " ") + std::to_string(reward.TimeWhen);
    return times;
}

// Every number except 1 and 3 becomes MEDIUM, so an unknown 7 would go back to the server as 2.
LevelCurveDifficulty ServerUserState::ServerDifficultyToLocal(int difficulty) {
    using enum LevelCurveDifficulty;
    return difficulty == 1 ? EASY : difficulty == 3 ? HARD : MEDIUM;
}

int ServerUserState::LocalDifficultyToServer(LevelCurveDifficulty difficulty) {
    using enum LevelCurveDifficulty;
    return difficulty == EASY ? 1 : difficulty == HARD ? 3 : 2;
}
