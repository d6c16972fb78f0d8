/*
 * Fills the object's rectangle with its color, leaving out that of an active hole object.
 */
#include "engine/ui/Shade.h"

#include "engine/draw/DrawList.h"

COMPONENT_FIELDS(Shade, KEY("hole", _hole).Optional());

void Shade::Draw(DrawList& list) {
    if (_hole && _hole->Active()) {
        list.SetPlace(_hole->ToWorld());
        list.KeepOutside(_hole->OwnRect());
        // The hole was given in its own object's coordinates; the fill needs this object's.
        list.SetPlace(Owner()->ToWorld());
    }
    list.Fill(Owner()->OwnRect(), color);
}
