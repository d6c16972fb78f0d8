/*
 * Draws a lane as a cat on a ladder, with one step for each point of NeedScores. PlaceOf turns a
 * score into a height, and both the steps and the cat get their positions from it. A rise moves
 * the cat upwards, while a fall throws the steps aside and brings a cat that had climbed back to
 * the floor. With a negative score the cat cries and the steps are hidden.
 */
#include "ui/windows/events/races/MidnightRaceUserView.h"

#include "engine/ui/Image.h"
#include "events/races/UserEventMidnightRace.h"
#include "foundation/AbstractAnimationController.h"
#include "foundation/TweenUtils.h"
#include "ui/framework/controls/buttons/BasicButton.h"
#include "ui/framework/controls/lists/PrototypeList.h"

COMPONENT_FIELDS(MidnightRaceUserView, FIELD(_cat), FIELD(_finishMedalBtn), FIELD(_ladder),
                 FIELD(_stageTemplates), FIELD(_animDuration), FIELD(_animDelay), FIELD(_rollbackDuration));

void MidnightRaceUserView::Init(UserEventMidnightRace* race) {
    StageRaceLane::Init(race);
    _cat->Owner()->SetActive(false);
    ShowLeader(false);
    for (int value = 1; value <= race->NeedScores; ++value) {
        // The remainder makes the prototypes take turns: with 2 of them, value 1 takes index 1 and
        // value 2 takes index 0. The list must not be empty, or the remainder is undefined.
        Object* step = CopyOfPrototype(_stageTemplates[value % _stageTemplates.size()].Get())->Owner();
        step->SetLocalPosition(PlaceOf(value));
        _steps.emplace_back(step);
    }
    _cat->Owner()->SetLast();
    _finishMedalBtn->SetOnClick(
        this, [this] { ShowPrizeHint(MedalRect(), Place(), _race->Room.RewardFor(Place())); });
}

Object* MidnightRaceUserView::MedalRect() const {
    return _finishMedalBtn->Owner();
}

// On a ladder 500 high with a goal of 5, a score of 2 gives y = 200. A negative score gives the
// floor.
Vector3 MidnightRaceUserView::PlaceOf(int value) const {
    return {0,
            _ladder->Size().y * static_cast<float>(std::max(value, 0)) /
                static_cast<float>(std::max(_race->NeedScores, 1)),
            0};
}

void MidnightRaceUserView::ShowFigure(bool isOwn) {
    _cat->Owner()->SetActive(true);
    _cat->AddSkin(isOwn ? "own" : "other");
    _cat->UpdateSkin();
}

void MidnightRaceUserView::ShowLeader(bool leads) {
    ShowPlace(leads ? 1 : 0, false);
}

void MidnightRaceUserView::StandAt(int value) {
    _cat->Owner()->SetLocalPosition(PlaceOf(value));
    _cat->Play(value < 0 ? "st_cry" : "st_1", true);
    // A random start keeps the cats of different lanes from moving in step.
    _cat->GoToRandomTime();
    for (Object* step : _steps) step->SetActive(value >= 0);
}

Promise<> MidnightRaceUserView::RiseTo(int value) {
    _cat->PlaySequence({value == 1 ? "st_0-1" : "st_1-2", "st_1"}, true);
    return LocalMoveTween(_cat->Owner(), PlaceOf(value), _animDuration)
        .Delay(_animDelay)
        .Ease(Easing::InOutQuad)
        .Ending();
}

Promise<> MidnightRaceUserView::FallFrom(int value) {
    RipSausages();
    // The promise of Rollback is not passed on, so the caller goes on while the cat still falls.
    // At 0 the cat is on the floor already and only cries.
    value > 0 ? Rollback() : _cat->Play("st_cry", true);
    return Promise<>::Resolved();
}

void MidnightRaceUserView::RipSausages() {
    // The sign of `side` changes with each step, so they fly right and left by turns. The middle
    // point lies 80 above the start, which makes a step rise before it drops.
    for (float side = 1; Object * step : _steps) {
        const Vector3 from = step->LocalPosition(), to{side * 100, -420, 0};
        TweenUtils::Bezier2Tween(step, Vector3{side * 60, from.y + 80, 0}, to, SAUSAGE_FLY_TIME, false)
            .Ease(Easing::Linear);
        TurnTween(step, side * 200, SAUSAGE_FLY_TIME).Ease(Easing::Linear);
        side = -side;
    }
}

Promise<> MidnightRaceUserView::Rollback() {
    _cat->PlaySequence({"st_to_down", "st_fly"}, true);
    co_await LocalMoveTween(_cat->Owner(), PlaceOf(0), _rollbackDuration).Ease(Easing::InOutQuad).Ending();
    _cat->PlaySequence({"st_down", "st_cry"}, true);
}
