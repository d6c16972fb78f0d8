#pragma once

#include "config/items/ItemCount.h"
#include "engine/core/FieldTable.h"
#include "engine/data/ArrayData.h"

#include <optional>
#include <string>
#include <vector>

// Records that tell the server about the player's moves in a level.

/// The chips in one cell of the board, as an array of numbers: see `Place`.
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
    int Count = 0; ///< how many chips the goal still needs
    RECORD(GameGoalNeural);
};

struct PlayerMoveNeural {
    struct Coordinates {
        int x = 0;
        int y = 0;
        RECORD(Coordinates);
    };

    std::optional<Coordinates> From, To;
    int Edge = 0; ///< the number of this swap or tap: see GridView::GetIndexFromCellsNew
    std::int64_t TimeStamp = 0;
    bool WasHint = false;  ///< a hint was shown before this move
    bool UsedHint = false; ///< the player has made the move that the hint showed
    RECORD(PlayerMoveNeural);
};

struct MoveReportDataNeural {
    using Row = std::vector<std::optional<CellDataNeural>>;

    std::vector<Row> FieldMatrix; ///< the cells of the board, the lowest row first
    std::vector<GameGoalNeural> Goals;
    PlayerMoveNeural PlayerMove;
    int MovesLeft = 0;
    std::vector<ItemCount> Boosts; ///< unlocked in-level boosters that the player still has
    int BoostUsed = 0;
    int TutorStep = 0;
    std::optional<std::vector<PlayerMoveNeural>> WrongMoves;
    std::optional<std::vector<int>> BoostsClicked; ///< boosters that were tapped while locked
    RECORD(MoveReportDataNeural);
};

struct CombinationScore {
    std::string Type;
    int Score = 0;
    std::optional<std::vector<int>> Chips;
    RECORD(CombinationScore);
};

/// A report on one move: the combination that the player has made, and all that were possible.
struct MoveReportData {
    CombinationScore PlayerMove;
    std::vector<CombinationScore> AllCombinations;
    RECORD(MoveReportData);
};
