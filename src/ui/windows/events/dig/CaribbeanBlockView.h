#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Promise.h"
#include "engine/data/Template.h"
#include "engine/draw/Picture.h"
#include "engine/scene/Object.h"

/// A cell of sand in the island party that the player hasn't dug up yet.
class CaribbeanBlockView final : public Component {
    COMPONENT(CaribbeanBlockView, Component)
public:
    Vector2Int Position;

    void Init(Vector2Int position, Callback<void(CaribbeanBlockView*)> onClick);
    /// Breaks the cell of sand and destroys this object. Resolved when the strike of the pickaxe has ended,
    /// or at once without a pickaxe.
    Promise<> Open(bool needPickaxe);

private:
    Object* Spawn(const Template& effect) const;

    Template _destroyParticleTemplate, _destroyAnim;
    std::vector<Picture> _looks; ///< pictures of sand, which the cells use in turn
};
