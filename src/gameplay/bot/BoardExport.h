#pragma once

#include "engine/core/FieldTable.h"
#include "engine/data/ArrayData.h"

#include <vector>

class PlayfieldView;

/// One chip, however many cells it covers.
class BotCellDataNeural : public ArrayData<int> {
public:
    using ArrayData::ArrayData;

    enum Place : std::uint8_t { CHIP_ID, CHIP_STATE, CHIP_LAYER, X_COORD, Y_COORD, WIDTH, HEIGHT };
};

/// The section that is played, as a list of its chips.
struct BotDataNeural {
    std::vector<BotCellDataNeural> Entities;
    std::vector<std::vector<int>> Goals; ///< kind, and how many are still needed
    int Move = 0;                        ///< the one that is being chosen, from 1 on
    std::vector<int> AllCombinations;    ///< the numbers of all possible moves
    int LevelId = 0;
    RECORD(BotDataNeural);
};

/// The same as planes of the largest board, 1 where a cell has the plane's feature: a plane for each kind
/// from 1 to 100, then all cells, then those that hold what an open goal asks for.
struct BotDataNeuralMatrix {
    using Plane = std::vector<std::vector<int>>; ///< the lowest row first

    std::vector<Plane> Features;
    RECORD(BotDataNeuralMatrix);
};

/// Describes a resting board to the services that predict moves.
class BoardExport {
public:
    static BotDataNeural GetNeuralBotData(const PlayfieldView& board);
    static BotDataNeuralMatrix GetNeuralMatrixBotData(const PlayfieldView& board);
};
