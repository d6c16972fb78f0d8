#include "net/operations/PassOperations.h"
#include "profile/UserData.h"
#include "standin/StandInServer.h"
#include "standin/events/EventCalendar.h"
#include "standin/teams/StandInTeams.h"
#include "standin/teams/TeamChanges.h"

// The Café Pass is played on the device. The server sends the dates of the seasons. When a player buys the
// pass, the player's team gets a gift.

namespace {
constexpr int PassPosition = 4, PassWithMovesPosition = 40;
constexpr std::int64_t Season = 2 * CalendarRow::Week;

void PublishSeason(EventCalendar::Runs runs, ServerGlobalData& global) {
    for (ServerScheduleItem& run : runs) {
        run.BankPosition = PassPosition;
        run.BankPositionLevel = PassWithMovesPosition;
    }
    global.BattlePasses.Make().Schedule = std::move(runs);
}

/// Gives the player's team a gift when the player gets the golden reward of the pass's first step. Only
/// buyers of the pass get golden rewards.
void HearActivation(StandInCall& call, const Json& record, BaseApiResponse&) {
    const Json& request = record["req"];
    if (request["action"].Text() != PassRewardOperation::Kind.Action) return;
    if (!request["prm"].Flag() || request["t"].Integer() != 0) return;
    if (SavedTeam* team = StandInTeams(call.Server).Of(call.Account.Uid))
        TeamChanges(call.Server, *team, call.Now).GivePass(call.Account.Uid, request["type"].Text());
}

const bool KNOWN[] = {
    EventCalendar::Know({{.Type = "cafe", .FromLevel = 32, .Every = Season, .Lasts = Season}}, PublishSeason),
    StandInServer::OnJournal(HearActivation),
};
} // namespace
