/*
 * Keeps an object's shape relative to its own corner, so a turn changes only the shape and size,
 * and the position is added when cells of the field are needed.
 */
#include "config/events/FieldItemData.h"

std::vector<Vector2Int> FieldItemData::GetPositionsInField() const {
    std::vector<Vector2Int> cells = CellsMatrix;
    for (Vector2Int& cell : cells) cell += Position;
    return cells;
}

void FieldItemData::SetRotation(int rotation) {
    // Rotation stays within 0 to 3, so with any other target the loop below would never end.
    if (rotation < 0 || rotation > 3) return;
    while (_rotation != rotation) RotateClockWise();
}

void FieldItemData::RotateClockWise() {
    _rotation = (_rotation + 1) % 4;
    // In a 3 by 1 object, (0, 0) moves to (0, 2) and (2, 0) to (0, 0). This needs the width from
    // before the turn, so Size is swapped afterwards.
    for (Vector2Int& cell : CellsMatrix) cell = {cell.y, Size.x - 1 - cell.x};
    std::swap(Size.x, Size.y);
}
