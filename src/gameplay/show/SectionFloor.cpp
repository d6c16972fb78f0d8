#include "gameplay/show/SectionFloor.h"

#include "engine/draw/DrawList.h"
#include "gameplay/board/GridView.h"
#include "gameplay/show/ChipBaseLook.h"

COMPONENT_FIELDS(SectionFloor);

namespace {
/// The drawing order of the floor. While the player aims a booster, the floor lies above the level's panels.
constexpr int FloorOrder = 10;

Rect Around(const Picture& picture, Vector2 middle) {
    const Vector2 size = picture.Size() / ChipBaseLook::PixelsPerCell;
    return {middle.x - size.x / 2, middle.y - size.y / 2, size.x, size.y};
}

bool IsCell(const GridView& section, int x, int y) {
    const CellView* cell = section.GetCell({x, y});
    return cell && !cell->IsEmpty();
}

/// A shadow for each row of neighbouring cells that have no cell below them.
std::vector<Rect> ShadesBelow(const GridView& section) {
    std::vector<Rect> shades;
    for (int y = 0; y < section.Height(); ++y)
        for (int x = 0, from = 0; x <= section.Width(); ++x) {
            if (IsCell(section, x, y) && !IsCell(section, x, y - 1)) continue;
            if (x > from)
                shades.push_back({static_cast<float>(from) - 0.72f, static_cast<float>(y) - 0.86f,
                                  static_cast<float>(x - from) + 0.44f, 0.9f});
            from = x + 1;
        }
    return shades;
}
} // namespace

void SectionFloor::Init(const GridView& section) {
    const Picture light = Picture::Load("chips/cell_light"), dark = Picture::Load("chips/cell_dark");
    const Picture top = Picture::Load("chips/border_top"), left = Picture::Load("chips/border_left");
    const Picture out = Picture::Load("chips/border_out"), in = Picture::Load("chips/border_in");
    const auto isCell = [&](int x, int y) { return IsCell(section, x, y); };
    order = FloorOrder;
    _shades = ShadesBelow(section);
    _pieces.clear();
    std::vector<Piece> strips, corners;
    // The loops begin at -1, because a corner between cells is drawn with the cell at its lower left.
    for (int x = -1; x <= section.Width(); ++x)
        for (int y = -1; y <= section.Height(); ++y) {
            const Vector2 place(static_cast<float>(x), static_cast<float>(y));
            const bool here = isCell(x, y), right = isCell(x + 1, y), above = isCell(x, y + 1);
            if (here) _pieces.push_back({(x + y) % 2 ? dark : light, {place.x - 0.5f, place.y - 0.5f, 1, 1}});
            if (here != above) strips.push_back({top, Around(top, place + Vector2(0, 0.5f)), false, above});
            if (here != right) strips.push_back({left, Around(left, place + Vector2(0.5f, 0)), here, false});

            const bool beyond = isCell(x + 1, y + 1);
            const int count = here + right + above + beyond;
            const Vector2 corner = place + Vector2(0.5f, 0.5f);
            // The pictures are drawn for an upper left corner, and mirrored for the others.
            if (count == 1) corners.push_back({out, Around(out, corner), here || above, above || beyond});
            if (count == 3) corners.push_back({in, Around(in, corner), !right || !beyond, !here || !right});
            // Two cells that only touch at this corner: each of them is rounded.
            if (count == 2 && here == beyond) {
                corners.push_back({out, Around(out, corner), here, false});
                corners.push_back({out, Around(out, corner), !here, true});
            }
        }
    _pieces.insert(_pieces.end(), strips.begin(), strips.end());
    _pieces.insert(_pieces.end(), corners.begin(), corners.end());
}

void SectionFloor::Draw(DrawList& list) {
    Brush brush = material.ToBrush(color);
    const Picture shade = Picture::Load("ui/shadow");
    for (const Rect& where : _shades)
        list.DrawSliced(shade, where, 0.5f / ChipBaseLook::PixelsPerCell, brush);
    for (const Piece& piece : _pieces) {
        brush.flipX = piece.flipX;
        brush.flipY = piece.flipY;
        list.Draw(piece.picture, piece.where, brush);
    }
}
