/*
 * Converts paddings to and from text, trying four numbers before the shorter forms.
 */
#include "engine/ui/LayoutTypes.h"

bool TextForm<Padding>::Parse(Padding& value, std::string_view text) {
    Rect all;
    if (TextForm<Rect>::Parse(all, text)) {
        value = {all.x, all.y, all.width, all.height};
        return true;
    }
    Vector2 sides;
    if (!TextForm<Vector2>::Parse(sides, text)) return false;
    // The text "10 5" gives 10 for left and right, 5 for top and bottom.
    value = {sides.x, sides.x, sides.y, sides.y};
    return true;
}

std::string TextForm<Padding>::Print(const Padding& p) {
    return TextForm<Rect>::Print({p.left, p.right, p.top, p.bottom});
}
