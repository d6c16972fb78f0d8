#pragma once

#include "net/records/ServerChat.h"
#include "net/records/ServerEventData.h"

class StandInServer;
struct SavedTeam;

/// What one team has reached in a run of the team chest or of the team battle.
struct TeamResult {
    ServerCommunityBySearch Team;
    OrderedMap<std::string, int> Points; ///< by uid, also of those who have left
    std::vector<std::string> Members;    ///< of now or, once the run is over, of its end

    int Total() const;
    /// The members who take part, the best first.
    std::vector<std::string> Ranking() const;

    RECORD(TeamResult);
};

/// What players have earned for their teams in one run. A player's points stay with the team, also when the
/// player leaves it or deletes the account. After the run's end only points of which the server hears late
/// are added.
class TeamPoints {
public:
    TeamPoints(StandInServer& server, const ServerScheduleItem& run, std::int64_t now);

    TeamResult Of(const SavedTeam& team) const;
    /// Without the teams that came later or were dissolved before the end.
    std::vector<TeamResult> OfAll() const;
    /// What a real player's device has counted for the team.
    void Learn(int teamId, const std::string& uid, int points) const;
    /// Before anybody leaves a team: invented members score by the clock, but only as long as they are in it.
    static void KeepOf(const std::string& uid, const SavedTeam& team, StandInServer& server,
                       std::int64_t now);

private:
    StandInServer& _server;
    const ServerScheduleItem _run;
    const std::int64_t _now;
};
