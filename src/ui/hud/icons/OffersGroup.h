#pragma once

#include "engine/time/Tween.h"
#include "ui/hud/icons/IconsGroupBase.h"

class BasicButton;

/// A drawer of icons: it shows the first one, and is pulled out to show them all.
class OffersGroup final : public IconsGroupBase {
    COMPONENT(OffersGroup, IconsGroupBase)

public:
    bool IsExpanded() const { return _isExpanded; }
    void Expand(bool force = false);
    void Collapse(bool force = false);

    void OnCreated() override;

private:
    /// For those that can't be seen.
    bool NeedShowAlarm() const override;
    void OnIconsChanged() override;
    void Slide(float width, bool force);

    Ref<Object> panelLeft;
    Ref<Object> panelRight;
    Ref<BasicButton> buttonLeft;
    Ref<BasicButton> buttonRight;
    float fadeDuration = 0.5f;

    bool _isExpanded = false;
    Vector2 _btnDefaultSize;
    Subscription _clickOut;
    Tween _slide;
};
