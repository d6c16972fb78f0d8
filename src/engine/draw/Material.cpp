/*
 * Reads the named looks once, on first use, into a table that materials point into. Tints are
 * combined only when a brush is made.
 */
#include "engine/draw/Material.h"

#include "engine/core/Log.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "engine/data/Records.h"

#include <map>

RECORD_FIELDS(MaterialLook, FIELD(name), FIELD(grey), FIELD(light), FIELD(color), FIELD(top), FIELD(bottom),
              FIELD(outline), FIELD(outlineColor), FIELD(shadow), FIELD(shadowColor));

namespace {
using Looks = std::map<std::string, MaterialLook, std::less<>>;

const Looks& All() {
    static const auto& all = *[] {
        auto* looks = new Looks; // never freed, because materials keep pointers to it until the program ends
        (*looks)[""];
        // The plain look is in the map by now, so the constructors find it even if the file is
        // missing.
        const std::string file = Folders::Assets() + "/materials.json";
        const std::optional<std::string> text = Files::TryReadText(file);
        if (!text) return looks;
        std::vector<MaterialLook> list;
        std::string error;
        if (!ReadJson(*text, list, error, {.file = file, .strict = true}))
            WriteLog(LogKind::Error, "Materials can't be read: " + error, file);
        // A later entry replaces an earlier one of the same name. std::move is only a cast, so the
        // name is still intact when it serves as the key.
        for (MaterialLook& look : list) (*looks)[look.name] = std::move(look);
        return looks;
    }();
    return all;
}
} // namespace

Material::Material()
    : _look(&All().find("")->second) {}

Material::Material(std::string_view name)
    : Material() {
    if (name.empty()) return;
    const auto found = All().find(name);
    if (found != All().end())
        _look = &found->second;
    else
        LogWarning("There is no material \"" + std::string(name) + "\"");
}

bool Material::Exists(std::string_view name) {
    return All().contains(name);
}

Brush Material::ToBrush(const Color& tint) const {
    Color whole = tint * color * _look->color;
    // Runs after the tints, so they turn grey too: pure red becomes 0.3 in all three parts. Alpha
    // stays.
    if (_look->grey) whole.r = whole.g = whole.b = 0.3f * whole.r + 0.59f * whole.g + 0.11f * whole.b;
    return {
        .color = whole, .flashColor = flashColor, .flash = flash, .grey = _look->grey, .light = _look->light};
}
