/*
 * Drives the figures and particles of one object through its numbered states. The constructor
 * collects them; LoadState jumps to a state, while AdvanceToState plays the transition, then the
 * particles, then the repeating animation of the new state. Both rely on the animation names built
 * by StateName and StateNameAdvance, which the skeletons must contain. Particles are matched to
 * states by the numbers in their own names.
 */
#include "ui/hud/location/LocationObject.h"

#include "core/Util.h"
#include "engine/anim/Skeleton.h"
#include "engine/core/Log.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/time/Tween.h"
#include "foundation/SkeletalAnimationController.h"

#include <sstream>

namespace {
/// Reads the numbers after "_ps" in the name of particles. "glow_ps_2_3" plays when the object reaches state
/// 2 or 3.
std::vector<int> StatesInName(const std::string& name) {
    std::vector<int> states;
    const std::size_t mark = name.find("_ps");
    if (mark == name.npos) return states;
    // Skips the three characters of "_ps". "glow_ps_2_3" leaves "_2_3", which splits into an empty
    // part, "2" and "3"; the empty part adds no state.
    std::istringstream parts(name.substr(mark + 3));
    std::int64_t state = 0;
    for (std::string part; std::getline(parts, part, '_');)
        if (ParseInteger(part, state)) states.push_back(static_cast<int>(state));
    return states;
}
} // namespace

LocationObject::LocationObject(int id, Object* figure, Object* particles) {
    if (figure)
        for (Skeleton* skeleton : figure->AllBelowOrInactive<Skeleton>())
            _anims.push_back(skeleton->Owner()->GetOrAdd<SkeletonAnimationController>());
    if (!particles) return;

    // The particle systems become siblings, so that each can be active without the one that contained it.
    Object* holder = Object::New("particles_" + std::to_string(id), particles->Parent());
    for (ParticleSystem* system : particles->AllBelowOrInactive<ParticleSystem>()) {
        _particles.push_back({system, StatesInName(system->Owner()->Name())});
        system->Owner()->MoveTo(holder);
    }
}

std::string LocationObject::StateName(int state) {
    return "st_" + std::to_string(state);
}

std::string LocationObject::StateNameAdvance(int state) {
    // State 2 gives "st_2-3".
    return StateName(state) + "-" + std::to_string(state + 1);
}

void LocationObject::LoadState(int state) {
    SetAnimation(StateName(state), true);
    for (const Particles& particles : _particles) particles.system->Owner()->SetActive(false);
}

Promise<> LocationObject::AdvanceToState(int state, Promise<> hurry) {
    // For state 3 this plays "st_2-3". Whichever ends first, the animation or `hurry`, the code
    // goes on: particles burst in both cases, and the loop of "st_3" replaces whatever is still
    // playing.
    co_await Race({SetAnimation(StateNameAdvance(state - 1), false), hurry});
    for (ParticleSystem* system : ParticlesOf(state)) {
        // LoadState leaves the particle systems inactive, so they are activated before they play.
        // Clear removes what remains of an earlier burst.
        system->Owner()->SetActive(true);
        system->Clear();
        system->Play();
    }
    SetAnimation(StateName(state), true);
}

Promise<> LocationObject::SetAnimation(const std::string& animation, bool loop) {
    std::vector<Promise<>> plays;
    for (const auto& anim : _anims) {
        if (!anim->HasAnimation(animation))
            LogWarning(anim->Owner()->Name() + " has no \"" + animation + "\" animation");
        plays.push_back(anim->Play(animation, loop));
    }
    return All(plays);
}

Promise<> LocationObject::HideAppear(bool visible, float seconds) {
    std::vector<Promise<>> fades;
    for (const auto& anim : _anims) {
        // Stops an earlier fade first. Otherwise a fade-out still running could deactivate a
        // figure that is meant to appear.
        Tween::KillAll(anim.Get());
        // A figure has to be active before it fades in, or the fade would not be seen. When
        // hiding, `settle` deactivates it only after the fade.
        if (visible) anim->Owner()->SetActive(true);
        const auto settle = [anim, visible] { anim->Owner()->SetActive(visible); };
        fades.push_back(anim->AlphaTween(visible ? 1 : 0, seconds).OnComplete(anim, settle).Ending());
    }
    return AllSettled(fades);
}

std::vector<ParticleSystem*> LocationObject::ParticlesOf(int state) const {
    std::vector<ParticleSystem*> found;
    // Two passes give the order. With systems for {2, 3} and {}, state 3 returns both and state 1
    // only the second. Destroyed systems are skipped.
    for (const auto& [system, states] : _particles)
        if (system && Util::Has(states, state)) found.push_back(system);
    for (const auto& [system, states] : _particles)
        if (system && states.empty()) found.push_back(system);
    return found;
}

std::vector<Vector3> LocationObject::ParticlePositions(int state) const {
    std::vector<Vector3> positions;
    for (const ParticleSystem* system : ParticlesOf(state)) positions.push_back(system->Owner()->Position());
    return positions;
}
