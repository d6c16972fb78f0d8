/*
 * Turns animation data with names and gaps into data that can be played. `BaseOn` fills gaps from
 * another animation and has to run before `Finish`, since it doesn't copy `order`. `Finish`
 * resolves parents, bone order, pictures, clips and states in this sequence, because later steps
 * use the results of earlier ones. A fault doesn't stop the work: it adds a message to `wrong`,
 * and the rest is still completed.
 */
#include "engine/anim/AnimationData.h"

#include <algorithm>

RECORD_FIELDS(BoneData, FIELD(name), FIELD(in), FIELD(at), FIELD(turn), FIELD(scale), FIELD(color),
              FIELD(picture), FIELD(size));
RECORD_FIELDS(BoneTracks, FIELD(move), FIELD(turn), FIELD(scale), FIELD(alpha), FIELD(color), FIELD(picture));
RECORD_FIELDS(ClipEvent, FIELD(at), FIELD(name));
RECORD_FIELDS(AnimationClip, FIELD(like), FIELD(length), FIELD(loop), FIELD(pictures), FIELD(parts),
              FIELD(events));
RECORD_FIELDS(AnimationState, FIELD(clip), FIELD(speed), FIELD(next));
RECORD_FIELDS(AnimationChange, FIELD(from), FIELD(to), FIELD(trigger), FIELD(flag), FIELD(is), FIELD(number),
              FIELD(equals), FIELD(above), FIELD(below));
RECORD_FIELDS(AnimationData, FIELD(basedOn), FIELD(pixelsPerUnit), FIELD(bones), FIELD(pictures),
              FIELD(skins), FIELD(clips), FIELD(start), FIELD(states), FIELD(changes));

float BoneTracks::End() const {
    return std::max({move.End(), turn.End(), scale.End(), alpha.End(), color.End(), picture.End()});
}

namespace {
/// Limits how many entries, such as keys and events, the clips of one animation copy from each other. Without
/// a limit, the copies could fill the memory.
constexpr std::size_t MostCopied = 20'000;

/// The longest length of a clip, in seconds. Without a limit, the game could wait for a clip's end for ever.
constexpr float LongestClip = 10 * 60;

// Counts 1 for the clip and 1 for each part besides the keys, so even copying an empty clip uses
// up some of MostCopied. Two parts with three keys each and one event make 1 + 1 + 2 × (1 + 3) =
// 10.
std::size_t SizeOf(const AnimationClip& clip) {
    std::size_t size = 1 + clip.pictures.Count() + clip.events.size();
    for (const auto& [part, tracks] : clip.parts)
        size += 1 + tracks.move.Keys().size() + tracks.turn.Keys().size() + tracks.scale.Keys().size() +
                tracks.alpha.Keys().size() + tracks.color.Keys().size() + tracks.picture.Keys().size();
    return size;
}

/// Adds the entries of `base` to `own`. If both have the same key, the entry of `own` stays. The result has
/// the keys of `base` first, in their order.
template <class Map>
void Overlay(Map& own, const Map& base) {
    // Base {a, b} and own {c, a} become {a, b, c}, with own's a. For `states` this order matters:
    // without a `start`, the Animator begins with the first one.
    Map all = base;
    for (auto& [key, value] : own) all[key] = std::move(value);
    own = std::move(all);
}
} // namespace

// Merges by whole entries: if both animations have a skin or clip of the same name, nothing of the
// base's one is used. `pixelsPerUnit` goes with the bones, whose lengths depend on it.
void AnimationData::BaseOn(const AnimationData& base) {
    if (bones.empty()) {
        bones = base.bones;
        pixelsPerUnit = base.pixelsPerUnit;
    }
    Overlay(pictures, base.pictures);
    Overlay(skins, base.skins);
    Overlay(clips, base.clips);
    Overlay(states, base.states);
    if (start.empty()) start = base.start;
    if (changes.empty()) changes = base.changes;
}

int AnimationData::FindBone(std::string_view name) const {
    for (std::size_t i = 0; i < bones.size(); ++i)
        if (bones[i].name == name) return static_cast<int>(i);
    return -1;
}

