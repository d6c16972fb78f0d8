#pragma once

#include "engine/scene/Object.h"

class LayoutGroup;
class OfferIconBase;

/// One place in a panel that stands for several icons. It is there only while it holds any.
class IconsGroupBase : public Component {
    COMPONENT(IconsGroupBase, Component)

public:
    enum class Position { AlwaysTop = 0, AlwaysBottom = 1 };

    /// Where the panel puts the icons, in their order.
    Object* Content() const;
    std::vector<OfferIconBase*> Icons() const;
    /// After icons have come or gone.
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
