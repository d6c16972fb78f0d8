/*
 * Carries out the boosters used on the board, one handler class for each kind. `Run` locks the
 * input, lets the handler's `Work` do the job and then destroys the figures that `Show` has made.
 * `Work` starts hits with delays that match the animation, so the timing constants below have to
 * fit the clips. `Show` may return null, and `Play` and `Move` accept that and resolve at once, so
 * a handler has the same course with and without a figure.
 */
#include "gameplay/level/boosts/BoostHandlerAbstract.h"

#include "core/Locker.h"
#include "engine/time/ObjectTweens.h"
#include "gameplay/board/ChipMoveControllerAbstract.h"
#include "gameplay/board/ChipsContainerView.h"
#include "gameplay/board/GridView.h"
#include "gameplay/chips/ChipBaseView.h"
#include "gameplay/level/PlayfieldView.h"
#include "gameplay/level/boosts/BoostView.h"
#include "gameplay/show/Lift.h"

namespace {
constexpr float SpoonHitSeconds = 0.9f;
constexpr float RowSecondsPerCell = 0.035f;
constexpr float ColumnSecondsPerCell = 0.12f;
constexpr float CarrySeconds = 0.5f;
constexpr float ShakeLeadSeconds = 0.2f;
constexpr int CarriedOrder = 2; ///< drawing order of a chip that an oven mitt carries, just below the mitt
} // namespace

// The last argument of each handler is the key under which `Run` holds the lock. Callers must
// expect null for the types that aren't listed.
Keep<BoostHandlerAbstract> BoostHandlerAbstract::For(PlayfieldView* playfield, BoostType type) {
    switch (type) {
    case BoostType::CHIP_REMOVE:
        return Make<BoostChipRemoveHandler>(playfield, type, "BoostChipRemoveHandler");
    case BoostType::ROW_REMOVE:
        return Make<BoostRowRemoveHandler>(playfield, type, "BoostRowRemoveHandler");
    case BoostType::COLUMN_REMOVE:
        return Make<BoostColumnRemoveHandler>(playfield, type, "BoostColumnRemoveHandler");
    case BoostType::GLOVE:
        return Make<BoostGloveHandler>(playfield, type, "BoostGloveHandler");
    case BoostType::SHAKER:
        return Make<BoostShakerHandler>(playfield, type, "BoostShakerHandler");
    default:
        return nullptr;
    }
}

Promise<> BoostHandlerAbstract::Run(Cells cells) {
    // Lives in the coroutine, so it is held across the whole wait and is also released if `Work`
    // throws.
    const LockHold lock = Locker::Hold(_lockKey);
    co_await Work(std::move(cells));
    for (const auto& view : _views)
        if (view) view->Destroy();
}

// Each figure is recorded in `_views`, from which `Run` destroys it. A handler can call this more
// than once, as the oven mitts do.
Ref<BoostView> BoostHandlerAbstract::Show(Vector2 place) {
    const auto* factory = _playfield->Look() ? _playfield->Get<BoostsFactory>() : nullptr;
    const Template* look = factory ? factory->GetBoostTemplate(_type) : nullptr;
    if (!look) return nullptr;
    Object* view = _views.emplace_back(look->Make(_playfield->Grid()->Owner()));
    view->SetLocalPosition(place);
    return view->Get<BoostView>();
}

Promise<> BoostHandlerAbstract::Play(Ref<BoostView> view, const std::string& clip, bool loop) {
    return view ? view->Play(clip, loop) : Promise<>::Resolved();
}

Promise<> BoostHandlerAbstract::Move(Ref<BoostView> view, Vector2 place, float seconds) {
    if (!view) return Promise<>::Resolved();
    return LocalMoveTween(view->Owner(), place, seconds).Ease(Easing::Linear).Ending();
}

// Without this shortcut a headless board would have to wait for an animation that it doesn't show.
Promise<> BoostHandlerAbstract::Wait(float seconds) const {
    return GamePlayConst::IsHeadless() ? Promise<>::Resolved() : DelayedCall::Wait(seconds, &*_playfield);
}

Promise<> BoostChipRemoveHandler::Work(Cells cells) {
    CellView& cell = *cells.at(0);
    const GridView& grid = *cell.Grid();
    // Only scheduled here: the clip starts right afterwards, and the hit comes 0.9 seconds into
    // it.
    cell.CollectAfter(SpoonHitSeconds, Combination::Of(CombinationType::BOOST_ONE_CHIP_REMOVE), 0);
    // The spoon has a clip for each quarter of the board.
    const std::string side = cell.X() < grid.Width() / 2 ? "left" : "right";
    // The division rounds down: with a width of 9, columns 0 to 3 count as left and 4 to 8 as
    // right.
    return Play(Show(Vector2(cell.Position())), side + (cell.Y() < grid.Height() / 2 ? "_down" : "_up"));
}

Promise<> BoostRowRemoveHandler::Work(Cells cells) {
    const Ref<GridView> grid = cells.at(0)->Grid();
    const int row = cells[0]->Y(), width = grid->Width();
    const Ref<BoostView> knife = Show(Vector2(Vector2Int{0, row}));
    co_await Play(knife, "appear");
    // Column x is hit after 0.035 * x seconds, so column 4 after 0.14. The hits are scheduled once
    // the knife has appeared, when its movement starts too.
    for (int x = 0; x < width; ++x)
        grid->GetCell({x, row})->CollectAfter(RowSecondsPerCell * static_cast<float>(x),
                                              Combination::Of(CombinationType::BOOST_ROW_REMOVE), 0);
    // The knife leaves the board by a few cells. Its time grows with the distance, so it keeps the
    // pace of the hits: for a width of 9 it covers 12 cells in 0.42 seconds and passes each column
    // when that is hit.
    const int beyond = width + 3;
    // Not awaited: the clip "collect" runs during the movement, and its end is the end of the
    // handler.
    Move(knife, Vector2(Vector2Int{beyond, row}), RowSecondsPerCell * static_cast<float>(beyond));
    co_await Play(knife, "collect");
}

