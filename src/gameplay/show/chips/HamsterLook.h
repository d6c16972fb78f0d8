#pragma once

#include "gameplay/show/ChipBaseLook.h"

#include <optional>

/// Draws a hamster. When the hamster is collected, it leaps to the level's goal.
class HamsterLook final : public ChipBaseLook {
    COMPONENT(HamsterLook, ChipBaseLook)
public:
    void Collect(const Combination* hit) override;

private:
    /// Where the hamster leaps, in world coordinates. Empty if no goal asks for hamsters.
    std::optional<Vector3> GoalPlace() const;
    Promise<> Leap(Vector3 goal);
};
