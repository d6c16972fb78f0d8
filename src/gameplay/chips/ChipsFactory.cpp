#include "gameplay/chips/ChipsFactory.h"

#include "config/levels/LevelChipGroup.h"
#include "config/levels/LevelData.h"
#include "config/levels/LevelGridSmart.h"
#include "core/Util.h"
#include "core/Utils.h"
#include "engine/core/Random.h"
#include "gameplay/board/ChipsContainerView.h"
#include "gameplay/board/GridView.h"
#include "gameplay/chips/ChipBaseView.h"
#include "gameplay/level/GameStats.h"
#include "gameplay/level/LevelWarning.h"
#include "gameplay/level/PlayfieldView.h"

#include <algorithm>

COMPONENT_FIELDS(ChipsFactory);

// --- Known kinds ---

std::size_t ChipsFactory::IndexOf(ChipType type) {
    constexpr int firstMarker = static_cast<int>(ChipType::SCROLL_BORDER);
    const int number = static_cast<int>(type);
    if (number >= 0 && number < MarkersAt) return static_cast<std::size_t>(number);
    const bool isMarker = number >= firstMarker && number <= static_cast<int>(ChipType::NO_CHIP);
    return isMarker ? static_cast<std::size_t>(MarkersAt + number - firstMarker) : 0;
}

std::array<const ClassInfo*, ChipsFactory::KindCount>& ChipsFactory::Classes() {
    static std::array<const ClassInfo*, KindCount> classes{};
    return classes;
}

bool ChipsFactory::Know(std::initializer_list<ChipType> types, const ClassInfo& chipClass) {
    for (const ChipType type : types) Classes()[IndexOf(type)] = &chipClass;
    return true;
}

bool ChipsFactory::Knows(ChipType type) {
    return Classes()[IndexOf(type)];
}

void ChipsFactory::Init(PlayfieldView* playfield) {
    _playfield = playfield;
    const LevelData& level = *playfield->Level();
    for (const ChipType color : ChipTypeUtils::ColorChips)
        if (level.HasFallingChip(color)) _canFallColorChips.push_back(color);
    for (const LevelChipGroup& group : level.Groups)
        for (const ChipType type : group.Chips)
            if (!ChipTypeUtils::CanComeIn(type))
                LevelWarning(playfield->Place() + ", group " + std::to_string(group.Id) + ": chips of kind " +
                             std::to_string(static_cast<int>(type)) + " can't come in and are left out");
}

// --- Making chips ---

ChipBaseView* ChipsFactory::Create(GridView* grid, ChipType type, int state, int param) {
    const ClassInfo* chipClass = Classes()[IndexOf(type)];
    if (!chipClass) return nullptr;
    Object* container = grid->ChipsContainer()->Owner();
    const Object* original = GamePlayConst::IsForceAnimation() ? nullptr : _templates[IndexOf(type)].Get();
    Object* object = original ? Object::Copy(original, container) : Object::New("Chip", container);
    auto* chip = static_cast<ChipBaseView*>(object->Get(*chipClass));
    if (!chip) chip = static_cast<ChipBaseView*>(object->Add(*chipClass));
    if (original) chip->FindLook();
    chip->Init(_playfield, grid, type, state, param);
    return chip;
}

ChipBaseView* ChipsFactory::CreateChip(GridView* grid, const CellData& cell) {
    return Create(grid, static_cast<ChipType>(cell.ItemId()), cell.ItemState(), cell.Param());
}
ChipBaseView* ChipsFactory::CreateBottomChip(GridView* grid, const CellData& cell) {
    return Create(grid, static_cast<ChipType>(cell.BottomItemId()), cell.BottomItemState());
}
ChipBaseView* ChipsFactory::CreateTopChip(GridView* grid, const CellData& cell) {
    return Create(grid, static_cast<ChipType>(cell.TopItemId()), cell.TopItemState());
}
ChipBaseView* ChipsFactory::CreateBottomHiddenChip(GridView* grid, const CellData& cell) {
    return Create(grid, static_cast<ChipType>(cell.BottomHiddenItemId()), cell.BottomHiddenItemState());
}

