#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Promise.h"
#include "engine/data/Template.h"
#include "engine/draw/Picture.h"
#include "engine/scene/Object.h"

/// One cell of sand that is still whole.
class CaribbeanBlockView final : public Component {
    COMPONENT(CaribbeanBlockView, Component)
public:
    Vector2Int Position;

    void Init(Vector2Int position, Callback<void(CaribbeanBlockView*)> onClick);
    /// It breaks and is gone. Resolved when the pickaxe has struck, or at once without one.
    Promise<> Open(bool needPickaxe);

private:
    Object* Spawn(const Template& effect) const;

    Template _destroyParticleTemplate, _destroyAnim;
    std::vector<Picture> _looks; ///< so that no two neighbours are alike
};
