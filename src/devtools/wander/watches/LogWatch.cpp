#include "devtools/wander/watches/LogWatch.h"

#include "core/GameLocalization.h"
#include "foundation/Format.h"

namespace {
/// Folders of the source code whose warnings are always faults, such as a missing template or a missing state
/// of an animation.
constexpr const char* PlacesOfContent[] = {"src/engine/", "src/foundation/", "src/gameplay/show/",
                                           "src/ui/framework/"};
/// Pictures that may be missing, because the game then uses another one.
constexpr const char* OptionalPictures[] = {"hud/icons/", "emblems/emblem_0"};
/// Errors that are faults even after a simulated mishap.
constexpr const char* NeverExcused[] = {"Unknown action", "number was expected",
                                        "true or false was expected"};

bool HasAny(const std::string& text, std::span<const char* const> parts) {
    return std::ranges::any_of(parts, [&](const char* part) { return text.find(part) != text.npos; });
}
} // namespace

LogWatch::LogWatch(Walk& walk)
    : Watch(walk) {
    LogLines().Add(this, [this](const LogLine& line) {
        if (IsFault(line)) _walk.Fail(Format("The log says: {} [{}]", line.text, line.place));
    });
    GameLocalization::KeyMissed.Add(
        this, [this](std::string_view key) { _walk.Fail(Format("There is no text for {}", key)); });
}

bool LogWatch::IsFault(const LogLine& line) const {
    switch (line.kind) {
    case LogKind::Message:
        return line.text.starts_with("There is no picture") && !HasAny(line.text, OptionalPictures);
    case LogKind::Warning:
        return HasAny(line.place, PlacesOfContent);
    case LogKind::Error:
        return !_walk.IsExcused(line.text) || HasAny(line.text, NeverExcused);
    default:
        return true;
    }
}
