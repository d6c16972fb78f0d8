/*
 * Tests touches against the object's own rectangle and reports layout changes to Layouts.
 */
#include "engine/ui/CanvasGraphic.h"

#include "engine/ui/Layouts.h"

COMPONENT_FIELDS(CanvasGraphic, FIELD(catchesTouches));

bool CanvasGraphic::Covers(Vector2 point) const {
    return Owner()->OwnRect().Contains(point);
}

void CanvasGraphic::MarkLayout() {
    Layouts::Mark(Owner());
}
