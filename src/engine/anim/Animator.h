#pragma once

#include "engine/anim/Animation.h"
#include "engine/scene/Component.h"

/// Plays clips on scene objects: on its own one ("" in a clip) and on those below it, by name or path. Its
/// clips are states; triggers, flags and numbers lead from one to another as the animation's changes say.
///
/// A clip's `move` is counted from where the object was when the Animator first touched it; turn, scale,
/// opacity and colour are taken as they stand. After the end of a one-time clip the objects belong to the
/// code again.
class Animator final : public Component {
    COMPONENT(Animator, Component)

public:
    float speed = 1;
    /// Goes on where it was when its object is switched on again; else it starts anew.
    bool keepsState = false;

    const Animation& GetAnimation() const { return _animation; }
    void SetAnimation(Animation animation);

    bool HasStates() const { return _animation && !_animation->clips.Empty(); }
    /// From its start, at once. An unknown state changes nothing.
    bool Play(std::string_view state);
    const std::string& StateName() const { return _state; }
    float StateLength() const { return _clip ? _clip->length : 0; }
    /// Seconds in the present state.
    float StateTime() const { return static_cast<float>(_time); }
    /// How much of it was played: 1 at its end, and growing on through repeats.
    float StateShare() const;

    /// These show at once.
    void SetTrigger(const std::string& name);
    void SetFlag(const std::string& name, bool value);
    void SetNumber(const std::string& name, int value);

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnLateUpdate() override;
    void CopyState(const Component& original) override;

private:
    /// An object that the present clip moves.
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
    OrderedMap<std::string, Vector2> _rests; ///< where objects were at first, by path
    std::vector<std::string> _triggers;
    OrderedMap<std::string, int> _numbers; ///< flags too
};
