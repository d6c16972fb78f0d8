#pragma once

#include "config/levels/LevelData.h"
#include "engine/core/Geometry.h"

#include <string>
#include <vector>

/// Describes a board in a few lines of text, the top row first.
///     B G R Y P  the colours           - | * @ +  line bombs, TNT, light ball, propeller
///     #          a hole                .          a random chip, if the level has `Groups`
struct BoardText {
    using Rows = std::vector<std::string>;

    Rows rows;
    /// Cells that a letter can't describe, with their positions. They replace those in `rows`.
    std::vector<std::pair<Vector2Int, CellData>> cells = {};
    /// Rows of chips that come in from above during play, the lowest row last. If there are any, the highest
    /// cell of each column makes new chips.
    Rows incoming = {};
    /// The goals of the level. A level without goals is won at once.
    std::vector<LevelGoal> goals = {};
    int moves = 20;
    /// Additional letters for `rows`, each with the cell that it stands for. A big chip is written only in
    /// the cell from which it extends to the others.
    std::vector<std::pair<char, CellData>> signs = {};

    Keep<LevelData> MakeLevel() const;

    /// Adds a chip to the cell `with`, in the usual layer of its kind. Returns the changed cell.
    static CellData Cell(ChipType kind, int state = 0, int param = 0, CellData with = {});

    static ChipType KindOf(char letter);
    /// The letter for a kind of chip, or '?' if the kind has none.
    static char LetterOf(ChipType kind);
};
