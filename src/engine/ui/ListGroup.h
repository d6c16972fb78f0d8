#pragma once

#include "engine/ui/LayoutGroup.h"

/// Children in a row or a column. By itself the group leaves their sizes alone; along a controlled axis it
/// gives them what they want, and more where there is room and they are flexible.
class ListGroup : public LayoutGroup {
    COMPONENT(ListGroup, LayoutGroup)
public:
    float Spacing() const { return _spacing; }
    void SetSpacing(float spacing) { Change(_spacing, spacing); }
    /// Whether the group sets the children's sizes.
    void SetControls(bool width, bool height);
    /// Whether every child gets a part of the free room, whatever it asks for.
    void SetExpands(bool width, bool height);

    virtual Axis Direction() const = 0;

protected:
    WantedSize Measure(Axis axis, const std::vector<Object*>& items) const override;
    void Place(Axis axis, const std::vector<Object*>& items) override;

private:
    bool Controls(Axis axis) const { return axis == Axis::Horizontal ? _controlWidth : _controlHeight; }
    WantedSize WantedOf(const Object& item, Axis axis) const;
    void PlaceAlong(Axis axis, const std::vector<Object*>& items);
    void PlaceAcross(Axis axis, const std::vector<Object*>& items);

    float _spacing = 0;
    bool _controlWidth = false;
    bool _controlHeight = false;
    bool _expandWidth = false;
    bool _expandHeight = false;
};

class HorizontalGroup : public ListGroup {
    COMPONENT(HorizontalGroup, ListGroup)
public:
    Axis Direction() const override { return Axis::Horizontal; }
};

class VerticalGroup : public ListGroup {
    COMPONENT(VerticalGroup, ListGroup)
public:
    Axis Direction() const override { return Axis::Vertical; }
};
