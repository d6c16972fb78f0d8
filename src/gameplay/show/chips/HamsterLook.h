#pragma once

#include "gameplay/show/ChipBaseLook.h"

#include <optional>

/// Draws a hamster. When it is collected, it leaps to the level's goal itself, while other chips send an icon
/// there.
class HamsterLook final : public ChipBaseLook {
    COMPONENT(HamsterLook, ChipBaseLook)
public:
    void Collect(const Combination* hit) override;

private:
    /// Where the hamster leaps, in world coordinates: to the goals above the board, or to a plate on the
    /// section's table cloth. Empty if no goal asks for hamsters.
    std::optional<Vector3> GoalPlace() const;
    Promise<> Leap(Vector3 goal);
};
