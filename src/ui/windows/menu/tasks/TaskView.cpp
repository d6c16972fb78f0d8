/*
 * Fills in a task's row and plays its animations. Init picks at most one of them from flags in the
 * quest: a finished task is ticked, folded up and destroyed, and a new one unfolds. While the task
 * is being paid for, the page calls Punch for arriving stars, then ButtonStartAnim, then Complete.
 */
#include "ui/windows/menu/tasks/TaskView.h"

#include "config/StaticData.h"
#include "config/items/Items.h"
#include "core/Game.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/time/ObjectTweens.h"
#include "engine/time/TweenSequence.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "foundation/AbstractAnimationController.h"
#include "profile/UserData.h"
#include "profile/UserItems.h"
#include "profile/locations/UserQuest.h"
#include "ui/framework/controls/buttons/ButtonText.h"
#include "ui/framework/controls/items/IconPlacer.h"
#include "ui/framework/controls/items/ItemCountView.h"

COMPONENT_FIELDS(TaskView, FIELD(BtnBuy), FIELD(_container), FIELD(_icon), FIELD(_caption), FIELD(_price),
                 FIELD(_checkmark), FIELD(_checkmarkParticles));

Promise<> TaskView::Init(UserQuest* quest, Callback<> onBuy) {
    _quest = quest;
    IconPlacer::LoadFromAssets(_icon.Get(), quest->IconPath());
    _caption->Set(quest->Data->Name());
    _price->SetItemCount(ItemCount(Game::Static->Items->Star(), quest->Data->NeedStars));
    BtnBuy->SetText(Game::Localize("buy_quest"));
    BtnBuy->SetOnClick(this, onBuy);
    BtnBuy->SetLock(Game::User->Items->Stars() < quest->Data->NeedStars,
                    true); // a tap on the grey button still opens a window about stars

    // Both flags are cleared as they are read, so an animation isn't repeated when the rows are
    // built again. If both were set, the finished animation wins.
    const bool isNew = std::exchange(quest->NeedToShowAsNewOnce, false);
    if (std::exchange(quest->NeedToShowAsFinishedOnce, false)) return AnimDone();
    return isNew ? AnimShow() : Promise<>::Resolved();
}

UserQuest* TaskView::Quest() const {
    return _quest;
}

Vector3 TaskView::StarPosition() const {
    return _price->Icon()->Owner()->Position();
}

Promise<> TaskView::AnimDone() {
    BtnBuy->Owner()->SetActive(false);
    co_await TweenSequence(this).AppendPause(0.45f).Ending();
    _checkmark->Owner()->SetActive(true);
    _checkmarkParticles->Play();
    co_await _checkmark->Play("st_0");
    // Not awaited, so the content shrinks while the row folds up. It takes 0.5 s and the row 0.55
    // s, so it ends before the row is destroyed.
    ContentTween(0);
    co_await HeightTween(0).Ending();
    Owner()->Destroy();
}

Promise<> TaskView::AnimShow() {
    // Must be read before the height is set to 0, because it is the target of the animation.
    const float height = Owner()->Size().y;
    Owner()->SetHeight(0);
    _container->Owner()->SetScale(0);
    _container->alpha = 0;
    co_await HeightTween(height).Ending();
    co_await ContentTween(1).Ending();
}

Tween TaskView::ContentTween(float to) {
    return TweenSequence(this)
        .Append(ScaleTween(_container->Owner(), to, CONTENT_SCALE_TIME))
        .Join(FadeTween(_container.Get(), to, CONTENT_SCALE_TIME));
}

Tween TaskView::HeightTween(float to) {
    const auto resize = [this](float height) { Owner()->SetHeight(height); };
    // Starts from the height at the time of the call, so the same tween can open a row from 0 or
    // close a full one.
    return Tween::Value(this, Owner()->Size().y, to, TRANSFORM_SCALE_TIME, resize).Ease(Easing::InCubic);
}

void TaskView::Punch() {
    if (!BtnBuy) return;
    // Stars can arrive faster than a bounce lasts. Ending the old one first keeps two tweens from
    // changing the same scale.
    _bounce.Complete();
    _bounce = ScaleTween(BtnBuy->Owner(), 0.8f, 0.1f).From(Vector3{1, 1, 1}).BackAndForth(2);
}

void TaskView::ButtonStartAnim() {
    // Ends a bounce that is still running, so it doesn't disturb the animation that follows.
    _bounce.Complete();
    BtnBuy->OnItemDropArrival();
}

void TaskView::Complete() {
    ScaleTween(BtnBuy->Owner(), 0, CONTENT_SCALE_TIME).Ease(Easing::InBack);
}
