#include "engine/core/Color.h"
#include "engine/core/Log.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "engine/data/Records.h"

#include <map>

namespace {
/// Looks up a colour's name, such as "cream", in assets/img/palette.json. False if the palette lacks it.
bool FindInPalette(std::string_view name, Color& color) {
    // A std::map, because several threads look up colours at the same time, and OrderedMap isn't safe for
    // that.
    static const std::map<std::string, Color, std::less<>> palette = [] {
        OrderedMap<std::string, Color> colors;
        const std::string file = Folders::Assets() + "/img/palette.json";
        std::string error;
        const std::optional<std::string> text = Files::TryReadText(file);
        if (text && !ReadJson(*text, colors, error, {.file = file}))
            WriteLog(LogKind::Error, "The palette can't be read: " + error, file);
        return std::map<std::string, Color, std::less<>>(colors.begin(), colors.end());
    }();
    const auto found = palette.find(name);
    if (found == palette.end()) return false;
    color = found->second;
    return true;
}

const bool KNOWN = (Color::findName = &FindInPalette);
} // namespace
