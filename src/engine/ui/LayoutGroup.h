#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/LayoutTypes.h"

#include <vector>

/// Places the active children of its object, except those whose LayoutElement ignores the layout. A disabled
/// group moves no child.
class LayoutGroup : public Component, public HasWantedSize {
    COMPONENT(LayoutGroup, Component)
public:
    const Padding& Margin() const { return _padding; }
    void SetMargin(const Padding& padding) { Change(_padding, padding); }
    Align Alignment() const { return _align; }
    void SetAlignment(Align align) { Change(_align, align); }
    void SetReversed(bool reversed) { Change(_reverse, reversed); }

    /// The children that the group places, in the order of their positions.
    std::vector<Object*> Items() const;

    WantedSize Wanted(Axis axis) const final;
    void Arrange(Axis axis);

    void OnEnabled() override;
    void OnDisabled() override;
    void OnRectChanged() override;
    void OnChildrenChanged() override;

protected:
    virtual WantedSize Measure(Axis axis, const std::vector<Object*>& items) const = 0;
    virtual void Place(Axis axis, const std::vector<Object*>& items) = 0;

    void MarkLayout();
    template <class T>
    void Change(T& member, const T& value) {
        if (member == value) return;
        member = value;
        MarkLayout();
    }
    /// The length of the object's rectangle along an axis, without the padding.
    float Room(Axis axis) const;
    /// Sets the size of a child along an axis, and its distance from the left or top edge.
    static void PlaceItem(Object& item, Axis axis, float start, float size);

private:
    friend class Layouts;

    Padding _padding;
    Align _align = Align::TopLeft;
    bool _reverse = false;

    mutable WantedSize _measured[2];
    /// For each axis, the layout pass in which `_measured` was computed.
    mutable unsigned _measuredIn[2] = {0, 0};
};
