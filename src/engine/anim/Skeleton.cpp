/*
 * Plays clips on a tree of bones and draws their pictures. Time moves on in `Advance`, but the
 * pose is worked out only when something asks for it: code that changes the time, clip, skins or
 * held positions clears `_posed`, and `Pose` then rebuilds the bones once. It starts from the rest
 * pose, adds the previous and the present clip by their shares, puts in held positions, and
 * combines each bone with its parent. Bones and tracks point into the animation's data, so
 * `SetAnimation` has to drop them.
 */
#include "engine/anim/Skeleton.h"

#include "engine/draw/DrawList.h"
#include "engine/time/Clock.h"

#include <algorithm>
#include <cmath>

COMPONENT_FIELDS(Skeleton, KEY("animation", _animation), KEY("skin", _skin), KEY("clip", _clip),
                 KEY("loop", _loop), FIELD(speed), FIELD(frozen), FIELD(mixSeconds));

void Skeleton::OnCreated() {
    if (!_skin.empty() && _skins.empty()) SetSkins({_skin});
    if (!_track.clip && !_clip.empty()) Play(std::string(_clip), _loop);
}

void Skeleton::SetAnimation(Animation animation) {
    _animation = std::move(animation);
    _track = _before = {};
    _clip.clear();
    _bones.clear();
    _posed = false;
    // The new bones know no skins yet, so they are set again. The copy is needed because SetSkins
    // assigns to `_skins`.
    if (!_skins.empty()) SetSkins(std::vector(_skins));
}

bool Skeleton::Play(std::string_view clip, bool loop) {
    const AnimationClip* found = _animation.FindClip(clip);
    if (!found) return false;
    // Advance moves only `_track`, so the previous clip stands still at the moment it had reached
    // while it fades out.
    _before = mixSeconds > 0 ? _track : Playing();
    _mixed = 0;
    _track = {found, 0, loop, false};
    _clip = clip;
    _posed = false;
    return true;
}

void Skeleton::SetTime(float seconds) {
    _track.time = std::max(seconds, 0.f);
    _posed = false;
}

void Skeleton::OnLateUpdate() {
    if (!frozen && _track.clip) Advance(static_cast<double>(Clock::DeltaTime()) * speed);
}

void Skeleton::Advance(double seconds) {
    constexpr double Tolerance = 1e-5;
    // Steps of 0 or less do nothing, so a negative speed doesn't play a clip backwards.
    if (_track.over || seconds <= 0) return;
    const AnimationClip& clip = *_track.clip;
    const double before = _track.time;
    _track.time += seconds;
    _mixed += seconds;
    _posed = false;
    const bool atEnd = !_track.loop && _track.time >= clip.length - Tolerance;
    if (atEnd) {
        // Set to the exact length before the events are raised, so that an event at the very end
        // still falls into this step.
        _track.time = clip.length;
        _track.over = true;
    }
    if (!clip.events.empty()) {
        // A listener may call SetAnimation while RaiseEvents is still going through `clip`. This
        // copy holds on to the old animation until then.
        const Animation keep = _animation;
        RaiseEvents(clip, before, _track.time);
    }
    if (_track.over) ClipEnded.Raise(); // not if a listener of ClipEvents has started another clip
}

void Skeleton::RaiseEvents(const AnimationClip& clip, double from, double to) {
    // Looks at the repetition that contains `from` and at the next one, so a step can cross the
    // end of a repeated clip. With length 2, an event at 0.5 and a step from 3.9 to 4.6, `run` is
    // 2; the event's times are 2.5 and 4.5, and the second is raised.
    const double run = clip.length > 0 ? std::floor(from / clip.length) * clip.length : 0;
    for (const double start : {run, run + clip.length})
        for (const ClipEvent& event : clip.events) {
            const double at = start + event.at;
            // `from` is excluded, because the step before included it; only the very start has no
            // such step. Once a listener has switched to another clip, the old one's remaining
            // events are dropped.
            if ((at > from || (from == 0 && at == 0)) && at <= to && _track.clip == &clip)
                ClipEvents.Raise(event.name);
        }
}

void Skeleton::CopyState(const Component& original) {
    const auto& other = static_cast<const Skeleton&>(original);
    // The tracks and bones hold pointers into the animation's data, so both Skeletons have to use
    // the same data.
    _track = other._track;
    _before = other._before;
    _mixed = other._mixed;
    _skins = other._skins;
    _bones = other._bones;
    _posed = false;
}

