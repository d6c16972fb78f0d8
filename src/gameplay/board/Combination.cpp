/*
 * Describes what causes a hit, and chooses where a match's bomb appears and which kind it is. The
 * constructor settles the cell at once, while `CreateChipType` derives the kind from the type and
 * the move's cells.
 */
#include "gameplay/board/Combination.h"

#include "engine/data/EnumText.h"
#include "gameplay/board/CellView.h"
#include "gameplay/board/CombinationPattern.h"
#include "gameplay/chips/ChipBaseView.h"

#include <algorithm>

Combination::Combination(ChipList chips, CellView* fromCell, CellView* toCell, CombinationType type)
    : Type(type)
    , Chips(std::move(chips))
    , FromCell(fromCell)
    , ToCell(toCell) {
    CellView* const middle = Chips.empty() ? nullptr : Chips[Chips.size() / 2]->Cell();
    if (toCell && Contains(toCell->Chip()))
        MainCell = toCell;
    else if (fromCell && Contains(fromCell->Chip()))
        MainCell = fromCell;
    else
        MainCell = middle;
    // A cell with a top chip is avoided. The first chip in the list without one gives the cell,
    // and if all are covered, the middle chip's cell remains.
    if (!MainCell || !MainCell->ChipTop()) return;
    MainCell = middle;
    for (const auto& chip : Chips)
        if (CellView* cell = chip->Cell(); cell && !cell->ChipTop()) {
            MainCell = cell;
            return;
        }
}

bool Combination::Contains(const ChipBaseView* chip) const {
    return chip && std::ranges::any_of(Chips, [=](const auto& c) { return c.Get() == chip; });
}

ChipType Combination::CreateChipType() const {
    const ChipType bomb = CombinationPattern::BombOf(Type);
    if (bomb != ChipType::HORIZONTAL_BOMB && bomb != ChipType::VERTICAL_BOMB) return bomb;
    if (!FromCell || !ToCell) return bomb;
    // Equal X means a vertical swap. Moving from (2, 3) to (2, 4) gives a vertical bomb, whichever
    // line the match formed.
    return FromCell->X() == ToCell->X() ? ChipType::VERTICAL_BOMB : ChipType::HORIZONTAL_BOMB;
}

std::string Combination::ToString() const {
    std::string text = "{\"type\":" + EnumText(Type) + ",\"chips\":[";
    for (std::size_t i = 0; i < Chips.size(); ++i)
        if (Chips[i]) (text += i ? "," : "") += Chips[i]->ToString();
    return text + "]}";
}
