#pragma once

#include "engine/core/Counted.h"
#include "engine/core/OrderedMap.h"
#include "engine/draw/Material.h"

enum class CardCollectionColor;

/// The colours in which card collections are shown, and the letters that go with them.
class CardCollectionsColorFactory : public Counted {
public:
    /// White, with a log line, for an unknown one.
    Color GetColor(CardCollectionColor collection) const;
    /// Null, with a log line, for an unknown one.
    const Material* GetTextMaterial(CardCollectionColor collection) const;

private:
    struct Look {
        Color color;
        Material text;
    };
    const Look* Find(CardCollectionColor collection) const;

    /// By the number of the colour: not collected yet, fuchsia, turquoise, brown.
    OrderedMap<int, Look> _looks{
        {0, {{164 / 255.f, 164 / 255.f, 217 / 255.f}, Material("white_grey")}},
        {1, {{0.85f, 0.25f, 0.55f}, Material("white_red")}},
        {2, {{0.2f, 0.7f, 0.7f}, Material("white_blue")}},
        {3, {{0.6f, 0.4f, 0.25f}, Material("white_brown")}},
    };
};
