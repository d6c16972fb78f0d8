#pragma once

#include "config/events/FieldItemData.h"
#include "engine/core/Promise.h"
#include "engine/scene/Object.h"

class FieldItemTemplate;
struct LocalTempleItem;

/// A fruit that lies in the field of the island party, under the sand.
class FieldItemView final : public Component {
    COMPONENT(FieldItemView, Component)
public:
    static constexpr float CELL_SIZE = 90;

    FieldItemData Data;

    void Init(const FieldItemTemplate& kind, const LocalTempleItem& placement, int index);
    /// Enlarges the fruit for `riseTime` seconds, and then lets it fly to `target`, in world coordinates.
    Promise<> Collect(float riseTime, Vector3 target);
};
