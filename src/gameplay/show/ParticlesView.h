#pragma once

#include "engine/core/Promise.h"
#include "engine/data/Template.h"

class ParticleSystem;
struct Color;

/// An effect that is put somewhere on the board and clears itself away. It belongs to the board and not to
/// the chip that made it, which is usually gone before the last spark is.
///
///     ParticlesView::Create(container, "Effects/Boom")->SetLocalPosition(place)->FreeWhenCompleted();
class ParticlesView : public Component {
    COMPONENT(ParticlesView, Component)
public:
    static ParticlesView* GetOrAddParticlesView(Object* object);
    /// A copy below the target; null, with a log line, when there is no such template.
    static ParticlesView* Create(Object* target, const Template& effect);

    ParticlesView* SetLocalPosition(Vector3 position);
    ParticlesView* SetPosition(Vector3 world);
    /// The order of its sorting group; without a group, nothing changes.
    ParticlesView* SetSortingOrder(int order);
    /// Multiplies the colours of all its particles.
    ParticlesView* SetColor(const Color& color);

    void Pause();
    void Play();
    /// At its end, or now when its main system, the first, would never end. Resolved when it is gone.
    Promise<> FreeWhenCompleted();
    /// No new particles; what flies already ends by itself.
    Promise<> Free();
    bool IsDestroyed() const { return _isDestroyed; }

private:
    const std::vector<ParticleSystem*>& Particles();
    void MakeRoom();

    float _timeToDestroy = 2; ///< from Free to the end of the object
    std::vector<ParticleSystem*> _particles;
    bool _isDestroyed = false;
};
