/*
 * Runs an obstacle that has to be charged with batteries before hits reach it. A taken battery
 * looks for a mixer on its own grid, and that mixer reserves a place, flies the battery over and
 * then lowers its need. At a need of zero, Collect passes hits on to the base class. The last hit
 * plays the closing clip, and after a delay each chosen cell gets a bubble that hits it on
 * landing. Headless boards skip the flights but do the same counting.
 */
#include "gameplay/chips/machines/ChipMixerView.h"

#include "config/SoundManager.h"
#include "engine/core/Random.h"
#include "gameplay/board/BoardFlight.h"
#include "gameplay/board/CellsEfficiencyHelper.h"
#include "gameplay/board/GridView.h"
#include "gameplay/chips/ChipLook.h"
#include "gameplay/chips/ChipsFactory.h"
#include "gameplay/level/PlayfieldView.h"

#include <algorithm>

COMPONENT_FIELDS(ChipMixerView);
COMPONENT_FIELDS(ChipMixerBatteryView);

static const bool KNOWN[] = {
    ChipsFactory::Know<ChipMixerView>({ChipType::MIXER}),
    ChipsFactory::Know<ChipMixerBatteryView>({ChipType::MIXER_BATTERY}),
};

namespace {
constexpr float BUBBLE_START_FLY_DELAY = 0.9f;
constexpr float ShortestBubbleSeconds = 0.65f, LongestBubbleSeconds = 1.2f;

bool HoldsOnlyColor(const CellView& cell) {
    return cell.Chip() && ChipTypeUtils::IsColor(cell.Chip()->Type()) && !cell.ChipTop() &&
           !cell.ChipBottom() && !cell.ChipBottomHidden();
}
} // namespace

void ChipMixerView::Init(PlayfieldView* playfieldView, GridView* grid, ChipType type, int state, int param) {
    ChipWithStateView::Init(playfieldView, grid, type, state, param);
    _order = GetOrderByState(param);
    // Only a mixer in its highest state reads a need from the parameter; in any other state it can
    // be hit at once. For example, param 259 is 3 | 2 << 7, which means a need of 3 and an order
    // of 2.
    _currentBatteryNeed = _maxBatteryNeed = CurrentState() == MaxState() ? GetNeedBatteryByState(param) : 0;
    ShowCharge();
    Rest();
}

Promise<> ChipMixerView::Collect(const CombinationPtr& combination) {
    return IsCollectState() ? ChipWithStateView::Collect(combination) : Promise<>::Rejected();
}

std::string ChipMixerView::PropellerWeightKey() const {
    return IsCollectState() ? ChipWithStateView::PropellerWeightKey() : "default";
}

// --- Batteries ---

void ChipMixerBatteryView::OnTaken() {
    ChipMixerView* first = nullptr;
    for (ChipBaseView* chip : Playfield()->Factory()->GetAllChipsByType(Grid()->GridIndex(), ChipType::MIXER))
        if (auto* mixer = As<ChipMixerView>(chip);
            mixer->CanAddBattery() && (!first || mixer->Order() < first->Order()))
            first = mixer;
    // On equal order the mixer found first keeps its place, because the comparison is strict. If
    // no mixer has room, the battery is taken without further effect.
    if (first) first->OnBatteryCollected(*this);
}

Promise<> ChipMixerView::FlyChip(Vector2Int from, int batteryId) {
    const RunningAction action(Playfield(), {"ChipMixerView.FlyChip_{0}", batteryId});
    // Reserved before the flight, so that later batteries see it in CanAddBattery. With a need of
    // 2 and two batteries in the air, 2 > 2 is false and a third one goes to another mixer.
    ++_currentBatteryAdd;
    if (!GamePlayConst::IsHeadless()) {
        Missile battery(*this, "Battery", Vector2(from));
        co_await battery.FlyTo(Vector2(Position()) + Look().LandingPoint(),
                               {{-2, 4}, Random::Real(1, 1.5f), Easing::OutQuad});
        if (SoundManager* sound = Sound()) sound->PlaySoundMixerBatteryFlyEnd();
    }
    AddBattery();
}

void ChipMixerView::AddBattery() {
    // Both counters fall together, so a landing doesn't change the number of free places: need 3
    // with 1 flying leaves 2, and so does need 2 with 0 flying.
    --_currentBatteryAdd;
    --_currentBatteryNeed;
    if (GamePlayConst::IsHeadless()) return;
    ShowCharge();
    if (IsCollectState())
        Pause(ShowStep("st_cl-5"));
    else
        ShowStep("st_cl_up");
}

void ChipMixerView::ShowCharge() {
    // The second value is the charged share: 1 battery missing out of 4 gives 0.75. The lower
    // limit of 1 prevents a division by zero for a mixer that started without a need, which shows
    // as full.
    Look().ShowCount(_currentBatteryNeed, 1 - static_cast<float>(_currentBatteryNeed) /
                                                  static_cast<float>(std::max(_maxBatteryNeed, 1)));
}

// --- Bubbles ---

/// Plays the mixer's last clip and sends out its bubbles. Resolved after both, so that the mixer isn't
/// destroyed before its bubbles have left.
Promise<> ChipMixerView::CollectAnimation(const CombinationPtr& combination) {
    // Kept in a field because GetFreeCellPromiseOnCollect hands out the clip's promise alone,
    // without waiting for the bubbles to start.
    _whirled = ChipWithStateView::CollectAnimation(combination);
    return All({_whirled, StartFlyBubbles()});
}

Promise<> ChipMixerView::StartFlyBubbles() {
    const RunningAction action(Playfield(), {"ChipMixerView.StartFlyBubbles_{0}", Id()});
    co_await Wait(BUBBLE_START_FLY_DELAY);
    if (SoundManager* sound = Sound()) sound->PlaySoundMixerFlyBubblesEnd();
    // Targets are chosen after the delay, from the board as it is then. The flights aren't
    // awaited, so the promise resolves when the bubbles set off and not when they land.
    for (CellView* cell : BubbleTargets()) FlyBubble(cell);
}

std::vector<CellView*> ChipMixerView::BubbleTargets() const {
    const auto scores = Grid()->EfficiencyHelper().GetMixerCellsEffectivity();
    // The scores have the same order as Cells(), and there must be at least one. If none is above
    // zero, the bubbles go to cells with a plain colour chip and no other layer.
    const bool anyIsUseful = std::ranges::max(scores) > 0;
    std::vector<CellView*> targets;
    for (std::size_t i = 0; i < scores.size(); ++i) {
        CellView* cell = Grid()->Cells()[i];
        if (cell->Chip() != this && (anyIsUseful ? scores[i] > 0 : HoldsOnlyColor(*cell)))
            targets.push_back(cell);
    }
    return targets;
}

// The cell is passed by value, so the coroutine holds its own reference during the flight.
Promise<> ChipMixerView::FlyBubble(Ref<CellView> cell) {
    const RunningAction action(Playfield(), {"ChipMixerView.FlyBubbleTo_{0}", cell->Id()});
    if (!GamePlayConst::IsHeadless()) {
        Missile bubble(*this, "Bubble", Middle());
        co_await bubble.FlyTo(Vector2(cell->Position()),
                              {{0, 8}, Random::Real(ShortestBubbleSeconds, LongestBubbleSeconds)});
    }
    cell->Collect(Combination::Of(CombinationType::MIXER_BUBBLE), 0.5f);
}
