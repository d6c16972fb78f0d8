#pragma once

#include "engine/core/Promise.h"
#include "engine/scene/Object.h"

class AbstractAnimationController;
class ParticleSystem;

/// One thing of a location that is rebuilt. Its figures loop "st_N" in state N and get there by "st_(N-1)-N";
/// its particles celebrate the arrival.
class LocationObject : public Counted {
public:
    /// Either part may be missing.
    LocationObject(int id, Object* figure, Object* particles);

    static std::string StateName(int state);
    /// From this state to the next.
    static std::string StateNameAdvance(int state);

    /// At once, without any show.
    void LoadState(int state);
    /// Resolved when the state is reached, at once when `hurry` is resolved.
    Promise<> AdvanceToState(int state, Promise<> hurry = Promise<>::Pending());
    /// Fades its figures; hidden ones are switched off.
    Promise<> HideAppear(bool visible, float seconds);
    std::vector<Vector3> ParticlePositions(int state) const;

private:
    struct Particles {
        Ref<ParticleSystem> system;
        std::vector<int> states; ///< none: any state
    };

    Promise<> SetAnimation(const std::string& animation, bool loop);
    /// Those named for the state first, then those for any.
    std::vector<ParticleSystem*> ParticlesOf(int state) const;

    std::vector<Ref<AbstractAnimationController>> _anims;
    std::vector<Particles> _particles;
};
