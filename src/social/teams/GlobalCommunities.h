#pragma once

#include "config/items/ItemCount.h"
#include "social/teams/GlobalCommunity.h"

/// The teams that the player knows, and the one place from which the server is asked for anything about them.
/// Each team record of an answer or a push comes here, and is handed on to the player's team, its chat and
/// its events. A request that fails rejects its promise and changes nothing.
class GlobalCommunities : public Counted {
public:
    using Found = OrderedMap<int, ServerCommunityBySearch>;
    static constexpr int ACCEPT = 1, DECLINE = 2;

    std::vector<Keep<GlobalCommunity>> All;
    Found CommunitiesOfFriends;

    /// An empty one is made when there is none.
    GlobalCommunity* GetCommunityById(int id);
    /// One of the friends' teams, or the player's.
    Maybe<ServerCommunityBySearch> GetFriendCommunity(int communityId) const;

    void Update(const ServerCommunity* serverCommunity, bool byServer);
    void UpdateFriendsCommunities(const MaybeMap<int, ServerCommunityBySearch>& data);
    void Dispose();

    Event<> Updated;
    Event<const ServerCommunity&> OnUpdatedDifferentCommunity;

    // --- Looking ---

    Promise<Found> GetCommunitiesList(std::string str);
    /// A copy of the caller's own.
    Promise<Keep<GlobalCommunity>> GetCommunityInfo(int id, bool needLock);
    /// The same, but the player's own team is given at once.
    Promise<Keep<GlobalCommunity>> GetCommunity(int id);
    /// Another team that is on the screen already. The player hasn't asked, and reads of no failure.
    static Promise<Keep<GlobalCommunity>> LookAgain(int id);
    /// Lets the server pick a team, and begins to join it. The promise doesn't wait for that.
    Promise<> GetCommunityForOffer();

    // --- Founding, joining, leading ---

    Promise<> InitCommunity(const GlobalCommunity& community);
    Promise<> UpdateCommunity(const GlobalCommunity& community);
    Promise<> EnterCommunity(const GlobalCommunity& community);
    Promise<> ExitCommunity(const GlobalCommunity& community);
    /// The server hasn't answered that yet.
    bool IsLeaving() const { return _exit.IsUnderWay(); }
    /// Asks to be let in. Gives the team's record, if the answer has it.
    Promise<Maybe<ServerCommunity>> Request(int id);
    /// ACCEPT or DECLINE. False when the applicant can no longer be taken.
    Promise<bool> RequestAnswer(int action, std::string uid);
    Promise<Maybe<ServerCommunity>> Invite(std::string uid);
    /// `ruid` is who has invited.
    Promise<> InviteAnswer(std::string ruid, int r);
    Promise<> SetParticipantRole(const CommunityParticipant& participant, CommunityParticipant::Roles role);

    /// The first team of a player brings a present.
    Promise<> CheckCommunityJoinReward();

    static inline ScreenCall<void(const std::vector<ItemCount>&)> ShowJoinReward;
    static inline ScreenCall<void(GlobalCommunity*)> TryJoinOffered;
    /// Opens the window about a team.
    static inline ScreenCall<void(int id)> ShowInfo;

private:
    template <class Op>
    Promise<> Change(Op operation);
    void UpdateOwn(GlobalCommunity& team, const ServerCommunity& record, bool byServer);

    bool _isTakingJoinReward = false;
    Promise<> _exit;
    std::optional<int> _offered; ///< the team that the server has picked, until the player has tried it
};
