/*
 * Finds sounds by path and gives their length without decoding them. Load reads the length of a
 * fetched file from the file itself, and looks up other sounds in a catalogue that is read once
 * for each assets folder. Both ways lead to a shared entry; a clip without one is empty, with no
 * path and length 0.
 */
#include "engine/sound/AudioClip.h"

#include "engine/core/Log.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "engine/data/Json.h"

#include <vorbis/vorbisfile.h>

#include <map>

namespace {
constexpr double LongestClip = 60 * 60;

/// The length of an Ogg Vorbis file in seconds; 0 if the file can't be opened or is longer than an hour.
double LengthOf(const std::string& file) {
    OggVorbis_File ogg;
    // After a failed opening there is nothing to clear.
    if (ov_fopen(file.c_str(), &ogg) != 0) return 0;
    // -1 asks for the length of the whole file. An error comes back as a negative number, which
    // Load rejects.
    const double seconds = ov_time_total(&ogg, -1);
    ov_clear(&ogg);
    return seconds < LongestClip ? seconds : 0;
}
} // namespace

/// The sounds that assets/sound/lengths.json lists, with their lengths. tools/make_sounds.py writes that
/// file.
struct AudioClip::Catalogue {
    std::string folder;
    // `std::less<>` lets Load search with a string_view without making a string.
    std::map<std::string, std::shared_ptr<const Entry>, std::less<>> clips;

    explicit Catalogue(const std::string& assets)
        : folder(assets) {
        const std::string file = folder + "/sound/lengths.json";
        std::string error;
        const auto text = Files::TryReadText(file);
        const Json lengths = text ? Json::Parse(*text, error) : Json();
        if (!lengths.IsMap())
            LogError("No sounds: " + file + (text ? " is broken: " : " is missing") + error);
        for (const auto& [name, length] : lengths.Members()) {
            const double seconds = length.Real();
            // A name such as "click" is found as "sound/click", without the file ending. Zero or
            // negative lengths are left out.
            if (seconds > 0)
                clips["sound/" + name] = std::make_shared<Entry>(Entry{"sound/" + name, seconds});
            else
                LogError(file + ": " + name + " has no length");
        }
    }

    static const Catalogue& Present() {
        static Catalogue catalogue(Folders::Assets());
        // Rebuilt when the assets folder changes. Clips handed out before stay valid, as they
        // share their entries.
        if (catalogue.folder != Folders::Assets()) catalogue = Catalogue(Folders::Assets());
        return catalogue;
    }
};

AudioClip AudioClip::Load(std::string_view path) {
    const std::string file = Folders::Asset(std::string(path) + ".ogg");
    // The slash keeps out folders whose names merely begin the same way.
    if (file.starts_with(Folders::Fetched() + "/")) {
        const double length = LengthOf(file);
        return length > 0 ? AudioClip(std::make_shared<Entry>(Entry{std::string(path), length}))
                          : AudioClip();
    }
    const auto& clips = Catalogue::Present().clips;
    const auto found = clips.find(path);
    return found == clips.end() ? AudioClip() : AudioClip(found->second);
}

const std::string& AudioClip::Path() const {
    // Static, so that the returned reference outlives the call.
    static const std::string none;
    return _entry ? _entry->path : none;
}

double AudioClip::Length() const {
    return _entry ? _entry->length : 0;
}
