#include "ui/framework/controls/texts/FloatingText.h"

#include "core/BaseTemplates.h"
#include "core/Game.h"
#include "engine/draw/Camera.h"
#include "engine/time/ObjectTweens.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Layouts.h"
#include "engine/ui/SizeFitter.h"
#include "engine/ui/Text.h"
#include "ui/hud/HUDController.h"

#include <algorithm>

COMPONENT_FIELDS(FloatingText, FIELD(text), FIELD(ground).Optional(), FIELD(canvasGroup).Optional(),
                 FIELD(moveTargetVector), FIELD(easing), FIELD(TWEEN_DURATION), FIELD(FADE_IN_DURATION),
                 FIELD(FadeIn));

/// Canvas units that should be free between the text and the left or right edge of the screen.
static constexpr float Margin = 16;
static constexpr Vector2 AroundText{48, 32}; ///< how much larger than the letters their background is

static Object* TopLayer() {
    return Game::HUD ? Game::HUD->HudTopLayer() : nullptr;
}

const std::string& FloatingText::GetText() const {
    return text->Get();
}

void FloatingText::SetText(const std::optional<std::string>& value) {
    if (!text) return;
    text->Set(value ? *value : Game::Localize("second_tap_to_continue"));
    // Without a value, the text asks for a second tap on a button, and lasts as long as the button waits for
    // that tap.
    if (value) TWEEN_DURATION = ReadingTime();
}

/// The seconds that a player needs to read the text, estimated from the area that the letters cover.
float FloatingText::ReadingTime() const {
    constexpr float least = 2, squaresPerSecond = 4; // a square of text is as wide and high as the font size
    const Vector2 room = text->PreferredSize() / text->Style().size;
    return std::max(least, room.x * room.y / squaresPerSecond);
}

FloatingText* FloatingText::Make(const Template& original, Object* parent) {
    return parent && original ? original.Make<FloatingText>(parent) : nullptr;
}

FloatingText* FloatingText::SpawnIn(Object* parent, const std::optional<std::string>& txt, bool fadeIn,
                                    const Template* templateExtra) {
    FloatingText* made =
        Make(templateExtra ? *templateExtra : Game::BaseTemplates->TemplateFloatingText, parent);
    if (!made) return nullptr;
    made->FadeIn = fadeIn;
    made->SetText(txt);
    return made;
}

FloatingText* FloatingText::SpawnFloatingText(Vector3 posGlobal, const std::optional<std::string>& txt,
                                              const Template* templateExtra) {
    FloatingText* made =
        Make(templateExtra ? *templateExtra : Game::BaseTemplates->TemplateFloatingText, TopLayer());
    if (!made) return nullptr;
    made->SetText(txt);
    made->Owner()->SetPosition(posGlobal);
    return made;
}

FloatingText* FloatingText::SpawnFloatingStillText(Vector3 posGlobal, const std::optional<std::string>& txt,
                                                   const Template* templateExtra) {
    FloatingText* made = SpawnFloatingText(posGlobal, txt, templateExtra);
    if (made) made->_still = true;
    return made;
}

FloatingText* FloatingText::SpawnFloatingStillText(float viewPortX, float viewPortY,
                                                   const std::optional<std::string>& txt,
                                                   const Template* templateExtra) {
    const Vector3 view{std::clamp(viewPortX, 0.f, 1.f), std::clamp(viewPortY, 0.f, 1.f)};
    return SpawnFloatingStillText(Camera::Main().ViewToWorld(view), txt, templateExtra);
}

FloatingText* FloatingText::SetTextSize(float width, float height) {
    if (text) {
        if (auto* fitter = text->Owner()->Get<SizeFitter>()) fitter->Set(Fit::Unchanged, Fit::Unchanged);
        text->Owner()->SetSize({width, height});
    }
    _needFixPosition = false;
    return this;
}

void FloatingText::Kill() {
    if (Owner()) Owner()->Destroy();
}

void FloatingText::OnStart() {
    FitGround();
    if (_needFixPosition) FixPosition();
    if (_still) return;
    if (!canvasGroup) canvasGroup = Owner()->GetOrAdd<CanvasGroup>();
    _sequence = TweenSequence(Owner());
    // With an easing curve, a text that fades in would be visible too late.
    if (!FadeIn) _sequence.Ease(easing);
    _sequence.OnEnd(this, [this] { Kill(); });
    if (FadeIn) _sequence.Join(FadeTween(canvasGroup.Get(), 1, FADE_IN_DURATION).From(0.f));
    const Vector3 target = Owner()->LocalPosition() + moveTargetVector;
    _sequence.Join(LocalMoveTween(Owner(), target, TWEEN_DURATION));
    _sequence.Insert(FadeIn ? FADE_IN_DURATION : 0, FadeTween(canvasGroup.Get(), 0, TWEEN_DURATION));
}

/// Fits the background to the letters, because the text's rectangle may be larger than they are.
void FloatingText::FitGround() {
    if (!ground || !text) return;
    Layouts::RebuildNow(text->Owner());
    ground->SetSize(text->PreferredSize(text->Owner()->Size().x) + AroundText);
}

/// Moves the text sideways if less than `Margin` is free beside it.
void FloatingText::FixPosition() {
    const Canvas* canvas = Canvas::RootOf(Owner());
    if (!canvas || !text) return;
    Layouts::RebuildNow(text->Owner());
    Vector3 corners[4];
    (ground ? ground : text->Owner())->Corners(corners);
    const Object* screen = canvas->Owner();
    const float left = screen->ToLocal(corners[0]).x;
    const float right = screen->ToLocal(corners[2]).x;
    const Rect seen = screen->OwnRect();
    float shift = 0;
    if (right > seen.Right() - Margin)
        shift = seen.Right() - Margin - right;
    else if (left < seen.x + Margin)
        shift = seen.x + Margin - left;
    if (shift == 0) return;
    const Vector3 place = screen->ToLocal(Owner()->Position());
    Owner()->SetPosition(screen->ToWorld(place + Vector3(shift, 0)));
}
