#pragma once

#include "engine/core/Geometry.h"

#include <vector>

/// The shape of a thing that lies hidden in a field of the dig, and where it lies. Cells count from the lower
/// left corner.
class FieldItemData {
public:
    Vector2Int Size{1, 1};
    std::vector<Vector2Int> CellsMatrix; ///< those of its box that it covers
    Vector2Int Position;
    int ItemIndex = 0;

    Vector2Int MaxPosition() const { return Position + Size - Vector2Int{1, 1}; }
    std::vector<Vector2Int> GetPositionsInField() const;

    /// Quarter turns clockwise.
    int Rotation() const { return _rotation; }
    /// Anything but 0 to 3 changes nothing.
    void SetRotation(int rotation);
    void RotateClockWise();

private:
    int _rotation = 0;
};
