#pragma once

#include "engine/data/Template.h"

/// Particles that follow an object, but aren't part of it: those that are still in the air stay visible when
/// the object is destroyed.
class ParticleTrail : public Component {
    COMPONENT(ParticleTrail, Component)
public:
    /// Creates a trail that follows the target, and ends when the target is destroyed.
    static ParticleTrail* Create(Object* target, const Template& trail);
    void Init(Object* target);

    void Pause();
    void Play();
    /// Makes no more particles, and destroys the trail a little later, so that the last ones can fade.
    void Free();

    void OnLateUpdate() override;

private:
    Ref<Object> _target;
};
