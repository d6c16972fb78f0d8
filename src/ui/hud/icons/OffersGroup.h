#pragma once

#include "engine/time/Tween.h"
#include "ui/hud/icons/IconsGroupBase.h"

class BasicButton;

/// A group of icons that first shows only one of them. A tap on its arrow expands the group, so that all its
/// icons are seen.
class OffersGroup final : public IconsGroupBase {
    COMPONENT(OffersGroup, IconsGroupBase)

public:
    bool IsExpanded() const { return _isExpanded; }
    void Expand(bool force = false);
    void Collapse(bool force = false);

    void OnCreated() override;

private:
    /// True if one of the icons behind the first one has a badge, and the first has none.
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
