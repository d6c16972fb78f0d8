#pragma once

#include "engine/core/Promise.h"
#include "engine/data/Template.h"

class ParticleSystem;
struct Color;

/// A particle effect that can destroy itself when it is over. Create a chip's effect as a child of the board,
/// because a child of the chip would be destroyed with the chip.
///
///     ParticlesView::Create(board, Template("Effects/Boom"))->SetLocalPosition(place)->FreeWhenCompleted();
class ParticlesView : public Component {
    COMPONENT(ParticlesView, Component)
public:
    static ParticlesView* GetOrAddParticlesView(Object* object);
    /// Creates the effect as a child of the target. Null if there is no such template, which is logged.
    static ParticlesView* Create(Object* target, const Template& effect);

    ParticlesView* SetLocalPosition(Vector3 position);
    ParticlesView* SetPosition(Vector3 world);
    /// Sets the drawing order of the effect's SortingGroup. Without such a group, nothing changes.
    ParticlesView* SetSortingOrder(int order);
    /// Tints all particles with this colour.
    ParticlesView* SetColor(const Color& color);

    void Pause();
    void Play();
    /// Destroys the effect when it is over. If its first particle system repeats for ever, does the same as
    /// `Free`.
    Promise<> FreeWhenCompleted();
    /// Makes no more particles, and destroys the effect after `_timeToDestroy` seconds.
    Promise<> Free();
    bool IsDestroyed() const { return _isDestroyed; }

private:
    const std::vector<ParticleSystem*>& Particles();
    void MakeRoom();

    float _timeToDestroy = 2; ///< seconds from `Free` to the end of the object
    std::vector<ParticleSystem*> _particles;
    bool _isDestroyed = false;
};
