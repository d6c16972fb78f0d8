#pragma once

#include "social/teams/GlobalCommunity.h"

class UserChat;
struct ServerUserCommunity;

/// Which team a player is in. Every player has one of these; only that of the current player listens to the
/// team's channel, is saved, and tells of entering and leaving.
class UserCommunity : public Counted {
public:
    explicit UserCommunity(UserData* user);
    ~UserCommunity() override;

    /// Null while there is no current player, and while they have no team.
    static GlobalCommunity* OwnTeam();

    const Ref<UserData> User;
    const Service<UserChat> Chat;
    /// Null without a team. Of another player's team no more than the id may be known.
    Ref<GlobalCommunity> CurrentCommunity;
    std::int64_t EnterTime = 0;

    int Id() const { return CurrentCommunity ? CurrentCommunity->Id : 0; }
    bool HasCommunity() const { return CurrentCommunity; }
    const CommunityParticipant* GetParticipantByUid(const std::string& uid) const;
    UserData* GetUserData(const std::string& uid) const;
    /// Whether the current player could invite this one.
    bool CanInvited() const;

    void Update(const ServerUserCommunity* community, bool byServer);
    void UpdateNotice(const std::vector<ServerChatMessageNotice>& notices);
    void Free(bool forceCurrent);

    /// After each record that names a team, or says that there is none.
    Event<> Updated;
    Event<> OnCommunityEnter, OnCommunityExit;

    // --- The team's events that the player has joined; 0 for none ---

    int EventChestId = 0;
    std::string EventLockChest; ///< the server's mark of the chest that the player came too late for
    int EventTeamBattleId = 0;
    /// The id is that of the run which the current player knows.
    bool IsEventChestStarted() const;
    bool IsEventTeamBattleStarted() const;

    // --- Asking the team: the server's wait must be over, and the player's last request too ---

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

    Maybe<ServerSocketChannel> _channel; ///< the membership's own
};