// --- Skins and bones ---

void Skeleton::SetSkins(const std::vector<std::string>& names) {
    _skins = names;
    if (!_animation) return;
    // Gives `_bones` its full size first. Find then returns without posing again, until `_posed`
    // is cleared below.
    Pose();
    for (Bone& bone : _bones) bone.skinPath = nullptr;
    for (const std::string& name : names)
        if (const auto* skin = _animation->skins.Find(name))
            for (const auto& [part, picture] : *skin)
                if (Bone* bone = Find(part)) bone->skinPath = &picture;
    _posed = false;
}

Skeleton::Bone* Skeleton::Find(std::string_view name) const {
    if (!_animation) return nullptr;
    const int bone = _animation->FindBone(name);
    if (bone < 0) return nullptr;
    Pose();
    return &_bones[static_cast<std::size_t>(bone)];
}

bool Skeleton::HasBone(std::string_view name) const {
    return _animation && _animation->FindBone(name) >= 0;
}

Vector2 Skeleton::BonePosition(std::string_view name) const {
    const Bone* bone = Find(name);
    return bone ? bone->at : Vector2();
}

void Skeleton::SetBonePosition(std::string_view name, Vector2 position) {
    if (Bone* bone = Find(name)) {
        bone->heldAt = position;
        bone->held = true;
        _posed = false;
    }
}

Vector2 Skeleton::BonePlace(std::string_view name) const {
    const Bone* bone = Find(name);
    return bone ? bone->place.origin : Vector2();
}

void Skeleton::SetBonePlace(std::string_view name, Vector2 place) {
    const int bone = _animation ? _animation->FindBone(name) : -1;
    if (bone < 0) return;
    Pose();
    // The place is relative to the figure, but bones are held relative to their parent. With an
    // unturned, unscaled parent at (10, 0), the place (15, 0) becomes (5, 0). The bone therefore
    // still follows its parent afterwards.
    const int parent = _animation->bones[static_cast<std::size_t>(bone)].parent;
    SetBonePosition(name, parent < 0 ? place : _bones[static_cast<std::size_t>(parent)].place.Undo(place));
}

Vector3 Skeleton::BoneWorldPosition(std::string_view name) const {
    return Owner()->ToWorld(BonePlace(name) * UnitsPerPixel());
}

void Skeleton::SetBoneVisible(std::string_view name, bool visible) {
    if (Bone* bone = Find(name)) bone->hidden = !visible;
}

// --- The pose ---

void Skeleton::Pose() const {
    if (_posed) return;
    _posed = true;
    // Callers have to make sure that there is an animation. Resizing keeps what must outlast a
    // pose: skins, loaded pictures, held positions and hidden bones.
    const AnimationData& data = *_animation.Get();
    _bones.resize(data.bones.size());
    for (std::size_t i = 0; i < _bones.size(); ++i) {
        const BoneData& rest = data.bones[i];
        Bone& bone = _bones[i];
        bone.at = rest.at;
        bone.turn = rest.turn;
        bone.scale = rest.scale;
        bone.color = rest.color;
        bone.picturePath = bone.skinPath ? bone.skinPath : &rest.picture;
    }
    // With `mixSeconds` 0.4 and 0.1 seconds played, the new clip has a share of 0.25 and the old
    // one 0.75. If there was no old clip, the new one fades in from the rest pose.
    const float share = mixSeconds > 0 ? std::min(static_cast<float>(_mixed) / mixSeconds, 1.f) : 1;
    if (share < 1) Apply(_before, 1 - share);
    Apply(_track, share);
    // Parents come first in `order`, so their place and colour are complete when a child uses
    // them.
    for (const int i : data.order) {
        Bone& bone = _bones[static_cast<std::size_t>(i)];
        if (bone.held) bone.at = bone.heldAt;
        bone.place = Affine::Place(bone.at, bone.turn, bone.scale);
        const int parent = data.bones[static_cast<std::size_t>(i)].parent;
        if (parent < 0) continue;
        const Bone& above = _bones[static_cast<std::size_t>(parent)];
        bone.place = above.place * bone.place;
        bone.color = bone.color * above.color;
    }
}

