/*
 * Places children one after another along the group's direction; on the other axis, each child is
 * placed on its own within the margins. Measure combines what the children want into totals, and
 * PlaceAlong shares out the real room by such totals. Both ask WantedOf, so that a child's share
 * fits the sum it was counted in.
 */
#include "engine/ui/ListGroup.h"

#include "engine/scene/Object.h"
#include "engine/ui/Layouts.h"

#include <algorithm>

COMPONENT_FIELDS(ListGroup, FIELD(_spacing), FIELD(_controlWidth), FIELD(_controlHeight), FIELD(_expandWidth),
                 FIELD(_expandHeight));
COMPONENT_FIELDS(HorizontalGroup);
COMPONENT_FIELDS(VerticalGroup);

void ListGroup::SetControls(bool width, bool height) {
    Change(_controlWidth, width);
    Change(_controlHeight, height);
}
void ListGroup::SetExpands(bool width, bool height) {
    Change(_expandWidth, width);
    Change(_expandHeight, height);
}

WantedSize ListGroup::WantedOf(const Object& item, Axis axis) const {
    WantedSize wanted =
        Controls(axis) ? Layouts::Wanted(item, axis) : WantedSize::Exactly(Layouts::OwnSize(item, axis));
    // Gives each child a weight of at least 1, so that larger weights of their own still count.
    if (axis == Axis::Horizontal ? _expandWidth : _expandHeight)
        wanted.flexible = std::max(wanted.flexible, 1.f);
    return wanted;
}

WantedSize ListGroup::Measure(Axis axis, const std::vector<Object*>& items) const {
    WantedSize all;
    const bool along = axis == Direction();
    for (const Object* item : items) {
        const WantedSize one = WantedOf(*item, axis);
        const auto add = [along](float& sum, float part) { sum = along ? sum + part : std::max(sum, part); };
        add(all.least, one.least);
        add(all.preferred, one.preferred);
        add(all.flexible, one.flexible);
    }
    float fixed = Margin().Sum(axis);
    // Three children have two gaps between them.
    if (along && items.size() > 1) fixed += _spacing * static_cast<float>(items.size() - 1);
    all.least += fixed;
    all.preferred += fixed;
    return all;
}

void ListGroup::Place(Axis axis, const std::vector<Object*>& items) {
    if (axis == Direction())
        PlaceAlong(axis, items);
    else
        PlaceAcross(axis, items);
}

void ListGroup::PlaceAlong(Axis axis, const std::vector<Object*>& items) {
    const float share = ShareBefore(Alignment(), axis);
    const WantedSize all = Wanted(axis);
    const float room = Along(axis, Owner()->Size());
    const float surplus = room - all.preferred;
    // If there is too little space, all children shrink towards their least sizes by the same share.
    const float range = all.preferred - all.least;
    // With room 100 and totals of 130 preferred and 70 least, squeeze is 30 / 60 = 0.5: a child
    // with preferred 50 and least 20 gets 35. At 1, children stay at their least sizes and
    // overflow.
    const float squeeze = surplus < 0 && range > 0 ? std::min(-surplus / range, 1.f) : 0;
    const float part = surplus > 0 && all.flexible > 0 ? surplus / all.flexible : 0;

    float place = Margin().Start(axis);
    // Flexible children take up the surplus; without them, the alignment shifts the whole row.
    if (part == 0) place += std::max(surplus, 0.f) * share;
    for (Object* item : items) {
        const WantedSize one = WantedOf(*item, axis);
        const float slot = one.preferred - (one.preferred - one.least) * squeeze + one.flexible * part;
        const float size = Controls(axis) ? std::min(slot, one.greatest) : one.preferred;
        // A child capped by its greatest size is aligned within its slot.
        PlaceItem(*item, axis, place + (slot - size) * share, size);
        place += slot + _spacing;
    }
}

void ListGroup::PlaceAcross(Axis axis, const std::vector<Object*>& items) {
    const float room = Room(axis);
    for (Object* item : items) {
        const WantedSize one = WantedOf(*item, axis);
        float size = one.preferred;
        // With room 100, a child that prefers 60 gets 60, or 100 if it is flexible. The outer max
        // keeps std::clamp's upper bound from falling below its lower one.
        if (Controls(axis))
            size = std::clamp(room, one.least, std::max(one.least, one.flexible > 0 ? one.greatest : size));
        PlaceItem(*item, axis, Margin().Start(axis) + (room - size) * ShareBefore(Alignment(), axis), size);
    }
}
