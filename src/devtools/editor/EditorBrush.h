#pragma once

#include "config/levels/CellData.h"

#include <string>
#include <vector>

/// An entry of the level editor's palette.
struct EditorBrush {
    std::string Name;
    /// The path of the entry's picture. Null if the usual picture of `Kind` is shown.
    const char* Picture = nullptr;
    CellDataPtr Data;
    ChipType Kind{};
    int State = 0, Param = 0;

    /// The whole palette: brushes for cells, brushes for chips, and brushes that remove something.
    static const std::vector<EditorBrush>& All();
    static EditorBrush Of(ChipType kind, int state, int param);
};
