/*
 * Keeps the goals and the move count over the board in step with the level's stats. The panel
 * subscribes to moves and remaining sections, and passes a taken chip to the plate of its kind. A
 * plate counts chips in flight as still missing, so its number drops when they arrive and not when
 * they are counted.
 */
#include "gameplay/show/LevelPanel.h"

#include "core/Game.h"
#include "core/HudFactory.h"
#include "engine/time/ObjectTweens.h"
#include "engine/time/TweenSequence.h"
#include "engine/ui/Text.h"
#include "foundation/MathUtils.h"
#include "gameplay/board/SectionsContainerView.h"
#include "gameplay/level/GameStats.h"
#include "gameplay/level/PlayfieldView.h"
#include "gameplay/show/BoardShow.h"

COMPONENT_FIELDS(GoalPlate, FIELD(_icon), FIELD(_count), FIELD(_done));
COMPONENT_FIELDS(LevelPanel, FIELD(_moves), FIELD(_goals), FIELD(_goal), FIELD(_clothGoal));

namespace {
constexpr float FlySeconds = 0.7f;
constexpr float FlyAside = 0.25f; ///< of the way, from its middle

/// Grows for a moment.
void Bounce(Tween& running, Object* object, float size) {
    // Finishing the running bounce first keeps two sequences from scaling the same object at once.
    running.Complete();
    running = TweenSequence(object)
                  .Append(ScaleTween(object, size, 0.08f))
                  .Append(ScaleTween(object, 1, 0.25f).Ease(Easing::OutBack));
}
} // namespace

// --- A goal ---

void GoalPlate::Show(const GameGoal* goal) {
    _goal = goal;
    Object* picture = Game::IngameGoalsChipFactory->GetChipTemplate(goal->ChipType);
    // Fly later copies this child of the icon; without a picture the plate sends no chips.
    if (picture) Object::Copy(picture, _icon)->SetSize(_icon->Size());
}

int GoalPlate::LeftToShow() const {
    return _goal->CountLeft() + _flying;
}

void GoalPlate::OnLateUpdate() {
    if (!_goal || LeftToShow() == _shown) return;
    // The first number, which replaces the initial -1, appears without a bounce.
    if (_shown >= 0) Bounce(_bounce, _icon, 1.2f);
    _shown = LeftToShow();
    // Chips still in flight keep the shown number above 0, so the done mark waits for the last
    // arrival.
    const bool isDone = _shown == 0 && _goal->IsCompleted();
    _count->Set(std::to_string(_shown));
    _count->Owner()->SetActive(!isDone);
    _done->SetActive(isDone);
}

bool GoalPlate::Fly(Vector3 from) {
    // Works only between the counting of a chip and the next late update. With 5 shown and 4 left,
    // the chip may fly; _flying then lifts the sum back to 5, and the number turns to 4 on
    // landing.
    if (LeftToShow() >= _shown || _icon->ChildCount() == 0) return false;
    ++_flying;
    Object* chip = Object::Copy(_icon->Child(0), Owner());
    const Vector3 to = _icon->Position();
    const Vector3 way = to - from;
    // The sign flips with the direction, so both ways bow to the same side: from (0, 0) to (4, 0)
    // and back, the bend is (2, 1).
    const Vector3 bend = (from + to) / 2 + Vector3(-way.y, way.x) * (from.x < to.x ? FlyAside : -FlyAside);
    chip->SetPosition(from);
    Tween::Value(chip, 0.f, 1.f, FlySeconds,
                 [=](float share) { chip->SetPosition(MathUtils::Bezier2(from, bend, to, share)); })
        .Ease(Easing::InOutQuad)
        .OnComplete(this, [this, chip] {
            chip->Destroy();
            --_flying;
        });
    return true;
}

// --- The panel ---

void LevelPanel::Show(PlayfieldView* level) {
    _level = level;
    level->Stats()->Moves.Subscribe(this, [this](int moves) { ShowMoves(moves); });
    ShowGoals();
    if (auto* show = level->Get<BoardShow>()) show->Goals = this;
}

/// Those of the last section; the others have theirs on the cloths.
void LevelPanel::ShowGoals() {
    if (_level->CurrentGridIndex() > 0) {
        _cloths = _clothGoal.Make(_goals);
        _level->SectionsContainer()->GridIndex.Subscribe(this, [this](int left) { ShowCloths(left); });
    }
    for (const GameGoal* goal : _level->Stats()->GetGoalsForGrid(0)) {
        _plates.emplace_back(_goal.Make<GoalPlate>(_goals));
        _plates.back()->Show(goal);
    }
}

void LevelPanel::ShowCloths(int left) {
    Object* count = _cloths->Find("Count");
    count->Get<Text>()->Set(std::to_string(left));
    count->SetActive(left > 0);
    _cloths->Find("Done")->SetActive(left == 0);
}

void LevelPanel::ShowMoves(int moves) {
    _moves->Set(std::to_string(moves));
    Color color;
    Color::Parse(moves > FewMoves ? "ink" : "tomato", color);
    _moves->color = color;
    Bounce(_bounce, _moves->Owner(), 1.25f);
}

bool LevelPanel::TakeChip(ChipType kind, Vector3 place) {
    // The first plate of this kind decides; its refusal ends the search.
    for (const auto& plate : _plates)
        if (plate->Goal()->ChipType == kind) return plate->Fly(place);
    return false;
}
