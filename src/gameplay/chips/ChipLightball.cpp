/*
 * Runs the light ball and the pair made of two. Collect settles the colour, and perhaps a kind of
 * bomb, from the swap; CollectAnimation then gathers matching chips one by one in _selected, locks
 * them, and takes them together in TakeSelected. Convert replaces a chip by a bomb within its
 * entry, so the same final step sets off the bombs. The pair needs no such list: it sends one wave
 * of hits over the whole grid.
 */
#include "gameplay/chips/ChipLightball.h"

#include "config/SoundManager.h"
#include "engine/core/Random.h"
#include "gameplay/board/GridView.h"
#include "gameplay/board/HitWave.h"
#include "gameplay/board/RunningAction.h"
#include "gameplay/chips/ChipCommonView.h"
#include "gameplay/chips/ChipLook.h"
#include "gameplay/chips/ChipPropellerView.h"
#include "gameplay/chips/ChipsFactory.h"
#include "gameplay/level/PlayfieldView.h"

#include <algorithm>

COMPONENT_FIELDS(ChipLightball);
COMPONENT_FIELDS(ChipDoubleLightBombView);

static const bool KNOWN[] = {
    ChipsFactory::Know<ChipLightball>({ChipType::LIGHTBALL}),
    ChipsFactory::Know<ChipDoubleLightBombView>({ChipType::DOUBLE_LIGHT}),
};

namespace {
constexpr float SecondsBetweenRays = 0.1f;
constexpr float SecondsForLateChips = 0.5f;
constexpr float RaySeconds = 0.2f;
/// The most chips that one light ball takes. Without this limit, it could take far more in a level where all
/// new chips have the same colour.
constexpr std::size_t MostRays = 2 * GamePlayConst::MAX_WIDTH * GamePlayConst::MAX_HEIGHT;

constexpr float DoubleStartSeconds = 2.0f;
constexpr float DoubleSecondsPerCell = 0.1f;
} // namespace

Promise<> ChipLightball::Collect(const CombinationPtr& combination) {
    if (IsDestroyed()) return Promise<>::Resolved();
    if (LockedForDestroying) return Promise<>::Rejected();
    // The partner can be found only if the combination has both cells of a swap. This has to
    // happen before the base class goes on, because SelectChips falls back to GetMaxColor if
    // RemoveColor is still UNDEFINED.
    if (combination && combination->FromCell && combination->ToCell) ChooseByPartner(*combination);
    return ChipBombAbstractView::Collect(combination);
}

void ChipLightball::ChooseByPartner(const Combination& combination) {
    const ChipBaseView* partner = combination.ToCell->Chip();
    // The ball may lie at either end of the swap, so the partner is the chip that isn't this one.
    if (partner == this) partner = combination.FromCell->Chip();
    if (partner && partner->MatchColor() != ChipColor::UNDEFINED) {
        RemoveColor = partner->MatchColor();
        return;
    }
    switch (combination.Type) {
    case CombinationType::BOMB_LIGHT_TNT_COMBINATION:
        ChangeToType = ChipType::TNT;
        break;
    case CombinationType::BOMB_LIGHT_PROPELLER_COMBINATION:
        ChangeToType = ChipType::PROPELLER;
        break;
    case CombinationType::BOMB_LIGHT_LINE_COMBINATION:
        ChangeToType = ChipType::VERTICAL_BOMB;
        break;
    default:
        break;
    }
}

/// The colour with the most uncovered chips in the section.
ChipColor ChipLightball::GetMaxColor() const {
    std::vector<std::pair<ChipColor, int>> counts;
    for (const auto& cell : Grid()->Cells()) {
        const ChipBaseView* chip = cell->Chip();
        if (!chip || chip->MatchColor() == ChipColor::UNDEFINED || cell->ChipTop()) continue;
        const auto known = std::ranges::find_if(
            counts, [=](const auto& entry) { return entry.first == chip->MatchColor(); });
        if (known == counts.end())
            counts.emplace_back(chip->MatchColor(), 1);
        else
            ++known->second;
    }
    // Starts at zero with a strict comparison: RED comes out if no chip was counted, and in a tie
    // the colour met first wins. With 4 blue chips met before 4 green ones, the result is BLUE.
    std::pair<ChipColor, int> best{ChipColor::RED, 0};
    for (const auto& entry : counts)
        if (entry.second > best.second) best = entry;
    return best.first;
}

Promise<> ChipLightball::CollectAnimation(const CombinationPtr& combination) {
    if (!GamePlayConst::IsHeadless()) return Shine();
    SelectChips();
    TakeSelected();
    _freeCellPromise.Resolve();
    return Promise<>::Resolved();
}

Promise<> ChipLightball::Shine() {
    RunningAction action(Playfield(), "ChipLightball");
    Look().SetOrder(SortOnCollect());
    if (SoundManager* sound = Sound()) sound->PlaySoundLightBombEffectStart();
    co_await PlayClip("collect_begin");
    PlayClip("fly", true);
    co_await SelectChips();
    if (SoundManager* sound = Sound()) {
        sound->PlaySoundLightBombExplosion();
        sound->PlaySoundLightBombEffectStop();
    }
    TakeSelected();
    Look().Collect(nullptr);
    CreateFragments(Position());
    _freeCellPromise.Resolve();
    action.Release();
    co_await PlayClip("collect");
}

