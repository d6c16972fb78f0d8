#pragma once

#include "engine/ui/LayoutGroup.h"

/// Places children in a row or a column. On an axis that the group controls, it also computes their sizes
/// from what they ask for and from its own room.
class ListGroup : public LayoutGroup {
    COMPONENT(ListGroup, LayoutGroup)
public:
    float Spacing() const { return _spacing; }
    void SetSpacing(float spacing) { Change(_spacing, spacing); }
    /// Sets whether the group controls the widths and the heights of its children.
    void SetControls(bool width, bool height);
    /// Sets whether every child gets a part of the space that is left over, even if it doesn't ask for that.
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
