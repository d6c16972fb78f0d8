#pragma once

#include "config/items/ItemCount.h"
#include "engine/core/Geometry.h"
#include "social/chat/UserChatMessage.h"

// What one member's purchase brings to the others. Each of them takes it once.

/// Something that lasts for a while, and of which the server tells who has taken part.
class CommunityNotification : public UserChatCommonMessage {
public:
    static constexpr int TYPE_TASK_NORMAL = 1, TYPE_ITEM = 8, TYPE_OFFER_TEAM = 9;
    static bool IsHelpTask(int type) { return type == TYPE_ITEM; }
    static bool IsOfferTeam(int type) { return type == TYPE_OFFER_TEAM; }

    int ItemId = 0;
    int Type = 0;
    int Index = 0; ///< the offer's pack, from 1
    std::vector<std::string> Data;
    std::vector<std::string> Friends; ///< who has taken it
    std::int64_t TimeEnd = 0;
    Event<> OnUpdate;

    explicit CommunityNotification(const ServerChatMessageNotification& record);
    void Update(const ServerChatMessageNotification& record);
    std::int64_t TimeLeft() const;
    /// Null for one that the catalogue doesn't know.
    ::Item* Item() const;
};

/// A member has bought a team offer.
class CommunityOfferTeamRewardNotification : public CommunityNotification {
public:
    explicit CommunityOfferTeamRewardNotification(const ServerChatMessageNotification& record);

    bool IsActive() const { return TimeLeft() > 0; }
    /// The message names the item, so nothing but a stretch of time is believed.
    bool CanGetReward() const;
    /// It counts as taken at once, and no longer if that fails.
    Promise<> GetReward();

private:
    std::string Key() const;

    bool _forceGet = false;
};

/// A member has bought a pass.
class CommunityGift : public UserChatCommonMessage {
public:
    CommunityGift(const std::string& senderId, std::string passType, const ServerCommunityGiftData& record);

    const std::string PassType;
    const std::int64_t EndTime;
    OrderedMap<std::string, int> ParticipantsGiftData; ///< above 0: may take it; 0 is final
    Event<> OnUpdate;

    void Update(const ServerCommunityGiftData& record);
    int GetStateByUid(const std::string& uid) const { return ParticipantsGiftData.Get(uid); }
    bool CanGetReward() const;
    /// It counts as taken at once, and no longer if that fails.
    Promise<> GetReward(Vector3 fromWorldPoint);

private:
    std::string Key() const;

    bool _forceGet = false;
};
