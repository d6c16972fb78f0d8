#include "gameplay/board/ChipsContainerView.h"

#include "config/SoundManager.h"
#include "config/levels/LevelData.h"
#include "core/Game.h"
#include "core/Locker.h"
#include "core/Utils.h"
#include "engine/core/Log.h"
#include "engine/time/ObjectTweens.h"
#include "gameplay/board/ColorBoard.h"
#include "gameplay/board/CombinationFinder.h"
#include "gameplay/board/GridView.h"
#include "gameplay/chips/ChipCommonView.h"
#include "gameplay/chips/ChipHoneyView.h"
#include "gameplay/chips/ChipLook.h"
#include "gameplay/chips/ChipsFactory.h"
#include "gameplay/level/GameStats.h"
#include "gameplay/level/LevelWarning.h"
#include "gameplay/level/PlayfieldView.h"

#include <algorithm>

COMPONENT_FIELDS(ChipsContainerView);

namespace {
constexpr int MaxFillPasses = 10;
constexpr int MaxShuffles = 100;
constexpr float ShuffleSeconds = 1;
constexpr int ShuffleOrder = 200;
} // namespace

void ChipsContainerView::Init(GridView* gridView, PlayfieldView* playfieldView) {
    _gridView = gridView;
    _playfieldView = playfieldView;
    Draw();
    if (playfieldView->Factory()->GetChipsCount(gridView->GridIndex(), ChipType::HONEY_BOTTOM))
        gridView->OnPlayerActionEndEvent.Add(this, &ChipsContainerView::SpreadHoney);
}

std::vector<ChipBaseView*> ChipsContainerView::GetAllChipsByType(ChipType type) const {
    std::vector<ChipBaseView*> chips;
    for (const auto& cell : _gridView->Cells())
        for (const ChipLayer layer :
             {ChipLayer::COMMON, ChipLayer::BOTTOM, ChipLayer::TOP, ChipLayer::HIDDEN_BOTTOM})
            if (ChipBaseView* chip = cell->GetChip(layer); chip && chip->Type() == type)
                Utils::AddOnce(chips, chip);
    return chips;
}

// --- The first filling ---

