#pragma once

#include "engine/anim/Track.h"
#include "engine/core/FieldTable.h"
#include "engine/core/OrderedMap.h"

#include <optional>
#include <string>
#include <vector>

/// A bone of a skeleton at rest: its position, rotation and scale relative to its parent bone, and perhaps a
/// picture, whose pivot lies at the bone's position. Lengths are picture pixels.
struct BoneData {
    std::string name;
    std::string in; ///< the name of the parent bone
    Vector2 at;
    float turn = 0;
    Vector2 scale{1, 1};
    Color color;
    std::string picture;
    Vector2 size; ///< 0: the picture's own size

    int parent = -1;
    RECORD(BoneData);
};

/// What a clip does with one bone of a skeleton, or with one object. For a bone, `move`, `turn` and `scale`
/// are relative to the bone at rest, and its opacity and colour also apply to its child bones.
struct BoneTracks {
    Track<Vector2> move;
    Track<float> turn;
    Track<Vector2> scale;
    Track<float> alpha;
    Track<Color> color;
    Track<std::string> picture;

    int bone = -1;
    float End() const;
    RECORD(BoneTracks);
};

struct ClipEvent {
    float at = 0;
    std::string name;
    RECORD(ClipEvent);
};

/// A named movement. Its parts are bones of a skeleton, or objects below the one with an `Animator` ("" is
/// that object itself). A clip without a length ends with its last key.
struct AnimationClip {
    std::string like; ///< another clip, from which this one takes missing data, such as parts and length
    float length = 0;
    bool loop = false;
    OrderedMap<std::string, std::string> pictures; ///< part → the picture that it has during the whole clip
    OrderedMap<std::string, BoneTracks> parts;
    std::vector<ClipEvent> events;
    RECORD(AnimationClip);
};

/// A state of an `Animator`: the clip that it plays, and the state that follows.
struct AnimationState {
    std::string clip; ///< empty: the clip with the state's name
    float speed = 1;
    std::string next; ///< the state that follows when the clip ends, if any
    RECORD(AnimationState);
};

/// A transition from one state of an `Animator` to another, and the conditions for it.
struct AnimationChange {
    std::string from; ///< empty: any state except `to`
    std::string to;
    std::string trigger;
    std::string flag;
    bool is = true;
    std::string number;
    std::optional<int> equals, above, below;
    RECORD(AnimationChange);
};

/// The data of an animation, which `Animation::Load` reads from a file under assets/anim.
struct AnimationData {
    std::string basedOn; ///< another file, from which this one takes missing data, such as clips
    float pixelsPerUnit = 100;
    std::vector<BoneData> bones;                   ///< drawn in this order
    OrderedMap<std::string, std::string> pictures; ///< bone → a picture in place of the bone's own
    OrderedMap<std::string, OrderedMap<std::string, std::string>> skins; ///< skin → bone → picture
    OrderedMap<std::string, AnimationClip> clips;
    std::string start;                              ///< the first state to play; empty: the first of `states`
    OrderedMap<std::string, AnimationState> states; ///< `Animator::Play` also takes a clip's name
    std::vector<AnimationChange> changes;

    std::vector<int> order; ///< indices of the bones, each after its parent's
    RECORD(AnimationData);

    void BaseOn(const AnimationData& base);
    /// Completes the data: finds parent bones, merges clips that are `like` others, and works out lengths.
    /// Returns messages about faults, such as unknown names.
    std::vector<std::string> Finish();
    int FindBone(std::string_view name) const;

private:
    void FindParents(std::vector<std::string>& wrong);
    void FindOrder(std::vector<std::string>& wrong);
    void FinishClip(const std::string& name, int depth, std::vector<std::string>& wrong);

    std::size_t _copied = 0; ///< how many entries clips have copied from other clips; see MostCopied
};