void AnimationData::FinishClip(const std::string& name, int depth, std::vector<std::string>& wrong) {
    AnimationClip& clip = *clips.Find(name);
    // `like` is emptied before the recursion. If clips are like each other in a circle, the second
    // visit finds nothing to copy, and the recursion ends.
    if (const std::string like = std::exchange(clip.like, ""); !like.empty()) {
        if (_copied > MostCopied) {
            wrong.push_back("too much is copied: clip \"" + name + "\" stays without \"" + like + "\"");
        } else if (clips.Has(like) && depth < 9) {
            // Finished first, so that the other clip already has what it takes from its own
            // `like`.
            FinishClip(like, depth + 1, wrong);
            const AnimationClip& other = *clips.Find(like);
            _copied += SizeOf(other);
            Overlay(clip.parts, other.parts);
            Overlay(clip.pictures, other.pictures);
            if (clip.length <= 0) clip.length = other.length;
            if (clip.events.empty()) clip.events = other.events;
            clip.loop |= other.loop;
        } else {
            wrong.push_back("clip \"" + name + "\" is like no clip \"" + like + "\"");
        }
    }
    // A fixed picture becomes a track with one key at 0. It replaces the part's own picture track,
    // and adds the part if the clip lacks it.
    for (const auto& [part, picture] : clip.pictures)
        clip.parts[part].picture = Track<std::string>({{0, picture}});
    float end = 0;
    for (auto& [part, tracks] : clip.parts) {
        tracks.bone = FindBone(part);
        // Without bones, the parts are paths of objects for an Animator, so -1 is normal.
        if (tracks.bone < 0 && !bones.empty())
            wrong.push_back("clip \"" + name + "\" moves no part \"" + part + "\"");
        end = std::max(end, tracks.End());
    }
    if (clip.length <= 0) clip.length = end;
    if (clip.length > LongestClip) {
        wrong.push_back("clip \"" + name + "\" would never end");
        clip.length = 0;
    }
    // Skeleton::RaiseEvents relies on this order. Events at the same time stay as they were
    // listed.
    std::ranges::stable_sort(clip.events, [](const ClipEvent& a, const ClipEvent& b) { return a.at < b.at; });
}

void AnimationData::FindParents(std::vector<std::string>& wrong) {
    for (BoneData& bone : bones) {
        bone.parent = bone.in.empty() ? -1 : FindBone(bone.in);
        if (!bone.in.empty() && bone.parent < 0)
            wrong.push_back("part \"" + bone.name + "\" is in no part \"" + bone.in + "\"");
    }
}

/// Fills `order`, in which each bone comes after its parent. Bones whose parents form a circle lose their
/// parents, and so do all bones below them.
void AnimationData::FindOrder(std::vector<std::string>& wrong) {
    std::vector<char> placed(bones.size());
    order.clear();
    // Each pass places the bones whose parent is already placed. If a hand is listed before its
    // arm, the first pass places the arm and the second the hand. `bones` keeps its own order,
    // which is the drawing order.
    for (bool more = true; order.size() < bones.size();) {
        // The last pass placed nothing, so what remains is circles and the bones below them.
        // Without parents, the next pass places them, and the loop ends.
        if (!more)
            for (std::size_t i = 0; i < bones.size(); ++i)
                if (!placed[i]) {
                    wrong.push_back("part \"" + bones[i].name + "\" is in itself");
                    bones[i].parent = -1;
                }
        more = false;
        for (std::size_t i = 0; i < bones.size(); ++i) {
            if (placed[i] || (bones[i].parent >= 0 && !placed[static_cast<std::size_t>(bones[i].parent)]))
                continue;
            placed[i] = more = true;
            order.push_back(static_cast<int>(i));
        }
    }
}

std::vector<std::string> AnimationData::Finish() {
    std::vector<std::string> wrong;
    FindParents(wrong);
    FindOrder(wrong);
    for (const auto& [name, picture] : pictures) {
        if (const int bone = FindBone(name); bone >= 0)
            bones[static_cast<std::size_t>(bone)].picture = picture;
        else
            wrong.push_back("there is no part \"" + name + "\" for a picture");
    }
    for (const auto& [name, clip] : clips) FinishClip(name, 0, wrong);
    for (auto& [name, state] : states) {
        if (state.clip.empty()) state.clip = name;
        if (!clips.Has(state.clip))
            wrong.push_back("state \"" + name + "\" plays no clip \"" + state.clip + "\"");
        if (!state.next.empty() && !states.Has(state.next))
            wrong.push_back("state \"" + name + "\" leads nowhere");
    }
    for (const AnimationChange& change : changes)
        if (!states.Has(change.to) || (!change.from.empty() && !states.Has(change.from)))
            wrong.push_back("a change from \"" + change.from + "\" to \"" + change.to + "\" names no state");
    return wrong;
}
