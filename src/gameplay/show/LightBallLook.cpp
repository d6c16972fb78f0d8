/*
 * Draws a light ball at work: a shade darkens the board, rays grow from the ball to their targets,
 * and the chips they aim at are raised above the shade and shaken. `ShowRay` records each ray and
 * raised look, and `HideRays` uses those lists to undo the effect. The shade is shared through
 * reference counting, so it fades out when the last ball lets go of it. Two swapped balls replace
 * the collecting step with a timed whirl that ends in a boom.
 */
#include "gameplay/show/LightBallLook.h"

#include "config/SoundManager.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/time/DelayedCall.h"
#include "engine/time/ObjectTweens.h"
#include "gameplay/board/GridView.h"
#include "gameplay/chips/ChipBaseView.h"
#include "gameplay/level/PlayfieldView.h"
#include "gameplay/show/ChipColors.h"
#include "gameplay/show/ParticlesView.h"
#include "gameplay/show/ShakeEffect.h"

#include <cmath>
#include <numbers>

COMPONENT_FIELDS(LightBallLineEffect, FIELD(_line), FIELD(_lineEnd));
COMPONENT_FIELDS(LightBallLook, FIELD(_ray).Optional());
COMPONENT_FIELDS(DoubleLightLook, FIELD(_boom));

namespace {
constexpr float HideSeconds = 0.3f;
constexpr float FrameSeconds = 1 / 60.f;
constexpr float BallShadeAlpha = 0.55f;
constexpr float BallShadeSeconds = 0.35f;
constexpr float WhirlSeconds = 2; ///< how long two light balls whirl before they hit the first cell
constexpr float WhirlDegrees = 1800;
constexpr float WhirlSize = 2.4f;
constexpr int HeldOrder = 460;            ///< the drawing order above the shade and the rays
constexpr float LongestShakeSeconds = 10; ///< the longest time that a ray shakes a chip
} // namespace

class LightBallShade {
public:
    explicit LightBallShade(Object* board)
        : _sprite(Template("Effects/Shade").Make<SpriteRenderer>(board)) {
        FadeTween(&*_sprite, BallShadeAlpha, BallShadeSeconds);
    }
    ~LightBallShade() {
        if (!_sprite) return;
        // The fade outlasts this object, so the callback captures the sprite itself and not
        // `this`.
        FadeTween(&*_sprite, 0, BallShadeSeconds).OnComplete(_sprite, [sprite = &*_sprite] {
            sprite->Owner()->Destroy();
        });
    }
    LightBallShade(const LightBallShade&) = delete;
    LightBallShade& operator=(const LightBallShade&) = delete;

private:
    Ref<SpriteRenderer> _sprite;
};

void LightBallLineEffect::Show(Vector2 target, float seconds) {
    const Vector2 way = target - Vector2(Owner()->LocalPosition());
    // `atan2` gives radians and the object wants degrees: a target straight above, with `way` (0,
    // 3), gives 90.
    Owner()->SetRotation(std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float>);
    SetWidth(0, way.Length(), seconds);
}

void LightBallLineEffect::Hide() {
    _lineEnd->SetActive(false);
    // Shrinking starts from the length drawn last, so a ray that is hidden early doesn't jump to
    // its full length first.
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

void LightBallLook::Play(std::string_view clip, bool loop) {
    ChipBaseLook::Play(clip, loop);
    if (clip == "collect_begin") SetShade(true);
}

void LightBallLook::Collect(const Combination* hit) {
    ChipBaseLook::Collect(hit);
    SetShade(false);
}

void LightBallLook::OnDestroyed() {
    SetShade(false);
}

void LightBallLook::SetShade(bool on) {
    // The static pointer is weak, so that it doesn't keep the shade alive itself. When the last
    // ball resets its own pointer, `lock` returns null and the next ball makes a new shade.
    static std::weak_ptr<LightBallShade> shown;
    if (!on) return _shade.reset();
    if (!_shade) _shade = shown.lock();
    if (!_shade) shown = _shade = std::make_shared<LightBallShade>(Grid()->Owner());
}

void LightBallLook::ShowRay(Vector2Int target, ChipType kind, bool makesBomb, float seconds) {
    if (SoundManager* sounds = PlayfieldView::Sounds()) sounds->PlaySoundLightBombOneRay();
    Object* ray = _ray.Make(Owner()->Parent());
    ray->SetLocalPosition(Owner()->LocalPosition());
    const Color color = ChipColors::Light(kind);
    for (const char* part : {"Light", "End"}) ray->FindBelow(part)->Get<SpriteRenderer>()->color = color;
    auto* effect = ray->Get<LightBallLineEffect>();
    effect->Show(Vector2(target), seconds);
    _rays.emplace_back(effect);

    const CellView* cell = Grid()->GetCell(target);
    ChipBaseLook* figure = Raise(cell->Chip(), HeldOrder);
    Raise(cell->ChipTop(), HeldOrder + 1); // honey stays over its chip
    if (!figure) return;
    // A chip that turns into a bomb is raised like the others, but it doesn't shake.
    if (makesBomb) return RaiseBomb(target, seconds);
    DelayedCall::Tied(figure->Content(), seconds, [content = figure->Content()] {
        // This is an upper limit of 60 movements in 10 seconds, about six per second. `HideRays`
        // normally ends the shaking earlier.
        ShakeEffect::Run(content, 5, LongestShakeSeconds, static_cast<int>(LongestShakeSeconds * 6));
    });
}

ChipBaseLook* LightBallLook::Raise(const ChipBaseView* chip, int order) {
    auto* figure = chip ? chip->Get<ChipBaseLook>() : nullptr;
    if (!figure) return nullptr;
    figure->SetOrder(order);
    _held.emplace_back(figure);
    return figure;
}

/// Draws the new bomb above the shade. The bomb is created when the ray arrives, so this waits one frame
/// longer.
void LightBallLook::RaiseBomb(Vector2Int target, float seconds) {
    // The chip is looked up only when the call runs, because the bomb isn't on the cell yet when
    // the ray starts.
    DelayedCall::Tied(Grid(), seconds + FrameSeconds, [grid = Ref<GridView>(Grid()), target] {
        if (ChipBaseView* bomb = grid->GetChip(target)) bomb->Look().SetOrder(HeldOrder);
    });
}

void LightBallLook::HideRays() {
    // Both lists are emptied before they are walked, so a second call finds nothing left to undo.
    for (const auto& ray : std::exchange(_rays, {}))
        if (ray) ray->Hide();
    for (const auto& figure : std::exchange(_held, {})) {
        if (!figure) continue;
        // Stopping also moves the content back to its resting place, which matters for chips that
        // stay on the board.
        ShakeEffect::Stop(figure->Content());
        const auto* chip = figure->Get<ChipBaseView>();
        // The chip is still there: honey took the hit.
        if (!chip->IsDestroyed()) figure->SetOrder(chip->SortDefault());
    }
}

// --- Two of them ---

void DoubleLightLook::Collect(const Combination*) {
    SetShade(true);
    SetOrder(HeldOrder);
    // 1800 degrees are five full turns in two seconds, slow at first because of the easing.
    TurnTween(Content(), WhirlDegrees, WhirlSeconds).Ease(Easing::InQuad);
    ScaleTween(Content(), WhirlSize, WhirlSeconds).Ease(Easing::InOutBack);
    DelayedCall::Tied(this, WhirlSeconds, [this] {
        Leave(_boom);
        ShakeBoard();
        Hide(true);
        SetShade(false);
    });
}
