/*
 * Paints the content with a picture that is loaded once per colour, and plays the chip's removal
 * as a burst followed by a flight to a goal or a shrink.
 */
#include "gameplay/show/ChipCommonLook.h"

#include "core/ChipTypeUtils.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/time/ObjectTweens.h"
#include "gameplay/board/Combination.h"
#include "gameplay/board/GamePlayConst.h"
#include "gameplay/chips/ChipClips.h"

#include <array>

COMPONENT_FIELDS(ChipCommonLook);

namespace {
struct ColorLook {
    Picture picture;
    Template burst;
};

const ColorLook& LookOf(ChipType color) {
    static std::array<ColorLook, ChipTypeUtils::ColorChips.size() + 1> looks;
    const auto index = static_cast<std::size_t>(color);
    // Kinds that are not colours share slot 0, which stays empty, so the colours' enum values must
    // fit the slots after it. An empty picture marks a slot as not loaded yet.
    ColorLook& look = looks[ChipTypeUtils::IsColor(color) ? index : 0];
    if (!look.picture && ChipTypeUtils::IsColor(color)) {
        look.picture = ChipBaseLook::CellPicture(ChipClips::PathOf(color));
        look.burst = Template("Effects/Burst" + std::to_string(index));
    }
    return look;
}
} // namespace

void ChipCommonLook::Paint(ChipType kind) {
    _kind = kind;
    Content()->Get<SpriteRenderer>()->picture = LookOf(kind).picture;
}

void ChipCommonLook::Collect(const Combination* hit) {
    const bool goesAtOnce = hit && hit->CreateChipType() != ChipType::UNDEFINED;
    if (goesAtOnce && !Content()->ActiveSelf()) return; // a copy is already flying to the new bomb
    Leave(LookOf(_kind).burst);
    const float seconds = GamePlayConst::TIME_REMOVE_COMMON_CHIP();
    const bool flies = FlyToGoal();
    // The match makes no bomb after all, so the chip shrinks in its own cell.
    if (goesAtOnce && !flies) LeaveCopy(seconds);
    if (goesAtOnce || flies) return Hide(true);
    // The landing also scales the content and would work against the shrinking that starts next.
    StopMoving();
    ScaleTween(Content(), 0, seconds).Ease(Easing::InBack);
}
