#pragma once

#include "engine/core/Color.h"
#include "engine/core/FieldTable.h"
#include "engine/core/Geometry.h"
#include "engine/draw/Brush.h"

#include <string>
#include <string_view>

/// A named look of pictures and letters, from assets/materials.json. There are few: what can't be used, and
/// the letters of titles and buttons. Sizes are shares of the letters' size.
struct MaterialLook {
    std::string name;
    bool grey = false;
    bool light = false; ///< adds light in place of covering
    Color color;        ///< multiplies picture and letters alike
    Color top;          ///< the letters' own colour, from their upper
    Color bottom;       ///< to their lower edge
    float outline = 0;
    Color outlineColor{0, 0, 0};
    Vector2 shadow; ///< where the shadow falls
    Color shadowColor{0, 0, 0, 0};

    RECORD(MaterialLook);
};

/// What a graphic is drawn with: a look, which all materials of its name share, and values of its own. A copy
/// has its own values, so a flash of one picture touches no other.
class Material {
public:
    Material();
    /// An unknown name gives the plain look, with a log line.
    explicit Material(std::string_view name);
    static bool Exists(std::string_view name);

    const std::string& Name() const { return _look->name; }
    const MaterialLook& Look() const { return *_look; }

    Color color;      ///< multiplies once more; can be faded
    Color flashColor; ///< white unless set
    float flash = 0;  ///< 0 to 1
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
