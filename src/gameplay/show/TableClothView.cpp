/*
 * Shows the goals of a section as plates on a cloth below it, and clears the cloth away when they
 * are met. `Init` fits the cloth to the section and makes one plate per goal; each plate then
 * follows its goal's count by subscription. `Collect` runs once: the plates rise and fade one
 * after another, then the cloth folds and flies to the target, and finally the whole object is
 * destroyed. The target is held as a `Ref` and tested again after the folding.
 */
#include "gameplay/show/TableClothView.h"

#include "config/SoundManager.h"
#include "core/Game.h"
#include "core/HudFactory.h"
#include "core/UtilsScene.h"
#include "engine/anim/Animation.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/SubtreeStyle.h"
#include "engine/draw/WorldText.h"
#include "engine/time/DelayedCall.h"
#include "engine/time/ObjectTweens.h"
#include "engine/ui/Image.h"
#include "gameplay/board/GridView.h"
#include "gameplay/level/GameStats.h"
#include "gameplay/level/PlayfieldView.h"
#include "gameplay/show/Comet.h"

COMPONENT_FIELDS(TableClothPlateView, FIELD(_icon), FIELD(_count), FIELD(_done), FIELD(_fail).Optional(),
                 FIELD(_type));
COMPONENT_FIELDS(TableClothView, FIELD(_cloth), FIELD(_targetsContainer), FIELD(_targetTemplate));

namespace {
constexpr float PLATE_FADE_DURATION = 0.45f;
constexpr float PLATE_FADE_UP = 1;
constexpr float DoneSeconds = 0.5f;

constexpr float PLATE_SIZE = 2.25f;
constexpr float PLATE_SPACE_2 = 1.5f;
constexpr float PLATE_SPACE_3 = 0.75f;
constexpr float WAIT_PLATE_COLLECT = 0.3f;
constexpr float ROTATE_TIME = 0.5f;
constexpr float FLY_TIME = 0.8f;
constexpr float FoldedWidth = 1.8f;
constexpr float BelowSection = -1.15f;
} // namespace

// --- A plate ---

void TableClothPlateView::SetGoal(GameGoal* goal, bool animate) {
    _goal = goal;
    const Object* icon = Game::IngameGoalsChipFactory->GetChipTemplate(goal->ChipType);
    if (icon) _icon->picture = icon->Get<Image>()->GetPicture();
    // With 0 as the former value, a goal that is already complete doesn't play the completion
    // effect when the plate first shows it.
    _wasValue = 0;
    _observer.End();
    _observer = goal->CurrentCount.Subscribe(this, [this](int) { SetValue(); });
    if (!animate) return;
    const Vector3 size = Owner()->Scale();
    Owner()->SetScale(0);
    ScaleTween(Owner(), size, DoneSeconds).Ease(Easing::InOutCubic);
}

void TableClothPlateView::SetValue() {
    const bool isDone = _goal->IsCompleted() && !_goal->IsCumulative();
    // This must be read before `_wasValue` is overwritten. Only the step from something left to
    // complete counts, so later updates don't repeat the effect and the sound.
    const bool isJustDone = isDone && _wasValue > 0;
    _wasValue = _goal->CountLeft();
    const bool hasCount = _type == ShowType::Count || _type == ShowType::Both;
    const bool hasMarks = _type == ShowType::Icons || _type == ShowType::Both;
    // A cumulative goal shows how much was collected, the others how much is left. So a cumulative
    // goal counts up and never gets the done mark.
    _count->text = std::to_string(_goal->IsCumulative() ? _goal->CurrentCount.Get() : _wasValue);
    // When a plate shows both, the mark replaces the number once the goal is complete.
    _count->Owner()->SetActive(hasCount && !(hasMarks && isDone));
    _done->SetActive(hasMarks && isDone);
    if (_fail) _fail->SetActive(hasMarks && !isDone && !_goal->IsCumulative());
    if (!isJustDone) return;
    UtilsScene::SetTreeAlpha(_done, 0);
    UtilsScene::Fade(_done, 1, DoneSeconds);
    ScaleTween(_done, 1, DoneSeconds).From(Vector3(2, 2, 2)).Ease(Easing::InOutCubic);
    if (Game::Sound) Game::Sound->PlayTableClothChipCompletedSound();
}

