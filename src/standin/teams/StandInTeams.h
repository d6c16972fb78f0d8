#pragma once

#include "standin/StandInServer.h"
#include "standin/teams/SavedTeams.h"

/// Who is in which team on the stand-in server, and what players are told of it. It holds nothing itself, so
/// make one where it is needed: `StandInTeams(call.Server).Of(uid)`. Pointers to teams are good until a team
/// is founded or dissolved.
class StandInTeams {
public:
    /// How long a request to join stands.
    static constexpr std::int64_t ApplicationSeconds = 86400;

    explicit StandInTeams(StandInServer& server);

    /// The invented ones are there from the start.
    std::vector<SavedTeam>& All() const { return _saved.All; }
    /// Null for none.
    SavedTeam* Find(int id) const;
    SavedTeam* Of(std::string_view uid) const;
    /// The same, or a StandInRefusal.
    SavedTeam& Require(int id) const;
    SavedTeam& RequireOf(std::string_view uid) const;
    /// Without members yet.
    SavedTeam& Found(const CommunitySettings& settings) const;
    /// The levels of its members.
    int ScoreOf(const SavedTeam& team) const;
    /// With the points of leagues, which follow the last level.
    int LevelOf(std::string_view uid) const;

    /// What others see of a player, with the team's number. The summary goes beside it, into `teams`.
    ServerUser CardOf(const std::string& uid, MaybeMap<int, ServerCommunityBySearch>* teams = nullptr) const;
    /// What anybody may see: settings and members.
    ServerCommunity Roster(const SavedTeam& team) const;
    /// Always send this whole record, as the device replaces its own by each one that it gets. What the
    /// record says of events is kept in the account's SavedMembership.
    ServerUserCommunity MembershipOf(StandInAccount& account) const;
    /// Puts the membership in, and the whole team with its chat.
    void Tell(StandInAccount& account, BaseApiResponse& answer) const;
    /// To all members.
    void Push(const SavedTeam& team, ServerCommunity news) const;
    /// Of members who have another level, name or picture since, to their team.
    void PushNewLooks() const;

private:
    /// Each member has one of their own, a new one each time they enter. So whoever leaves hears no more, and
    /// the others keep theirs.
    static ServerSocketChannel ChannelOf(const StandInAccount& account, const SavedTeam& team);
    void AddCard(ServerCommunity& record, const std::string& uid) const;

    StandInServer& _server;
    SavedTeams& _saved;
};
