#pragma once

#include "ui/windows/offers/OfferWindow.h"

class ColorableLevelFrame;
class ItemCountView;
class UserOfferCollectBase;
class UserOfferCollectSlider;

/// Presents a collect offer and its main prize. When the player closes the window, they take part in the
/// offer.
class CollectOfferEnterWindow final : public OfferWindow {
    COMPONENT(CollectOfferEnterWindow, OfferWindow)
public:
    static CollectOfferEnterWindow* Of(UserOfferCollectBase* offer);

    /// Closes the window without making the player take part.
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
