/*
 * Lists the goals of a level section, or shows a folded cloth in their place while a later section
 * is still to come. Init rebuilds the panel for a section, and plays a transition when the cloth
 * gives way to the goals. FlyToGoal sends copies of a goal's icon along a curve. It is limited by
 * _seenCounts, which OnLateUpdate brings level with the real counts once a frame.
 */
#include "ui/hud/level/TargetsPanel.h"

#include "core/Util.h"
#include "engine/time/ObjectTweens.h"
#include "engine/time/TweenSequence.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "gameplay/board/GamePlayConst.h"
#include "gameplay/level/GameGoal.h"
#include "gameplay/show/Comet.h"

COMPONENT_FIELDS(TargetsPanel, FIELD(_content), FIELD(_viewTemplate), FIELD(ClothTarget).Optional(),
                 FIELD(_clothDone).Optional());
COMPONENT_FIELDS(TargetProgressPanel, FIELD(IconLeft), FIELD(IconRight), FIELD(Slider), FIELD(ProgressText));

namespace {
constexpr float CLOTH_DONE_TIME = 0.5f, FADE_CLOTH_TIME = 0.25f, SHOW_GOALS_TIME = 0.25f;
constexpr float FlySeconds = 0.7f;
/// How far the control point of a chip's curve lies aside, as a share of the chip's way.
constexpr float FlyAside = 0.25f;
} // namespace

void TargetsPanel::OnLevelChanged() {
    _clothShow.Kill();
    _currentGoals.Clear();
    _seenCounts.Clear();
    if (ClothTarget) ClothTarget->Owner()->SetActive(false);
}

void TargetsPanel::Init(const std::vector<GameGoal*>& goals, int gridIndex) {
    // Must be read before OnLevelChanged, which hides the cloth.
    const bool wasCloth = ClothTarget && ClothTarget->Owner()->ActiveSelf();
    OnLevelChanged();
    // The transition may have been cut off halfway, with the goals or the cloth transparent, so
    // both get their full opacity back.
    _content->alpha = 1;
    Util::SetActive(_clothDone.Get(), false);
    if (ClothTarget) ClothTarget->alpha = 1;
    if (ClothTarget && gridIndex != 0) return ClothTarget->Owner()->SetActive(true);

    const auto show = [](GameGoalView* view, GameGoal* goal) { view->SetGoal(goal, true); };
    _currentGoals.Fill(_viewTemplate, goals, show, _content->Owner());
    // Plays only on the step from a section with the cloth to section 0, not when a level starts
    // there.
    if (wasCloth && _clothDone) ShowClothDone();
}

void TargetsPanel::ShowClothDone() {
    const float scale = GamePlayConst::TIME_SCALE();
    ClothTarget->Owner()->SetActive(true);
    _clothDone->Owner()->SetActive(true);
    _content->alpha = 0;
    _clothShow = TweenSequence(this)
                     .Append(FadeTween(_clothDone.Get(), 1, CLOTH_DONE_TIME * scale).From(0.f))
                     .Join(ScaleTween(_clothDone->Owner(), 1, CLOTH_DONE_TIME * scale)
                               .From(Vector3(2, 2, 2))
                               .Ease(Easing::InOutCubic))
                     .Append(FadeTween(ClothTarget.Get(), 0, FADE_CLOTH_TIME * scale))
                     .AppendCall(this, [this] { ClothTarget->Owner()->SetActive(false); })
                     .Append(FadeTween(_content.Get(), 1, SHOW_GOALS_TIME * scale));
}

GameGoalView* TargetsPanel::GetViewByGoal(ChipType chipType) const {
    for (const auto& view : _currentGoals)
        if (view->Goal()->ChipType == chipType) return view;
    return nullptr;
}

void TargetsPanel::OnLateUpdate() {
    if (!ClothTarget) return; // no chips fly to the goals in the start window
    // Chips that were counted but not sent by the end of the frame lose their claim to a flight
    // here.
    for (const auto& view : _currentGoals) _seenCounts[view->Goal()->ChipType] = view->Goal()->CurrentCount;
}

bool TargetsPanel::FlyToGoal(ChipType kind, Vector3 from) {
    GameGoalView* view = GetViewByGoal(kind);
    // If 3 chips were seen and the goal now counts 5, two calls in this frame let a chip fly and
    // the third returns false.
    if (!view || !view->GetContent() || view->Goal()->CurrentCount <= _seenCounts[kind]) return false;
    ++_seenCounts[kind];
    view->OnChipLeft();

    const Object* icon = view->GetContent();
    Object* chip = Object::Copy(icon, icon->Parent());
    const Vector3 to = icon->Position(), way = to - from;
    // The offset is at right angles to the way, and the sign makes the curve bow upwards in both
    // directions. From (0, 0) to (4, 0) and from (4, 0) to (0, 0), the control point is (2, 1).
    const Vector3 bend = (from + to) / 2 + Vector3(-way.y, way.x) * (from.x < to.x ? FlyAside : -FlyAside);
    Comet::Arc(chip, from, bend, to, FlySeconds).Ease(Easing::InOutQuad).OnComplete(view, [view, chip] {
        chip->Destroy();
        view->OnChipArrived();
    });
    return true;
}
