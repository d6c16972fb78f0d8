/*
 * Settles a board without waiting for a player: `Tick` collects combinations and moves chips in
 * turn until a pass moves nothing. `MoveAll` repeats `MoveOnce`, whose result tells whether
 * another pass is needed. The state is in the playfield, not in the bot.
 */
#include "devtools/GameBot.h"

#include "gameplay/board/ChipMoveControllerAbstract.h"
#include "gameplay/board/CombinationFinder.h"
#include "gameplay/chips/ChipBaseView.h"
#include "gameplay/chips/ChipsFactory.h"
#include "gameplay/level/PlayfieldView.h"

GameBot::GameBot(PlayfieldView* playfieldView)
    : _playfieldView(playfieldView) {}

void GameBot::Tick() {
    if (!_playfieldView) return;
    // Moved chips can form new combinations, so collecting comes again after every round with
    // movement.
    do _playfieldView->CombinationFinder()->CheckForCollectForced();
    while (MoveAll());
}

bool GameBot::MoveAll() {
    bool moved = false;
    while (MoveOnce()) moved = true;
    return moved;
}

bool GameBot::MoveOnce() {
    GridView* grid = _playfieldView->Grid();
    bool moved = false;
    const auto& list =
        _playfieldView->Factory()->GetAllChipsByType(grid->GridIndex(), ChipType::CHOCOLATE_BEAR);
    // The bears get their turn before the other chips and before the empty cells are checked.
    if (!list.empty())
        for (const Ref<ChipBaseView> bear : ChipsFactory::ChipList(list))
            if (bear && bear->MoveController() && bear->MoveController()->CheckMove(true)) moved = true;
    grid->CheckAllEmpty();
    for (const auto& cell : grid->Cells())
        if (ChipBaseView* chip = cell->Chip())
            if (chip->LockedForMoving || (chip->MoveController() && chip->MoveController()->CheckMove(true)))
                moved = true;
    return moved;
}
