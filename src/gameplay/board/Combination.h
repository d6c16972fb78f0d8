#pragma once

#include "core/ChipTypeForward.h"
#include "engine/core/Counted.h"

#include <memory>
#include <string>
#include <vector>

class CellView;
class ChipBaseView;

/// What made a hit. The order matters: a hit up to BOMB_LIGHT_SINGLE also reaches the neighbours of a taken
/// chip, and of two matches that share chips the one with the higher number takes them.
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
/// Every hit carries the combination that made it, or none. Big chips remember it, so that one blast over
/// several of their cells counts once.
using CombinationPtr = std::shared_ptr<const Combination>;

/// One match found on the board, or one action of a bomb.
class Combination {
public:
    using ChipList = std::vector<Ref<ChipBaseView>>;

    explicit Combination(CombinationType type)
        : Type(type) {}
    /// `fromCell` and `toCell` are those of the swap that led to it, if any. The main cell is where the
    /// player moved a chip, or else the middle of the shape; if that is covered, an uncovered one.
    Combination(ChipList chips, CellView* fromCell, CellView* toCell, CombinationType type);

    static CombinationPtr Of(CombinationType type) { return std::make_shared<Combination>(type); }

    CombinationType Type;
    ChipList Chips;
    /// Where the bomb appears that this match makes.
    Ref<CellView> MainCell;
    Ref<CellView> FromCell;
    Ref<CellView> ToCell;
    /// Takes a chip also where honey lies over it.
    bool ReachesUnderHoney = false;

    /// The bomb that it makes, or UNDEFINED. A line bomb lies along the swap that made it.
    ChipType CreateChipType() const;
    bool Contains(const ChipBaseView* chip) const;
    std::string ToString() const;
};
