/*
 * Turns a level into a list of Russian messages about its faults. The check of one level makes a
 * CheckedSection for each of its grids, and all of these write into one shared error list. The
 * checks of groups, grids, goals, incompatible chips and, on request, win rates then add to that
 * list in turn, and a fault found by one doesn't keep the next from running. What a chip demands
 * of its section comes from its ChipTypeMetaInformation. The overloads for many levels end in a
 * coroutine that repeats this check level by level and lets frames pass in between.
 */
#include "devtools/levels/LevelValidator.h"

#include "core/ChipType.h"
#include "devtools/levels/CheckedSection.h"
#include "devtools/levels/ChipTypeMetaInformation.h"
#include "engine/time/Clock.h"
#include "engine/time/Streams.h"

#include <algorithm>
#include <set>

namespace {
using enum ChipType;
using Meta = ChipTypeMetaInformation;
using Sections = const std::vector<CheckedSection>&;
using Errors = LevelValidator::Errors;

/// Chips on which matches beside them have no effect. A section may have only one of these kinds.
constexpr ChipType IncompatibleTypes[] = {ICE, OVEN, CANDY_SLICER, MUFFIN_MONSTER};
// The number of win rate curves that a fully measured level has. The curves are compared in pairs
// of neighbours.
constexpr std::size_t Simplifications = 3;
// A curve measured with 90 games passes, one with 89 is reported.
constexpr int FewestGames = 90;
/// The greatest difference between two measured win rates that can still be chance.
constexpr float WinRateNoise = 0.1f;

// Returns null after it has reported the missing entry, so callers only need to skip the chip. The
// section is const, but its Errors refers to the list of the whole check.
const Meta* MetaOrComplain(const CheckedSection& section, ChipType type) {
    const Meta* meta = Meta::GetMeta(type);
    if (!meta) section.Errors.push_back("Нет меты для " + Meta::GetChipName(type));
    return meta;
}

// Applies the rules of one chip kind to a section. The kind's own Checker also runs on bonus
// levels, while the rules about goals don't. A kind that needs another chip in the goals is judged
// by that chip alone, and its NeedBeInGoals is then ignored.
void CheckChipOnGrid(const CheckedSection& section, ChipType type, int state, int param) {
    const Meta* meta = MetaOrComplain(section, type);
    if (!meta) return;
    if (meta->Checker) meta->Checker(section, type, state, param);
    if (section.Level.IsBonusLevel()) return;
    if (const ChipType goal = meta->NeedChipTypeInGoals; goal != UNDEFINED) {
        if (!section.Goal(goal))
            section.Complain("В целях должна быть {} для фишки {}", Meta::GetChipName(goal),
                             Meta::GetChipName(type));
    } else if (meta->NeedBeInGoals && !section.Goal(type) && !(type == RICE && section.Has(HIDDEN_OBJECT))) {
        // RICE is let through without a goal of its own if the section has a HIDDEN_OBJECT.
        section.Complain("В целях должна быть {} т.к. она есть на поле", Meta::GetChipName(type));
    }
}

// Groups belong to the level and not to a section, so each chip in them must satisfy every
// section. They give no state or param, so both are passed as 0.
void CheckGroups(const LevelData& level, Sections sections, Errors& errors) {
    if (std::ranges::none_of(level.Groups, &LevelChipGroup::CanFall))
        errors.push_back(Format("[{}] Нет группы, которая выпадает", level.Id));
    // With 2 groups of 5 chips and 3 sections this makes 30 calls, also for a kind that several
    // groups share.
    for (const LevelChipGroup& group : level.Groups)
        for (const ChipType type : group.Chips)
            for (const CheckedSection& section : sections) CheckChipOnGrid(section, type, 0, 0);
}

/// True if a chip of this kind in this cell lies over honey, but isn't allowed there.
bool LiesWronglyOnHoney(const LevelGridSmart& grid, int x, int y, ChipType type) {
    // A removable chip of one cell may lie on honey. A kind without meta counts as allowed here,
    // because CheckChipOnGrid reports it anyway.
    const Meta* meta = Meta::GetMeta(type);
    if (!meta || (meta->Width == 1 && meta->Height == 1 && meta->IsRemovable)) return false;
    // The given cell is the corner with the lowest x and y. A chip of 2 by 2 at (3, 4) is tested
    // on columns 3 and 4 and rows 4 and 5, and cells that don't exist are passed over.
    for (int column = x; column < x + meta->Width; ++column)
        for (int row = y; row < y + meta->Height; ++row)
            if (const CellDataPtr cell = grid.GetCell(column, row);
                cell && cell->BottomItemId() == static_cast<int>(HONEY_BOTTOM))
                return true;
    return false;
}

// Checks the cells of one section. The caller owns the flag and passes it to every section, so the
// honey fault appears at most once per level.
void CheckGrid(const CheckedSection& section, bool& isHoneyTold) {
    using Chip = std::array<int, 3>;
    const LevelGridSmart& grid = *section.Level.GetGridSmartData(section.Index);
    // Holds kind, state and param together, so a chip that fills half the board is checked once,
    // but the same kind in another state is checked again.
    std::set<Chip> checked;
    for (int x = 0; x < grid.Width; ++x)
        for (int y = 0; y < grid.HeightWithPredefined; ++y) {
            const CellDataPtr cell = grid.GetCell(x, y);
            if (!cell) continue;
            // A generator may stand in row Height - 1 or under a missing cell. With a Height of 9,
            // one in row 8 passes, one in row 5 passes only if row 6 has no cell there, and one in
            // the predefined rows from 9 on is reported.
            if (cell->FillType() > 0 && y != grid.Height - 1 && (y >= grid.Height || grid.GetCell(x, y + 1)))
                section.Complain("Клетка-генератор в середине поля ");
            if (!isHoneyTold && LiesWronglyOnHoney(grid, x, y, static_cast<ChipType>(cell->ItemId()))) {
                section.Complain("Мёд находится под недопустимой фишкой");
                isHoneyTold = true;
            }
            // The four layers of a cell go through the same rules. Layers listed without a param
            // get 0 for it, and kind 0 means that the layer is empty.
            for (const Chip& chip : {Chip{cell->ItemId(), cell->ItemState(), cell->Param()},
                                     Chip{cell->BottomItemId(), cell->BottomItemState()},
                                     Chip{cell->TopItemId(), cell->TopItemState()},
                                     Chip{cell->BottomHiddenItemId(), cell->BottomHiddenItemState()}})
                if (const auto [kind, state, param] = chip; kind && checked.insert(chip).second)
                    CheckChipOnGrid(section, static_cast<ChipType>(kind), state, param);
        }
}

// Compares a goal with the count that its kind demands in this section. If the meta gives no
// count, any number will do.
void CheckGoals(const CheckedSection& section) {
    for (const LevelGoal& goal : section.Level.GetGoals(section.Index))
        if (const Meta* meta = MetaOrComplain(section, goal.Id()))
            if (const auto needed = meta->GetNeedCountInGoal(section); needed && *needed != goal.ChipCount())
                section.Complain("Неправильное кол-во в целях: {}", Meta::GetChipName(goal.Id()));
}

// Counts kinds and not chips: ten ICE are fine, but one ICE and one OVEN are a fault.
void CheckIncompatibleTypes(const CheckedSection& section) {
    if (std::ranges::count_if(IncompatibleTypes, [&](ChipType type) { return section.Has(type); }) > 1)
        section.Complain("в уровне несколько фишек которые уничтожаются только бустами");
}

// A level without curves gets only the first message. Otherwise a wrong number of curves and too
// few games can both be reported, the latter just for the first such curve.
void CheckWinRates(const LevelData& level, Errors& errors) {
    const auto& curves = level.WinRates.Curves;
    if (curves.empty()) return errors.push_back(Format("[{}] Винрейты не просчитаны!!!!", level.Id));
    if (curves.size() != Simplifications)
        errors.push_back(Format("[{}] Винрейты не просчитаны для х3 упрощений", level.Id));
    const auto guess =
        std::ranges::find_if(curves, [](const auto& curve) { return curve.PlayCount < FewestGames; });
    if (guess != curves.end())
        errors.push_back(Format("[{}] Кол-во игр при расчете винрейтов {}", level.Id, guess->PlayCount));
}

// Each curve should win at least as often as the one before it, for the same number of moves.
// Rates of 0.55 and then 0.47 pass, because 0.08 is within the noise, but 0.55 and then 0.42 are a
// fault. One message per level is enough, so the first such pair ends the check.
void CheckSimplification(const LevelData& level, Errors& errors) {
    const auto& curves = level.WinRates.Curves;
    // CheckWinRates has already reported a wrong number of curves.
    if (curves.size() != Simplifications) return;
    int most = 0;
    for (const LevelWinRateCurve& curve : curves)
        most = std::max(most, static_cast<int>(curve.WinRatesByMoves.size()));
    for (int moves = 1; moves <= most; ++moves)
        for (std::size_t i = 1; i < curves.size(); ++i)
            if (curves[i - 1].GetWinRateByMoves(moves) - curves[i].GetWinRateByMoves(moves) > WinRateNoise)
                return errors.push_back(Format("[{}] Винрейты при упрощении ниже", level.Id));
}
} // namespace

