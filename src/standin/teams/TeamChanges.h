#pragma once

#include "social/chat/UserChatMessage.h"
#include "standin/teams/StandInTeams.h"

/// What real and invented players do in one team at one moment. Each function first checks the player's
/// rights, and throws a StandInRefusal without them. Then it changes the team and pushes the news.
class TeamChanges {
public:
    using Uid = const std::string&;
    using Roles = CommunityParticipant::Roles;

    TeamChanges(StandInServer& server, SavedTeam& team, std::int64_t now)
        : Server(server)
        , Teams(server)
        , Team(team)
        , Now(now) {}

    StandInServer& Server;
    const StandInTeams Teams;
    SavedTeam& Team;
    const std::int64_t Now;
    int Throws = 0; ///< of its dice, which are the same at each moment however often it is played through

    // --- Members ---

    void BeFoundedBy(Uid uid);
    void Enter(Uid uid);
    void Apply(Uid uid);
    /// False when the applicant is no longer to be had.
    bool AnswerApplicant(Uid officer, Uid applicant, bool accept);
    void Invite(Uid member, Uid guest);
    void FollowInvitation(Uid guest, Uid member);
    /// The last one dissolves the team: nothing of this object is good afterwards.
    void Leave(Uid uid);
    void SetRole(Uid officer, Uid uid, Roles role);
    void Edit(Uid officer, const CommunitySettings& settings);
    /// As they would be stored.
    static CommunitySettings Checked(const StandInServer& server, CommunitySettings settings);

    // --- The chat ---

    void Say(Uid uid, const std::string& text);
    /// Gives the request's number. How many may be asked for is the server's to say.
    int Ask(Uid uid, int itemId);
    /// Gives the helper's reward.
    std::vector<ItemCount> Give(Uid helper, Uid asker, int requestId);
    /// Gives what has come since the last time.
    ItemCount Collect(Uid uid, int requestId);
    /// The news of one request.
    ServerCommunity RequestNews(Uid asker, int requestId) const;

    /// A member has bought a pack, counted from 1, of a team offer; or a pass.
    void Treat(Uid buyer, int pack, int itemId);
    void GivePass(Uid buyer, const std::string& passType);

    /// Drops the applications, treats and gifts whose time is over, and mends times that can't be true.
    void Tidy();

private:
    SavedMember& Member(Uid uid) const;
    ServerChatMessageRequest& Request(Uid asker, int requestId) const;
    void CheckMayJoin(Uid uid) const;
    void Admit(Uid uid, Roles role, SystemChatMessage::Type how, Uid by);
    /// What was noted while the clock was far ahead has happened by now, too. Or lines would stay new, nobody
    /// could ask again, and whoever has joined would be no member yet, until the clock has come so far again.
    void BringBackFuture() const;
    void KeepGiftsFor(StandInAccount& account) const;
    void Remove(Uid uid, ServerChatMessage line, std::optional<ChatNoticeType> notice);
    /// To a real player: where they are now.
    void TellPlayer(Uid uid, std::optional<ChatNoticeType> notice) const;
    /// Empty if nobody listens, as while a long absence is played through.
    ServerCommunity RosterNews() const;
    /// Writes the line down, and pushes it with the other news.
    void Publish(ServerChatMessage line, ServerCommunity news = {});
};
