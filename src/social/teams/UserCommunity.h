#pragma once

#include "social/teams/GlobalCommunity.h"

class UserChat;
struct ServerUserCommunity;

/// The membership of a player in a team. Each `UserData` has such an object. Only that of the current player
/// subscribes to the team's channel, and raises `OnCommunityEnter` and `OnCommunityExit`.
class UserCommunity : public Counted {
public:
    explicit UserCommunity(UserData* user);
    ~UserCommunity() override;

    /// The team of the current player, or null.
    static GlobalCommunity* OwnTeam();

    const Ref<UserData> User;
    const Service<UserChat> Chat;
    /// The player's team, or null. Perhaps only the id of the team is known.
    Ref<GlobalCommunity> CurrentCommunity;
    std::int64_t EnterTime = 0;

    int Id() const { return CurrentCommunity ? CurrentCommunity->Id : 0; }
    bool HasCommunity() const { return CurrentCommunity; }
    const CommunityParticipant* GetParticipantByUid(const std::string& uid) const;
    UserData* GetUserData(const std::string& uid) const;
    /// True if nothing about this player prevents an invitation to the current player's team.
    bool CanInvited() const;

    void Update(const ServerUserCommunity* community, bool byServer);
    void UpdateNotice(const std::vector<ServerChatMessageNotice>& notices);
    void Free(bool forceCurrent);

    /// Raised after each record that says which team the player is in, or that there is none.
    Event<> Updated;
    Event<> OnCommunityEnter, OnCommunityExit;

    // --- The team's events that the player has joined; 0 or -1 for none ---

    int EventChestId = 0;
    /// "RUN:TEAM": in this run of the team chest event, the player has opened a chest as a member of this
    /// team. If TEAM is 0, the player can't take part in that run any more.
    std::string EventLockChest;
    int EventTeamBattleId = 0;
    /// True if `EventChestId` names the run of the team chest event that `UserEvents` has.
    bool IsEventChestStarted() const;
    bool IsEventTeamBattleStarted() const;

    // --- When the player may ask the team for lives or pieces again ---

    std::int64_t NextItemLivesRequestTime = 0, NextItemCollRequestTime = 0;
    std::int64_t TimeStampNextRequestLives() const;
    std::int64_t TimeStampNextRequestColl() const;
    std::int64_t TimeUntilNextRequestLives() const;
    std::int64_t TimeUntilNextRequestColl() const;

private:
    void UpdateEvents(const ServerUserCommunity& community);
    void UpdateRequestTimes(const OrderedMap<int, std::int64_t>& times);
    void Leave();
    void Stay(const ServerUserCommunity& community);

    Maybe<ServerSocketChannel> _channel; ///< the channel that the server has named for this membership
};
