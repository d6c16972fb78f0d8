#pragma once

#include "engine/anim/Animation.h"
#include "engine/scene/Component.h"

/// Plays the clips of an animation on scene objects: on its own object ("" in a clip) and on objects below
/// that, by path. Each state plays one clip. Triggers, flags and numbers lead from one state to another, as
/// the animation's `changes` say.
///
/// A clip's `move` is added to the position that the object had when the Animator first moved it. Rotation,
/// scale, opacity and colour are set to the clip's values. A clip that has ended no longer changes the
/// objects, so other code can.
class Animator final : public Component {
    COMPONENT(Animator, Component)

public:
    float speed = 1;
    /// True if the Animator goes on in the same state when its object is activated again. If false, it starts
    /// anew.
    bool keepsState = false;

    const Animation& GetAnimation() const { return _animation; }
    void SetAnimation(Animation animation);

    bool HasStates() const { return _animation && !_animation->clips.Empty(); }
    /// Starts the state of this name, or else the clip of this name, and shows it at once. Returns false and
    /// changes nothing if there is no clip to play.
    bool Play(std::string_view state);
    const std::string& StateName() const { return _state; }
    float StateLength() const { return _clip ? _clip->length : 0; }
    /// Seconds that the present state has played, multiplied by the speeds of the Animator and of the state.
    /// They go on growing after the clip's end.
    float StateTime() const { return static_cast<float>(_time); }
    /// `StateTime` as a share of the present clip's length; at least 1 once the clip has ended.
    float StateShare() const;

    /// Sets what the animation's `changes` depend on. If that leads to another state, it begins at once.
    void SetTrigger(const std::string& name);
    void SetFlag(const std::string& name, bool value);
    void SetNumber(const std::string& name, int value);

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnLateUpdate() override;
    void CopyState(const Component& original) override;

private:
    /// An object that the present clip changes.
    struct Part {
        Ref<Object> object;
        const BoneTracks* tracks;
        Vector2 rest;
    };

    const AnimationClip* ClipOf(std::string_view state) const;
    void Enter(std::string_view state);
    void FollowChanges();
    bool Fits(const AnimationChange& change) const;
    Vector2 RestOf(const std::string& path, const Object& object);
    void Show() const;
    void Show(const Part& part, float time) const;

    Animation _animation;
    std::string _state;
    const AnimationClip* _clip = nullptr;
    double _time = 0;
    bool _over = false;
    bool _startsAnew = false;
    std::vector<Part> _parts;
    /// Path → the object's position before the Animator first moved it.
    OrderedMap<std::string, Vector2> _rests;
    std::vector<std::string> _triggers;
    OrderedMap<std::string, int> _numbers; ///< values of numbers, and of flags as 0 or 1
};