ChipBaseView* ChipsFactory::GenerateNewChip(CellView* cell, bool isFall) {
    GridView* grid = cell->Grid();
    if (_playfield->IsSuperBoomActive)
        return Create(grid, static_cast<ChipType>(Random::Whole(ChipTypeUtils::MIN_COLOR_CHIP,
                                                                ChipTypeUtils::MAX_COLOR_CHIP + 1)));
    return Create(grid, GenerateNewChipType(GetAvailableChipTypes(grid, cell->X(), isFall, false)));
}

std::string ChipsFactory::Place() const {
    if (!_cell) return _playfield->Place();
    return _playfield->Place() + ", section " + std::to_string(_cell->Grid()->GridIndex()) + ", cell (" +
           std::to_string(_cell->X()) + ", " + std::to_string(_cell->Y()) + ")";
}

// --- Live chips ---

void ChipsFactory::OnCreateChip(ChipBaseView* chip) {
    const auto section = static_cast<std::size_t>(chip->Grid()->GridIndex());
    if (section >= _allChips.size()) _allChips.resize(section + 1);
    ChipList& list = _allChips[section][IndexOf(chip->Type())];
    list.push_back(chip);
    OnChipCountChange.Raise(chip->Grid()->GridIndex(), chip->Type(), static_cast<int>(list.size()));
}

void ChipsFactory::OnDestroyChip(ChipBaseView* chip) {
    if (!chip->Grid()) return;
    const int section = chip->Grid()->GridIndex();
    int count = 0;
    if (section < static_cast<int>(_allChips.size())) {
        ChipList& list = _allChips[static_cast<std::size_t>(section)][IndexOf(chip->Type())];
        std::erase(list, chip);
        count = static_cast<int>(list.size());
    }
    OnChipCountChange.Raise(section, chip->Type(), count);
}

const ChipsFactory::ChipList& ChipsFactory::GetAllChipsByType(int gridIndex, ChipType type) const {
    static const ChipList none;
    if (gridIndex < 0 || gridIndex >= static_cast<int>(_allChips.size())) return none;
    return _allChips[static_cast<std::size_t>(gridIndex)][IndexOf(type)];
}

int ChipsFactory::GetChipsCount(ChipType type) const {
    int count = 0;
    for (const auto& section : _allChips) count += static_cast<int>(section[IndexOf(type)].size());
    return count;
}

int ChipsFactory::GetChipsCount(int gridIndex, ChipType type) const {
    return static_cast<int>(GetAllChipsByType(gridIndex, type).size());
}

ChipType ChipsFactory::GetMinimumColorChipType(int gridIndex, ChipType chip) const {
    ChipType rarest = chip;
    for (const ChipType color : _canFallColorChips)
        if (GetChipsCount(gridIndex, color) < GetChipsCount(gridIndex, rarest)) rarest = color;
    return rarest;
}

// --- Choosing a kind ---

ChipType ChipsFactory::TakePredefinedChipType(GridView* grid, int x) {
    LevelGridSmart& data = grid->GridData();
    const CellDataPtr next = data.GetCell(x, grid->Height());
    if (grid->Height() >= data.HeightWithPredefined || !next) return ChipType::UNDEFINED;
    for (int y = grid->Height(); y < data.HeightWithPredefined; ++y)
        data.SetCell(x, y, data.GetCell(x, y + 1));
    return static_cast<ChipType>(next->ItemId());
}

