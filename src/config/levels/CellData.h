#pragma once

#include "core/ChipTypeForward.h"
#include "engine/data/ArrayData.h"

#include <memory>

/// One cell of a level, with the chips in its four layers. It is stored as a list of numbers; `Place` has the
/// index of each.
class CellData : public ArrayData<int> {
public:
    using ArrayData::ArrayData;

    enum Place : std::uint8_t {
        CHIP_ID = 0,
        CHIP_STATE = 1,
        FILL = 2,
        BOTTOM_CHIP_ID = 3,
        BOTTOM_CHIP_STATE = 4,
        PARAM = 5,
        TOP_CHIP_ID = 6,
        TOP_CHIP_STATE = 7,
        HIDDEN_CHIP_ID = 8,
        HIDDEN_CHIP_STATE = 9,
        CELL_TYPE = 10,
        CELL_PARAM = 11,
    };
    static constexpr int BORDER_PARAM = 1;
    static constexpr int HIDE_PARAM = 2;

    int ItemId() const { return GetParam(CHIP_ID); }
    int ItemState() const { return GetParam(CHIP_STATE); }
    /// 1 or more if new chips come in at this cell.
    int FillType() const { return GetParam(FILL); }
    int BottomItemId() const { return GetParam(BOTTOM_CHIP_ID); }
    int BottomItemState() const { return GetParam(BOTTOM_CHIP_STATE); }
    int Param() const { return GetParam(PARAM); }
    int TopItemId() const { return GetParam(TOP_CHIP_ID); }
    int TopItemState() const { return GetParam(TOP_CHIP_STATE); }
    int BottomHiddenItemId() const { return GetParam(HIDDEN_CHIP_ID); }
    int BottomHiddenItemState() const { return GetParam(HIDDEN_CHIP_STATE); }
    int CellType() const { return GetParam(CELL_TYPE); }
    int CellParam() const { return GetParam(CELL_PARAM); }

    bool HasChipType(ChipType type) const;
    bool IsBlind() const;
    bool IsBorder() const { return CellType() & BORDER_PARAM; }
    bool IsHide() const { return CellType() & HIDE_PARAM; }
};

/// A cell of a level; null for a hole in the board. Copies of a level share their cells, so replace a cell
/// instead of changing it.
using CellDataPtr = std::shared_ptr<CellData>;
