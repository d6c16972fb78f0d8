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

/// The wheel of fortune with the buttons that pay for a spin. The player owns the prize before the wheel
/// turns.
class WheelGame final : public Component {
    COMPONENT(WheelGame, Component)
public:
    static constexpr float FADE_TIME = 0.5f, JACKPOT_ANIM_DUR = 5;

    /// The wheel that is configured for the player's level and spending. If there is none, a wheel without
    /// sections.
    static Keep<StaticWheel> WheelOfPlayer();
    static std::string JackpotText(const StaticWheel& wheel);

    /// Fills the wheel and its buttons.
    void Prepare();

private:
    void OnSpinClick(const ItemCount& price);
    Promise<> OnButtonAdClick();
    Promise<> Spin(std::optional<ItemCount> price, std::optional<AdOptions> advert);
    /// Pays for a spin and turns the wheel. Resolved with the prize after the wheel has stopped.
    Promise<ItemCount> Turn(std::optional<ItemCount> price, std::optional<AdOptions> advert);
    /// Shows the wheel that the player has now. A purchase or a new level may have changed the wheel.
    Promise<> RenewWheel();
    void ShowAmounts();
    /// Chooses one of the wheel's first `sectors` sections at random, by their chances.
    static int DrawSector(const StaticWheel& wheel, int sectors);
    Promise<> LaunchJackpotAnim();

    /// Chooses which button to show for the next spin, and keeps that choice up to date.
    void OfferSpin();
    /// Changes the buttons, after any earlier change has ended. If `hideAdForce` is true, no advert is
    /// offered.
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
