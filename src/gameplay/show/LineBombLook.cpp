/*
 * Shows a line bomb whose two halves play the same clips and fly off in opposite directions. The
 * content object is rotated to the line, so the halves only move along their local x axis.
 */
#include "gameplay/show/LineBombLook.h"

#include "engine/anim/Skeleton.h"
#include "engine/time/ObjectTweens.h"

#include <cmath>
#include <numbers>

COMPONENT_FIELDS(LineBombLook, FIELD(_half1), FIELD(_half2));

namespace {
constexpr float FlySeconds = 1.5f;
constexpr float FlyCells = 15; ///< enough to leave the board in every direction
} // namespace

void LineBombLook::Paint(ChipType kind) {
    Content()->SetRotation(kind == ChipType::VERTICAL_BOMB ? 90.f : 0.f);
}

void LineBombLook::Play(std::string_view clip, bool loop) {
    for (Object* half : {_half1.Get(), _half2.Get()}) half->Get<Skeleton>()->Play(clip, loop);
}

void LineBombLook::FlyApart(Vector2Int direction) {
    if (direction.x && direction.y) ShakeBoard(); // only a pair of bombs clears diagonals
    const Vector2 way(direction);
    Content()->SetRotation(std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float>);
    // A diagonal direction (1, 1) has a length of about 1.41, so each half flies about 21.2 units,
    // which is 15 cells along both axes.
    const float length = way.Length() * FlyCells;
    for (Object* half : {_half1.Get(), _half2.Get()}) {
        for (const auto& trail : half->Children()) trail->SetActive(true);
        LocalMoveTween(half, {half == _half1 ? length : -length, 0}, FlySeconds);
    }
}
