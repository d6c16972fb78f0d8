// The part of ChipsFactory that chooses the kinds of new chips: first those that wait above the board, then
// random ones, by weight.

#include "gameplay/chips/ChipsFactory.h"

#include "config/levels/LevelChipGroup.h"
#include "config/levels/LevelData.h"
#include "config/levels/LevelGridSmart.h"
#include "core/Util.h"
#include "core/Utils.h"
#include "engine/core/Random.h"
#include "gameplay/board/ChipsContainerView.h"
#include "gameplay/board/GridView.h"
#include "gameplay/level/GameStats.h"
#include "gameplay/level/PlayfieldView.h"

#include <algorithm>

ChipBaseView* ChipsFactory::GenerateNewChip(CellView* cell, bool isFall) {
    GridView* grid = cell->Grid();
    if (_playfield->IsSuperBoomActive)
        return Create(grid, static_cast<ChipType>(Random::Whole(ChipTypeUtils::MIN_COLOR_CHIP,
                                                                ChipTypeUtils::MAX_COLOR_CHIP + 1)));
    return Create(grid, GenerateNewChipType(GetAvailableChipTypes(grid, cell->X(), isFall, false)));
}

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
    // If a group lists this column, the groups that list no columns are left out.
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

/// True if no more chips of this kind should come in: the section already has as many as its goal still
/// needs.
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

/// The factor for a colour's weight. In a level that is made easier, some colours come in more often. The
/// first call chooses them for the whole level.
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

/// Draws a colour for a level that is made harder: in random order, each colour once before any comes again.
ChipType ChipsFactory::GetNextColorChip() {
    if (_curCanFallColorChips.empty()) _curCanFallColorChips = _canFallColorChips;
    return Utils::TakeRandomElement(_curCanFallColorChips);
}
