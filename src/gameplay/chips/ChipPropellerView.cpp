/*
 * Flies a propeller to a cell chosen by score and hits it there, or sets off a carried bomb at
 * that place. Collect starts this through the base class and also hits cells at the launch;
 * TakeOff and FlyToBestTarget then run as coroutines up to FlightEnd. The kinds of propeller
 * differ mainly in two steps: GetBestTargetCells rates the cells by what the landing would hit,
 * and FlightEnd carries it out. The scores come from the grid's efficiency helper, with one entry
 * per cell in the order of Cells().
 */
#include "gameplay/chips/ChipPropellerView.h"

#include "config/SoundManager.h"
#include "core/Utils.h"
#include "gameplay/board/BoardFlight.h"
#include "gameplay/board/CellsEfficiencyHelper.h"
#include "gameplay/board/GridView.h"
#include "gameplay/board/RunningAction.h"
#include "gameplay/chips/ChipLook.h"
#include "gameplay/chips/ChipTNTBombView.h"
#include "gameplay/chips/ChipsFactory.h"
#include "gameplay/level/PlayfieldView.h"

#include <algorithm>
#include <cmath>

COMPONENT_FIELDS(ChipPropellerView);
COMPONENT_FIELDS(ChipPropellerCarrierView);
COMPONENT_FIELDS(ChipPropellerWithTNTView);
COMPONENT_FIELDS(ChipPropellerWithHorizontalBombView);
COMPONENT_FIELDS(ChipPropellerWithVerticalBombView);

static const bool KNOWN[] = {
    ChipsFactory::Know<ChipPropellerView>({ChipType::PROPELLER}),
    ChipsFactory::Know<ChipPropellerWithTNTView>({ChipType::PROPELLER_WITH_TNT}),
    ChipsFactory::Know<ChipPropellerWithHorizontalBombView>({ChipType::PROPELLER_WITH_HORIZONTAL_BOMB}),
    ChipsFactory::Know<ChipPropellerWithVerticalBombView>({ChipType::PROPELLER_WITH_VERTICAL_BOMB}),
};

namespace {
// The propeller's own cell must stay first, because Collect stops after it when the neighbours are
// to be spared.
constexpr Vector2Int launchCells[] = {{0, 0}, {0, 1}, {1, 0}, {0, -1}, {-1, 0}};
constexpr float LaunchSeconds = 0.1f;
constexpr float DropSeconds = 0.3f;
constexpr int FlyingOrder = 300;

/// The cells with the highest score, or none if no score is positive. `scores` has an entry for each cell of
/// the section.
std::vector<CellView*> BestCells(const GridView& grid, const std::vector<int>& scores) {
    std::vector<CellView*> best;
    const int highest = scores.empty() ? 0 : *std::ranges::max_element(scores);
    if (highest < 1) return best;
    for (std::size_t i = 0; i < scores.size(); ++i)
        if (scores[i] == highest) best.push_back(grid.Cells()[i]);
    return best;
}

/// The cells of the row or column where a line bomb would be most useful, or none if it is useful nowhere.
/// `lineOf` gives the number of a cell's row or column.
std::vector<CellView*> CellsOfBestLine(const GridView& grid, int lineCount, int (*lineOf)(const CellView&)) {
    const auto scores = grid.EfficiencyHelper().GetCellsEffectivityPropeller();
    // The results of lineOf are indexes into this list, so they have to lie between 0 and
    // lineCount - 1, and lineCount has to be at least 1.
    std::vector<int> sums(static_cast<std::size_t>(lineCount));
    for (std::size_t i = 0; i < scores.size(); ++i)
        sums[static_cast<std::size_t>(lineOf(*grid.Cells()[i]))] += scores[i];
    const int highest = *std::ranges::max_element(sums);
    std::vector<CellView*> cells;
    if (highest < 1) return cells;
    std::vector<int> best;
    for (int line = 0; line < lineCount; ++line)
        if (sums[static_cast<std::size_t>(line)] == highest) best.push_back(line);
    const int chosen = Utils::RandomElement(best);
    for (const auto& cell : grid.Cells())
        if (lineOf(*cell) == chosen && !cell->IsEmpty()) cells.push_back(cell);
    return cells;
}
} // namespace

const CombinationPtr& ChipPropellerView::BOMB_RESULT_COMBINATION() {
    static const CombinationPtr combination = [] {
        Combination result(CombinationType::BOMB_SINGLE);
        result.ReachesUnderHoney = true;
        return std::make_shared<const Combination>(std::move(result));
    }();
    return combination;
}

Promise<> ChipPropellerView::Collect(const CombinationPtr& combination) {
    if (IsDestroyed()) return Promise<>::Resolved();
    if (LockedForDestroying) return Promise<>::Rejected();
    const Keep<ChipPropellerView> self(this);
    // Fetches the grid before the hit, since the propeller may no longer have one afterwards.
    const Ref<GridView> grid = Grid();
    const Promise<> collected = ChipBombAbstractView::Collect(combination);
    if (!IsDestroyed()) return collected; // honey took the hit, and the propeller stays

    const auto launch = Combination::Of(CombinationType::BOMB_PROPELLER);
    for (const Vector2Int step : launchCells) {
        if (!NeedRemoveChipsWhenStartFlight && step != Vector2Int()) break;
        if (CellView* cell = grid->GetCell(Position() + step))
            cell->CollectAfter(LaunchSeconds * GamePlayConst::TIME_SCALE(), launch, 0);
    }
    return collected;
}

