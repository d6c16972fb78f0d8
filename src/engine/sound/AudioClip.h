#pragma once

#include "engine/core/Kind.h"

#include <memory>
#include <string>
#include <string_view>

/// A sound, packaged or fetched. It knows how long it is without being decoded, because rules are timed by
/// that, with or without a sound device. Copying it is cheap; one that was not found tests false.
class AudioClip {
public:
    AudioClip() = default;

    /// Such as "sound/sfx/kx_click_1". Missing gives nothing, silently.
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
