#pragma once

#include "engine/core/Observable.h"
#include "engine/scene/Object.h"
#include "engine/time/Tween.h"
#include "ui/hud/IItemDropAnimated.h"

#include <optional>

class BasicButton;
class Image;
class Text;

/// A counter of coins, lives or stars, in the top bar or in a window. The icon pulses when the number rises.
class ResourcePanel : public Component, public IItemDropAnimated {
    COMPONENT(ResourcePanel, Component)
public:
    /// The centre of the icon, in world space.
    Vector3 FloatingPosition() const;
    Vector3 GetPositionGlobal() const override { return FloatingPosition(); }
    /// Does nothing, because the icon pulses anyway when the number rises.
    void OnItemDropArrival() override {}

    const std::string& Shown() const;
    virtual void SetAmount(std::int64_t count, bool anim);
    void SetupButtonClicks(Callback<> onClick);
    virtual void SetButtonsNotClickable();

    /// Shows this counter above the windows, even during a level, until AddBackToHud is called.
    virtual void AddToWindow();
    virtual void AddBackToHud();
    /// Scales the icon and the button from nothing to full size. Each has its own start and duration, in
    /// seconds.
    void AppearTween(float iconStart, float iconDuration, float btnStart, float btnDuration);

    void OnCreated() override;
    void OnLateUpdate() override;

protected:
    /// The number that this counter observes and shows. Null if only calls of SetAmount change the counter.
    virtual Observable<std::int64_t>* Property() const { return nullptr; }
    /// Called by default when the player taps the button.
    virtual void OnAddClick() {}

    Ref<Text> amount;

private:
    void Pulse();

    Ref<BasicButton> btnAdd;
    Ref<Image> icon;
    float iconScaleMax = 1.2f;
    float iconScaleMin = 0.8f;
    float iconScaleTime = 0.5f;

    std::optional<std::int64_t> _amount;
    /// The icon pulses if `_amount` is greater than this number at the end of a frame. So a reward that is
    /// added and hidden within one frame causes no pulse.
    std::optional<std::int64_t> _seenAmount;
    Tween _pulse;
    Tween _appearance;
};
