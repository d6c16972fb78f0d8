#pragma once

#include "ui/windows/offers/OfferWindow.h"

class ItemCountView;
class OfferRewardView;
class Slider;
class UserOfferInviteFriends;

/// Shows the rewards for inviting friends, and the progress to the next big one. A button shares the player's
/// invitation link.
class OfferInviteFriendsWindow final : public OfferWindow {
    COMPONENT(OfferInviteFriendsWindow, OfferWindow)
public:
    static OfferInviteFriendsWindow* Of(UserOfferInviteFriends* offer, const Json::Map& addLogParams = {});

private:
    void Init(UserOfferInviteFriends* offer);
    void GoOn(UserOfferInviteFriends* offer);
    void ShowReward(const UserOfferInviteFriends& offer);
    void ShowProgress(int count, int need);

    Ref<Text> _desc, _countCaption, _rewardCaption, _progressText;
    Ref<ItemCountView> _friendReward;
    Ref<OfferRewardView> _reward;
    Ref<Slider> _progress;
    Ref<BasicButton> _btnInvite, _btnPresent;
};
