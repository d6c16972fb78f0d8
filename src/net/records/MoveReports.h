#pragma once

#include "config/items/ItemCount.h"
#include "engine/core/FieldTable.h"
#include "engine/data/ArrayData.h"

#include <optional>
#include <string>
#include <vector>

// What is told of each move of an attempt: the board before it, what was done, and what the player had seen.

/// What lies in one cell: chips by their number, kind, state and parameter.
class CellDataNeural : public ArrayData<int> {
public:
    using ArrayData::ArrayData;

    enum Place : std::uint8_t {
        CHIP_ID = 0,
        CHIP_TYPE = 1,
        CHIP_STATE = 2,
        CHIP_PARAM = 3,
        BOTTOM_CHIP_ID = 4,
        BOTTOM_CHIP_TYPE = 5,
        BOTTOM_CHIP_STATE = 6,
        TOP_CHIP_ID = 7,
        TOP_CHIP_TYPE = 8,
        TOP_CHIP_STATE = 9,
        HIDDEN_CHIP_ID = 10,
        HIDDEN_CHIP_TYPE = 11,
        HIDDEN_CHIP_STATE = 12,
    };
};

struct GameGoalNeural {
    int ChipType = 0;
    int Count = 0; ///< still needed
    RECORD(GameGoalNeural);
};

struct PlayerMoveNeural {
    struct Coordinates {
        int x = 0;
        int y = 0;
        RECORD(Coordinates);
    };

    std::optional<Coordinates> From, To;
    int Edge = 0; ///< the number of this move on the board
    std::int64_t TimeStamp = 0;
    bool WasHint = false;  ///< one was shown since the move before
    bool UsedHint = false; ///< and this is what it showed
    RECORD(PlayerMoveNeural);
};

struct MoveReportDataNeural {
    using Row = std::vector<std::optional<CellDataNeural>>;

    std::vector<Row> FieldMatrix; ///< the lowest row first
    std::vector<GameGoalNeural> Goals;
    PlayerMoveNeural PlayerMove;
    int MovesLeft = 0;
    std::vector<ItemCount> Boosts; ///< that the player could have used
    int BoostUsed = 0;
    int TutorStep = 0;
    std::optional<std::vector<PlayerMoveNeural>> WrongMoves;
    std::optional<std::vector<int>> BoostsClicked; ///< while they were locked
    RECORD(MoveReportDataNeural);
};

struct CombinationScore {
    std::string Type;
    int Score = 0;
    std::optional<std::vector<int>> Chips;
    RECORD(CombinationScore);
};

/// The older report: the player's move among all that were possible.
struct MoveReportData {
    CombinationScore PlayerMove;
    std::vector<CombinationScore> AllCombinations;
    RECORD(MoveReportData);
};
