#pragma once

#include "engine/core/Counted.h"
#include "engine/core/OrderedMap.h"
#include "engine/draw/Material.h"

enum class CardCollectionColor;

/// The colours of card collections, and the materials of the texts on them.
class CardCollectionsColorFactory : public Counted {
public:
    /// The `Color` of a card collection. White, with a warning in the log, if the collection's colour is
    /// unknown.
    Color GetColor(CardCollectionColor collection) const;
    /// The material of texts on a card collection. Null, with a warning in the log, if the colour is unknown.
    const Material* GetTextMaterial(CardCollectionColor collection) const;

private:
    struct Look {
        Color color;
        Material text;
    };
    const Look* Find(CardCollectionColor collection) const;

    /// The looks by the number of the `CardCollectionColor`.
    OrderedMap<int, Look> _looks{
        {0, {{164 / 255.f, 164 / 255.f, 217 / 255.f}, Material("white_grey")}},
        {1, {{0.85f, 0.25f, 0.55f}, Material("white_red")}},
        {2, {{0.2f, 0.7f, 0.7f}, Material("white_blue")}},
        {3, {{0.6f, 0.4f, 0.25f}, Material("white_brown")}},
    };
};
