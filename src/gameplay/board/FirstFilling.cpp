// Creates the chips of a section at the start of a level: those that the level defines, and random ones
// elsewhere. Tries to avoid ready matches, and to give the player a first move.

#include "gameplay/board/ChipsContainerView.h"

#include "config/levels/LevelData.h"
#include "core/Utils.h"
#include "engine/core/Log.h"
#include "gameplay/board/ColorBoard.h"
#include "gameplay/board/CombinationFinder.h"
#include "gameplay/board/GridView.h"
#include "gameplay/chips/ChipCommonView.h"
#include "gameplay/chips/ChipsFactory.h"
#include "gameplay/level/LevelFault.h"
#include "gameplay/level/PlayfieldView.h"

#include <algorithm>

namespace {
constexpr int MaxFillPasses = 10;
} // namespace

void ChipsContainerView::Draw() {
    // The order matters: random chips go only where the level has put none, and surplus hidden
    // objects can be counted only after the defined ones are in place.
    CreateDefinedChips();
    GenerateRandomChips(CreateRandomChips());
    GenerateRandomHiddenChips();
}

void ChipsContainerView::CreateDefinedChips() {
    ChipsFactory& factory = *_playfieldView->Factory();
    for (const auto& cell : _gridView->Cells()) {
        if (cell->IsEmpty()) continue;
        const CellData& data = *cell->Data();
        factory.SetCell(cell);
        Place(factory.CreateChip(_gridView, data), data.ItemId(), cell, ChipLayer::COMMON);
        Place(factory.CreateBottomChip(_gridView, data), data.BottomItemId(), cell, ChipLayer::BOTTOM);
        Place(factory.CreateTopChip(_gridView, data), data.TopItemId(), cell, ChipLayer::TOP);
        Place(factory.CreateBottomHiddenChip(_gridView, data), data.BottomHiddenItemId(), cell,
              ChipLayer::HIDDEN_BOTTOM);
    }
    factory.SetCell(nullptr);
}

void ChipsContainerView::Place(ChipBaseView* chip, int itemId, CellView* cell, ChipLayer layer) const {
    // A layer for which the level names no chip is normal and not reported as a fault.
    if (!itemId || itemId == static_cast<int>(ChipType::NO_CHIP)) return;
    const auto refuse = [&](const char* why) {
        LogLevelFault(_playfieldView->Factory()->Place() + ": a chip of kind " + std::to_string(itemId) +
                      " is left out, " + why);
    };
    if (!chip) return refuse("the kind is unknown");
    chip->SetPosition(cell->Position());
    if (!ChipTypeUtils::CanLieIn(static_cast<ChipType>(itemId), layer)) {
        // The factory has already made the chip, so a refused one has to be marked as destroyed
        // here and below.
        chip->SetDestroyed();
        return refuse("it can't lie in that layer");
    }
    // Counts the cells under the chip that are free in this layer. A chip of 2 by 2 that sticks
    // out over the edge finds at most two cells, and 2 is not 4, so it is refused just like one
    // that overlaps another chip.
    int room = 0;
    chip->ForAllCellsInside([&](const CellView& inside) { room += !inside.GetChip(layer); });
    if (room == chip->Width() * chip->Height()) return cell->SetChipWithoutRefill(chip, layer);
    chip->SetDestroyed();
    refuse("it has no room");
}

