/*
 * Takes a collected hamster off its place, either by a leap to the goal or by shrinking it on the
 * spot. GoalPlace looks for a plate on the table cloth first and asks the level's screen only if
 * the grid has no cloth. Leap then chooses between a direct flight and a flight with a drop.
 */
#include "gameplay/show/chips/HamsterLook.h"

#include "engine/anim/Skeleton.h"
#include "engine/time/ObjectTweens.h"
#include "gameplay/board/GridView.h"
#include "gameplay/chips/pets/ChipPetView.h"
#include "gameplay/level/LevelScreens.h"
#include "gameplay/show/TableClothView.h"

COMPONENT_FIELDS(HamsterLook);

namespace {
constexpr float ShrinkSeconds = 0.3f;
constexpr float SizeOnPlate = 0.9f;
constexpr Vector3 Above{0, 0.35f, 0};
} // namespace

std::optional<Vector3> HamsterLook::GoalPlace() const {
    const auto* cloth = Grid()->Owner()->FirstBelow<TableClothView>();
    if (!cloth) return LevelScreens::GoalPosition(ChipType::HAMSTER);
    const TableClothPlateView* plate = cloth->GetPlateByGoal(ChipType::HAMSTER);
    // A cloth without a plate for hamsters gives no place, and then Collect shrinks the hamster.
    return plate ? std::optional(plate->Owner()->Position()) : std::nullopt;
}

void HamsterLook::Collect(const Combination*) {
    StopMoving();
    Leave(_hitParticlesTemplate);
    if (const auto goal = GoalPlace())
        Leap(*goal);
    else
        ScaleTween(Content(), 0, ShrinkSeconds).Ease(Easing::InBack);
}

Promise<> HamsterLook::Leap(Vector3 goal) {
    Content()->Get<Skeleton>()->layer = SortingLayer::Foreground;
    Play("down_2", true);
    const float scale = GamePlayConst::TIME_SCALE(), seconds = ChipHamsterView::LeapSeconds * scale;
    // On grids after the one with index 0, the hamster flies straight to the goal and ends there,
    // without the drop.
    if (Grid()->GridIndex() > 0) {
        ScaleTween(Content(), SizeOnPlate, seconds);
        MoveTween(Content(), goal, seconds).Ease(Easing::InSine);
        co_return;
    }
    // The drop must wait for the end of this tween, because both move the same object.
    co_await MoveTween(Content(), goal + Above, seconds).Ending();
    Play("down_3", false);
    MoveTween(Content(), goal, ChipHamsterView::DropSeconds * scale).Ease(Easing::InSine);
}
