/*
 * Places booster bombs on the board and then shows them one by one. Both public methods choose a
 * cell for each permitted item, let `Place` put the bomb there and end with `ShowAll`, which works
 * through `_placed`. So all bombs are on the board before the first one is animated. `_cells` is
 * shared by all choices of one object, which keeps two bombs from getting the same cell.
 */
#include "gameplay/level/boosts/StartBoostsCreator.h"

#include "config/items/Item.h"
#include "core/CurrentPlayer.h"
#include "core/Game.h"
#include "core/Utils.h"
#include "engine/core/Log.h"
#include "gameplay/chips/ChipBaseView.h"
#include "gameplay/chips/ChipsFactory.h"
#include "gameplay/level/GameStats.h"
#include "gameplay/level/PlayfieldView.h"
#include "gameplay/level/boosts/BestBombPlace.h"

namespace {
constexpr float AppearSeconds = 0.3f;
}

StartBoostsCreator::StartBoostsCreator(PlayfieldView* playfield, BombCells::List usedCells)
    : _playfield(playfield)
    , _cells(*playfield->Grid(), std::move(usedCells)) {}

// Checked anew for each item. The required level itself is sufficient: an item with `NeedLevel` 10
// can be used on level 10.
bool StartBoostsCreator::MayPlace(const Item* item) const {
    if (_playfield->IsLessonRunning() || _playfield->Stats()->IsBonusLevel()) return false;
    return item && item->IsChip() && CurrentLevel() >= item->NeedLevel;
}

Promise<> StartBoostsCreator::RunOnStart(const Boosts& paid, const Boosts& fromAdverts) {
    // The boosters from adverts come first. The address of the list tells later whether a booster
    // was free.
    for (const Boosts* boosts : {&fromAdverts, &paid})
        for (Item* item : *boosts) {
            if (!MayPlace(item)) continue;
            // Null when the board has no free cell left. `Place` then does nothing, so the booster
            // isn't reported either.
            CellView* cell = _cells.TakeSpread();
            Place(item, cell, BombCells::KindOf(*item), boosts == &fromAdverts);
        }
    return ShowAll(true);
}

Promise<> StartBoostsCreator::RunOnBestPositions(const Boosts& boosts) {
    for (Item* item : boosts) {
        if (!MayPlace(item)) continue;
        // Created for every item, since the bomb of the preceding pass has changed the board and
        // can now serve as a partner.
        const auto best = BestBombPlace(*_playfield->Grid(), _cells).Find(*item);
        LogMessage("[BOOST CREATOR]: best cells: " + std::to_string(best.cells.size()) +
                   ", item: " + item->Name());
        CellView* cell = Utils::RandomElement(best.cells);
        // `TakeSpread` marks its cell itself, but a cell from `Find` has to be taken here.
        if (cell) _cells.Take(cell);
        Place(item, cell ? cell : _cells.TakeSpread(), best.kind, true);
    }
    return ShowAll(false);
}

void StartBoostsCreator::Place(Item* item, CellView* cell, ChipType kind, bool isFree) {
    if (!cell) return;
    ChipBaseView* bomb = _playfield->Factory()->Create(cell->Grid(), kind);
    BombCells::Put(*bomb, *cell);
    _placed.push_back({bomb, item, isFree});
}

/// Plays the animation with which the new bombs appear, one after the other. If `needReport` is true, also
/// calls `Report` for each booster, even if the player has already set off its bomb.
Promise<> StartBoostsCreator::ShowAll(bool needReport) {
    // Takes the list out of the member, because the loop is suspended between bombs and `_placed`
    // must be free for new ones.
    for (const Placed& placed : std::exchange(_placed, {})) {
        if (placed.bomb && !placed.bomb->IsDestroyed()) placed.bomb->Appear();
        if (needReport) co_await Report(placed);
        co_await _playfield->Wait(AppearSeconds);
    }
}

// Takes a copy, which stays valid while the coroutine waits for `Book`.
Promise<> StartBoostsCreator::Report(Placed placed) {
    const Keep<GameStats> stats = _playfield->Stats();
    try {
        if (Game::ServiceProvider && !stats->IsTest)
            co_await Book(stats->LevelId(), placed.item->Id, placed.isFree);
        // Reached after a successful booking, or when none is needed, as in a test. If `Book`
        // fails, the item isn't listed, and the remaining bombs still appear.
        stats->InBoosts.push_back(placed.item->Id);
    } catch (...) {
        LogWarning("The start booster " + placed.item->ModelId + " was not booked");
    }
}
