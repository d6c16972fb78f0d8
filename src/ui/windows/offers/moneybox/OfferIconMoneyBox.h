#pragma once

#include "ui/hud/icons/OfferIcon.h"

class AbstractAnimationController;
class Slider;
class UserOfferMoneyBox;

/// The piggy bank at the top of the menu. Its bar rises when the coins have landed in it.
class OfferIconMoneyBox final : public OfferIcon {
    COMPONENT(OfferIconMoneyBox, OfferIcon)
public:
    /// Lets the coins of a won level fly into the piggy bank. If `coins` is 0, the piggy bank is full: a few
    /// coins are shown that bounce off. With `isFirst`, the piggy bank first appears with an animation.
    Promise<> Drop(int coins, bool isFirst);
    /// Opens the money box's window after the first coins, and after those that have filled the box.
    Promise<> AfterDrop() override;

    void OnStart() override;

private:
    UserOfferMoneyBox& Offer() const;
    void AddListeners() override;
    Promise<> Introduce();
    void OnPileLanded(int coins, bool isFirstPile);
    void ValueUpdated(int value, bool force);
    void ShowTextCount(int delta);
    void PlayThenIdle(const std::string& clip);

    Ref<AbstractAnimationController> _icon;
    Ref<Object> _glow;
    Ref<Text> _countText;
    Ref<Slider> _bar;
    Template _introduction, _dodge;

    int _lastCount = 0;
    bool _isDropping = false;
    bool _needShowWindowAfterDrop = false;
    Tween _fill;
};
