#pragma once

#include "config/levels/LevelData.h"
#include "engine/core/Geometry.h"

#include <string>
#include <vector>

/// A board as a few lines of text, the top row first: for tests, and for moments of play that are to be
/// looked at.
///     B G R Y P  the colours           - | * @ +  line bombs, TNT, light ball, propeller
///     .          a cell without a chip  #          a hole
struct BoardText {
    using Rows = std::vector<std::string>;

    Rows rows;
    /// Cells that need more than a letter.
    std::vector<std::pair<Vector2Int, CellData>> cells = {};
    /// Chips that wait above the board, the lowest row last. With them the highest cells make new chips.
    Rows incoming = {};
    /// Without any the level is won at once, and its board is left as it is when no move is possible.
    std::vector<LevelGoal> goals = {};
    int moves = 20;
    /// Further letters of the rows. A big chip is written in its own cell, and dots in the others.
    std::vector<std::pair<char, CellData>> signs = {};

    Keep<LevelData> MakeLevel() const;

    /// A cell with this chip in the usual layer of its kind, among what lies there already.
    static CellData Cell(ChipType kind, int state = 0, int param = 0, CellData with = {});

    static ChipType KindOf(char letter);
    /// '?' for a kind without a letter.
    static char LetterOf(ChipType kind);
};