Promise<> BoostColumnRemoveHandler::Work(Cells cells) {
    const Ref<GridView> grid = cells.at(0)->Grid();
    const int column = cells[0]->X();
    // Cuts off the empty cells at both ends, so that the fork covers just the used part of the
    // column. Empty cells in between remain. The loop conditions keep `bottom <= top`, so at least
    // one cell is left even in an empty column.
    int top = grid->Height() - 1, bottom = 0;
    while (top > 0 && grid->GetCell({column, top})->IsEmpty()) --top;
    while (bottom < top && grid->GetCell({column, bottom})->IsEmpty()) ++bottom;

    const Ref<BoostView> fork = Show(Vector2(Vector2Int{column, top}));
    co_await Play(fork, "appear");
    // For rows 8 down to 0 this is 9 * 0.12 = 1.08 seconds.
    const float sweep = ColumnSecondsPerCell * static_cast<float>(top - bottom + 1);
    for (int y = top; y >= bottom; --y) {
        // In the same example, row 8 is hit after 0.12 seconds and row 0 after 1.08, just when the
        // fork arrives. The last argument of `CollectAfter` is the rest of the sweep: 0.96 for row
        // 8 and 0 for row 0.
        const float delay = ColumnSecondsPerCell * static_cast<float>(top - y + 1);
        grid->GetCell({column, y})
            ->CollectAfter(delay, Combination::Of(CombinationType::BOOST_COLUMN_REMOVE), sweep - delay);
    }
    Play(fork, "idle", true);
    co_await Move(fork, Vector2(Vector2Int{column, bottom}), sweep);
    co_await Play(fork, "collect");
}

// The cells keep their chips while the mitts carry the figures. The real exchange follows when
// both mitts are done, and it also happens if there are no mitts to show.
Promise<> BoostGloveHandler::Work(Cells cells) {
    const Ref<CellView> first = cells.at(0), second = cells.at(1);
    const Ref<ChipBaseView> chipOfFirst = first->Chip(), chipOfSecond = second->Chip();
    if (!chipOfFirst || !chipOfSecond) co_return;

    // Both chips stay locked until each is in its new cell.
    chipOfFirst->LockedForMoving = chipOfSecond->LockedForMoving = true;
    co_await All({CollectChipAndMoveTo(first, second, false), CollectChipAndMoveTo(second, first, true)});
    // Uses the chips saved at the start: after the first `SetChip`, the second cell no longer
    // holds its old chip.
    for (const auto& [cell, chip] : {std::pair(second, chipOfFirst), std::pair(first, chipOfSecond)}) {
        chip->SetPosition(cell->Position());
        cell->SetChip(chip);
        chip->LockedForMoving = false;
    }
    // Both chips are told of the move before either of them is checked for falling.
    for (const auto& chip : {chipOfFirst, chipOfSecond})
        if (chip && chip->MoveController()) chip->MoveController()->OnMove();
    // Each of the two chips may be able to fall from its new cell.
    for (const auto& chip : {chipOfFirst, chipOfSecond})
        if (chip && chip->MoveController()) chip->MoveController()->CheckMove(false);
}

Promise<> BoostGloveHandler::CollectChipAndMoveTo(Ref<CellView> from, Ref<CellView> to, bool isMirrored) {
    const Ref<BoostView> mitt = Show(Vector2(from->Position()));
    if (!mitt) co_return;
    // Flips the second mitt, so that the two look like a left and a right hand.
    if (isMirrored) mitt->Owner()->SetScale({-1, 1, 1});
    const Ref<Object> chip = from->Chip()->Owner();
    co_await Play(mitt, "appear");
    co_await Play(mitt, "collect");

    // Keeps the chip in the raised drawing order until the coroutine ends, thus also during the
    // clip "finish".
    const Lift lift(&*chip, CarriedOrder);
    const Vector2 place(to->Position());
    Play(mitt, "idle", true);
    // Chip and mitt are moved by separate tweens. Target, duration and easing must be the same for
    // both, or the chip would slip out of the mitt.
    LocalMoveTween(&*chip, place, CarrySeconds).Ease(Easing::InOutQuad);
    co_await LocalMoveTween(mitt->Owner(), place, CarrySeconds).Ease(Easing::InOutQuad).Ending();
    co_await Play(mitt, "finish");
}

Promise<> BoostShakerHandler::Work(Cells) {
    const GridView& grid = *_playfield->Grid();
    // The middle of the board. It is divided as a float vector, so a width of 8 gives 3.5, between
    // two columns.
    const Ref<BoostView> shaker = Show(Vector2(Vector2Int{grid.Width() - 1, grid.Height() - 1}) / 2);
    co_await Play(shaker, "appear");
    const auto shuffle = [this] { return _playfield->ChipsContainer()->Shuffle(); };
    // The shuffle starts 0.2 seconds after the clip "idle", while the shaker is moving.
    // `AllSettled` waits for both parts, even if one of them fails.
    co_await AllSettled({Play(shaker, "idle").Then(this, [shaker] { return Play(shaker, "collect"); }),
                         Wait(ShakeLeadSeconds).Then(this, shuffle)});
}
