#pragma once

#include "config/items/ItemCount.h"
#include "engine/core/Geometry.h"
#include "social/chat/UserChatMessage.h"

// Gifts that the rest of a team gets when a member buys something, such as a pass.

/// An entry of the team's chat that is shown until `TimeEnd`.
class CommunityNotification : public UserChatCommonMessage {
public:
    static constexpr int TYPE_TASK_NORMAL = 1, TYPE_ITEM = 8, TYPE_OFFER_TEAM = 9;
    static bool IsHelpTask(int type) { return type == TYPE_ITEM; }
    static bool IsOfferTeam(int type) { return type == TYPE_OFFER_TEAM; }

    int ItemId = 0;
    int Type = 0;
    int Index = 0; ///< number of the bought pack of the offer, from 1
    std::vector<std::string> Data;
    std::vector<std::string> Friends; ///< uids of the members who have taken the gift
    std::int64_t TimeEnd = 0;
    Event<> OnUpdate;

    explicit CommunityNotification(const ServerChatMessageNotification& record);
    void Update(const ServerChatMessageNotification& record);
    std::int64_t TimeLeft() const;
    /// The item with the id `ItemId`. Null if the static data lacks it.
    ::Item* Item() const;
};

/// The gift from a member who has bought the team offer.
class CommunityOfferTeamRewardNotification : public CommunityNotification {
public:
    explicit CommunityOfferTeamRewardNotification(const ServerChatMessageNotification& record);

    bool IsActive() const { return TimeLeft() > 0; }
    /// True if the player can take the gift now. The gift must prolong a timed item, such as endless lives,
    /// because a forged message could name any item.
    bool CanGetReward() const;
    /// Takes the gift. It counts as taken at once. If the request fails, the player can take it again.
    Promise<> GetReward();

private:
    std::string Key() const;

    bool _forceGet = false;
};

/// The gift from a member who has bought a pass.
class CommunityGift : public UserChatCommonMessage {
public:
    CommunityGift(const std::string& senderId, std::string passType, const ServerCommunityGiftData& record);

    const std::string PassType;
    const std::int64_t EndTime;
    /// By uid: above 0 if the member may take the gift until `EndTime`, otherwise 0. A 0 never changes again.
    OrderedMap<std::string, int> ParticipantsGiftData;
    Event<> OnUpdate;

    void Update(const ServerCommunityGiftData& record);
    int GetStateByUid(const std::string& uid) const { return ParticipantsGiftData.Get(uid); }
    bool CanGetReward() const;
    /// Takes the gift, which flies to the HUD from `fromWorldPoint`. It counts as taken at once. If the
    /// request fails, the player can take it again.
    Promise<> GetReward(Vector3 fromWorldPoint);

private:
    std::string Key() const;

    bool _forceGet = false;
};
