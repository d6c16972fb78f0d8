/*
 * Sends a bottle from a fridge to a cell and hits that cell, choosing again if the target changes
 * on the way. Launch keeps one missile for the whole trip and calls GetTarget before each leg. It
 * ends after the first hit, or when GetTarget returns null.
 */
#include "gameplay/chips/machines/ColaBottleRocketView.h"

#include "config/SoundManager.h"
#include "core/Utils.h"
#include "gameplay/board/BoardFlight.h"
#include "gameplay/board/CellsEfficiencyHelper.h"
#include "gameplay/board/GridView.h"
#include "gameplay/chips/ChipBaseView.h"
#include "gameplay/level/PlayfieldView.h"

#include <algorithm>

namespace {
/// The bottle's curve, which bends downwards and ends in a spiral around the target.
const FlightPath RocketPath{.bend = {0, -2}, .easing = Easing::Linear, .spiral = 1};
} // namespace

ColaBottleRocketView::ColaBottleRocketView(GridView* grid)
    : _grid(grid) {}

Promise<> ColaBottleRocketView::Launch(const ChipBaseView& fridge) {
    const RunningAction action(_grid->Playfield(), {"ColaBottleRocketView.Launch {0}", fridge.Id()});
    Missile rocket(fridge, "Rocket", fridge.Middle());
    while (CellView* cell = GetTarget()) {
        const FlightTarget target(cell);
        // The flight breaks off when the target has changed. The loop then picks a new cell, and
        // the same missile flies on.
        if (!co_await rocket.FlyTo(Vector2(cell->Position()), RocketPath,
                                   [&] { return target.HasChanged(); }))
            continue;
        target.Cell()->Collect(Combination::Of(CombinationType::COLA_BOTTLE), 0.5f);
        if (SoundManager* sounds = PlayfieldView::Sounds()) sounds->PlayColaBottleLandingSound();
        break;
    }
}

CellView* ColaBottleRocketView::GetTarget() const {
    const auto scores = _grid->EfficiencyHelper().GetCellsEffectivity();
    // The lower limit of 1 keeps cells with a score of 0 out of the best list. Scores of 0, 3 and
    // 3 leave two equal candidates, while all zeros leave none, and the choice falls to the other
    // list.
    const int highest = std::max(std::ranges::max(scores), 1);
    std::vector<CellView*> best, others;
    for (std::size_t i = 0; i < scores.size(); ++i) {
        CellView* cell = _grid->Cells()[i];
        if (!cell->Chip() || cell->Chip()->Type() == ChipType::FRIDGE) continue;
        if (scores[i] == highest) best.push_back(cell);
        if (!cell->IsEmpty() && !cell->ChipTop()) others.push_back(cell);
    }
    // Launch relies on getting null here when both lists are empty, as its loop has no other end
    // without a hit.
    return Utils::RandomElement(best.empty() ? others : best);
}
