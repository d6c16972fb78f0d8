#include "gameplay/show/ParticlesView.h"

#include "engine/core/Log.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/draw/SubtreeStyle.h"
#include "engine/time/DelayedCall.h"

#include <algorithm>

COMPONENT_FIELDS(ParticlesView, FIELD(_timeToDestroy));

ParticlesView* ParticlesView::GetOrAddParticlesView(Object* object) {
    return object->GetOrAdd<ParticlesView>();
}

ParticlesView* ParticlesView::Create(Object* target, const Template& effect) {
    if (effect) return GetOrAddParticlesView(effect.Make(target));
    LogError("View not found: " + effect.Path());
    return nullptr;
}

const std::vector<ParticleSystem*>& ParticlesView::Particles() {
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
    float longest = 0;
    for (const ParticleSystem* particles : Particles()) {
        if (particles->loop) co_return co_await Free();
        longest = std::max(longest, particles->duration);
    }
    co_await DelayedCall::Wait(Particles().empty() ? 1 : longest, this);
    co_await Free();
}

Promise<> ParticlesView::Free() {
    if (std::exchange(_isDestroyed, true)) co_return;
    Pause();
    co_await DelayedCall::Wait(_timeToDestroy, this);
    Owner()->Destroy();
}
