/*
 * Looks up the style of a card collection by the number of its colour. Both getters go through
 * `Find`, which warns and gives null for an unknown number such as 4, and each turns that null
 * into its own fallback.
 */
#include "core/CardCollectionsColorFactory.h"

#include "engine/core/Log.h"

const CardCollectionsColorFactory::Look*
CardCollectionsColorFactory::Find(CardCollectionColor collection) const {
    const Look* look = _looks.Find(static_cast<int>(collection));
    if (!look)
        LogWarning("There is no colour " + std::to_string(static_cast<int>(collection)) +
                   " for a card collection");
    return look;
}

Color CardCollectionsColorFactory::GetColor(CardCollectionColor collection) const {
    const Look* look = Find(collection);
    return look ? look->color : Color();
}

const Material* CardCollectionsColorFactory::GetTextMaterial(CardCollectionColor collection) const {
    const Look* look = Find(collection);
    // Points into `_looks`, so the material lives no longer than this factory. Callers mustn't
    // delete it.
    return look ? &look->text : nullptr;
}
