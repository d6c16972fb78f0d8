#pragma once

#include "standin/teams/SavedTeams.h"

class StandInServer;
class StandInTeams;
class TeamLife;

/// What the invented players do in a team where somebody real can see it. They never act at once: each thing
/// that happens makes plans, a few seconds or minutes ahead, and between those they have whims. They go
/// through TeamLife like anybody, so a plan that has lost its sense is refused and forgotten.
class InventedTeams {
public:
    using Uid = const std::string&;

    /// The teams that are there from the start.
    static void Found(const StandInTeams& teams, std::int64_t firstStart);
    /// Follows the player's language, unless somebody real has given the team a name of its own.
    static void Translate(SavedTeam& team);
    /// Carries out what is due, each deed at its own time.
    static void CatchUp(StandInServer& server);

    explicit InventedTeams(TeamLife& life)
        : _life(life) {}

    void OnJoined(Uid uid);
    void OnApplied(Uid uid);
    void OnInvited(Uid guest, Uid member);
    void OnSaid(Uid uid);
    void OnAsked(Uid uid, int requestId);
    void OnHelped(Uid helper, Uid asker);

private:
    using What = PlannedDeed::What;

    void Do(const PlannedDeed& plan);
    void FollowWhim();
    void ComeToTheDoor();
    void Plan(What deed, int earliest, int latest, Uid actor = "", Uid about = "", int requestId = 0);
    bool IsPlanned(What deed) const;

    /// From 0 to below `sides`.
    int Throw(int sides);
    /// The invented members, in another order each time.
    std::vector<std::string> Cast();
    bool HasRealMember() const;

    TeamLife& _life;
};
