#pragma once

#include "standin/StandInServer.h"
#include "standin/teams/SavedTeams.h"

/// Finds teams and their members on the stand-in server, and tells players about them. An object of this
/// class holds no data, so make one where you need it: `StandInTeams(call.Server).Of(uid)`. Pointers to teams
/// are valid until a team is founded or deleted.
class StandInTeams {
public:
    /// How many seconds a request to join a team, or an invitation, is valid.
    static constexpr std::int64_t ApplicationSeconds = 86400;

    explicit StandInTeams(StandInServer& server);

    /// All teams. Those of the invented players exist from the start.
    std::vector<SavedTeam>& All() const { return _saved.All; }
    /// The team with this id, or the team of this player. Null if there is none.
    SavedTeam* Find(int id) const;
    SavedTeam* Of(std::string_view uid) const;
    /// The team with this id, or the team of this player. Throws a StandInRefusal if there is none.
    SavedTeam& Require(int id) const;
    SavedTeam& RequireOf(std::string_view uid) const;
    /// Makes a new team without members.
    SavedTeam& Found(const CommunitySettings& settings) const;
    /// The sum of the members' levels, by which teams are ranked.
    int ScoreOf(const SavedTeam& team) const;
    /// Returns the player's level plus the player's league points.
    int LevelOf(std::string_view uid) const;

    /// The data that others see of a player, with the id of the player's team. The team's name and emblem are
    /// added to `teams`.
    ServerUser CardOf(const std::string& uid, MaybeMap<int, ServerCommunityBySearch>* teams = nullptr) const;
    /// The team's settings, members and applicants, which anybody may see.
    ServerCommunity Roster(const SavedTeam& team) const;
    /// The player's membership in a team. Always send this whole record: without its event fields, the device
    /// believes that the player has joined no event.
    ServerUserCommunity MembershipOf(StandInAccount& account) const;
    /// Adds the player's membership to the answer, and the whole team with its chat.
    void Tell(StandInAccount& account, BaseApiResponse& answer) const;
    /// Pushes news of the team to all its members.
    void Push(const SavedTeam& team, ServerCommunity news) const;
    /// Pushes each new level, name, picture or frame of a member to the member's team.
    void PushNewLooks() const;

private:
    /// The member's own channel for pushes about the team. It changes when the player joins again.
    static ServerSocketChannel ChannelOf(const StandInAccount& account, const SavedTeam& team);
    void AddCard(ServerCommunity& record, const std::string& uid) const;

    StandInServer& _server;
    SavedTeams& _saved;
};
