#pragma once

#include "gameplay/show/ChipFigure.h"

#include <optional>

/// When it is caught the hamster leaps to its goal itself, and is counted as it lands.
class HamsterLook final : public ChipFigure {
    COMPONENT(HamsterLook, ChipFigure)
public:
    void Collect(const Combination* hit) override;

private:
    /// In the world: the goal over the board, or its plate on the table cloth.
    std::optional<Vector3> GoalPlace() const;
    Promise<> Leap(Vector3 goal);
};
