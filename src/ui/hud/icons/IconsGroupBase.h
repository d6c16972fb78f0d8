#pragma once

#include "engine/scene/Object.h"

class LayoutGroup;
class OfferIconBase;

/// A group of icons inside a panel. The group is inactive while it is empty.
class IconsGroupBase : public Component {
    COMPONENT(IconsGroupBase, Component)

public:
    enum class Position { AlwaysTop = 0, AlwaysBottom = 1 };

    /// The parent object of the group's icons.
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
