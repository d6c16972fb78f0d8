/*
 * Counts a player's statistics from the journal records that the device uploads, and sends them
 * back with the answers. Hear picks the records that matter, and each count goes through Add or
 * RaiseTo into the account's Figures. RaiseTo then copies the whole set into the answer, as
 * TellFigures also does when the server puts together the account's info.
 */
#include "standin/PlayerStatistics.h"

#include "net/operations/ActionOf.h"
#include "net/operations/LevelOperations.h"
#include "standin/StandInServer.h"

namespace {
using Info = ServerUserInfo;

struct SavedAttempt {
    static constexpr const char* Key = "last_attempt";
    int Level = 0;

    RECORD(SavedAttempt);
};
RECORD_FIELDS(SavedAttempt, KEY("level", Level));

/// Puts all statistics of the player into the answer, because the device forgets those that are missing
/// there.
void TellFigures(StandInCall& call, BaseApiResponse& answer) {
    answer.Users[call.Account.Uid].Info = call.Account.Statistics();
}

void HearLevelEnd(StandInCall& call, const Json& request, BaseApiResponse& answer) {
    const auto level = static_cast<int>(request["lvl"].Integer());
    // The level is stored for lost attempts too, so a win only counts if the attempt before it was
    // at another level. Losing level 7 and then winning it compares 7 with 7, which isn't a first
    // try.
    const bool isFirstTry = std::exchange(call.Account.Saved.Get<SavedAttempt>().Level, level) != level;
    const bool isWon = request["rs"].Integer() == 1;
    if (isFirstTry && isWon) PlayerStatistics::Add(call, &Info::level_end_try_1, 1, answer);
}

/// Counts the finished locations. They are rebuilt in the order of their numbers, so the highest number is
/// the count.
void HearTask(StandInCall& call, const Json& told, BaseApiResponse& answer) {
    ServerUser user;
    if (std::string error; !ReadJson(told.Print(), user, error) || !user.Locations) return;
    for (const auto& [id, place] : user.Locations->Locations)
        if (place.IsFinished == true) PlayerStatistics::RaiseTo(call, &Info::locations_end, id, answer);
}

void Hear(StandInCall& call, const Json& record, BaseApiResponse& answer) {
    // Records whose request failed don't count.
    if (!record["res"]["error"].Text().empty()) return;
    const Json& request = record["req"];
    const std::string action = request["action"].Text();
    if (IsActionOf<LevelEndOperation>(action)) HearLevelEnd(call, request, answer);
    if (action == "quest_end") HearTask(call, record["res"]["user"], answer);
    if (action == "cllsuse")
        PlayerStatistics::Add(
            call, request["CraftItemIndex"].Integer() == 0 ? &Info::cllsuse_2 : &Info::cllsuse_3, 1, answer);
}

const bool KNOWN[] = {StandInServer::OnInfo(TellFigures), StandInServer::OnJournal(Hear)};
} // namespace

void PlayerStatistics::Add(StandInCall& call, Statistic statistic, int amount, BaseApiResponse& answer) {
    RaiseTo(call, statistic, (call.Account.Figures.*statistic).value_or(0) + amount, answer);
}

void PlayerStatistics::RaiseTo(StandInCall& call, Statistic statistic, int value, BaseApiResponse& answer) {
    std::optional<int>& kept = call.Account.Figures.*statistic;
    // A smaller value changes nothing: 5 stays 5 when 3 arrives. An empty statistic counts as 0.
    kept = std::max(kept.value_or(0), value);
    TellFigures(call, answer);
}