void ChipsContainerView::Draw() {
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
    if (!itemId || itemId == static_cast<int>(ChipType::NO_CHIP)) return;
    const auto refuse = [&](const char* why) {
        LevelWarning(_playfieldView->Factory()->Place() + ": a chip of kind " + std::to_string(itemId) +
                     " is left out, " + why);
    };
    if (!chip) return refuse("the kind is unknown");
    chip->SetPosition(cell->Position());
    if (!ChipTypeUtils::CanLieIn(static_cast<ChipType>(itemId), layer)) {
        chip->SetDestroyed();
        return refuse("it can't lie in that layer");
    }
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
        const auto available = factory.GetAvailableChipTypes(_gridView, x, false, true);
        for (int y = 0; y < _gridView->Height(); ++y) {
            CellView* cell = _gridView->GetCell({x, y});
            if (cell->IsEmpty() || cell->Chip() || cell->Data()->HasChipType(ChipType::NO_CHIP)) continue;
            ChipBaseView* chip = factory.Create(_gridView, factory.GenerateNewChipType(available));
            if (!chip) break;
            chip->SetPosition({x, y});
            cell->SetChipWithoutRefill(chip);
            if (auto* common = As<ChipCommonView>(chip)) {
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
    do {
        ColorBoard board(*_gridView);
        for (ChipCommonView* chip : chips) ColorRandomChip(chip, board);
    } while (++passes < MaxFillPasses && !_playfieldView->CombinationFinder()->GetCandidate(_gridView));
    if (passes == MaxFillPasses) LogMessage("generateAllCounter " + std::to_string(passes) + "; ");
    for (ChipCommonView* chip : chips) {
        if (chip->Type() != ChipType::UNDEFINED) continue;
        const auto& available =
            _playfieldView->Factory()->GetAvailableChipTypes(_gridView, chip->X(), false, true);
        const ChipType type = Utils::RandomElement(available).second;
        if (ChipTypeUtils::IsColor(type)) chip->ChangeColor(static_cast<ChipColor>(type));
    }
}

/// Tries the kinds of the column, drawn by weight, until no match lies ready. The last one stays when each of
/// them makes one.
void ChipsContainerView::ColorRandomChip(ChipCommonView* chip, ColorBoard& board) {
    ChipsFactory& factory = *_playfieldView->Factory();
    auto left = factory.GetAvailableChipTypes(_gridView, chip->X(), false, true);
    do {
        // On a level made harder colours come out of a bag, which may give one that was tried already.
        auto drawn =
            std::ranges::find(left, factory.GenerateNewChipType(left), &std::pair<float, ChipType>::second);
        if (drawn == left.end()) drawn = left.begin();
        const ChipType type = drawn->second;
        left.erase(drawn);
        if (!ChipTypeUtils::IsColor(type)) continue;
        chip->ChangeColor(static_cast<ChipColor>(type));
        board.Paint(chip->Position(), chip->Color());
    } while (!left.empty() && (chip->Color() == ChipColor::UNDEFINED || board.HasMatch()));
}

/// A level may hide more than its goal asks for.
void ChipsContainerView::GenerateRandomHiddenChips() {
    int wanted = 0;
    for (const LevelGoal& goal : _playfieldView->Level()->Goals)
        if (goal.Id() == ChipType::HIDDEN_OBJECT) wanted += goal.ChipCount();
    auto hidden = GetAllChipsByType(ChipType::HIDDEN_OBJECT);
    while (static_cast<int>(hidden.size()) > wanted) Utils::TakeRandomElement(hidden)->Remove(0);
}

void ChipsContainerView::SpreadHoney() {
    if (!std::exchange(ChipHoneyBottomView::NeedToGenerateHoneyTop, true)) return;
    ChipsFactory& factory = *_playfieldView->Factory();
    std::vector<CellView*> cells;
    for (const ChipBaseView* honey :
         factory.GetAllChipsByType(_gridView->GridIndex(), ChipType::HONEY_BOTTOM))
        if (!honey->IsDestroyed() && honey->Cell() && !honey->Cell()->ChipTop())
            cells.push_back(honey->Cell());
    if (cells.empty()) return;
    CellView* cell = Utils::RandomElement(cells);
    ChipBaseView* honey = factory.Create(_gridView, ChipType::HONEY_TOP);
    honey->SetPosition(cell->Position());
    cell->SetChip(honey, ChipLayer::TOP);
    honey->Appear();
}

// --- Shuffling ---

Promise<> ChipsContainerView::CheckForCombinationCandidate() {
    if (_playfieldView->CombinationFinder()->GetCandidate(_gridView)) return Promise<>::Resolved();
    return Shuffle();
}

Promise<> ChipsContainerView::Shuffle() {
    if (_shuffle.IsPending()) return _shuffle;
    LogMessage("Shuffle");
    std::vector<CellView*> cells;
    std::vector<Ref<ChipBaseView>> chips;
    for (const auto& cell : _gridView->Cells())
        if (auto* chip = As<ChipCommonView>(cell->Chip());
            chip && !chip->IsDestroyed() && !chip->LockedForMoving && !cell->ChipTop()) {
            cells.push_back(cell);
            chips.emplace_back(chip);
        }
    _playfieldView->Stats()->OnShuffle();

    const auto lay = [&cells](const std::vector<Ref<ChipBaseView>>& order) {
        for (std::size_t i = 0; i < cells.size(); ++i) {
            order[i]->SetPositionWithoutChangeTransform(cells[i]->Position());
            cells[i]->SetChipWithoutRefill(order[i]);
        }
    };
    const auto& finder = *_playfieldView->CombinationFinder();
    const auto former = chips;
    const bool matchHelps = _playfieldView->Chains.AllowsShuffleForMatch();
    const auto hasMove = [&] { return finder.GetCandidate(_gridView).has_value(); };
    bool helps = false;
    for (int i = 0; i < 2 * MaxShuffles && !helps; ++i) {
        Utils::Shuffle(chips);
        lay(chips);
        // Where no move can be had a ready match will do: what comes in after it may bring one.
        helps = finder.HasMatch(_gridView) ? matchHelps && i >= MaxShuffles : hasMove();
    }
    if (!helps) lay(former);
    return _shuffle = EndShuffle(std::move(chips), helps || hasMove());
}

Promise<> ChipsContainerView::EndShuffle(std::vector<Ref<ChipBaseView>> chips, bool helps) {
    const RunningAction action(_playfieldView, ShuffleTag);
    const LockHold lock = Locker::Hold(ShuffleTag);
    if (!helps) {
        LogMessage("Shuffle failed. No combinations");
        throw Rejection();
    }
    if (GamePlayConst::IsForceAnimation()) {
        for (const auto& chip : chips) chip->SetPosition(chip->Position());
    } else {
        if (Game::Sound) Game::Sound->PlaySoundShuffle();
        std::vector<Promise<>> flights;
        for (const auto& chip : chips) {
            chip->LockedForMoving = true; // a hamster may want to climb just now
            chip->Look().SetOrder(ShuffleOrder);
            flights.push_back(
                LocalMoveTween(chip->Owner(), Vector2(chip->Position()), ShuffleSeconds).Ending());
        }
        co_await AllSettled(flights);
        for (const auto& chip : chips) {
            if (!chip || chip->IsDestroyed()) continue;
            chip->LockedForMoving = false;
            chip->Look().SetOrder(chip->SortDefault());
        }
    }
    _playfieldView->CombinationFinder()->CheckForCollectDelayed();
}
