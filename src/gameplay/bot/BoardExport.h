#pragma once

#include "engine/core/FieldTable.h"
#include "engine/data/ArrayData.h"

#include <vector>

class PlayfieldView;

/// One chip of the board, as a list of numbers in the order of `Place`. A chip that covers several cells is
/// listed only once.
class BotCellDataNeural : public ArrayData<int> {
public:
    using ArrayData::ArrayData;

    enum Place : std::uint8_t { CHIP_ID, CHIP_STATE, CHIP_LAYER, X_COORD, Y_COORD, WIDTH, HEIGHT };
};

/// The section that is being played, as a list of its chips, its open goals and the possible moves.
struct BotDataNeural {
    std::vector<BotCellDataNeural> Entities;
    std::vector<std::vector<int>> Goals; ///< for each open goal, the kind of chip and how many are missing
    int Move = 0;                        ///< `GameStats::MovesSpent` plus 1
    std::vector<int> AllCombinations;    ///< the numbers of the possible moves, as GridView gives them
    int LevelId = 0;
    RECORD(BotDataNeural);
};

/// The section that is being played, as planes of the size of the largest board. Each plane stands for one
/// feature, such as a kind of chip, and has a 1 for each cell with this feature.
struct BotDataNeuralMatrix {
    using Plane = std::vector<std::vector<int>>; ///< rows of numbers, the lowest row first

    std::vector<Plane> Features;
    RECORD(BotDataNeuralMatrix);
};

/// Describes the board to the services that predict moves.
class BoardExport {
public:
    static BotDataNeural GetNeuralBotData(const PlayfieldView& board);
    static BotDataNeuralMatrix GetNeuralMatrixBotData(const PlayfieldView& board);
};
