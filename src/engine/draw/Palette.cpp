#include "engine/core/Color.h"
#include "engine/core/Log.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "engine/data/Records.h"

namespace {
/// Content names colours as the artist does, in assets/img/palette.json.
bool FindInPalette(std::string_view name, Color& color) {
    static const auto palette = [] {
        OrderedMap<std::string, Color> colors;
        const std::string file = Folders::Assets() + "/img/palette.json";
        std::string error;
        const std::optional<std::string> text = Files::TryReadText(file);
        if (text && !ReadJson(*text, colors, error, {.file = file}))
            WriteLog(LogKind::Error, "The palette can't be read: " + error, file);
        return colors;
    }();
    const Color* found = palette.Find(std::string(name));
    if (found) color = *found;
    return found;
}

const bool known = (Color::findName = &FindInPalette);
} // namespace
