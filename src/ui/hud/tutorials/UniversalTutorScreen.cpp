/*
 * Builds one step of a tutorial and cleans up after it. Init hides everything, so it has to run
 * before the chained setters, which show the parts, lift controls and register what ends the step.
 * All these endings lead to Close, which puts the lifted controls back and destroys the step.
 * OnDestroyed then settles ClosePromise, on which the tutorials wait.
 */
#include "ui/hud/tutorials/UniversalTutorScreen.h"

#include "core/Game.h"
#include "engine/device/Screen.h"
#include "engine/time/ObjectTweens.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Text.h"
#include "ui/framework/controls/buttons/BasicButton.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/hud/HUDController.h"
#include "ui/hud/tutorials/TutorArrow.h"

COMPONENT_FIELDS(UniversalTutorScreen, FIELD(_text), FIELD(_textContainer), FIELD(_cook), FIELD(_shade),
                 FIELD(_reverseMask), FIELD(_background), FIELD(_shadeGroup), FIELD(_tutorArrow));

using Step = UniversalTutorScreen;

UniversalTutorScreen* Step::Create() {
    const Template original(SCREEN_PATH);
    return original ? original.Make<UniversalTutorScreen>(Game::HUD->HudTopLayerNotSafe()) : nullptr;
}

Step& Step::Init() {
    _textContainer->SetActive(false);
    _reverseMask->SetActive(false);
    _tutorArrow->Stop();
    _shadeGroup->alpha = 0;
    return *this;
}

// --- What the step shows ---

Step& Step::SetFade(float fadeTime) {
    _shadeGroup->alpha = 1;
    // The fade starts from 0 although alpha is already 1. With a time of 0, the overlay is dark at
    // once.
    if (fadeTime > 0) FadeTween(_shadeGroup.Get(), 1, fadeTime).From(0.f);
    return *this;
}

Step& Step::SetMask(Vector2 position, Vector2 size) {
    _shade->SetActive(false);
    _reverseMask->SetActive(true);
    // Rounds the hole to whole pixels, because a bright line would otherwise be seen between the parts of the
    // overlay.
    const auto onPixels = [](Vector2 place) {
        // Converted to floats before the division, so that an odd width keeps its half pixel. With
        // a width of 1001 and 2 pixels per unit, x = 10 is pixel 520.5, is rounded to 521, and
        // becomes 10.25.
        const Vector2 middle = Vector2(Vector2Int{Screen::Width(), Screen::Height()}) / 2;
        const Vector2 pixel = middle + place * Screen::PixelsPerUnit();
        return (Vector2(std::round(pixel.x), std::round(pixel.y)) - middle) / Screen::PixelsPerUnit();
    };
    // Rounds the edges and not the middle and size, because it is the edges that must lie on whole
    // pixels.
    const Vector2 low = onPixels(position - size / 2), high = onPixels(position + size / 2);
    _reverseMask->SetAnchoredPosition((low + high) / 2);
    _reverseMask->SetSize(high - low);
    return *this;
}

Step& Step::SetMask(const Object* target, float margin) {
    const Rect box = target->OwnRect();
    const Vector3 middle = target->ToWorld(Vector3(box.x + box.Size().x / 2, box.y + box.Size().y / 2));
    // The margin counts on both sides: a target of 100 x 60 with a margin of 10 gets a hole of 120
    // x 80.
    return SetMask(Vector2(Owner()->ToLocal(middle)), box.Size() + Vector2(margin, margin) * 2);
}

Step& Step::SetText(Vector2 position, Vector2 size, const std::string& key,
                    const std::vector<std::string>& parameters, TextAnchorPositionX anchorX,
                    TextAnchorPositionY anchorY, bool textAnchorSafeArea) {
    // Maps left, middle and right to 0, 0.5 and 1, but top to 1 and bottom to 0, because y grows
    // upwards.
    const Vector2 anchor{static_cast<float>(anchorX) / 2, 1 - static_cast<float>(anchorY) / 2};
    if (textAnchorSafeArea) {
        const Rect safe = Screen::SafeArea();
        const Vector2 screen = Vector2Int{Screen::Width(), Screen::Height()};
        // Moves the text from the screen's anchor to that of the safe area. On a screen 2000
        // pixels high, with a safe area from 60 and 1840 high, the top anchor moves by 60 - 160 =
        // -100 pixels and the bottom one by 60.
        position =
            position + (Vector2(safe.x, safe.y) + (safe.Size() - screen) * anchor) / Screen::PixelsPerUnit();
    }
    _textContainer->SetActive(true);
    _textContainer->SetAnchors(anchor, anchor);
    _textContainer->SetAnchoredPosition(position);
    _textContainer->SetSize(size);
    _cook->SetActive(size.y >= 200);
    ScaleTween(_textContainer, 1, 0.3f).From(Vector3()).Ease(Easing::OutBack);
    // A blank key leaves the text as it is.
    if (key.find_first_not_of(" \t\n") != key.npos) _text->Set(Game::Localize(key, parameters));
    return *this;
}