std::vector<ChipCommonView*> ChipsContainerView::CreateRandomChips() {
    ChipsFactory& factory = *_playfieldView->Factory();
    std::vector<ChipCommonView*> colored;
    for (int x = 0; x < _gridView->Width(); ++x) {
        // Asked once for each column, because the kinds on offer can depend on `x`.
        const auto available = factory.GetAvailableChipTypes(_gridView, x, false, true);
        for (int y = 0; y < _gridView->Height(); ++y) {
            CellView* cell = _gridView->GetCell({x, y});
            if (cell->IsEmpty() || cell->Chip() || cell->Data()->HasChipType(ChipType::NO_CHIP)) continue;
            ChipBaseView* chip = factory.Create(_gridView, factory.GenerateNewChipType(available));
            // The rest of the column would draw from the same list, so it is given up.
            if (!chip) break;
            chip->SetPosition({x, y});
            cell->SetChipWithoutRefill(chip);
            if (auto* common = As<ChipCommonView>(chip)) {
                // The colour is taken off again so that uncoloured chips don't count in matches.
                // GenerateRandomChips then colours them one by one against what already lies
                // there.
                common->ChangeColor(ChipColor::UNDEFINED);
                colored.push_back(common);
            }
        }
    }
    return colored;
}

void ChipsContainerView::GenerateRandomChips(const std::vector<ChipCommonView*>& chips) {
    if (chips.empty()) return;
    int passes = 0;
    // Each pass colours all random chips anew, on a board read from the grid, until GetCandidate
    // finds a move. After the tenth pass it is no longer asked, so the level can start without a
    // known first move.
    do {
        ColorBoard board(*_gridView);
        for (ChipCommonView* chip : chips) ColorRandomChip(chip, board);
    } while (++passes < MaxFillPasses && !_playfieldView->CombinationFinder()->GetCandidate(_gridView));
    if (passes == MaxFillPasses) LogMessage("generateAllCounter " + std::to_string(passes) + "; ");
    for (ChipCommonView* chip : chips) {
        // Chips that got no colour in the passes take any kind on offer, without a look at
        // matches.
        if (chip->Type() != ChipType::UNDEFINED) continue;
        const auto& available =
            _playfieldView->Factory()->GetAvailableChipTypes(_gridView, chip->X(), false, true);
        const ChipType type = Utils::RandomElement(available).second;
        if (ChipTypeUtils::IsColor(type)) chip->ChangeColor(static_cast<ChipColor>(type));
    }
}

/// Gives a chip a random colour, if possible one that makes no match.
void ChipsContainerView::ColorRandomChip(ChipCommonView* chip, ColorBoard& board) {
    ChipsFactory& factory = *_playfieldView->Factory();
    // A copy, from which each drawn kind is erased. So no kind is tried twice, and the loop ends
    // after as many rounds as there are kinds.
    auto left = factory.GetAvailableChipTypes(_gridView, chip->X(), false, true);
    do {
        // If the level is made harder, the factory may draw a colour that isn't in `left`. Then the first one
        // in `left` is taken.
        auto drawn =
            std::ranges::find(left, factory.GenerateNewChipType(left), &std::pair<float, ChipType>::second);
        if (drawn == left.end()) drawn = left.begin();
        const ChipType type = drawn->second;
        left.erase(drawn);
        // In this loop `continue` goes to the condition at the end, so an empty `left` still stops
        // it.
        if (!ChipTypeUtils::IsColor(type)) continue;
        chip->ChangeColor(static_cast<ChipColor>(type));
        // The board must know the new colour before HasMatch is asked, and it keeps it for the
        // chips that follow. If each colour makes a match, the last one tried stays.
        board.Paint(chip->Position(), chip->Color());
    } while (!left.empty() && (chip->Color() == ChipColor::UNDEFINED || board.HasMatch()));
}

/// Removes random hidden objects from the section if it has more of them than the level's goals ask for.
void ChipsContainerView::GenerateRandomHiddenChips() {
    // With goals for 3 objects and 5 on the board, 2 are removed. Without such a goal all of them
    // go, and if there are too few, none are added.
    int wanted = 0;
    for (const LevelGoal& goal : _playfieldView->Level()->Goals)
        if (goal.Id() == ChipType::HIDDEN_OBJECT) wanted += goal.ChipCount();
    auto hidden = GetAllChipsByType(ChipType::HIDDEN_OBJECT);
    while (static_cast<int>(hidden.size()) > wanted) Utils::TakeRandomElement(hidden)->Remove(0);
}
