#pragma once

#include "config/levels/CellData.h"

#include <string>
#include <vector>

/// One entry of the editor's palette.
struct EditorBrush {
    std::string Name;
    /// Null where the kind's own picture is shown.
    const char* Picture = nullptr;
    CellDataPtr Data;
    ChipType Kind{};
    int State = 0, Param = 0;

    /// Cells and erasers, then every kind that a level may place, whole and in a usual size.
    static const std::vector<EditorBrush>& All();
    static EditorBrush Of(ChipType kind, int state, int param);
};