Promise<> ChipPropellerView::CollectAnimation(const CombinationPtr& combination) {
    ChipBombAbstractView::CollectAnimation(nullptr);
    Look().SetOrder(FlyingOrder);
    return TakeOff();
}

Promise<> ChipPropellerView::TakeOff() {
    co_await PlayClip("collect_1");
    co_await FlyToBestTarget();
}

Promise<> ChipPropellerView::FlyToBestTarget() {
    const RunningAction action(Playfield(), {"ChipPropellerView.FlyToBestTarget{0}", Id()});
    PlayClip("fly", true);
    for (;;) {
        // The target can change during the flight. Fly then gives false, and the loop comes back
        // here for a new one.
        CellView* cell = GetTarget();
        if (!cell) {
            co_await EndWithoutTarget();
            break;
        }
        const FlightTarget target(cell);
        const bool arrived =
            co_await Fly(Owner(), Vector2(cell->Position()), {}, [&] { return target.HasChanged(); });
        if (!arrived) continue;
        co_await FlightEnd(target.Cell());
        break;
    }
    // The coroutine doesn't wait for this clip, so the flight counts as over while it plays. The
    // propeller is destroyed only afterwards, and Exists is checked because it may be gone by
    // then.
    PlayClip("collect_2").Finally(this, [this] {
        if (Exists()) SetDestroyed();
    });
}

CellView* ChipPropellerView::GetTarget() const {
    auto cells = GetBestTargetCells();
    // If no cell has a positive score, a random uncovered chip will do. The list can still be
    // empty after this; FlyToBestTarget handles a missing target.
    if (cells.empty())
        for (const auto& cell : Grid()->Cells())
            if (!cell->IsEmpty() && cell->Chip() && !cell->ChipTop()) cells.push_back(cell);
    return Utils::RandomElement(cells);
}

std::vector<CellView*> ChipPropellerView::GetBestTargetCells() const {
    return BestCells(*Grid(), Grid()->EfficiencyHelper().GetCellsEffectivityPropeller());
}

Promise<> ChipPropellerView::FlightEnd(CellView* cell) {
    if (!GamePlayConst::IsHeadless()) CreateFragments(cell->Position());
    cell->Collect(Combination::Of(CombinationType::BOMB_PROPELLER), 0.5f);
    if (SoundManager* sound = Sound()) sound->PlayBoostCoffeeGrinderLandingSound();
    return Promise<>::Resolved();
}

// --- With another bomb ---

Promise<> ChipPropellerCarrierView::FlightEnd(CellView* cell) {
    // Copied before the wait, so the cell itself isn't needed afterwards.
    const Vector2Int place = cell->Position();
    if (!GamePlayConst::IsHeadless())
        co_await DelayedCall::Wait(DropSeconds * GamePlayConst::TIME_SCALE(), Grid());
    ChipBaseView* bomb = Playfield()->Factory()->Create(Grid(), Payload());
    // The bomb gets a position but isn't put into the cell here, so it doesn't replace the chip
    // that lies there.
    bomb->SetPosition(place);
    Look().Hide(true); // the propeller disappears as soon as its bomb goes off
    const std::vector<Promise<>> ending{bomb->Collect(BOMB_RESULT_COMBINATION())};
    co_await AllSettled(ending);
}

Promise<> ChipPropellerCarrierView::EndWithoutTarget() {
    const Vector3 place = Owner()->LocalPosition();
    // Rounds to the nearest cell and keeps the result on the grid, because FlightEnd needs a cell.
    // With 9 columns, 4.6 becomes 5, 9.3 becomes 8 and -0.7 becomes 0.
    const auto nearest = [](float at, int count) {
        return std::clamp(static_cast<int>(std::lrint(at)), 0, count - 1);
    };
    return FlightEnd(
        Grid()->GetCell({nearest(place.x, Grid()->Width()), nearest(place.y, Grid()->Height())}));
}

/// The cells where a TNT bomb's blast would be most useful.
std::vector<CellView*> ChipPropellerWithTNTView::GetBestTargetCells() const {
    const GridView& grid = *Grid();
    const auto scores = grid.EfficiencyHelper().GetCellsEffectivityPropeller();
    constexpr int force = ChipTNTBombView::DEFAULT_FORCE;
    std::vector<int> sums;
    for (const auto& middle : grid.Cells()) {
        // An empty cell still gets its 0, because BestCells needs the sums to line up with the
        // grid's cells.
        int& sum = sums.emplace_back(0);
        if (middle->IsEmpty()) continue;
        // The square is cut off at the edges of the grid: with a force of 2, a middle at x = 1
        // would take in columns 0 to 3.
        for (int x = std::max(middle->X() - force, 0); x <= std::min(middle->X() + force, grid.Width() - 1);
             ++x)
            for (int y = std::max(middle->Y() - force, 0);
                 y <= std::min(middle->Y() + force, grid.Height() - 1); ++y)
                sum += scores[grid.IndexOf({x, y})];
    }
    return BestCells(grid, sums);
}

std::vector<CellView*> ChipPropellerWithHorizontalBombView::GetBestTargetCells() const {
    // A row is known by its Y, so there are as many lines to compare as the grid is high. For the
    // vertical bomb, X and the width take their place.
    return CellsOfBestLine(*Grid(), Grid()->Height(), [](const CellView& cell) { return cell.Y(); });
}

std::vector<CellView*> ChipPropellerWithVerticalBombView::GetBestTargetCells() const {
    return CellsOfBestLine(*Grid(), Grid()->Width(), [](const CellView& cell) { return cell.X(); });
}
