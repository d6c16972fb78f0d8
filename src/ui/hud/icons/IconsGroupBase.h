#pragma once

#include "engine/scene/Object.h"

class LayoutGroup;
class OfferIconBase;

/// An entry in a panel of icons that holds several icons. The group is only active while it holds at least
/// one.
class IconsGroupBase : public Component {
    COMPONENT(IconsGroupBase, Component)

public:
    enum class Position { AlwaysTop = 0, AlwaysBottom = 1 };

    /// The object below which the panel puts the group's icons, in their order.
    Object* Content() const;
    std::vector<OfferIconBase*> Icons() const;
    /// Shows or hides the group, and updates its badge. Called after icons were added or removed.
    void UpdateVisual();

    void OnCreated() override;

protected:
    virtual bool NeedShowAlarm() const = 0;
    virtual void OnIconsChanged() {}
    virtual void OnTimer() {}

    Ref<LayoutGroup> panelContent;

private:
    void Refresh();

    Ref<Object> alarmPanel;
    Position position = Position::AlwaysTop;
};

ENUM_NAMES(IconsGroupBase::Position, ENUM_NAME(AlwaysTop), ENUM_NAME(AlwaysBottom));
