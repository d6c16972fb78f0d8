#include "standin/events/TeamPoints.h"

#include "profile/UserData.h"
#include "standin/InventedPlayers.h"
#include "standin/events/EventCalendar.h"
#include "standin/teams/StandInTeams.h"

RECORD_FIELDS(TeamResult, KEY("team", Team), KEY("points", Points), KEY("members", Members));

namespace {
struct KeptRun {
    ServerScheduleItem Run;
    bool IsOver = false;
    /// The teams' results. Until the run ends, `TeamPoints::Of` adds the points that invented members win for
    /// their team.
    OrderedMap<int, TeamResult> Teams;

    RECORD(KeptRun);
};
RECORD_FIELDS(KeptRun, KEY("run", Run), KEY("over", IsOver), KEY("teams", Teams));

struct KeptRuns {
    static constexpr const char* Key = "team_points";
    std::vector<KeptRun> All;

    RECORD(KeptRuns);
};
RECORD_FIELDS(KeptRuns, KEY("all", All));

/// The points that an invented player wins for a team between two times. Nothing for a real player, and for
/// an invented one who doesn't take part in this run.
std::optional<int> PointsOf(const StandInServer& server, const std::string& uid,
                            const ServerScheduleItem& run, std::int64_t from, std::int64_t until) {
    constexpr double Pace = 0.4;
    const InventedPlayer* invented = InventedPlayer::Find(uid);
    if (!invented || invented->Luck(run.Id) <= 0.2) return {};
    return server.WinsBetween(*invented, std::max(from, run.TimeStart), std::min(until, run.TimeEnd)) * Pace;
}

/// Makes a new record for a run. The record also counts what invented members have won in this run before
/// they joined the team.
KeptRun Begun(StandInServer& server, const ServerScheduleItem& run) {
    KeptRun begun{run};
    for (const SavedTeam& team : StandInTeams(server).All())
        for (const auto& [uid, member] : team.Members)
            if (const int before = PointsOf(server, uid, run, run.TimeStart, member.Since).value_or(0);
                before > 0)
                begun.Teams[team.Id].Points[uid] = before;
    return begun;
}

/// Makes a new record for a run that ended too early, because the clock was ahead. The points of invented
/// players who are still in their team aren't copied: they are calculated from the clock again.
KeptRun Reopened(StandInServer& server, const KeptRun& over) {
    KeptRun begun = Begun(server, over.Run);
    for (const SavedTeam& team : StandInTeams(server).All())
        for (const auto& [uid, points] : over.Teams.Get(team.Id).Points)
            if (!InventedPlayer::Find(uid) || !team.Members.Has(uid))
                begun.Teams[team.Id].Points[uid] = points;
    return begun;
}

/// The record of a run; a new one if there is none. The reference is valid until this function is called for
/// another run.
KeptRun& Kept(StandInServer& server, const ServerScheduleItem& run) {
    constexpr std::int64_t Longest = 90 * CalendarRow::Day;
    std::vector<KeptRun>& all = server.Saved.Get<KeptRuns>().All;
    const auto known = std::ranges::find_if(
        all, [&](const KeptRun& each) { return each.Run.Type == run.Type && each.Run.Id == run.Id; });
    if (known != all.end() && known->IsOver && StandInServer::Now() < run.TimeEnd)
        *known = Reopened(server, *known);
    if (known != all.end()) return *known;
    std::erase_if(all, [](const KeptRun& each) { return each.Run.TimeEnd < StandInServer::Now() - Longest; });
    return all.emplace_back(Begun(server, run));
}
} // namespace

int TeamResult::Total() const {
    int total = 0;
    for (const auto& [uid, points] : Points) total += points;
    return total;
}

std::vector<std::string> TeamResult::Ranking() const {
    std::vector<std::string> ranking = Members;
    std::erase_if(ranking, [this](const std::string& uid) { return !Points.Has(uid); });
    std::ranges::sort(ranking, {},
                      [this](const std::string& uid) { return std::pair(-Points.Get(uid), uid); });
    return ranking;
}

TeamPoints::TeamPoints(StandInServer& server, const ServerScheduleItem& run, std::int64_t now)
    : _server(server)
    , _run(run)
    , _now(now) {
    if (now < run.TimeEnd || Kept(server, run).IsOver) return;
    KeptRun over{run, true};
    for (const TeamResult& each : OfAll()) over.Teams[each.Team.Id] = each;
    Kept(server, run) = std::move(over);
}

TeamResult TeamPoints::Of(const SavedTeam& team) const {
    const KeptRun& kept = Kept(_server, _run);
    TeamResult result = kept.Teams.Get(team.Id);
    if (kept.IsOver) return result;
    result.Team = team.Summary();
    for (const auto& [uid, member] : team.Members) {
        if (member.Since >= _run.TimeEnd) continue;
        result.Members.push_back(uid);
        if (const auto points =
                PointsOf(_server, uid, _run, member.Since, std::max(_now, _server.SeenUntil())))
            result.Points[uid] += *points;
    }
    return result;
}

std::vector<TeamResult> TeamPoints::OfAll() const {
    std::vector<TeamResult> all;
    if (const KeptRun& kept = Kept(_server, _run); kept.IsOver)
        for (const auto& [id, result] : kept.Teams) all.push_back(result);
    else
        for (const SavedTeam& team : StandInTeams(_server).All()) all.push_back(Of(team));
    return all;
}

void TeamPoints::Learn(int teamId, const std::string& uid, int points) const {
    KeptRun& kept = Kept(_server, _run);
    if (kept.IsOver && !kept.Teams.Has(teamId)) return;
    int& known = kept.Teams[teamId].Points[uid];
    known = std::max(known, points);
}

void TeamPoints::KeepOf(const std::string& uid, const SavedTeam& team, StandInServer& server,
                        std::int64_t now) {
    for (const KeptRun& kept : std::vector(server.Saved.Get<KeptRuns>().All)) {
        const TeamPoints points(server, kept.Run, now);
        if (now >= kept.Run.TimeEnd) continue;
        if (const TeamResult result = points.Of(team); const int* earned = result.Points.Find(uid))
            points.Learn(team.Id, uid, *earned);
    }
}
