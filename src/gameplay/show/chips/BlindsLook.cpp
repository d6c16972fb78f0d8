/*
 * Builds the blinds from sliced sprites and moves them with tweens. Paint has to run before
 * Resize, because the slats get their picture from the colour that Paint stores. Hit then swings
 * the cord and the tag together, and Collect draws the slats up before everything fades.
 */
#include "gameplay/show/chips/BlindsLook.h"

#include "engine/data/EnumText.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/time/ObjectTweens.h"
#include "gameplay/chips/ChipClips.h"
#include "gameplay/show/ParticlesView.h"

#include <cmath>

COMPONENT_FIELDS(BlindsLook, FIELD(_slats), FIELD(_rope), FIELD(_wanted));

namespace {
constexpr int SlatsPerCell = 5;
constexpr float SlatHeight = 0.31f;
constexpr Margins SlatEnds{16, 0, 16, 0};
constexpr float RollSeconds = 0.5f, FadeSeconds = 0.3f;
/// How the cord swings after a hit: as a fading sine wave that ends at SwingTurns radians.
constexpr float SwingSeconds = 1.2f, SwingDegrees = 22, SwingTurns = 15;
} // namespace

void BlindsLook::Paint(ChipType kind) {
    // The remainder by 10 is the colour: a kind with the number 23 would give colour 3.
    _color = static_cast<ChipColor>(static_cast<int>(kind) % 10);
    _wanted->picture = CellPicture(ChipClips::PathOf(static_cast<ChipType>(_color)));
}

void BlindsLook::Resize(Vector2Int cells) {
    const Vector2 size(cells);
    const Vector2 middle = (size - Vector2(1, 1)) / 2;
    const Picture slat = CellPicture("chips/blinds_top_" + ToLower(EnumText(_color))).With(SlatEnds);
    _slats->SetLocalPosition({middle.x, size.y - 0.5f - SlatHeight / 2});
    const int count = cells.y * SlatsPerCell;
    // Spreads the slats evenly from the top edge to the bottom edge. Two cells of height get 10
    // slats, (2 - 0.31) / 9 or about 0.19 apart, so slats of height 0.31 overlap.
    const float pitch = (size.y - SlatHeight) / static_cast<float>(count - 1);
    // From the lowest up, because each slat is drawn over the one below it.
    for (int i = count - 1; i >= 0; --i) {
        auto* sprite = Object::New("Slat", _slats)->Add<SpriteRenderer>();
        sprite->picture = slat;
        sprite->mode = SpriteMode::Sliced;
        sprite->size = {size.x + 0.04f, SlatHeight};
        sprite->Owner()->SetLocalPosition({0, -pitch * static_cast<float>(i)});
    }
    _rope->SetLocalPosition({size.x - 0.72f, size.y - 0.6f});
    _display->SetLocalPosition(middle);
    _display->SetScale(cells.x == 1 ? 0.62f : 1);
}

void BlindsLook::Hit() {
    Leave(_hitParticlesTemplate);
    // Stops the swing of an earlier hit, or two tweens would turn the same objects.
    _swing.Kill();
    _swing = Tween::Value(this, 0.f, 1.f, SwingSeconds, [this](float share) {
                 // At a tenth of the time this is 22 * sin(1.5) * 0.9, about 20 degrees. The last
                 // factor brings the swing to exactly 0 at the end.
                 const float swing = SwingDegrees * std::sin(share * SwingTurns) * (1 - share);
                 _rope->SetRotation(swing);
                 _display->SetRotation(swing / 3);
             }).Ease(Easing::Linear);
}

void BlindsLook::Collect(const Combination* hit) {
    CounterLook::Collect(hit);
    // The top slat stands at the local zero point, so all slats gather behind it.
    for (const auto& slat : _slats->Children()) LocalMoveTween(slat, {}, RollSeconds).Ease(Easing::InOutBack);
    for (SpriteRenderer* sprite : Content()->AllBelow<SpriteRenderer>())
        FadeTween(sprite, 0, FadeSeconds).Delay(RollSeconds);
}
