#pragma once

#include "social/chat/UserChatMessage.h"
#include "standin/teams/StandInTeams.h"

/// What real and invented players do in one team at one moment. Most actions that a player has no right to
/// are refused with a StandInRefusal.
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
    /// How many pseudo-random numbers were drawn; each is calculated from the team, `Now` and this count.
    int Throws = 0;

    // --- Members ---

    void BeFoundedBy(Uid uid);
    void Enter(Uid uid);
    void Apply(Uid uid);
    /// Accepts or refuses a player who has asked to join the team. False if the player can't be accepted any
    /// more, because the request is gone.
    bool AnswerApplicant(Uid officer, Uid applicant, bool accept);
    void Invite(Uid member, Uid guest);
    void FollowInvitation(Uid guest, Uid member);
    /// Takes a member out of the team. If that was the last one, the team is deleted: then this object must
    /// not be used any more.
    void Leave(Uid uid);
    void SetRole(Uid officer, Uid uid, Roles role);
    void Edit(Uid officer, const CommunitySettings& settings);
    /// Cuts the team's name and description to the allowed length. Throws a StandInRefusal if one of the
    /// settings isn't allowed.
    static CommunitySettings Checked(const StandInServer& server, CommunitySettings settings);

    // --- The chat ---

    void Say(Uid uid, const std::string& text);
    /// Asks the team for an item, such as lives, and returns the request's number. The server's settings say
    /// how many of the item are asked for.
    int Ask(Uid uid, int itemId);
    /// Gives a member something that they have asked for, and returns the helper's reward.
    std::vector<ItemCount> Give(Uid helper, Uid asker, int requestId);
    /// Takes what the team has given for a request since the last call.
    ItemCount Collect(Uid uid, int requestId);
    /// The present state of one member's request, as a part of an answer or a push.
    ServerCommunity RequestNews(Uid asker, int requestId) const;

    /// Gives the team a gift, because a member has bought a pack of the team offer, or a pass. The packs are
    /// numbered from 1.
    void Treat(Uid buyer, int pack, int itemId);
    void GivePass(Uid buyer, const std::string& passType);

    /// Removes requests to join and gifts whose time is over. Also corrects times that lie too far ahead.
    void Tidy();

private:
    SavedMember& Member(Uid uid) const;
    ServerChatMessageRequest& Request(Uid asker, int requestId) const;
    void CheckMayJoin(Uid uid) const;
    void Admit(Uid uid, Roles role, SystemChatMessage::Type how, Uid by);
    /// Corrects times that were noted while the clock was far ahead. Otherwise, members couldn't ask for help
    /// until the clock has come that far again.
    void BringBackFuture() const;
    void KeepGiftsFor(StandInAccount& account) const;
    void Remove(Uid uid, ServerChatMessage line, std::optional<ChatNoticeType> notice);
    /// Tells a real player by a push which team they are in now, and adds the notice if there is one. After a
    /// correction of times, the push must leave out the lines and gifts of the chat: the device would show
    /// them a second time.
    void TellPlayer(Uid uid, std::optional<ChatNoticeType> notice, bool withChat = true) const;
    /// Returns the team's settings, members and applicants, for a push. Returns only the team's id if nobody
    /// listens for pushes.
    ServerCommunity RosterNews() const;
    /// Adds a line to the chat, and pushes it together with the other news.
    void Publish(ServerChatMessage line, ServerCommunity news = {});
};
