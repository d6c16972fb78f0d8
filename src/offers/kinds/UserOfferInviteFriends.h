#pragma once

#include "config/items/ItemCount.h"
#include "core/UpCall.h"
#include "offers/UserOffer.h"

/// Where in the game the player has invited a friend. The number is sent with the link.
enum class InviteLocations {
    INVITE_NORMAL = 1,
    INVITE_RATING = 2,
    INVITE_OFFER = 3,
    INVITE_OFFER_BANK = 4,
    INVITE_OFFER_SERVER = 5
};

/// Gives a reward for each friend who has come by the player's link, for `Need` friends at most. Reaching
/// that number brings another reward.
class UserOfferInviteFriends : public UserOffer {
public:
    static constexpr const char* TYPE = "frnd";
    using UserOffer::UserOffer;

    /// Opens the system's dialog for sharing, with a link that invites friends to the game.
    static Promise<> InviteByLink(InviteLocations location);

    std::vector<ItemCount> Reward; ///< the reward for `Need` friends; empty after the player has taken it
    std::vector<ItemCount> FriendReward;
    int Need = 0, PrevNeed = 0;
    int Progress = 0; ///< number of friends for whom the player has taken a reward
    std::vector<std::string> NewFriendsUids;
    bool NeedHideNoAdsIcon = false;

    bool CanGetThresholdReward() const { return NeedShowIcon() && Progress >= Need; }
    bool HasReward() const { return std::ssize(NewFriendsUids) > Progress || CanGetThresholdReward(); }

    void Update(const Json& json) override;
    bool NeedShowIcon() const override { return IsAvailable() && !Reward.empty(); }
    std::string IconTemplateName() const override { return "Offers/FriendsInviteOfferIcon"; }
    bool NeedShowAlarm() const override { return HasReward(); }
    bool NeedShowWindowOnAdd() const override { return false; }
    /// Gives the rewards that the player can take. Then shows the offer's window if NeedShowIcon() is true.
    void ShowMainWindow(const LogParams& addLogParams) override;
    static inline ScreenCall<Promise<>(UserOfferInviteFriends*, const LogParams&)> ShowWindow;

protected:
    virtual void OnThresholdRewardTaken() {}

private:
    Promise<> PayAndShow(LogParams addLogParams);
    Promise<> TryGetFriendsReward();
    Promise<> TryGetThresholdReward();
    Promise<> ShowRewardWindow(const std::vector<ItemCount>& reward, std::string_view titleKey);

    bool _alreadyOpen = false;
};

/// A UserOfferInviteFriends whose window also opens by itself.
class UserOfferInviteFriends3 final : public UserOfferInviteFriends {
public:
    static constexpr const char* TYPE = "frnd3";
    using UserOfferInviteFriends::UserOfferInviteFriends;

    bool NeedShowWindowOnAdd() const override { return true; }

private:
    void OnThresholdRewardTaken() override;
};
