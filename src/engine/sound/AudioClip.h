#pragma once

#include "engine/core/Kind.h"

#include <memory>
#include <string>
#include <string_view>

/// A handle to a sound, which was packaged with the program or downloaded. The sound's length is known before
/// it is decoded. A handle without a sound tests false.
class AudioClip {
public:
    AudioClip() = default;

    /// Finds a sound by its path, such as "sound/sfx/kx_click_1". If there is none, the clip is empty.
    static AudioClip Load(std::string_view path);

    explicit operator bool() const { return _entry != nullptr; }
    bool operator==(const AudioClip&) const = default;

    const std::string& Path() const;
    double Length() const; ///< in seconds

private:
    struct Entry {
        std::string path;
        double length = 0;
    };
    struct Catalogue;
    explicit AudioClip(std::shared_ptr<const Entry> entry)
        : _entry(std::move(entry)) {}

    std::shared_ptr<const Entry> _entry;
};

template <>
struct TextForm<AudioClip> {
    static bool Parse(AudioClip& clip, std::string_view path) {
        clip = AudioClip::Load(path);
        return clip || path.empty();
    }
    static std::string Print(const AudioClip& clip) { return clip.Path(); }
};