void Skeleton::Apply(const Playing& playing, float share) const {
    if (!playing.clip) return;
    const float length = playing.clip->length;
    auto time = static_cast<float>(playing.time);
    if (playing.loop && length > 0) time = static_cast<float>(std::fmod(playing.time, length));
    // Factors fade towards 1, not 0: a scale of 2 with a share of 0.25 gives 1.25.
    const auto part = [share](float from, float to) { return from + (to - from) * share; };
    for (const auto& [name, tracks] : playing.clip->parts) {
        if (tracks.bone < 0) continue;
        Bone& bone = _bones[static_cast<std::size_t>(tracks.bone)];
        if (!tracks.move.Empty()) bone.at += tracks.move.At(time) * share;
        if (!tracks.turn.Empty()) bone.turn += tracks.turn.At(time) * share;
        if (!tracks.scale.Empty()) {
            const Vector2 scale = tracks.scale.At(time);
            bone.scale = bone.scale * Vector2(part(1, scale.x), part(1, scale.y));
        }
        if (!tracks.alpha.Empty()) bone.color.a *= part(1, tracks.alpha.At(time));
        if (!tracks.color.Empty()) bone.color = bone.color * Mix({}, tracks.color.At(time), share);
        // Pictures can't be blended, so the clip with more than half of the share decides.
        if (!tracks.picture.Empty() && share > 0.5f) bone.picturePath = &tracks.picture.KeyAt(time);
    }
}

// --- Drawing ---

const SortingPlace* Skeleton::OwnPlace() const {
    return Owner()->HasRect() ? nullptr : WorldGraphic::OwnPlace();
}

float Skeleton::UnitsPerPixel() const {
    return Owner()->HasRect() || !_animation ? 1 : 1 / _animation->pixelsPerUnit;
}

const Picture& Skeleton::PictureOf(Bone& bone) {
    // Compares addresses, not text, so an unchanged picture costs no load. This works because the
    // paths stay in the animation's data, and SetAnimation clears the bones along with their old
    // addresses.
    if (bone.loadedPath != bone.picturePath) {
        bone.loadedPath = bone.picturePath;
        bone.picture = Picture::Load(*bone.picturePath);
    }
    return bone.picture;
}

Rect Skeleton::PlaceOf(const Bone& bone) const {
    // The index comes from the bone's address, so `bone` has to be an element of `_bones`. Its
    // picture must have been loaded by PictureOf. A pivot of (0.5, 0) and a size of 40 × 60 give
    // the rectangle (-20, 0, 40, 60).
    const Vector2 own = _animation->bones[static_cast<std::size_t>(&bone - _bones.data())].size;
    const Vector2 size = own == Vector2() ? bone.picture.Size() : own;
    const Vector2 pivot = bone.picture.Pivot();
    return {-pivot.x * size.x, -pivot.y * size.y, size.x, size.y};
}

Rect Skeleton::Bounds() const {
    if (!_animation) return {};
    Pose();
    Vector2 low(1e9f, 1e9f), high(-1e9f, -1e9f);
    for (Bone& bone : _bones) {
        if (!PictureOf(bone)) continue;
        const Rect rect = PlaceOf(bone);
        for (const Vector2 corner : {Vector2{rect.x, rect.y}, Vector2{rect.Right(), rect.y},
                                     Vector2{rect.x, rect.Top()}, Vector2{rect.Right(), rect.Top()}}) {
            const Vector2 at = bone.place * corner;
            low = {std::min(low.x, at.x), std::min(low.y, at.y)};
            high = {std::max(high.x, at.x), std::max(high.y, at.y)};
        }
    }
    // If no bone has a picture, the starting values are left, with `low` above `high`.
    return low.x > high.x ? Rect() : Rect{low.x, low.y, high.x - low.x, high.y - low.y};
}

void Skeleton::Draw(DrawList& list) {
    if (!_animation) return;
    Pose();
    const float unit = UnitsPerPixel();
    const Affine whole = Owner()->ToWorld() * Affine::Scale({unit, unit});
    const Brush look = material.ToBrush(color);
    // Goes through the bones in their listed order, not in `order`, so later ones cover earlier
    // ones.
    for (Bone& bone : _bones) {
        if (bone.hidden || bone.color.a <= 0 || !PictureOf(bone)) continue;
        Brush brush = look;
        brush.color = look.color * bone.color;
        list.SetPlace(whole * bone.place);
        list.Draw(bone.picture, PlaceOf(bone), brush);
    }
}