/// Sends rays to the chips of the colour `RemoveColor`, one after the other. Ends after two searches in a row
/// without a chip; between them, falling chips have time to land.
Promise<> ChipLightball::SelectChips() {
    if (RemoveColor == ChipColor::UNDEFINED) RemoveColor = GetMaxColor();
    bool waitedForLateChips = false;
    for (;;) {
        const bool found = SelectChip();
        if (!found && waitedForLateChips) co_return;
        waitedForLateChips = !found;
        // At a time scale of 1, the last chip gets 0.1 + 0.5 = 0.6 seconds before the search ends.
        // That is longer than the 0.2 seconds of its ray, so its Convert comes due before
        // TakeSelected.
        if (!GamePlayConst::IsHeadless())
            co_await DelayedCall::Wait(
                (found ? SecondsBetweenRays : SecondsForLateChips) * GamePlayConst::TIME_SCALE(), this);
    }
}

bool ChipLightball::SelectChip() {
    // At the limit this looks like a search without a result, so SelectChips ends in its usual
    // way.
    if (_selected.size() >= MostRays) return false;
    for (const auto& cell : Grid()->Cells()) {
        auto* chip = As<ChipCommonView>(cell->Chip());
        if (!chip || chip->Color() != RemoveColor || !cell->IsOpenForMatch()) continue;
        if (chip->LockedForMoving || chip->LockedForDestroying) continue;
        // The locks also mark the chip as chosen: the check above skips it in the next search, and
        // in the search of another light ball.
        chip->LockedForMoving = chip->LockedForDestroying = true;
        // The list and the delayed Convert share this entry, so a bomb that Convert puts into it
        // is what TakeSelected finds.
        const auto selected = std::make_shared<Selected>(Selected{cell.Get(), chip});
        _selected.push_back(selected);
        Look().ShowRay(chip->Position(), chip->Type(), ChangeToType != ChipType::UNDEFINED, RaySeconds);
        if (ChangeToType != ChipType::UNDEFINED) After(RaySeconds, [this, selected] { Convert(*selected); });
        return true;
    }
    return false;
}

void ChipLightball::Convert(Selected& selected) {
    const Ref<ChipBaseView> chip = selected.chip;
    // A chip under honey isn't turned into a bomb.
    if (!chip || !selected.cell || selected.cell->ChipTop()) return;
    ChipType type = ChangeToType;
    if (type == ChipType::VERTICAL_BOMB && Random::Share() >= 0.5f) type = ChipType::HORIZONTAL_BOMB;
    const Vector2Int place = chip->Position();
    // The lock from SelectChip has to go before the hit, or the chip would be treated as locked.
    // LockedForMoving stays set.
    chip->LockedForDestroying = false;
    chip->Collect(nullptr);
    const ChipBaseView* present = selected.cell->Chip();
    // No bomb is made if the chip survived the hit or another chip already fills the cell. The
    // entry then isn't changed.
    if ((chip && !chip->IsDestroyed()) || (present && present != chip)) return;

    ChipBaseView* bomb = Playfield()->Factory()->Create(Grid(), type);
    // With the flag set, the propeller would also hit the four neighbouring cells at its launch.
    if (auto* propeller = As<ChipPropellerView>(bomb)) propeller->NeedRemoveChipsWhenStartFlight = false;
    bomb->SetPosition(place);
    bomb->Appear();
    selected.cell->SetChip(bomb);
    bomb->LockedForMoving = true;
    selected.chip = bomb;
}

void ChipLightball::TakeSelected() {
    // The exchange empties the member before the first hit, so nothing that these hits set off can
    // change the list during the loop.
    for (const auto& selected : std::exchange(_selected, {})) {
        ChipBaseView* chip = selected->chip;
        if (!chip || chip->IsDestroyed()) continue;
        chip->LockedForMoving = chip->LockedForDestroying = false;
        chip->Collect(Combination::Of(CombinationType::BOMB_LIGHT_SINGLE));
    }
    Look().HideRays();
    if (Cell()) Cell()->Collect(Combination::Of(CombinationType::BOMB_SINGLE));
}

// --- Two of them ---

Promise<> ChipDoubleLightBombView::Collect(const CombinationPtr& combination) {
    if (IsDestroyed()) return Promise<>::Resolved();
    // Keeps this object alive to the end of the method, which still uses it after the base class's
    // Collect.
    const Keep<ChipDoubleLightBombView> self(this);
    const Promise<> collected = ChipBombAbstractView::Collect(combination);
    if (SoundManager* sound = Sound()) sound->PlaySoundLightBombEffectStart();
    After(DoubleStartSeconds * GamePlayConst::TIME_SCALE(), [] {
        if (SoundManager* sound = Sound()) {
            sound->PlaySoundLightBombExplosion();
            sound->PlaySoundLightBombEffectStop();
        }
    });

    HitWave wave{combination};
    wave.start = DoubleStartSeconds;
    wave.secondsPerCell = DoubleSecondsPerCell;
    wave.timeToFreeCell = 0.5f;
    const GridView& grid = *Playfield()->Grid();
    // The two corners span the whole grid: with 9 columns and 9 rows, they are {0, 0} and {8, 8}.
    // The returned time is the delay after which _freeCellPromise is resolved.
    const float last = wave.Run(grid, Position(), {0, 0}, {grid.Width() - 1, grid.Height() - 1});
    After(last, [this] { _freeCellPromise.ResolveOnce(); });
    return collected;
}
