/*
 * Links the tiles of a conveyor into a closed chain and moves the plates along it after each
 * player action. Placing a tile rebuilds the links of the whole conveyor and picks the first tile
 * of the chain as the driver. All tiles listen for the end of the action, but only the driver
 * acts: it gathers the plates first and then lets each one ride to the next tile. A ride changes
 * the board at once and animates afterwards.
 */
#include "gameplay/chips/holders/ChipSushiConveyorView.h"

#include "engine/time/ObjectTweens.h"
#include "gameplay/board/GridView.h"
#include "gameplay/board/RunningAction.h"
#include "gameplay/chips/ChipLook.h"
#include "gameplay/chips/ChipsFactory.h"
#include "gameplay/level/LevelFault.h"
#include "gameplay/level/PlayfieldView.h"

#include <algorithm>

COMPONENT_FIELDS(ChipSushiConveyorView);
COMPONENT_FIELDS(ChipSushiView);

static const bool KNOWN[] = {
    ChipsFactory::Know<ChipSushiConveyorView>({ChipType::SUSHI_CONVEYOR}),
    ChipsFactory::Know<ChipSushiView>({ChipType::SUSHI}),
};

namespace {
bool AreNeighbours(const ChipBaseView* a, const ChipBaseView* b) {
    return std::abs(a->X() - b->X()) + std::abs(a->Y() - b->Y()) == 1;
}
} // namespace

void ChipSushiConveyorView::Init(PlayfieldView* playfieldView, GridView* grid, ChipType type, int state,
                                 int param) {
    ChipShelfBaseView::Init(playfieldView, grid, type, state, param);
    grid->OnPlayerActionEndEvent.Add(this, &ChipSushiConveyorView::MakeConveyorMove);
}

void ChipSushiConveyorView::OnPlaced() {
    RecalculateConveyors();
    if (GamePlayConst::IsHeadless()) return;
    for (ChipSushiConveyorView* tile : GetAllConveyor()) tile->Redraw();
}

ChipSushiConveyorView::Tiles ChipSushiConveyorView::GetAllConveyor() const {
    Tiles tiles;
    for (ChipShelfBaseView* tile : GetAllTiles()) tiles.push_back(static_cast<ChipSushiConveyorView*>(tile));
    return tiles;
}

/// Sorts the tiles in the order in which a plate passes them. Leaves out the tiles that can't be reached in
/// this way.
ChipSushiConveyorView::Tiles ChipSushiConveyorView::Chain(Tiles tiles) {
    // False sorts before true, so a tile with fewer than two neighbours, the end of a line, comes
    // first, and the smaller X + Y decides between equals. For a line from (2, 0) to (4, 0) that
    // is (2, 0). In a ring no tile is an end, so X + Y alone decides.
    auto next = std::ranges::min_element(tiles, {}, [&](const ChipSushiConveyorView* tile) {
        const auto neighbours =
            std::ranges::count_if(tiles, [=](auto* other) { return AreNeighbours(tile, other); });
        return std::pair(neighbours >= 2, tile->X() + tile->Y());
    });
    Tiles chain;
    while (next != tiles.end()) {
        chain.push_back(*next);
        tiles.erase(next);
        // The first free neighbour in the order of `NEAR_CELLS` is taken, which decides the way
        // round a ring. Visited tiles are already erased, so the walk can't turn back, and it
        // stops when no neighbour is left.
        for (const Vector2Int step : CellView::NEAR_CELLS) {
            next = std::ranges::find(tiles, chain.back()->Position() + step, &ChipBaseView::Position);
            if (next != tiles.end()) break;
        }
    }
    return chain;
}

void ChipSushiConveyorView::RecalculateConveyors() {
    const Tiles tiles = GetAllConveyor();
    const Tiles chain = Chain(tiles);
    for (ChipSushiConveyorView* tile : tiles) {
        tile->_next = tile->_previous = nullptr;
        tile->_drives = tile == chain.front();
    }
    // A branch leaves tiles out of the chain. The links then stay null, which `MakeConveyorMove`
    // takes as the sign of a bad shape.
    if (chain.size() != tiles.size() || chain.size() < 2) return;
    for (std::size_t i = 0; i < chain.size(); ++i) {
        // The remainder links the last tile to the first, in a line as well as in a ring: three
        // tiles run 0, 1, 2, 0.
        chain[i]->_next = chain[(i + 1) % chain.size()];
        chain[i]->_next->_previous = chain[i];
    }
}

void ChipSushiConveyorView::MakeConveyorMove() {
    if (!_drives || IsDestroyed()) return;
    if (!_next) {
        // Giving up the drive makes the fault appear once, not after every move.
        _drives = false;
        return LogLevelFault(Playfield()->Place() + ": conveyor " + std::to_string(State()) +
                             " is no line and no ring, and stands still");
    }
    // All plates are collected before the first one moves. `RideFrom` overwrites the next cell's
    // chip, so a loop that did both would meet the plate it had just moved.
    std::vector<std::pair<ChipSushiView*, const ChipSushiConveyorView*>> riders;
    for (const ChipSushiConveyorView* tile : GetAllConveyor()) {
        auto* sushi = As<ChipSushiView>(tile->Cell()->Chip());
        if (!sushi) return; // the conveyor runs only with a plate on each tile
        riders.emplace_back(sushi, tile);
    }
    for (const auto& [sushi, tile] : riders) sushi->RideFrom(*tile);
}

Promise<> ChipSushiView::RideFrom(const ChipSushiConveyorView& tile) {
    const ChipSushiConveyorView& next = *tile.NextConveyor();
    const Vector2Int place = next.Position();
    SetPositionWithoutChangeTransform(place);
    // The cell left behind isn't cleared here, because every tile has a plate and another one
    // takes that cell in the same round.
    next.Cell()->SetChip(this);
    if (GamePlayConst::IsHeadless()) co_return SetPosition(place);

    const RunningAction action(Playfield(), {"conveyor_{0}_move", Id()});
    const float seconds = GamePlayConst::TIME_SWAP_CHIPS();
    _ride.Kill();
    // Only the step from the end of a line back to its start joins tiles that aren't neighbours.
    // In a line of two they are, so the plate simply slides back.
    if (!AreNeighbours(&tile, &next)) {
        Look().LeaveBelt(tile.Position() - tile.PreviousConveyor()->Position(), seconds);
        // Starts the plate one cell outside the belt: with the first tile at (2, 0) and the second
        // at (3, 0), it comes in from (1, 0).
        Owner()->SetLocalPosition(Vector2(place * 2 - next.NextConveyor()->Position()));
    }
    LockedForDestroying = true;
    _ride = LocalMoveTween(Owner(), Vector2(place), seconds);
    co_await _ride.Ending();
    LockedForDestroying = false;
    PlayPushAnimation();
}
