#pragma once

#include "engine/anim/Track.h"
#include "engine/core/FieldTable.h"
#include "engine/core/OrderedMap.h"

#include <optional>
#include <string>
#include <vector>

/// A part of a figure at rest: where it sits on the part it belongs to, and perhaps a picture, drawn around
/// its pivot. Lengths are picture pixels.
struct BoneData {
    std::string name;
    std::string in; ///< the part it moves with
    Vector2 at;
    float turn = 0;
    Vector2 scale{1, 1};
    Color color;
    std::string picture;
    Vector2 size; ///< 0: the picture's own

    int parent = -1;
    RECORD(BoneData);
};

/// What one part does during a clip. For the parts of a figure everything is counted from how it rests;
/// opacity and colour go over to the parts that belong to it.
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

/// A named movement. Its length is a rule of the game, also where nothing is drawn; a clip without one is as
/// long as its keys. The parts are bones of a figure, or objects below the one with an Animator ("" is that
/// object itself).
struct AnimationClip {
    std::string like; ///< another clip, whose content holds where this one says nothing
    float length = 0;
    bool loop = false;
    OrderedMap<std::string, std::string> pictures; ///< part → its picture all the time
    OrderedMap<std::string, BoneTracks> parts;
    std::vector<ClipEvent> events;
    RECORD(AnimationClip);
};

/// For an Animator: a clip and what follows it.
struct AnimationState {
    std::string clip; ///< the state's own name when empty
    float speed = 1;
    std::string next; ///< after its end; without one it stays, or repeats if its clip does
    RECORD(AnimationState);
};

/// A way from one state to another, taken when all that it names is so.
struct AnimationChange {
    std::string from; ///< empty: any other state
    std::string to;
    std::string trigger;
    std::string flag;
    bool is = true;
    std::string number;
    std::optional<int> equals, above, below;
    RECORD(AnimationChange);
};

/// The content of one file under assets/anim.
struct AnimationData {
    std::string basedOn; ///< another file, whose content holds where this one says nothing
    float pixelsPerUnit = 100;
    std::vector<BoneData> bones;                                         ///< drawn in this order
    OrderedMap<std::string, std::string> pictures;                       ///< bone → another picture
    OrderedMap<std::string, OrderedMap<std::string, std::string>> skins; ///< name → bone → picture
    OrderedMap<std::string, AnimationClip> clips;
    std::string start;                              ///< the first state; without one the first of them
    OrderedMap<std::string, AnimationState> states; ///< without any, each clip is one
    std::vector<AnimationChange> changes;

    std::vector<int> order; ///< bones with each after the one it belongs to
    RECORD(AnimationData);

    void BaseOn(const AnimationData& base);
    /// Works out what is not written; gives a line for each name that leads nowhere.
    std::vector<std::string> Finish();
    int FindBone(std::string_view name) const;

private:
    void FindParents(std::vector<std::string>& wrong);
    void FindOrder(std::vector<std::string>& wrong);
    void FinishClip(const std::string& name, int depth, std::vector<std::string>& wrong);

    std::size_t _copied = 0; ///< from one clip to another
};
