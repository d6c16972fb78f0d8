/*
 * Shows a pulsing text on the HUD's top layer and reports presses to a callback. Level code
 * reaches it through LevelScreens and gets back the plain object, or null without a HUD. The
 * prompt doesn't remove itself after a press, so whoever asked for it has to destroy it.
 */
#include "ui/hud/level/TapToContinue.h"

#include "engine/time/ObjectTweens.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/Text.h"
#include "gameplay/level/LevelScreens.h"
#include "ui/hud/HUDController.h"

COMPONENT_FIELDS(TapToContinue, FIELD(_text));

static const bool KNOWN = LevelScreens::ShowTapToContinue.Answer([](Callback<> onTap) -> Object* {
    constexpr Vector2 overBanner(0, 100);
    const TapToContinue* prompt = TapToContinue::Show(Game::Localize("tap_to_continue"), std::move(onTap));
    if (!prompt) return nullptr;
    Object* line = prompt->Owner();
    // Raises the prompt by 100 to clear the banner: a y of 60 becomes 160.
    if (LevelScreens::IsBannerLoaded()) line->SetAnchoredPosition(line->AnchoredPosition() + overBanner);
    return line;
});

TapToContinue* TapToContinue::Show(const std::string& text, Callback<> onClick) {
    if (!Game::HUD) return nullptr;
    auto* prompt = Template("Hud/Level/TapToContinue").Make<TapToContinue>(Game::HUD->HudTopLayer());
    prompt->Init(text, std::move(onClick));
    ScaleTween(prompt->Owner(), 1, 0.3f).From(Vector3()).Ease(Easing::OutBack);
    return prompt;
}

void TapToContinue::Init(const std::string& text, Callback<> onClick) {
    _text->Set(text);
    _onClick = std::move(onClick);
    ScaleTween(_text->Owner(), 1.06f, 0.6f).Ease(Easing::InOutSine).BackAndForth(Tween::Endless);
}

void TapToContinue::OnUpdate() {
    if (Pointer::Pressed()) _onClick();
}
