#pragma once

#include "config/items/ItemCount.h"
#include "social/teams/GlobalCommunity.h"

/// The teams that the player knows, and the requests to find, create, join, lead or leave a team. `Update`
/// also updates the chat and the events of the player's team.
class GlobalCommunities : public Counted {
public:
    using Found = OrderedMap<int, ServerCommunityBySearch>;
    static constexpr int ACCEPT = 1, DECLINE = 2;

    std::vector<Keep<GlobalCommunity>> All;
    Found CommunitiesOfFriends;

    /// The team with this id. If it isn't known yet, creates an empty one.
    GlobalCommunity* GetCommunityById(int id);
    /// The short record of this team. Null unless it is the player's own team or in `CommunitiesOfFriends`.
    Maybe<ServerCommunityBySearch> GetFriendCommunity(int communityId) const;

    void Update(const ServerCommunity* serverCommunity, bool byServer);
    void UpdateFriendsCommunities(const MaybeMap<int, ServerCommunityBySearch>& data);
    void Dispose();

    Event<> Updated;
    Event<const ServerCommunity&> OnUpdatedDifferentCommunity;

    // --- Requests for data of teams ---

    Promise<Found> GetCommunitiesList(std::string str);
    /// Asks the server for a team. The result is a new object, which isn't added to `All`.
    Promise<Keep<GlobalCommunity>> GetCommunityInfo(int id, bool needLock);
    /// The team with this id. The player's own team is returned at once if it has been loaded; otherwise, the
    /// server is asked.
    Promise<Keep<GlobalCommunity>> GetCommunity(int id);
    /// Asks the server again for a team that the screen already shows. If that fails, the player isn't told.
    static Promise<Keep<GlobalCommunity>> LookAgain(int id);
    /// Lets the server choose a team for the player, and begins to join it. Resolved before the player has
    /// joined.
    Promise<> GetCommunityForOffer();

    // --- Founding, joining, leading ---

    Promise<> InitCommunity(const GlobalCommunity& community);
    Promise<> UpdateCommunity(const GlobalCommunity& community);
    Promise<> EnterCommunity(const GlobalCommunity& community);
    Promise<> ExitCommunity(const GlobalCommunity& community);
    /// True while a request to leave the team is under way.
    bool IsLeaving() const { return _exit.IsUnderWay(); }
    /// Asks a team to accept the player. Resolved with the team's record, or with null if the answer has
    /// none.
    Promise<Maybe<ServerCommunity>> Request(int id);
    /// Accepts or declines a player who asks to join; `action` is ACCEPT or DECLINE. False if that player
    /// can't join any more.
    Promise<bool> RequestAnswer(int action, std::string uid);
    Promise<Maybe<ServerCommunity>> Invite(std::string uid);
    /// Answers an invitation to a team. `ruid` is the uid of the player who has sent it, `r` is ACCEPT or
    /// DECLINE.
    Promise<> InviteAnswer(std::string ruid, int r);
    Promise<> SetParticipantRole(const CommunityParticipant& participant, CommunityParticipant::Roles role);

    /// Gives the player the present for joining their first team, if they haven't got it yet.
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
    /// Id of the team that the server has chosen for the player.
    std::optional<int> _offered;
};
