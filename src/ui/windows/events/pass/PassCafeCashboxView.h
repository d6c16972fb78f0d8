#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Promise.h"
#include "engine/scene/Object.h"

class AbstractAnimationController;
class BasicButton;
class ButtonText;
class ItemCountView;
class Slider;
class Text;
class UserPassCafe;

/// The cash box at the end of the café pass. When the player has done all steps, the view shows how full the
/// box is, or a button to take the reward.
class PassCafeCashboxView final : public Component {
    COMPONENT(PassCafeCashboxView, Component)

public:
    void Init(UserPassCafe* pass, Callback<> onGetReward, Callback<> onHint);
    void UpdateVisual();
    Promise<> RemoveLock();

private:
    Ref<Text> _title, _desc;
    Ref<Object> _contentAvailable;
    Ref<Slider> _slider;
    Ref<ItemCountView> _itemCountView;
    Ref<ButtonText> _btnOpen;
    Ref<BasicButton> _btnHint;
    Ref<AbstractAnimationController> _lockAnimation;

    Ref<UserPassCafe> _pass;
};
