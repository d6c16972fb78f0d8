/*
 * Lists the components' fields and passes a sorting group's place to its subtree.
 */
#include "engine/draw/SubtreeStyle.h"

COMPONENT_FIELDS(SubtreeStyle);
COMPONENT_FIELDS(SortingGroup, FIELD(layer), FIELD(order));
COMPONENT_FIELDS(SpriteMask, FIELD(size), FIELD(center));

void SortingGroup::Apply(Subtree& below) const {
    if (order > 0) below.PlaceGroup({layer, order});
}
