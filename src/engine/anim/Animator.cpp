/*
 * Runs a state machine whose states play clips on scene objects. `Enter` is the one way into a
 * state: it finds the clip, looks up the objects and their rest positions, and shows the first
 * moment. `OnLateUpdate` then moves the time on, shows the clip, and goes to the `next` state or
 * along a fitting change. Triggers, flags and numbers are kept here and tested as soon as one is
 * set. `_clip` and `_parts` point into the data of `_animation`, so they are reset whenever it is
 * replaced.
 */
#include "engine/anim/Animator.h"

#include "engine/draw/SpriteRenderer.h"
#include "engine/time/Clock.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"

#include <algorithm>
#include <cmath>

COMPONENT_FIELDS(Animator, KEY("animation", _animation), FIELD(speed), FIELD(keepsState));

void Animator::OnCreated() {
    // A clip that was started before this call, by Play or CopyState, goes on.
    if (!_clip) SetAnimation(_animation);
}

void Animator::SetAnimation(Animation animation) {
    _animation = std::move(animation);
    _clip = nullptr;
    _state.clear();
    _parts.clear();
    // Pending triggers are dropped, but `_numbers` and `_rests` stay: flags keep their values, and
    // objects keep the rest positions known from before.
    _triggers.clear();
    // Without states, nothing plays until Play is called.
    if (!_animation || _animation->states.Empty()) return;
    Enter(_animation->start.empty() ? _animation->states.At(0).first : _animation->start);
}

const AnimationClip* Animator::ClipOf(std::string_view state) const {
    if (!_animation) return nullptr;
    const AnimationState* found = _animation->states.Find(state);
    return _animation.FindClip(found ? std::string_view(found->clip) : state);
}

bool Animator::Play(std::string_view state) {
    if (!ClipOf(state)) return false;
    Enter(state);
    return true;
}

float Animator::StateShare() const {
    // A clip without a length counts as ended at once. An ended clip may be a little short of its
    // length because of the tolerance in OnLateUpdate: 1.99999 of 2 seconds gives 0.999995, which
    // is raised to 1.
    const float share = StateLength() > 0 ? StateTime() / StateLength() : 1;
    return _over ? std::max(share, 1.f) : share;
}

void Animator::Enter(std::string_view state) {
    _clip = ClipOf(state);
    _state = std::string(state);
    _time = 0;
    _over = false;
    _parts.clear();
    if (!_clip) return;
    // Objects are looked up only here, so one that is added later is found when a state is next
    // entered. The rest position is read before Show moves the object.
    for (const auto& [path, tracks] : _clip->parts)
        if (Object* object = path.empty() ? Owner().Get() : Owner()->Find(path))
            _parts.push_back({object, &tracks, tracks.move.Empty() ? Vector2() : RestOf(path, *object)});
    Show();
}

Vector2 Animator::RestOf(const std::string& path, const Object& object) {
    if (const Vector2* known = _rests.Find(path)) return *known;
    return _rests[path] = object.HasRect() ? object.AnchoredPosition() : Vector2(object.LocalPosition());
}

void Animator::OnLateUpdate() {
    if (!_clip) return;
    const AnimationState* state = _animation->states.Find(_state);
    // Cleared first, because StateShare returns at least 1 while `_over` is set. The clip would
    // then stay over even if a negative speed ran it backwards.
    const bool wasOver = std::exchange(_over, false);
    _time += static_cast<double>(Clock::DeltaTime()) * speed * (state ? state->speed : 1);
    _over = !_clip->loop && StateShare() >= 1 - 1e-5f;
    // The end of the clip is shown once; after that, the objects are left alone.
    if (!_over || !wasOver) Show();
    if (_over && state && !state->next.empty()) Enter(state->next);
    FollowChanges();
}

void Animator::OnEnabled() {
    if (std::exchange(_startsAnew, false)) SetAnimation(_animation);
}

void Animator::OnDisabled() {
    _startsAnew = !keepsState && !Owner()->Active();
}

