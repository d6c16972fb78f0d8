#pragma once

#include "config/items/ItemCount.h"
#include "engine/core/Geometry.h"
#include "social/chat/UserChatMessage.h"

// Gifts that the other members of a team get when one of them buys something. Each member can take such a
// gift once.

/// An entry of the chat that ends at a certain time. The server tells which members have already reacted to
/// it.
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
    /// True if the player can take the gift now. Only items that last for a time are allowed, because the
    /// record could be forged.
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
    /// By uid: above 0 if the member may take the gift, otherwise 0. A 0 never changes again.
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
