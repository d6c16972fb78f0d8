/*
 * Puts the object under `parent` and sets its scale, anchors and offsets anew at each update, so
 * changes made to these elsewhere don't last.
 */
#include "ui/framework/controls/texts/TextSmartAnchors.h"

COMPONENT_FIELDS(TextSmartAnchors, FIELD(anchorToSquare), FIELD(parent).Optional(), FIELD(anchorMin),
                 FIELD(anchorMax));

void TextSmartAnchors::SetScales() {
    if (!parent) return;
    Object* self = Owner();
    if (self->Parent() != parent) self->MoveTo(parent);
    self->SetScale(1);
    self->SetAnchors(anchorMin, anchorMax);
    const Vector2 size = parent->Size();
    const float d = (size.x - size.y) / 2;
    // A parent of 200 by 100 gives d = 50 and the shift (-50, 0); one of 100 by 200 gives (0,
    // -50).
    const Vector2 shift = !anchorToSquare ? Vector2() : d > 0 ? Vector2{-d, 0} : Vector2{0, d};
    self->SetOffsets(shift, shift);
}
