/*
 * Shows a goal's progress, holding back chips that are still flying. The goal's counter calls
 * SetValue on each change, and OnChipLeft and OnChipArrived call it too, so a goal must be set
 * before them. Each departure needs one arrival, or the goal never looks completed.
 */
#include "ui/framework/controls/items/GameGoalView.h"

#include "core/ChipType.h"
#include "core/Game.h"
#include "core/HudFactory.h"
#include "core/Util.h"
#include "core/Utils.h"
#include "engine/time/ObjectTweens.h"
#include "engine/ui/Text.h"
#include "gameplay/level/GameGoal.h"

COMPONENT_FIELDS(GameGoalView, FIELD(_type), FIELD(_count).Optional(), FIELD(_done).Optional(),
                 FIELD(_fail).Optional());

void GameGoalView::SetGoal(GameGoal* goal, bool animate) {
    _observer.End();
    _goal = goal;
    if (!goal) return;
    // Zero keeps a goal that is already complete from playing the animation of its mark.
    _wasValue = 0;
    _observer = goal->CurrentCount.Subscribe(this, [this](int) { SetValue(); });
    if (GetContent()) GetContent()->Destroy();
    InstantiateIcon(Game::HudChipFactory->GetChipTemplate(goal->ChipType), animate);
}

void GameGoalView::SetValue() {
    const bool completed = _goal->IsCompleted() && _flying == 0;
    const bool money = _goal->ChipType == ChipType::MONEY;
    // With 5 left, a collected chip lowers CountLeft to 4 but adds 1 in flight, so 5 stays on view
    // until it lands.
    const int left = _goal->CountLeft() + _flying;
    if (_type == ShowType::Both) Util::SetActive(_count.Get(), money || !completed);
    if (_count && (_type == ShowType::Both || _type == ShowType::Count))
        _count->Set(std::to_string(money ? _goal->CurrentCount.Get() : left));
    if (_type == ShowType::Both || _type == ShowType::Icons) {
        const bool done = completed && !money;
        // Must be worked out before the mark is activated below, since it asks whether the mark
        // was still hidden.
        const bool isNew = done && _done && !_done->ActiveSelf() && _wasValue > 0;
        Util::SetActive(_done.Get(), done);
        Util::SetActive(_fail.Get(), !completed && !money);
        if (isNew) ShowDone();
    }
    _wasValue = left;
}

void GameGoalView::OnChipLeft() {
    ++_flying;
    SetValue();
}

void GameGoalView::OnChipArrived() {
    --_flying;
    SetValue();
    _bounce.Kill();
    _bounce = ScaleTween(Owner(), 1, 0.25f).From(Vector3(1.18f, 1.18f, 1)).Ease(Easing::OutBack);
}

void GameGoalView::ShowDone() {
    Utils::SetTreeAlpha(_done, 0);
    Utils::Fade(_done, 1, 0.5f);
    ScaleTween(_done, 1, 0.5f).From(Vector3(2, 2, 2)).Ease(Easing::InOutCubic);
}