Promise<> TableClothPlateView::Collect() {
    LocalMoveTween(Owner(), Owner()->LocalPosition() + Vector3(0, PLATE_FADE_UP), PLATE_FADE_DURATION);
    co_await UtilsScene::Fade(Owner(), 0, PLATE_FADE_DURATION);
    Owner()->Destroy();
}

// --- The cloth ---

void TableClothView::Init(GridView* grid) {
    const auto width = static_cast<float>(grid->Width());
    _width = width;
    // Cells are centred on whole numbers, so a section 9 cells wide has its middle at x = 4.
    Owner()->SetLocalPosition({width / 2 - 0.5f, BelowSection});
    for (SpriteRenderer* cloth : _cloth->AllBelow<SpriteRenderer>())
        cloth->size.x = width / _cloth->Scale().x;

    const auto goals = grid->Playfield()->Stats()->GetGoalsForGrid(grid->GridIndex());
    const auto count = static_cast<float>(goals.size());
    const float gap = goals.size() == 2 ? PLATE_SPACE_2 : goals.size() == 3 ? PLATE_SPACE_3 : 0;
    float x = (1 - count) / 2 * PLATE_SIZE - gap / 2;
    for (GameGoal* goal : goals) {
        _plates.emplace_back(_targetTemplate.Make<TableClothPlateView>(_targetsContainer));
        _plates.back()->Owner()->SetLocalPosition({x, 0});
        _plates.back()->SetGoal(goal);
        x += PLATE_SIZE + gap;
    }
}

TableClothPlateView* TableClothView::GetPlateByGoal(ChipType type) const {
    // Plates can be destroyed before the view, so each reference is tested. Once collecting has
    // begun the list is empty, and the result is null.
    for (const auto& plate : _plates)
        if (plate && plate->Goal()->ChipType == type) return plate;
    return nullptr;
}

Promise<> TableClothView::Collect(Ref<Object> target) {
    // A second call is rejected, because the first one already owns the plates and will destroy
    // this object.
    if (std::exchange(_isCollecting, true)) throw Rejection();
    std::vector<Promise<>> gone;
    float delay = 0;
    for (const auto& plate : std::exchange(_plates, {})) {
        // The starts are staggered: three plates begin after 0, 0.3 and 0.6 seconds, and the last
        // one has faded after about 1.05 seconds.
        gone.push_back(
            DelayedCall::Wait(delay, plate).Then(plate, [plate = plate.Get()] { return plate->Collect(); }));
        delay += WAIT_PLATE_COLLECT;
    }
    co_await AllSettled(gone);
    if (Game::Sound) Game::Sound->PlayTableClothCollectSound();
    if (target) {
        const AnimationClip* folding = Animation::Load("chips/cloth").FindClip("st_1-0");
        const float seconds = folding ? folding->length : 0;
        const Vector3 size = _cloth->Scale();
        // The factor makes the cloth 1.8 units wide whatever the section's width: at 9 cells the x
        // scale shrinks to a fifth.
        co_await ScaleTween(_cloth, Vector3(size.x * FoldedWidth / _width, size.y, 1), seconds)
            .Ease(Easing::InOutBack)
            .Ending();
        if (target) co_await Fly(target->Position()); // the target may have been destroyed meanwhile
        if (Game::Sound) Game::Sound->PlaySoundBlindsOnChipCollect();
    }
    // Without a target, the cloth disappears here without folding or flying.
    Owner()->Destroy();
}

Promise<> TableClothView::Fly(Vector3 end) {
    if (auto* group = _cloth->Get<SortingGroup>()) group->layer = SortingLayer::Foreground;
    // Turning and shrinking run beside the flight and take its first 0.5 of 0.8 seconds. The
    // returned promise follows only the flight.
    RotateTween(Owner(), -35, ROTATE_TIME).Ease(Easing::OutCubic);
    ScaleTween(Owner(), 0.75f, ROTATE_TIME).Ease(Easing::OutCubic);
    const Vector3 start = Owner()->Position();
    // The path bends through a point up and to the left of the middle: from (0, 0) to (4, 6) it is
    // (0, 5).
    const Vector3 bend = (start + end) / 2 + Vector3(-2, 2);
    return Comet::Arc(Owner(), start, bend, end, FLY_TIME).Ease(Easing::InOutSine).Ending();
}
