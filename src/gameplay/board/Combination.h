#pragma once

#include "core/ChipTypeForward.h"
#include "engine/core/Counted.h"

#include <memory>
#include <string>
#include <vector>

class CellView;
class ChipBaseView;

/// The cause of a hit, such as a match, a bomb or a booster. The order of the numbers matters: for example,
/// only hits up to BOMB_LIGHT_SINGLE can also reach the neighbours of the chip that they take.
enum class CombinationType : std::int32_t {
    UNDEFINED = 0,
    MATCH3 = 1,
    MATCH4_ROW = 2,
    MATCH4_COL = 3,
    QUAD = 4,
    LTYPE = 5,
    TTYPE = 6,
    MATCH5 = 7,
    BOMB_LIGHT_SINGLE = 8,
    BOMB_SINGLE = 9,
    BOMB_LINE_LINE_COMBINATION = 10,
    BOMB_LINE_TNT_COMBINATION = 11,
    BOMB_TNT_TNT_COMBINATION = 12,
    BOMB_LIGHT_TNT_COMBINATION = 13,
    BOMB_LIGHT_LINE_COMBINATION = 14,
    BOMB_LIGHT_PROPELLER_COMBINATION = 15,
    BOMB_PROPELLER_PROPELLER_COMBINATION = 16,
    BOMB_PROPELLER_TNT_COMBINATION = 17,
    BOMB_PROPELLER_LINE_HORIZONTAL_COMBINATION = 18,
    BOMB_PROPELLER_LINE_VERTICAL_COMBINATION = 19,
    BOMB_LIGHT_LIGHT_COMBINATION = 20,
    BOMB_PROPELLER = 21,
    BOMB_FRAGMENT = 22,
    BOOST_ONE_CHIP_REMOVE = 31,
    BOOST_COLUMN_REMOVE = 32,
    BOOST_ROW_REMOVE = 33,
    SODA_BOOM = 41,
    COLA_BOTTLE = 51,
    MIXER_BUBBLE = 61,
};
ENUM_NAMES(CombinationType, ENUM_NAME(UNDEFINED), ENUM_NAME(MATCH3), ENUM_NAME(MATCH4_ROW),
           ENUM_NAME(MATCH4_COL), ENUM_NAME(QUAD), ENUM_NAME(LTYPE), ENUM_NAME(TTYPE), ENUM_NAME(MATCH5),
           ENUM_NAME(BOMB_LIGHT_SINGLE), ENUM_NAME(BOMB_SINGLE), ENUM_NAME(BOMB_LINE_LINE_COMBINATION),
           ENUM_NAME(BOMB_LINE_TNT_COMBINATION), ENUM_NAME(BOMB_TNT_TNT_COMBINATION),
           ENUM_NAME(BOMB_LIGHT_TNT_COMBINATION), ENUM_NAME(BOMB_LIGHT_LINE_COMBINATION),
           ENUM_NAME(BOMB_LIGHT_PROPELLER_COMBINATION), ENUM_NAME(BOMB_PROPELLER_PROPELLER_COMBINATION),
           ENUM_NAME(BOMB_PROPELLER_TNT_COMBINATION), ENUM_NAME(BOMB_PROPELLER_LINE_HORIZONTAL_COMBINATION),
           ENUM_NAME(BOMB_PROPELLER_LINE_VERTICAL_COMBINATION), ENUM_NAME(BOMB_LIGHT_LIGHT_COMBINATION),
           ENUM_NAME(BOMB_PROPELLER), ENUM_NAME(BOMB_FRAGMENT), ENUM_NAME(BOOST_ONE_CHIP_REMOVE),
           ENUM_NAME(BOOST_COLUMN_REMOVE), ENUM_NAME(BOOST_ROW_REMOVE), ENUM_NAME(SODA_BOOM),
           ENUM_NAME(COLA_BOTTLE), ENUM_NAME(MIXER_BUBBLE));

class Combination;
/// The match or blast that causes a hit, or null. Some big chips take only one hit from each Combination.
using CombinationPtr = std::shared_ptr<const Combination>;

/// A match on the board, or a blast of a bomb, a booster or an obstacle.
class Combination {
public:
    using ChipList = std::vector<Ref<ChipBaseView>>;

    explicit Combination(CombinationType type)
        : Type(type) {}
    /// Creates a combination of these chips. `fromCell` and `toCell` are the cells of the move that led to
    /// it, or null. The main cell is usually one of them, or that of the middle chip in the list.
    Combination(ChipList chips, CellView* fromCell, CellView* toCell, CombinationType type);

    static CombinationPtr Of(CombinationType type) { return std::make_shared<Combination>(type); }

    CombinationType Type;
    ChipList Chips;
    /// The cell in which the match's new bomb appears.
    Ref<CellView> MainCell;
    Ref<CellView> FromCell;
    Ref<CellView> ToCell;
    /// True if a hit on a chip under honey goes to the chip, and not to the honey.
    bool ReachesUnderHoney = false;

    /// The kind of bomb that the match makes, or UNDEFINED. If a swap made the match, a line bomb clears in
    /// the direction of this swap.
    ChipType CreateChipType() const;
    bool Contains(const ChipBaseView* chip) const;
    std::string ToString() const;
};
