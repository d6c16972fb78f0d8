/*
 * Moves the corners of a text's letters onto a curve. `OnLateUpdate` compares the layout count,
 * scale and curve with those of the last bend, and calls `UpdateWarp` only if one differs.
 */
#include "foundation/WarpText.h"

#include "engine/scene/Object.h"
#include "engine/ui/Text.h"

COMPONENT_FIELDS(WarpTextUpdate, FIELD(VertexCurve), FIELD(CurveScale));
COMPONENT_FIELDS(WarpTextUpdate2);

void WarpTextUpdate::OnEnabled() {
    _text = Get<Text>();
    _layout = -1;
}

void WarpTextUpdate::OnLateUpdate() {
    if (!_text) return;
    _text->Letters(); // lays out the text again if it has changed
    if (_layout != _text->LayoutCount() || _oldScale != CurveScale || !(_oldCurve == VertexCurve))
        UpdateWarp();
}

void WarpTextUpdate::UpdateWarp() {
    if (!_text) return;
    _oldScale = CurveScale;
    _oldCurve = VertexCurve;
    // Starts from straight letters; otherwise a second call would bend the already bent corners
    // further.
    _text->LayOutAgain();
    auto& letters = _text->Letters().Letters();
    // Read after the new layout, so that `OnLateUpdate` doesn't take it for a change.
    _layout = _text->LayoutCount();
    const Rect extent = Extent();
    if (!(extent.width > 0)) return;
    const auto height = [&](float share) { return VertexCurve.At(share) * CurveScale; };
    for (TextLetter& letter : letters) {
        if (!letter.visible) continue;
        const Vector2 foot{(letter.corners[0].x + letter.corners[2].x) / 2, letter.pen.y};
        // With an extent that starts at -100 and is 200 wide, a foot at -50 gives the share 0.25.
        const float share = (foot.x - extent.x) / extent.width;
        const float near = share + 0.001f;
        Vector2 slope{0.001f * extent.width, height(near) - height(share)};
        // A direction of length 1 makes `bend` rotate the letter without scaling it.
        slope = slope / slope.Length();
        const Affine bend{slope, {-slope.y, slope.x}, foot + Vector2{0, height(share)}};
        for (Vector2& corner : letter.corners) corner = bend * (corner - foot);
    }
}

Rect WarpTextUpdate::Extent() const {
    return _text->Letters().Bounds();
}

Rect WarpTextUpdate2::Extent() const {
    return _text->Owner()->OwnRect();
}
