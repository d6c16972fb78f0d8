#pragma once

#include "engine/core/Geometry.h"

#include <vector>

/// The shape and the position of an object that is buried in a field of the island party. Cells are counted
/// from the lower left corner.
class FieldItemData {
public:
    Vector2Int Size{1, 1};
    std::vector<Vector2Int> CellsMatrix; ///< the cells that the object covers within its `Size`
    Vector2Int Position;
    int ItemIndex = 0;

    Vector2Int MaxPosition() const { return Position + Size - Vector2Int{1, 1}; }
    std::vector<Vector2Int> GetPositionsInField() const;

    /// By how many quarter turns the object is turned clockwise.
    int Rotation() const { return _rotation; }
    /// Turns the object until it has this `Rotation`. Does nothing for a value below 0 or above 3.
    void SetRotation(int rotation);
    void RotateClockWise();

private:
    int _rotation = 0;
};
