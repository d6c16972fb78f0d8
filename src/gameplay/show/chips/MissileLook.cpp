/*
 * Works on the parent object, which is the missile itself. Paint has to come first, because it
 * stores the colour's kind for the burst and the place from which OnLateUpdate measures the first
 * step.
 */
#include "gameplay/show/chips/MissileLook.h"

#include "engine/draw/SpriteRenderer.h"
#include "gameplay/chips/ChipClips.h"
#include "gameplay/show/ChipBaseLook.h"
#include "gameplay/show/ChipColors.h"
#include "gameplay/show/ParticleTrail.h"
#include "gameplay/show/ParticlesView.h"

#include <cmath>
#include <numbers>

COMPONENT_FIELDS(MissileLook, FIELD(_trail).Optional(), FIELD(_burst).Optional(), FIELD(_pointsAhead));

void MissileLook::Paint(ChipType kind) {
    _kind = kind;
    _lastPlace = Missile()->LocalPosition();
    if (auto* sprite = Get<SpriteRenderer>(); sprite && !sprite->picture)
        sprite->picture = ChipBaseLook::CellPicture(ChipClips::PathOf(kind));
    if (!_trail.Path().empty())
        ParticlesView::GetOrAddParticlesView(ParticleTrail::Create(Missile(), _trail)->Owner())
            ->SetColor(ChipColors::Light(kind));
}

void MissileLook::OnLateUpdate() {
    const Vector2 way(Missile()->LocalPosition() - std::exchange(_lastPlace, Missile()->LocalPosition()));
    // A flight straight up gives 0 degrees, one to the right gives -90. A missile that stands
    // still keeps its last rotation.
    if (_pointsAhead && way != Vector2())
        Owner()->SetRotation(std::atan2(-way.x, way.y) * 180 / std::numbers::pi_v<float>);
}

void MissileLook::Collect(const Combination*) {
    if (_burst.Path().empty()) return;
    // The burst becomes a sibling of the missile, not its child, so it doesn't vanish along with
    // the missile.
    ParticlesView::Create(Missile()->Parent(), _burst)
        ->SetLocalPosition(Missile()->LocalPosition())
        ->SetColor(ChipColors::Light(_kind))
        ->FreeWhenCompleted();
}
