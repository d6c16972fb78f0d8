#pragma once

#include "gameplay/show/ChipBaseLook.h"

#include <optional>

/// Draws a hamster, and its leap to the level's goal.
class HamsterLook final : public ChipBaseLook {
    COMPONENT(HamsterLook, ChipBaseLook)
public:
    void Collect(const Combination* hit) override;

private:
    /// The point to which the hamster leaps, in world coordinates. Empty if the screen shows no goal for
    /// hamsters.
    std::optional<Vector3> GoalPlace() const;
    Promise<> Leap(Vector3 goal);
};
