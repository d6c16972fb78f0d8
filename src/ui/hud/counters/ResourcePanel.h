#pragma once

#include "engine/core/Observable.h"
#include "engine/scene/Object.h"
#include "engine/time/Tween.h"
#include "ui/hud/IItemDropAnimated.h"

#include <optional>

class BasicButton;
class Image;
class Text;

/// A counter of the top bar or of a window: a number, an icon that pulses when it rises, and a button that
/// leads to more.
class ResourcePanel : public Component, public IItemDropAnimated {
    COMPONENT(ResourcePanel, Component)
public:
    /// Where the icon is, in the world.
    Vector3 FloatingPosition() const;
    Vector3 GetPositionGlobal() const override { return FloatingPosition(); }
    /// The pulse comes from the rising number.
    void OnItemDropArrival() override {}

    const std::string& Shown() const;
    virtual void SetAmount(std::int64_t count, bool anim);
    void SetupButtonClicks(Callback<> onClick);
    virtual void SetButtonsNotClickable();

    /// Shows it above the windows, also during a level, until AddBackToHud.
    virtual void AddToWindow();
    virtual void AddBackToHud();
    /// Icon and button grow out of nothing, each at its own time.
    void AppearTween(float iconStart, float iconDuration, float btnStart, float btnDuration);

    void OnCreated() override;
    void OnLateUpdate() override;

protected:
    /// The count that it follows, if it follows one.
    virtual Observable<std::int64_t>* Property() const { return nullptr; }
    /// What a tap on the button does until somebody says otherwise.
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
    /// As it was last seen. A reward that is credited and held back within one frame is no rise.
    std::optional<std::int64_t> _seenAmount;
    Tween _pulse;
    Tween _appearance;
};
