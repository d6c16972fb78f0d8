/*
 * Replaces parts of the size that an object asks for, and has the layout done again when its own
 * settings change. A change marks both the object and its parent, where the group that places it
 * would be.
 */
#include "engine/ui/LayoutElement.h"

#include "engine/ui/Layouts.h"

#include <algorithm>

COMPONENT_FIELDS(LayoutElement, FIELD(_least), FIELD(_preferred), FIELD(_flexible), FIELD(_greatest),
                 FIELD(_ignoreLayout));

void LayoutElement::SetIgnoresLayout(bool ignores) {
    if (_ignoreLayout == ignores) return;
    _ignoreLayout = ignores;
    MarkLayout();
}

void LayoutElement::Set(Vector2& member, Vector2 value) {
    if (member == value) return;
    member = value;
    MarkLayout();
}

void LayoutElement::MarkLayout() {
    // Also marks the parent, because its group must close the gap when this object no longer takes part in
    // the layout.
    Layouts::Mark(Owner());
    if (Owner()) Layouts::Mark(Owner()->Parent());
}

void LayoutElement::Override(WantedSize& wanted, Axis axis) const {
    if (Along(axis, _least) >= 0) wanted.least = Along(axis, _least);
    if (Along(axis, _preferred) >= 0) wanted.preferred = Along(axis, _preferred);
    if (Along(axis, _flexible) >= 0) wanted.flexible = Along(axis, _flexible);
    if (Along(axis, _greatest) >= 0) wanted.greatest = Along(axis, _greatest);
    // The greatest size wins over the least: with a least of 50, a preferred of 30 and a greatest
    // of 40, both the preferred and the least size become 40.
    wanted.preferred = std::min(std::max(wanted.preferred, wanted.least), wanted.greatest);
    wanted.least = std::min(wanted.least, wanted.preferred);
}
