#pragma once

#include "engine/data/Template.h"

/// Particles that follow an object without being part of it, so that those in the air outlive it.
class ParticleTrail : public Component {
    COMPONENT(ParticleTrail, Component)
public:
    /// A copy beside the target. It frees itself when the target is gone.
    static ParticleTrail* Create(Object* target, const Template& trail);
    void Init(Object* target);

    void Pause();
    void Play();
    /// No new particles; it ends when the last has faded.
    void Free();

    void OnLateUpdate() override;

private:
    Ref<Object> _target;
};