void Animator::CopyState(const Component& original) {
    const auto& other = static_cast<const Animator&>(original);
    if (!other._clip) return;
    // The rest positions have to be there before Enter, or RestOf would take the copied object's
    // present position, which a clip may have moved already. The time comes after Enter, which
    // sets it to 0.
    _numbers = other._numbers;
    _rests = other._rests;
    Enter(other._state);
    _time = other._time;
    _over = other._over;
}

// --- Changes of the state ---

void Animator::SetTrigger(const std::string& name) {
    _triggers.push_back(name);
    FollowChanges();
}

void Animator::SetFlag(const std::string& name, bool value) {
    // Flags and numbers share one map, so a flag and a number of the same name are one value.
    SetNumber(name, value);
}

void Animator::SetNumber(const std::string& name, int value) {
    _numbers[name] = value;
    FollowChanges();
}

bool Animator::Fits(const AnimationChange& change) const {
    // Without `from`, the state `to` is excluded, or it would be entered again and again. A change
    // that names the same state in both restarts it.
    if (change.from.empty() ? change.to == _state : change.from != _state) return false;
    if (!change.trigger.empty() && std::ranges::find(_triggers, change.trigger) == _triggers.end())
        return false;
    if (!change.flag.empty() && (_numbers.Get(change.flag) != 0) != change.is) return false;
    // A change without any condition never fits.
    if (change.number.empty()) return !change.trigger.empty() || !change.flag.empty();
    const int number = _numbers.Get(change.number);
    return (!change.equals || number == *change.equals) && (!change.above || number > *change.above) &&
           (!change.below || number < *change.below);
}

void Animator::FollowChanges() {
    if (!_animation) return;
    // Limits the loop, because the changes may form a circle. They go on in the next frame.
    for (std::size_t left = _animation->states.Count(); left-- > 0;) {
        const auto& changes = _animation->changes;
        const auto change =
            std::ranges::find_if(changes, [this](const AnimationChange& c) { return Fits(c); });
        // The first fitting change in the list wins. Its trigger is used up, even if it was set
        // several times; a trigger that fits no change yet stays pending.
        if (change == changes.end()) return;
        std::erase(_triggers, change->trigger);
        Enter(change->to);
    }
}

// --- Showing a clip on the objects ---

void Animator::Show() const {
    const float length = _clip->length;
    const float time = _clip->loop && length > 0 ? static_cast<float>(std::fmod(_time, length))
                                                 : std::min(StateTime(), length);
    for (const Part& part : _parts)
        if (part.object) Show(part, time);
}

void Animator::Show(const Part& part, float time) const {
    Object& object = *part.object;
    const BoneTracks& tracks = *part.tracks;
    if (!tracks.move.Empty()) {
        const Vector2 move = tracks.move.At(time);
        // Interface positions take the pixels as they are. In the world, a move of 50 pixels at
        // 100 pixels per unit is 0.5 units, and z is kept.
        if (object.HasRect())
            object.SetAnchoredPosition(part.rest + move);
        else
            object.SetLocalPosition({part.rest.x + move.x / _animation->pixelsPerUnit,
                                     part.rest.y + move.y / _animation->pixelsPerUnit,
                                     object.LocalPosition().z});
    }
    if (!tracks.turn.Empty()) object.SetRotation(tracks.turn.At(time));
    if (!tracks.scale.Empty()) {
        const Vector2 scale = tracks.scale.At(time);
        object.SetScale({scale.x, scale.y, object.Scale().z});
    }
    if (!tracks.alpha.Empty()) {
        const float alpha = tracks.alpha.At(time);
        if (auto* group = object.Get<CanvasGroup>())
            group->alpha = alpha;
        else if (auto* graphic = object.Get<Graphic>())
            graphic->color.a = alpha;
    }
    if (!tracks.color.Empty())
        if (auto* graphic = object.Get<Graphic>()) graphic->color = tracks.color.At(time);
    if (!tracks.picture.Empty()) {
        const std::string& path = tracks.picture.KeyAt(time);
        const Picture picture = Picture::Load(path);
        if (auto* image = object.Get<Image>()) {
            if (image->GetPicture() != picture) image->SetPicture(picture);
        } else if (auto* sprite = object.Get<SpriteRenderer>()) {
            sprite->picture = picture;
        }
    }
}
