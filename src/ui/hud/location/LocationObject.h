#pragma once

#include "engine/core/Promise.h"
#include "engine/scene/Object.h"

class AbstractAnimationController;
class ParticleSystem;

/// An object of a location, which the player rebuilds from state to state. Its figures repeat the animation
/// "st_N" in state N, and reach that state with "st_(N-1)-N". Its particles play when a state is reached.
class LocationObject : public Counted {
public:
    /// Figure and particles may each be null.
    LocationObject(int id, Object* figure, Object* particles);

    static std::string StateName(int state);
    /// Name of the animation that leads from this state to the next.
    static std::string StateNameAdvance(int state);

    /// Shows the object in this state at once, without an upgrade animation or particles.
    void LoadState(int state);
    /// Plays the upgrade to this state, and resolves at its end. When `hurry` resolves, the rest of the
    /// animation is skipped.
    Promise<> AdvanceToState(int state, Promise<> hurry = Promise<>::Pending());
    /// Fades the object's figures in or out. Figures that have faded out become inactive.
    Promise<> HideAppear(bool visible, float seconds);
    std::vector<Vector3> ParticlePositions(int state) const;

private:
    struct Particles {
        Ref<ParticleSystem> system;
        std::vector<int> states; ///< the states in which these particles play; empty for all states
    };

    Promise<> SetAnimation(const std::string& animation, bool loop);
    /// The particles that play when this state is reached: first those with the state in their name, then
    /// those for all states.
    std::vector<ParticleSystem*> ParticlesOf(int state) const;

    std::vector<Ref<AbstractAnimationController>> _anims;
    std::vector<Particles> _particles;
};
