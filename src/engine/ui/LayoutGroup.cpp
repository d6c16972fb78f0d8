/*
 * Chooses the children that take part in a layout, and leaves their measuring and placing to the
 * derived class. Wanted measures them for one axis, and Arrange places them on it before it goes
 * down into each child, whose own content depends on the size it was just given.
 */
#include "engine/ui/LayoutGroup.h"

#include "engine/ui/LayoutElement.h"
#include "engine/ui/Layouts.h"

#include <algorithm>

COMPONENT_FIELDS(LayoutGroup, FIELD(_padding), FIELD(_align), FIELD(_reverse));

std::vector<Object*> LayoutGroup::Items() const {
    std::vector<Object*> items;
    items.reserve(Owner()->ChildCount());
    for (const auto& child : Owner()->Children()) {
        if (!child->Active() || child->Doomed() || !child->HasRect()) continue;
        const auto* element = child->Get<LayoutElement>();
        if (element && element->Enabled() && element->IgnoresLayout()) continue;
        items.push_back(child);
    }
    if (_reverse) std::reverse(items.begin(), items.end());
    return items;
}

void LayoutGroup::PlaceItem(Object& item, Axis axis, float start, float size) {
    Layouts::Place(item, axis, start, size);
}

WantedSize LayoutGroup::Wanted(Axis axis) const {
    const auto i = static_cast<std::size_t>(axis);
    const unsigned turn = Layouts::Turn();
    // Within one pass, each axis is measured once. A turn of 0 never uses the stored size, because
    // `_measuredIn` also starts at 0 and would seem to match.
    if (turn && _measuredIn[i] == turn) return _measured[i];
    _measured[i] = Measure(axis, Items());
    _measuredIn[i] = turn;
    return _measured[i];
}

void LayoutGroup::Arrange(Axis axis) {
    const std::vector<Object*> items = Items();
    Place(axis, items);
    for (Object* item : items) Layouts::Arrange(*item, axis);
}

float LayoutGroup::Room(Axis axis) const {
    return Along(axis, Owner()->Size()) - _padding.Sum(axis);
}

void LayoutGroup::MarkLayout() {
    Layouts::Mark(Owner());
}
void LayoutGroup::OnEnabled() {
    MarkLayout();
}
void LayoutGroup::OnDisabled() {
    // A SizeFitter or a group further up may depend on the size that this group asked for.
    if (Owner() && Owner()->Active()) MarkLayout();
}
void LayoutGroup::OnRectChanged() {
    // Changes made by the layout itself must not ask for another one.
    if (!Layouts::Placing(Owner())) MarkLayout();
}
void LayoutGroup::OnChildrenChanged() {
    if (!Layouts::PlacingChildOf(Owner())) MarkLayout();
}
