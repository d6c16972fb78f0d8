/*
 * Loads animations from JSON files and shares them through a cache keyed by path. Loading merges a
 * file with the animation it is based on, which is loaded the same way first, and then finishes
 * the data before sharing it as const. Handles point to the same data, so identity is enough to
 * find a path or to see which entries are unused.
 */
#include "engine/anim/Animation.h"

#include "engine/core/Log.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "engine/data/Records.h"

#include <map>

namespace {
using Loaded = std::map<std::string, Animation, std::less<>>;
Loaded& All() {
    static Loaded all;
    return all;
}
const std::string nothing;
} // namespace

Animation::Animation(AnimationData data) {
    for (const std::string& fault : data.Finish()) LogWarning("An animation made by code: " + fault);
    _data = std::make_shared<const AnimationData>(std::move(data));
}

Animation Animation::Load(std::string_view path) {
    if (path.empty()) return {};
    if (const auto known = All().find(path); known != All().end()) return known->second;
    const std::string key(path), file = Folders::Asset("anim/" + key + ".json");
    const std::optional<std::string> text = Files::TryReadText(file);
    // A missing file isn't cached, so the next call looks for it again.
    if (!text) return {};
    AnimationData data;
    std::string error;
    if (!ReadJson(*text, data, error, {.file = file, .strict = true}))
        WriteLog(LogKind::Error, "An animation can't be read: " + error, file);
    All()[key]; // an empty entry ends the recursion if a file is based on itself
    if (const Animation base = Load(data.basedOn))
        data.BaseOn(*base.Get());
    else if (!data.basedOn.empty())
        WriteLog(LogKind::Error, "It is based on \"" + data.basedOn + "\", which is missing", file);
    for (const std::string& fault : data.Finish())
        WriteLog(LogKind::Warning, "In an animation, " + fault, file);
    Animation animation;
    animation._data = std::make_shared<const AnimationData>(std::move(data));
    return All()[key] = animation;
}

void Animation::FreeUnused() {
    // A count of 1 means that only the cache still holds the data.
    std::erase_if(All(), [](const auto& entry) { return entry.second._data.use_count() <= 1; });
}

const std::string& Animation::Path() const {
    // Compares pointers, not contents.
    for (const auto& [path, animation] : All())
        if (animation == *this) return path;
    return nothing;
}
