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
COMPONENT_FIELDS(LevelPanel, FIELD(_moves), FIELD(_goals), FIELD(_goal));

namespace {
constexpr float FlySeconds = 0.7f;
constexpr float FlyAside = 0.25f; ///< of the way, from its middle

/// Grows for a moment.
void Bounce(Tween& running, Object* object, float size) {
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
    if (picture) Object::Copy(picture, _icon)->SetSize(_icon->Size());
}

int GoalPlate::LeftToShow() const {
    return _goal->CountLeft() + _flying;
}

void GoalPlate::OnLateUpdate() {
    if (!_goal || LeftToShow() == _shown) return;
    _shown = LeftToShow();
    const bool isDone = _shown == 0 && _goal->IsCompleted();
    _count->Set(std::to_string(_shown));
    _count->Owner()->SetActive(!isDone);
    _done->SetActive(isDone);
}

void GoalPlate::Fly(Vector3 from) {
    if (LeftToShow() >= _shown || _icon->ChildCount() == 0) return;
    ++_flying;
    Object* chip = Object::Copy(_icon->Child(0), Owner());
    const Vector3 to = _icon->Position();
    const Vector3 way = to - from;
    const Vector3 bend = (from + to) / 2 + Vector3(-way.y, way.x) * (from.x < to.x ? FlyAside : -FlyAside);
    chip->SetPosition(from);
    Tween::Value(chip, 0.f, 1.f, FlySeconds,
                 [=](float share) { chip->SetPosition(MathUtils::Bezier2(from, bend, to, share)); })
        .Ease(Easing::InOutQuad)
        .OnComplete(this, [this, chip] {
            chip->Destroy();
            Arrive();
        });
}

void GoalPlate::Arrive() {
    --_flying;
    Bounce(_bounce, _icon, 1.2f);
}

// --- The panel ---

void LevelPanel::Show(PlayfieldView* level) {
    _level = level;
    level->Stats()->Moves.Subscribe(this, [this](int moves) { ShowMoves(moves); });
    level->SectionsContainer()->GridIndex.Subscribe(this, [this](int) { ShowGoals(); });
    if (auto* show = level->Get<BoardShow>())
        show->ChipTaken.Add(this, [this](ChipType kind, Vector3 place) { OnChipTaken(kind, place); });
}

void LevelPanel::ShowGoals() {
    for (const auto& plate : std::exchange(_plates, {})) plate->Owner()->Destroy();
    for (const GameGoal* goal : _level->Stats()->GetGoalsForGrid(_level->CurrentGridIndex())) {
        _plates.emplace_back(_goal.Make<GoalPlate>(_goals));
        _plates.back()->Show(goal);
    }
}

void LevelPanel::ShowMoves(int moves) {
    _moves->Set(std::to_string(moves));
    Color color;
    Color::Parse(moves > FewMoves ? "ink" : "tomato", color);
    _moves->color = color;
    Bounce(_bounce, _moves->Owner(), 1.25f);
}

void LevelPanel::OnChipTaken(ChipType kind, Vector3 place) {
    for (const auto& plate : _plates)
        if (plate->Goal()->ChipType == kind) plate->Fly(place);
}
