/*
 * Gathers in one text whatever is wrong with a board that should have come to rest; an empty
 * string means nothing was found. FaultsAtRest first sends the chips of the board's current grid
 * through FaultOf, then looks at the cells themselves, and last asks for a match left lying.
 * FaultOf stops at the first fault of a chip, so each chip adds one line at most.
 */
#include "gameplay/BoardAtRest.h"

#include "gameplay/board/ChipMoveControllerAbstract.h"
#include "gameplay/board/CombinationFinder.h"
#include "gameplay/board/GridView.h"
#include "gameplay/chips/ChipsFactory.h"
#include "gameplay/chips/holders/ChipShelfBaseView.h"
#include "gameplay/chips/pets/ChipPetView.h"
#include "gameplay/show/ChipBaseLook.h"

namespace {
bool IsLockedForGood(ChipBaseView& chip) {
    return As<ChipPetView>(&chip) || As<ChipShelfBaseView>(&chip) ||
           (chip.Type() == ChipType::CHOCOLATE_BEAR && chip.SavedState() == 0);
}

bool CanFall(const ChipBaseView& chip) {
    if (!chip.Movable()) return false;
    const ChipMoveControllerAbstract& controller = *chip.MoveController();
    // Only colours and bombs are asked about the columns beside them; other movable chips count as
    // able to fall straight down only.
    const bool slides = ChipTypeUtils::IsColor(chip.Type()) || ChipTypeUtils::IsBomb(chip.Type());
    return controller.CanMoveDownTo(0) ||
           (slides && (controller.CanMoveDownTo(1) || controller.CanMoveDownTo(-1)));
}

const char* FaultOf(ChipBaseView& chip) {
    int cells = 0;
    chip.ForAllCellsInside([&](const CellView& cell) {
        for (const ChipLayer layer :
             {ChipLayer::COMMON, ChipLayer::BOTTOM, ChipLayer::TOP, ChipLayer::HIDDEN_BOTTOM})
            cells += cell.GetChip(layer) == &chip;
    });
    // A chip must be found once in each cell it covers, whatever its layer: one of 2 by 2 has to
    // count 4.
    if (cells != chip.Width() * chip.Height()) return "is not in its cells";
    if (chip.Cell()->IsEmpty()) return "hangs in a hole";
    if (const auto* figure = chip.Get<ChipBaseLook>(); figure && !figure->Content()->ActiveSelf())
        return "isn't seen";
    if (chip.LockedForMoving) return "can't be moved";
    if (chip.LockedForDestroying && !IsLockedForGood(chip)) return "can't be hit";
    return CanFall(chip) ? "could fall" : nullptr;
}
} // namespace

std::string FaultsAtRest(PlayfieldView& board) {
    std::string faults;
    GridView* grid = board.Grid();
    board.Factory()->AnyChip([&](ChipBaseView& chip) {
        // Splinters of bombs glow on for a moment.
        if (chip.Grid() != grid || chip.Type() == ChipType::BOMB_FRAGMENT) return false;
        if (const char* fault = FaultOf(chip)) faults += chip.ToString() + " " + fault + "\n";
        // Returning false keeps the search going, so one faulty chip doesn't hide the next.
        return false;
    });
    for (const auto& cell : grid->Cells())
        if (cell->LockedForMovingTo || (cell->IsFill() && !cell->Chip())) faults += cell->ToString() + "\n";
    if (board.CombinationFinder()->HasMatch(grid)) faults += "A match lies ready\n";
    return faults;
}
