#pragma once

#include "config/events/StaticWheel.h"
#include "engine/core/Promise.h"
#include "engine/scene/Object.h"
#include "net/operations/AdOptions.h"

class BasicButton;
class ButtonText;
class ItemCountView;
class Text;
class Wheel;

/// The wheel with all that it takes to play it; its window and its tab both hold one. A spin is paid with a
/// token, coins or an advert. The sector is drawn here, and the wheel only turns once the prize is granted.
class WheelGame final : public Component {
    COMPONENT(WheelGame, Component)
public:
    static constexpr float FADE_TIME = 0.5f, JACKPOT_ANIM_DUR = 5;

    /// Those who have paid get a richer one. Empty where the configuration has none.
    static Keep<StaticWheel> WheelOfPlayer();
    static std::string JackpotText(const StaticWheel& wheel);

    /// Each time it comes into view.
    void Prepare();

private:
    void OnSpinClick(const ItemCount& price);
    Promise<> OnButtonAdClick();
    Promise<> Spin(std::optional<ItemCount> price, std::optional<AdOptions> advert);
    /// Until the wheel has stopped and had its moment; gives the prize, which the player owns by then.
    Promise<ItemCount> Turn(std::optional<ItemCount> price, std::optional<AdOptions> advert);
    /// A purchase or a level may have given the player another wheel since this one was shown.
    Promise<> RenewWheel();
    void ShowAmounts();
    /// Only among those that are on the wheel.
    static int DrawSector(const StaticWheel& wheel, int sectors);
    Promise<> LaunchJackpotAnim();

    /// For what the player has, also when a token or an advert comes later.
    void OfferSpin();
    /// After the change that is under way.
    void ShowCorrectButtons(bool hideAdForce);
    Promise<> ChangeButtons(bool hideAdForce);

    Ref<Wheel> wheel;
    Ref<BasicButton> infoButton;
    Ref<ButtonText> spinButtonItem, spinButtonItemMoney, spinButtonAd;
    Ref<ItemCountView> spinButtonItemMoneyView;
    Ref<Object> spinButtonAdContainer;
    Ref<Object> jackpotAll;
    Ref<Text> jackpotAmountFree;

    Keep<StaticWheel> _wheelStatic;
    Promise<> _animPromise = Promise<>::Resolved();
    Subscription _freeSpins;
};
