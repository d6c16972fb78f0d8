#pragma once

#include "config/events/FieldItemData.h"
#include "engine/core/Promise.h"
#include "engine/scene/Object.h"

class FieldItemTemplate;
struct LocalTempleItem;

/// A thing that lies in the field, under the cells that cover it.
class FieldItemView final : public Component {
    COMPONENT(FieldItemView, Component)
public:
    static constexpr float CELL_SIZE = 90;

    FieldItemData Data;

    void Init(const FieldItemTemplate& kind, const LocalTempleItem& placement, int index);
    /// It rises for so long, and then flies to this place of the world.
    Promise<> Collect(float riseTime, Vector3 target);
};
