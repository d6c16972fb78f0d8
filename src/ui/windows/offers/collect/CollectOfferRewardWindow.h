#pragma once

#include "config/items/ItemCount.h"
#include "ui/windows/offers/OfferWindow.h"

class ColorableLevelFrame;
class HoldTextHint;
class Image;
class MoreItemsHint;
class OfferRewardView;
class ScrollRect;
class UserOfferCollectBase;
class UserOfferCollectSlider;

/// A row for one step of a collect offer, with the step's number and reward.
class CollectStuffRewardView final : public Component {
    COMPONENT(CollectStuffRewardView, Component)
public:
    enum class RewardState { Future = 0, Current = 1, Done = 2 };

    void Init(RewardState state, int order, const std::vector<ItemCount>& rewards, bool isLast);

    Ref<Image> HintPlace;
    Ref<Object> HintAnchor;

private:
    Ref<Text> _order;
    Ref<OfferRewardView> _reward;
    Ref<Object> _done, _current, _lock, _line;
};

/// Lists all steps of a collect offer, with the first one at the bottom, and scrolls to the player's current
/// step.
class CollectOfferRewardWindow final : public OfferWindow {
    COMPONENT(CollectOfferRewardWindow, OfferWindow)
public:
    static CollectOfferRewardWindow* Of(UserOfferCollectBase* offer);
    /// The scroll position at which this reward is visible: from 0 at the bottom to 1 at the top.
    static float VerticalPos(int rewardIndex, int rewardsTotal);

private:
    bool AnimationOnAppear() const override { return false; }
    bool AnimationOnDisappear() const override { return false; }
    void Init(UserOfferCollectBase* offer);
    void AddRow(const UserOfferCollectBase& offer, int order, int taken);

    Ref<ColorableLevelFrame> _frame;
    Ref<Object> _backContainer;
    Ref<UserOfferCollectSlider> _slider;
    Ref<BasicButton> _btnInfo;
    Ref<ScrollRect> _scroll;
    Ref<CollectStuffRewardView> _rowTemplate;
    Ref<MoreItemsHint> _itemsHint;
    Ref<HoldTextHint> _textHint;
};
