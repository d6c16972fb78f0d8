/*
 * Declares a window that is opened through Of(), which passes its arguments on to the private
 * Init(). The window also acts as a source of drop targets, so that flying items can ask it for a
 * counter.
 */
#pragma once

#include "profile/HiddenRewards.h"
#include "profile/UserAdType.h"
#include "profile/UserData.h"
#include "ui/framework/windows/AbstractWindow.h"
#include "ui/hud/drops/DropTargets.h"

class AbstractAnimationController;
class ButtonText;
class ItemCountView;
class Money1Panel;
class TextHolder;
class UserAvatarView;
class UserAvatarsList;

/// Shows the player's share of the hot kitchen's prize, and pictures of other winners. Coins fly to the
/// window's own counter.
class FireHungerRewardWindow final : public AbstractWindow, public IItemDropTargets {
    COMPONENT(FireHungerRewardWindow, AbstractWindow)
public:
    // Limits the pictures only; the caption still counts all the other winners.
    static constexpr std::size_t MAX_USERS_COUNT = 6;
    using Players = std::vector<Keep<UserData>>;

    static FireHungerRewardWindow* Of(const ItemCount& reward, const Players& otherPlayers,
                                      UserAdType doubleAdPoint = UserAdType::NONE, Callback<> onDouble = {});

    IItemDropAnimated* DropTargetFor(const Item& item) override;

protected:
    // DropReward() already fades the window before it closes.
    bool AnimationOnDisappear() const override { return false; }
    void OnClose() override { _held.Release(); }

private:
    void Init(const ItemCount& reward, Players otherPlayers, UserAdType doubleAdPoint, Callback<> onDouble);
    Promise<> PlayAnimation();
    Promise<> DropReward(ItemCount reward);

    Ref<TextHolder> _title;
    // Optional in the layout, so it must be tested for null before use.
    Ref<AbstractAnimationController> _oneItemAnim;
    Ref<ItemCountView> _rewardView;
    Ref<UserAvatarView> _userAvatar;
    Ref<UserAvatarsList> _otherPlayers;
    Ref<ButtonText> _btnGet, _btnDouble;
    Ref<Money1Panel> _moneyPanel;
    // Set in Init(), used by DropReward() for the flight, and released in OnClose(), also when no
    // flight took place.
    HiddenRewards _held;
};