const ChipsFactory::Candidates& ChipsFactory::GetAvailableChipTypes(GridView* grid, int x, bool isFall,
                                                                    bool onlyCommonAndBombs) {
    _chipsHelper.clear();
    if (isFall)
        if (const ChipType waiting = TakePredefinedChipType(grid, x); ChipTypeUtils::CanComeIn(waiting)) {
            _chipsHelper.emplace_back(1.f, waiting);
            return _chipsHelper;
        }
    const auto& groups = _playfield->Level()->Groups;
    const auto feeds = [x](const LevelChipGroup& group) { return Util::Has(group.Columns, x); };
    // Groups made for this column alone go before those that feed every column.
    const bool hasOwn = x >= 0 && std::ranges::any_of(groups, feeds);
    for (const LevelChipGroup& group : groups)
        if (x < 0 || feeds(group) || (!hasOwn && group.Columns.empty()))
            AddGroup(group, grid, isFall, onlyCommonAndBombs);
    if (x < 0 || !_chipsHelper.empty()) return _chipsHelper;
    return GetAvailableChipTypes(grid, -1, isFall, onlyCommonAndBombs);
}

void ChipsFactory::AddGroup(const LevelChipGroup& group, GridView* grid, bool isFall,
                            bool onlyCommonAndBombs) {
    if (isFall && !group.CanFall()) return;
    for (const ChipType type : group.Chips) {
        const bool isColor = ChipTypeUtils::IsColor(type);
        if (!ChipTypeUtils::CanComeIn(type) ||
            (onlyCommonAndBombs && !isColor && !ChipTypeUtils::IsBomb(type)))
            continue;
        if (!isColor && HasEnoughForGoal(grid, type)) continue;
        const float total = _chipsHelper.empty() ? 0 : _chipsHelper.back().first;
        _chipsHelper.emplace_back(total + GetChipPriory(grid, group, type), type);
    }
}

/// Goal chips come in only as long as there are fewer on the board than are still to be collected.
bool ChipsFactory::HasEnoughForGoal(GridView* grid, ChipType type) const {
    if (_playfield->Level()->IsBonusLevel()) return false;
    const GameGoal* goal = _playfield->Stats()->GetGoalWithChip(type, grid->GridIndex());
    return goal &&
           goal->CountLeft() <= static_cast<int>(grid->ChipsContainer()->GetAllChipsByType(type).size());
}

float ChipsFactory::GetChipPriory(GridView* grid, const LevelChipGroup& group, ChipType type) {
    const float share = static_cast<float>(group.Probability) / static_cast<float>(group.Chips.size());
    return ChipTypeUtils::IsColor(type) ? share * GetChipSimplification(grid, group, type) : share;
}

/// A level is made easier by favouring the colours of its blinds, or else one colour. Which ones is settled
/// by the first question and holds for the whole level.
float ChipsFactory::GetChipSimplification(GridView* grid, const LevelChipGroup& group, ChipType color) {
    if (!std::exchange(_colorFactorsKnown, true)) {
        const LevelGridSmart& section = grid->GridData();
        const bool hasBlind = section.HasBlind();
        for (std::size_t i = 0; i < _colorFactors.size(); ++i) {
            const ChipType each = ChipTypeUtils::ColorChips[i];
            const ChipType blind = ChipTypeUtils::BlindsOf(static_cast<ChipColor>(each));
            const bool favoured = hasBlind ? section.HasChip(blind) : each == group.Chips.front();
            _colorFactors[i] = favoured ? _playfield->Stats()->Simplification : 1;
        }
    }
    return _colorFactors[static_cast<std::size_t>(color) - ChipTypeUtils::MIN_COLOR_CHIP];
}

ChipType ChipsFactory::GenerateNewChipType(const Candidates& candidates) {
    if (candidates.empty()) return ChipType::UNDEFINED;
    const float draw = Random::Real(0, candidates.back().first);
    for (const auto& [total, type] : candidates)
        if (total >= draw) return GetComplication(type);
    return ChipType::UNDEFINED;
}

ChipType ChipsFactory::GetComplication(ChipType type) {
    return ChipTypeUtils::IsColor(type) && _playfield->Stats()->NeedComplication ? GetNextColorChip() : type;
}

/// Every colour once, in any order, before one comes again.
ChipType ChipsFactory::GetNextColorChip() {
    if (_curCanFallColorChips.empty()) _curCanFallColorChips = _canFallColorChips;
    return Utils::TakeRandomElement(_curCanFallColorChips);
}
