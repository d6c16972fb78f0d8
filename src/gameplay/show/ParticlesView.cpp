/*
 * Creates, tunes, pauses and ends particle effects that consist of one or more particle systems
 * below an object. `Create` also thins out an effect when many others began at nearly the same
 * time, using a crowd count shared by all views. Both ways to end an effect lead to `Free`, which
 * stops the particles first and destroys the object after a delay.
 */
#include "gameplay/show/ParticlesView.h"

#include "engine/core/Log.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/draw/SubtreeStyle.h"
#include "engine/time/Clock.h"
#include "engine/time/DelayedCall.h"
#include "engine/time/Engine.h"

#include <algorithm>
#include <cmath>

COMPONENT_FIELDS(ParticlesView, FIELD(_timeToDestroy));

namespace {
/// When the particles that begin within one moment cover so many cells, further effects get fewer or smaller
/// particles. So a board full of explosions can still be drawn in time.
constexpr float PlentyOfCells = 80;
constexpr double MomentSeconds = 0.15;

struct Crowd {
    double since = 0;
    float cells = 0;
};
Crowd crowd;
const bool KNOWN = RegisterReset([] { crowd = {}; });

float CellsOf(const ParticleSystem& particles) {
    return static_cast<float>(particles.burst) * particles.startSize.y * particles.startSize.y;
}
} // namespace

ParticlesView* ParticlesView::GetOrAddParticlesView(Object* object) {
    return object->GetOrAdd<ParticlesView>();
}

ParticlesView* ParticlesView::Create(Object* target, const Template& effect) {
    if (!effect) {
        LogError("View not found: " + effect.Path());
        return nullptr;
    }
    ParticlesView* view = GetOrAddParticlesView(effect.Make(target));
    view->MakeRoom();
    return view;
}

void ParticlesView::MakeRoom() {
    // A moment is measured from its first effect and isn't extended by later ones. After 0.15
    // seconds the next effect starts a new count.
    if (Clock::Time() > crowd.since + MomentSeconds) crowd = {Clock::Time(), 0};
    // The share stays 1 up to 80 counted cells and then falls: with 160 cells already counted, it
    // is 0.5.
    const float share = PlentyOfCells / std::max(crowd.cells, PlentyOfCells);
    // The cells are counted before the loop below changes the bursts and sizes that `CellsOf`
    // reads.
    for (const ParticleSystem* particles : Particles()) crowd.cells += CellsOf(*particles) * share;
    if (share == 1) return;
    for (ParticleSystem* particles : Particles())
        if (particles->burst > 1)
            particles->burst =
                static_cast<int>(std::ceil(static_cast<float>(particles->burst) * share * share));
        else
            particles->startSize = particles->startSize * std::sqrt(share);
}

const std::vector<ParticleSystem*>& ParticlesView::Particles() {
    // The search includes inactive objects and runs once, unless it finds nothing. Systems added
    // later aren't noticed.
    if (_particles.empty()) _particles = Owner()->AllBelowOrInactive<ParticleSystem>();
    return _particles;
}

ParticlesView* ParticlesView::SetLocalPosition(Vector3 position) {
    Owner()->SetLocalPosition(position);
    return this;
}
ParticlesView* ParticlesView::SetPosition(Vector3 world) {
    Owner()->SetPosition(world);
    return this;
}
ParticlesView* ParticlesView::SetSortingOrder(int order) {
    if (auto* group = Get<SortingGroup>()) group->order = order;
    return this;
}
ParticlesView* ParticlesView::SetColor(const Color& color) {
    for (ParticleSystem* particles : Particles()) particles->color = color;
    return this;
}

void ParticlesView::Pause() {
    for (ParticleSystem* particles : Particles()) particles->Stop();
}
void ParticlesView::Play() {
    for (ParticleSystem* particles : Particles()) particles->Play();
}

Promise<> ParticlesView::FreeWhenCompleted() {
    if (!Particles().empty() && Particles().front()->loop) co_return co_await Free();
    float longest = 0;
    for (const ParticleSystem* particles : Particles()) longest = std::max(longest, particles->duration);
    // An effect without particle systems waits one second. The delay in `Free` comes on top: a
    // longest duration of 1.5 with the default 2 gives 3.5 seconds.
    co_await DelayedCall::Wait(Particles().empty() ? 1 : longest, this);
    co_await Free();
}

Promise<> ParticlesView::Free() {
    // Only the first call does the work. The promise of a later call completes at once, without
    // waiting for the object's end.
    if (std::exchange(_isDestroyed, true)) co_return;
    Pause();
    co_await DelayedCall::Wait(_timeToDestroy, this);
    Owner()->Destroy();
}
