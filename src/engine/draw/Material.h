#pragma once

#include "engine/core/Color.h"
#include "engine/core/FieldTable.h"
#include "engine/core/Geometry.h"
#include "engine/draw/Brush.h"

#include <string>
#include <string_view>

/// A named style of pictures and letters from assets/materials.json, such as the greyscale of a disabled
/// button or the outlined letters of a title. `outline` and `shadow` are shares of the letters' size.
struct MaterialLook {
    std::string name;
    bool grey = false;
    bool light = false; ///< additive blending, for glows
    Color color;        ///< tint for pictures and letters
    Color top;          ///< colour at the upper edge of a capital letter
    Color bottom;       ///< colour of letters at the base line
    float outline = 0;
    Color outlineColor{0, 0, 0};
    Vector2 shadow; ///< offset of the shadow from the letters
    Color shadowColor{0, 0, 0, 0};

    RECORD(MaterialLook);
};

/// The style of one graphic: a MaterialLook, which all materials of the same name share, and a tint and a
/// flash of its own.
class Material {
public:
    Material();
    /// Finds the look of this name. An unknown name gives the plain look, and a warning in the log.
    explicit Material(std::string_view name);
    static bool Exists(std::string_view name);

    const std::string& Name() const { return _look->name; }
    const MaterialLook& Look() const { return *_look; }

    Color color;      ///< this graphic's own tint, multiplied with MaterialLook::color
    Color flashColor; ///< colour of the flash
    float flash = 0;  ///< strength of the flash, from 0 to 1
    Brush ToBrush(const Color& tint) const;

    bool operator==(const Material&) const = default;

private:
    const MaterialLook* _look;
};

template <>
struct TextForm<Material> {
    static bool Parse(Material& material, std::string_view name) {
        material = Material(name);
        return name.empty() || Material::Exists(name);
    }
    static std::string Print(const Material& material) { return material.Name(); }
};
