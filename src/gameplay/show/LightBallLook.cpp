#include "gameplay/show/LightBallLook.h"

#include "core/Game.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/time/DelayedCall.h"
#include "engine/time/ObjectTweens.h"
#include "foundation/SoundManager.h"
#include "gameplay/board/GridView.h"
#include "gameplay/chips/ChipBaseView.h"
#include "gameplay/show/ChipColors.h"
#include "gameplay/show/ShakeEffect.h"

#include <cmath>

COMPONENT_FIELDS(LightBallLineEffect, FIELD(_line), FIELD(_lineEnd));
COMPONENT_FIELDS(LightBallLook, FIELD(_ray));

namespace {
constexpr float HideSeconds = 0.3f;
constexpr float HoldSeconds = 10; ///< longer than any ball takes
} // namespace

void LightBallLineEffect::Show(Vector2 target, float seconds) {
    const Vector2 way = target - Vector2(Owner()->LocalPosition());
    Owner()->SetRotation(std::atan2(way.y, way.x) * 57.29578f);
    SetWidth(0, way.Length(), seconds);
}

void LightBallLineEffect::Hide() {
    SetWidth(_length, 0, HideSeconds);
    Owner()->Destroy(HideSeconds);
}

void LightBallLineEffect::SetWidth(float from, float to, float seconds) {
    UpdateWidth(from);
    Tween::Value(this, from, to, seconds, [this](float length) { UpdateWidth(length); });
}

void LightBallLineEffect::UpdateWidth(float length) {
    _length = length;
    _line->SetScale({length, _line->Scale().y, 1});
    _lineEnd->SetLocalPosition({length, 0});
}

void LightBallLook::ShowRay(Vector2Int target, ChipType kind, bool makesBomb, float seconds) {
    if (Game::Sound) Game::Sound->PlaySoundLightBombOneRay();
    Object* ray = _ray.Make(Owner()->Parent());
    ray->SetLocalPosition(Owner()->LocalPosition());
    const Color color = makesBomb ? Color() : ChipColors::Light(kind);
    for (WorldGraphic* graphic : ray->AllBelow<WorldGraphic>()) graphic->color = graphic->color * color;
    auto* effect = ray->Get<LightBallLineEffect>();
    effect->Show(Vector2(target), seconds);
    _rays.emplace_back(effect);

    ChipBaseView* chip = Grid()->GetChip(target);
    auto* figure = chip ? chip->Get<ChipFigure>() : nullptr;
    if (makesBomb || !figure) return;
    _held.emplace_back(figure->Content());
    DelayedCall::Tied(figure->Content(), seconds, [content = figure->Content()] {
        ShakeEffect::Run(content, 5, HoldSeconds, static_cast<int>(HoldSeconds * 6));
    });
}

void LightBallLook::HideRays() {
    for (const auto& ray : std::exchange(_rays, {}))
        if (ray) ray->Hide();
    for (const auto& chip : std::exchange(_held, {}))
        if (chip) ShakeEffect::Stop(chip);
}
