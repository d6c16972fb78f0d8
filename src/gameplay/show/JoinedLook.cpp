#include "gameplay/show/JoinedLook.h"

#include "engine/core/Random.h"
#include "engine/draw/SpriteRenderer.h"
#include "gameplay/board/GamePlayConst.h"
#include "gameplay/chips/ChipClips.h"

COMPONENT_FIELDS(JoinedLook, FIELD(_crumb).Optional());

namespace {
constexpr float CrumbChance = 0.1f, CrumbTurnSeconds = 100;

// A bit for each neighbour of a cell, in the order of CellView::NEAR_CELLS_WITH_CORNERS.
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
} // namespace

void JoinedLook::Paint(ChipType kind) {
    _kind = kind;
    if (!_crumb.Path().empty() && Random::Share() < CrumbChance) AddCrumb();
}

void JoinedLook::AddCrumb() {
    Object* crumb = _crumb.Make(Owner());
    crumb->SetScale(Random::Real(0.5f, 0.7f));
    crumb->SetRotation(Random::Real(0, 360));
    crumb->Get<SpriteRenderer>()->color.a = Random::Real(0.5f, 0.6f);
    RotateTween(crumb, Random::Share() < 0.5f ? 360 : -360, CrumbTurnSeconds)
        .Relative()
        .Ease(Easing::Linear)
        .Loops(Tween::Endless);
}

void JoinedLook::Join(unsigned sides) {
    auto* tile = Content()->Get<SpriteRenderer>();
    tile->picture =
        CellPicture(ChipClips::PathOf(_kind) + "_" + std::to_string(sides & (Up | Right | Down | Left)));
    while (Content()->ChildCount()) Content()->Child(0)->DestroyNow();
    const auto isHoleBetween = [sides](Side hole, Side beside, Side beyond) {
        return !(sides & hole) && (sides & beside) && (sides & beyond);
    };
    if (isHoleBetween(Up, Left, UpLeft)) AddCorner(-0.5f, 0.5f);
    if (isHoleBetween(Up, Right, UpRight)) AddCorner(0.5f, 0.5f);
    if (isHoleBetween(Down, Left, DownLeft)) AddCorner(-0.5f, -0.5f);
    if (isHoleBetween(Down, Right, DownRight)) AddCorner(0.5f, -0.5f);
}

/// Lets a copy of the chip shrink, because the chip's own object is destroyed at once.
void JoinedLook::Collect(const Combination* hit) {
    LeaveCopy(GamePlayConst::TIME_REMOVE_COMMON_CHIP());
    ChipBaseLook::Collect(hit);
    Hide(true);
}

/// Rounds the inner corner between three joined chips. The picture is for a corner whose fourth cell is at
/// the upper right. It is mirrored for the others.
void JoinedLook::AddCorner(float x, float y) {
    Object* corner = Object::New("Corner", Content());
    corner->SetLocalPosition({x, y});
    auto* sprite = corner->Add<SpriteRenderer>();
    sprite->picture = CellPicture(ChipClips::PathOf(_kind) + "_corner");
    sprite->order = Content()->Get<SpriteRenderer>()->order;
    sprite->flipX = x > 0;
    sprite->flipY = y < 0;
}
