#pragma once

#include "net/records/ServerChat.h"
#include "net/records/ServerEventData.h"

class StandInServer;
struct SavedTeam;

/// A team's result in one run of the team chest or of the team battle.
struct TeamResult {
    ServerCommunityBySearch Team;
    /// What each player has won for the team, by uid; also players who have left it.
    OrderedMap<std::string, int> Points;
    /// Uids of the present members; after the run, of the members at its end.
    std::vector<std::string> Members;

    int Total() const;
    /// The members who take part, the best first.
    std::vector<std::string> Ranking() const;

    RECORD(TeamResult);
};

/// The points that players win for their teams in one run of a team event. A player's points stay with the
/// team, also when the player leaves it.
class TeamPoints {
public:
    TeamPoints(StandInServer& server, const ServerScheduleItem& run, std::int64_t now);

    TeamResult Of(const SavedTeam& team) const;
    /// Returns the results of all teams. After the event's end, they are saved, so they lack teams that are
    /// founded later.
    std::vector<TeamResult> OfAll() const;
    /// Notes how many points a player has won for the team.
    void Learn(int teamId, const std::string& uid, int points) const;
    /// Notes a member's points in team events that are on now. Must be called before the member leaves the
    /// team, because an invented player's points are only calculated for present members.
    static void KeepOf(const std::string& uid, const SavedTeam& team, StandInServer& server,
                       std::int64_t now);

private:
    StandInServer& _server;
    const ServerScheduleItem _run;
    const std::int64_t _now;
};