Step& Step::SetText(const std::string& key, float y) {
    // Leaves 100 free on each side, up to a canvas width of 760: a width of 700 gives 500, and 900
    // gives 560.
    return SetText({0, y}, {std::min(Owner()->Size().x, 760.f) - 200, 220}, key);
}

Step& Step::SetArrow(Object* target, Vector2 delta, float rotation, bool intensive) {
    if (!target) return *this;
    _arrowTarget = target;
    _delta = delta;
    _tutorArrow->Owner()->SetRotation(rotation);
    // Places the arrow right away, so that it doesn't first appear at its old position.
    OnLateUpdate();
    intensive ? _tutorArrow->ShowArrowIntensive() : _tutorArrow->ShowArrow();
    return *this;
}

Step& Step::SetArrow(Object* target) {
    const float reach = target->Size().y * 0.4f;
    // Targets in the lowest quarter get the arrow from above, because there is little room below
    // them. On a canvas 1600 high, that is below y = -400.
    const bool isLow = PlaceOf(target).y < -Owner()->Size().y / 4;
    return isLow ? SetArrow(target, {0, reach}, 180) : SetArrow(target, {0, -reach}, 0);
}

void Step::OnLateUpdate() {
    if (_arrowTarget) _tutorArrow->Owner()->SetAnchoredPosition(PlaceOf(_arrowTarget) + _delta);
}

// --- What can be touched, and what ends the step ---

Step& Step::Lift(Object* control, bool isTouchable, int order) {
    // The first lifted control decides which window the step explains, so the controls of one step
    // should belong to the same window. This also keeps the subscription to one per step.
    if (_lifted.empty()) GiveWayToOthers(control->NearestAbove<AbstractWindow>());
    // If the step is hidden at the moment, the control keeps its former drawing order until the
    // step is shown again.
    _lifted.emplace_back(control, isTouchable, order).Place(Owner()->ActiveSelf());
    return *this;
}

/// Hides the step while a window other than `explained` is on top, because the step would cover that window.
void Step::GiveWayToOthers(const Ref<AbstractWindow>& explained) {
    if (!Game::Windows) return;
    Game::Windows->CurrentScreen.Subscribe(this, [this, explained](const Ref<AbstractWindow>& top) {
        // For a control outside all windows, `explained` is null, and then any open window hides
        // the step.
        const bool isOnTop = !top || top.Get() == explained.Get();
        Owner()->SetActive(isOnTop);
        for (const LiftedControl& each : _lifted) each.Place(isOnTop);
    });
}

Step& Step::CloseOn(Event<>& happening) {
    happening.Add(this, [this] { Close(); });
    return *this;
}

Step& Step::CloseWith(AbstractWindow* window) {
    window->ClosePromise.Finally(this, [this] { Close(); });
    return *this;
}

Step& Step::PointAt(BasicButton* button) {
    // One order higher than the default, so that the button is in front of a lifted panel that it
    // overlaps.
    return Lift(button->Owner(), true, LIFTED_ORDER + 1).CloseOn(button->onClick()).SetArrow(button->Owner());
}

Step& Step::SetOnClick(Callback<> action) {
    // Removes the former button first, so that a second call replaces the action instead of adding
    // one.
    for (Button* former : _background->GetAll<Button>()) former->Remove();
    if (action) _background->Add<Button>()->OnClick(this, [action] { action(); });
    return *this;
}

void Step::Close() {
    // Must be set before Destroy, because OnDestroyed reads it to choose between resolving and
    // abandoning the promise.
    _isClosed = true;
    PutBack();
    if (Exists()) Owner()->Destroy();
}

void Step::PutBack() {
    // Goes backwards, because a control lifted twice has its raised state recorded as the former
    // one by the second lift. Undoing that lift first lets the first one restore the original. The
    // emptied list makes further calls harmless.
    for (; !_lifted.empty(); _lifted.pop_back()) _lifted.back().PutBack();
}

void Step::OnDestroyed() {
    // Needed for a step that is destroyed without Close, whose controls would otherwise stay
    // raised.
    PutBack();
    if (_isClosed)
        ClosePromise.ResolveOnce();
    else
        ClosePromise.Abandon();
}
