#pragma once

#include "engine/anim/AnimationData.h"

#include <memory>

/// A shared handle to an animation: bones with their pictures, clips, and states. Copying the handle is
/// cheap. An empty handle tests false.
class Animation {
public:
    Animation() = default;
    explicit Animation(AnimationData data);

    /// Loads assets/anim/PATH.json, and caches it. Empty if there is no such file. If the file is broken,
    /// logs an error and uses everything up to the fault.
    static Animation Load(std::string_view path);
    static void FreeUnused();

    explicit operator bool() const { return _data != nullptr; }
    const AnimationData* operator->() const { return _data.get(); }
    const AnimationData* Get() const { return _data.get(); }
    const AnimationClip* FindClip(std::string_view name) const {
        return _data ? _data->clips.Find(name) : nullptr;
    }
    /// The path from which the animation was loaded; "" if it was made by code.
    const std::string& Path() const;
    bool operator==(const Animation&) const = default;

private:
    std::shared_ptr<const AnimationData> _data;
};

template <>
struct TextForm<Animation> {
    static bool Parse(Animation& animation, std::string_view path) {
        animation = Animation::Load(path);
        return animation || path.empty();
    }
    static std::string Print(const Animation& animation) { return animation.Path(); }
};
