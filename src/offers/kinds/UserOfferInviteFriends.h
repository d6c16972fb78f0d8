#pragma once

#include "config/items/ItemCount.h"
#include "core/UpCall.h"
#include "offers/UserOffer.h"

/// Where an invitation was begun; it travels with the link.
enum class InviteLocations {
    INVITE_NORMAL = 1,
    INVITE_RATING = 2,
    INVITE_OFFER = 3,
    INVITE_OFFER_BANK = 4,
    INVITE_OFFER_SERVER = 5
};

/// A present for each friend who has come by the player's link, and a bigger one when there are enough of
/// them.
class UserOfferInviteFriends : public UserOffer {
public:
    static constexpr const char* TYPE = "frnd";
    using UserOffer::UserOffer;

    /// Hands the link to the system's sheet for sharing.
    static Promise<> InviteByLink(InviteLocations location);

    std::vector<ItemCount> Reward; ///< for Need friends; empty once it is taken
    std::vector<ItemCount> FriendReward;
    int Need = 0, PrevNeed = 0;
    int Progress = 0; ///< friends who have been paid for
    std::vector<std::string> NewFriendsUids;
    bool NeedHideNoAdsIcon = false;

    bool CanGetThresholdReward() const { return NeedShowIcon() && Progress >= Need; }
    bool HasReward() const { return std::ssize(NewFriendsUids) > Progress || CanGetThresholdReward(); }

    void Update(const Json& json) override;
    bool NeedShowIcon() const override { return IsAvailable() && !Reward.empty(); }
    std::string IconTemplateName() const override { return "Offers/FriendsInviteOfferIcon"; }
    bool NeedShowAlarm() const override { return HasReward(); }
    bool NeedShowWindowOnAdd() const override { return false; }
    /// First come the presents that are due, one after another.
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

/// The same with one goal only. It pops up by itself, and may stand in for the icon of the no-ads offer.
class UserOfferInviteFriends3 final : public UserOfferInviteFriends {
public:
    static constexpr const char* TYPE = "frnd3";
    using UserOfferInviteFriends::UserOfferInviteFriends;

    bool NeedShowWindowOnAdd() const override { return true; }

private:
    void OnThresholdRewardTaken() override;
};
