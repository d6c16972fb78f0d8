/*
 * Answers questions about chip kinds from the table in `ChipKind`. The two lists are filtered from
 * it once at start-up and keep its order, by number.
 */
#include "core/ChipTypeUtils.h"

#include "core/ChipKinds.h"

#include <vector>

namespace {
std::vector<ChipType> KindsThat(bool (*fit)(const ChipKind&)) {
    std::vector<ChipType> kinds;
    for (const ChipKind& kind : ChipKind::All())
        if (fit(kind)) kinds.push_back(kind.type);
    return kinds;
}

const auto movable = KindsThat([](const ChipKind& kind) { return kind.supply == ChipKind::Supply::Movable; });
const auto goals = KindsThat([](const ChipKind& kind) { return kind.IsGoal(); });
} // namespace

// The spans only view the vectors above, which must therefore be defined first and stay unchanged.
// Static initialisers in other source files may run before these and mustn't use the lists.
const std::span<const ChipType> ChipTypeUtils::ChipMovableType = movable;
const std::span<const ChipType> ChipTypeUtils::ChipGoalType = goals;

bool ChipTypeUtils::CanLieIn(ChipType chip, ChipLayer layer) {
    return ChipKind::Of(chip).CanLieIn(layer);
}

bool ChipTypeUtils::CanComeIn(ChipType chip) {
    return ChipKind::Of(chip).supply != ChipKind::Supply::Placed;
}
