/*
 * Outlines a set of cells. Show stores the cells and starts the fading of the colour's alpha,
 * which Draw reads again whenever it builds its brush.
 */
#include "gameplay/show/HintFrame.h"

#include "core/Util.h"
#include "engine/draw/DrawList.h"
#include "engine/time/ObjectTweens.h"
#include "gameplay/board/CellView.h"

COMPONENT_FIELDS(HintFrame);

namespace {
constexpr int FrameOrder = 125; ///< above the chips, but below whatever covers them
constexpr float PaleSeconds = 0.4f, FaintAlpha = 0.45f;
constexpr float Thickness = 28 / 90.f; ///< thickness of the frame's pictures, in cells
} // namespace

void HintFrame::Show(std::vector<Vector2Int> cells, const char* colorName) {
    _cells = std::move(cells);
    order = FrameOrder;
    Color::Parse(colorName, color);
    color.a = 0;
    // Alpha rises from 0 to 1 once, then swings endlessly between 1 and 0.45.
    FadeTween(this, 1, PaleSeconds).OnComplete(this, [this] {
        FadeTween(this, FaintAlpha, PaleSeconds).Ease(Easing::InOutSine).BackAndForth(Tween::Endless);
    });
}

void HintFrame::Draw(DrawList& list) {
    static const Picture top = Picture::Load("chips/hint_top"), left = Picture::Load("chips/hint_left");
    const Brush brush = material.ToBrush(color);
    for (const Vector2Int cell : _cells)
        for (const Vector2Int side : CellView::NEAR_CELLS) {
            // A side shared with another listed cell is inside the outline and gets no edge.
            if (Util::Has(_cells, cell + side)) continue;
            // The edge is centred on the cell's border: for cell (2, 3) and side (1, 0) the middle
            // is (2.5, 3).
            const Vector2 middle = Vector2(cell) + Vector2(side) / 2;
            const Vector2 size = side.x ? Vector2(Thickness, 1) : Vector2(1, Thickness);
            list.Draw(side.x ? left : top, {middle.x - size.x / 2, middle.y - size.y / 2, size.x, size.y},
                      brush);
        }
}
