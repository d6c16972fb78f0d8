#pragma once

#include "engine/core/Callback.h"
#include "ui/windows/offers/OfferWindow.h"

class AbstractAnimationController;
class ButtonText;
class Slider;
class UserOfferMoneyBox;

/// Shows the piggy bank with its coins and its price. When the player has paid, the piggy bank shakes and
/// then bursts.
class OfferMoneyBoxCoinWindow final : public OfferWindow {
    COMPONENT(OfferMoneyBoxCoinWindow, OfferWindow)
public:
    static OfferMoneyBoxCoinWindow* Of(UserOfferMoneyBox* offer, const Json::Map& logParams = {});
    /// Bursts the piggy bank after its purchase, and then closes this window. `showReward` opens the window
    /// with the coins.
    void OnBuySuccess(Callback<Promise<>()> showReward);

private:
    void Init(UserOfferMoneyBox* offer);
    void OnCountUpdate(int count);
    void OnBuyClick();
    Promise<> Burst();

    Ref<AbstractAnimationController> _moneyBox;
    Ref<Text> _desc, _count, _capacity;
    Ref<Slider> _bar;
    Ref<ButtonText> _buyBtn;
    Ref<BasicButton> _helpBtn, _moneyboxBtn;
    Ref<Object> _confetti, _clock;

    Keep<UserOfferMoneyBox> _box;
};