Errors LevelValidator::Check(const LevelData& level, bool needCheckWinRates) {
    Errors errors;
    std::vector<CheckedSection> sections;
    // The sections refer to the level and to errors, so both must outlive them.
    for (int index = 0; index < std::ssize(level.Grid); ++index) sections.push_back({level, index, errors});

    CheckGroups(level, sections, errors);
    bool isHoneyTold = false;
    for (const CheckedSection& section : sections) CheckGrid(section, isHoneyTold);
    std::ranges::for_each(sections, CheckGoals);
    std::ranges::for_each(sections, CheckIncompatibleTypes);
    if (needCheckWinRates && !level.IsBonusLevel()) {
        CheckWinRates(level, errors);
        CheckSimplification(level, errors);
    }
    return errors;
}

// The levels are taken by value, because the coroutine still needs them after the caller has gone
// on. An empty list gives no errors and no call of onProgress.
Promise<Errors> LevelValidator::Check(std::vector<Keep<LevelData>> levels, bool needCheckWinRates,
                                      Progress onProgress) {
    Errors errors;
    double lastPause = Clock::RealTime();
    for (std::size_t i = 0; i < levels.size(); ++i) {
        std::ranges::move(Check(*levels[i], needCheckWinRates), std::back_inserter(errors));
        if (onProgress) onProgress(static_cast<float>(i + 1) / static_cast<float>(levels.size()));
        // Time is looked at only between levels, so one slow level can exceed the limit.
        if (Clock::RealTime() - lastPause <= NEX_TICK_DELTA_TIME) continue;
        co_await Streams::NextFrame();
        // Read again after the frame, so that the time spent waiting doesn't count towards the
        // next pause.
        lastPause = Clock::RealTime();
    }
    co_return errors;
}

// This overload isn't a coroutine: it has finished with `files` when it returns, and only the
// collected levels go on into the long check.
Promise<Errors> LevelValidator::Check(const std::vector<LevelByFile>& files, bool needCheckWinRates,
                                      Progress onProgress) {
    std::vector<Keep<LevelData>> levels;
    for (const LevelByFile& file : files) {
        // Comes before the check, because messages quote the level's id.
        file.UpdateIdByFileName();
        levels.push_back(file.LevelData);
    }
    return Check(std::move(levels), needCheckWinRates, std::move(onProgress));
}
