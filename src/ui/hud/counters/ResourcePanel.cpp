/*
 * Shows a number and compares it once per frame with the number seen before, to pulse the icon on
 * a rise. SetAmount only stores the new number, and OnLateUpdate does the comparing. Besides that,
 * the code wires the button, lifts the counter above the windows and lets its parts appear.
 */
#include "ui/hud/counters/ResourcePanel.h"

#include "engine/time/ObjectTweens.h"
#include "engine/time/TweenSequence.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/framework/SortingOrders.h"
#include "ui/framework/controls/buttons/BasicButton.h"
#include "ui/framework/controls/buttons/ButtonInnerScaleAnim.h"

COMPONENT_FIELDS(ResourcePanel, FIELD(amount), FIELD(btnAdd), FIELD(icon), FIELD(iconScaleMax),
                 FIELD(iconScaleMin), FIELD(iconScaleTime));

void ResourcePanel::OnCreated() {
    SetupButtonClicks({this, &ResourcePanel::OnAddClick});
    if (Observable<std::int64_t>* count = Property())
        count->Subscribe(this, [this](int value) { SetAmount(value, true); });
}

void ResourcePanel::OnLateUpdate() {
    // With 10 seen and 15 set, 15 > 10 starts a pulse. A rise during a running pulse starts no
    // second one, and the next line still counts it as seen.
    if (_seenAmount && _amount > _seenAmount && !_pulse.Active()) Pulse();
    _seenAmount = _amount;
}

Vector3 ResourcePanel::FloatingPosition() const {
    return icon->Owner()->ToWorld(icon->Owner()->OwnRect().Center());
}

const std::string& ResourcePanel::Shown() const {
    return amount->Get();
}

void ResourcePanel::SetAmount(std::int64_t count, bool anim) {
    amount->Set(std::to_string(count));
    _amount = count;
    // The first number, or one set without animation, counts as seen at once and so causes no
    // pulse.
    if (!anim || !_seenAmount) _seenAmount = count;
}

void ResourcePanel::Pulse() {
    Object* pulsing = icon->Owner();
    // With the default 0.5 s the icon grows for 0.125 s, shrinks for 0.25 s and returns to its
    // normal size in 0.125 s.
    _pulse = TweenSequence(this)
                 .Append(ScaleTween(pulsing, iconScaleMax, iconScaleTime / 4))
                 .Append(ScaleTween(pulsing, iconScaleMin, iconScaleTime / 2))
                 .Append(ScaleTween(pulsing, 1, iconScaleTime / 4));
}

void ResourcePanel::SetupButtonClicks(Callback<> onClick) {
    if (btnAdd) btnAdd->SetOnClick(this, [onClick] { onClick(); });
}

void ResourcePanel::SetButtonsNotClickable() {
    if (!btnAdd) return;
    btnAdd->RemoveOnClick();
    btnAdd->SetTouchable(false);
    if (auto* press = btnAdd->Get<ButtonInnerScaleAnim>()) press->Remove();
}

void ResourcePanel::AddToWindow() {
    Owner()->GetOrAdd<Canvas>()->SetPlace(SortingLayer::Foreground, SortingOrders::LiftedCounter);
    Owner()->GetOrAdd<CanvasGroup>()->ignoreParentGroups = true;
}

void ResourcePanel::AddBackToHud() {
    // Removes all canvases of the object, but the group stays and only its flag is reset.
    for (auto* canvas : Owner()->GetAll<Canvas>()) canvas->Remove();
    if (auto* group = Get<CanvasGroup>()) group->ignoreParentGroups = false;
}

void ResourcePanel::AppearTween(float iconStart, float iconDuration, float btnStart, float btnDuration) {
    _appearance.Kill();
    TweenSequence appearance(this);
    const auto grow = [&](Object* part, float start, float duration) {
        // Set at once and not by the tween, so a part with a later start stays invisible until
        // then.
        part->SetScale(0);
        appearance.Insert(start, ScaleTween(part, 1, duration).Ease(Easing::OutCubic));
    };
    grow(icon->Owner(), iconStart, iconDuration);
    if (btnAdd) grow(btnAdd->Owner(), btnStart, btnDuration);
    _appearance = appearance;
}
