#pragma once

#include "ui/windows/offers/OfferWindow.h"

class ColorableLevelFrame;
class ItemCountView;
class UserOfferCollectBase;
class UserOfferCollectSlider;

/// Presents a collect offer and its main prize. Whoever closes it enters the offer, and gets the gift for
/// that. Its button also leads on to the next level.
class CollectOfferEnterWindow final : public OfferWindow {
    COMPONENT(CollectOfferEnterWindow, OfferWindow)
public:
    static CollectOfferEnterWindow* Of(UserOfferCollectBase* offer);

    /// The offer isn't entered: the game has no place for a gift now.
    void ForceClose() override;

private:
    void Init(UserOfferCollectBase* offer);
    void ShowPrizes(const UserOfferCollectBase& offer);
    Promise<> OnEnterClick(UserOfferCollectBase* offer);

    Ref<ColorableLevelFrame> _frame;
    Ref<Object> _backContainer;
    Ref<Text> _info, _prize;
    Ref<UserOfferCollectSlider> _slider;
    Ref<ItemCountView> _startReward;
    Ref<BasicButton> _btnEnter;
};
