#include "gameplay/show/JoinedLook.h"

#include "engine/draw/SpriteRenderer.h"
#include "gameplay/chips/ChipClips.h"

COMPONENT_FIELDS(JoinedLook);

namespace {
constexpr float PixelsPerCell = 90;
// In the order of CellView::NEAR_CELLS_WITH_CORNERS.
enum Side : unsigned {
    Up = 1,
    Right = 2,
    Down = 4,
    Left = 8,
    UpLeft = 16,
    DownRight = 32,
    UpRight = 64,
    DownLeft = 128
};

Picture Load(const std::string& path) {
    const Picture picture = Picture::Load(path);
    return picture.With(picture.Pivot(), PixelsPerCell);
}
} // namespace

void JoinedLook::Join(unsigned sides) {
    auto* tile = Content()->Get<SpriteRenderer>();
    tile->picture = Load(ChipClips::PathOf(_kind) + "_" + std::to_string(sides & (Up | Right | Down | Left)));
    while (Content()->ChildCount()) Content()->Child(0)->DestroyNow();
    const auto isHoleBetween = [sides](Side hole, Side beside, Side beyond) {
        return !(sides & hole) && (sides & beside) && (sides & beyond);
    };
    if (isHoleBetween(Up, Left, UpLeft)) AddCorner(-0.5f, 0.5f);
    if (isHoleBetween(Up, Right, UpRight)) AddCorner(0.5f, 0.5f);
    if (isHoleBetween(Down, Left, DownLeft)) AddCorner(-0.5f, -0.5f);
    if (isHoleBetween(Down, Right, DownRight)) AddCorner(0.5f, -0.5f);
}

/// The picture is made for a hole at its upper right.
void JoinedLook::AddCorner(float x, float y) {
    Object* corner = Object::New("Corner", Content());
    corner->SetLocalPosition({x, y});
    auto* sprite = corner->Add<SpriteRenderer>();
    sprite->picture = Load(ChipClips::PathOf(_kind) + "_corner");
    sprite->order = Content()->Get<SpriteRenderer>()->order;
    sprite->flipX = x > 0;
    sprite->flipY = y < 0;
}
