/*
 * Lets a particle object follow another object as its sibling, by copying the local position in
 * the late update. When the target is destroyed, the trail frees itself through its
 * `ParticlesView`.
 */
#include "gameplay/show/ParticleTrail.h"

#include "gameplay/show/ParticlesView.h"

COMPONENT_FIELDS(ParticleTrail);

ParticleTrail* ParticleTrail::Create(Object* target, const Template& trail) {
    auto* made = trail.Make(target->Parent())->GetOrAdd<ParticleTrail>();
    made->Init(target);
    return made;
}

void ParticleTrail::Init(Object* target) {
    _target = target;
    // Local positions can be copied unchanged only while both objects have the same parent.
    Owner()->SetParent(target->Parent());
    Owner()->SetLocalPosition(target->LocalPosition());
    target->Destroyed().Add(this, &ParticleTrail::Free);
}

void ParticleTrail::OnLateUpdate() {
    if (_target) Owner()->SetLocalPosition(_target->LocalPosition());
}

void ParticleTrail::Pause() {
    ParticlesView::GetOrAddParticlesView(Owner())->Pause();
}
void ParticleTrail::Play() {
    ParticlesView::GetOrAddParticlesView(Owner())->Play();
}
void ParticleTrail::Free() {
    ParticlesView::GetOrAddParticlesView(Owner())->Free();
}
