#pragma once

#include "ui/hud/icons/OfferIcon.h"

class AbstractAnimationController;
class Slider;
class UserOfferMoneyBox;

/// The piggy bank at the top of the menu. Its bar follows the coins as they land, not as they are credited.
class OfferIconMoneyBox final : public OfferIcon {
    COMPONENT(OfferIconMoneyBox, OfferIcon)
public:
    /// A level's coins fly in; with none it shakes them off. Before its first ones it introduces itself.
    Promise<> Drop(int coins, bool isFirst);
    /// Its window follows the first coins, and those that have filled it.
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
