#pragma once

#include "config/levels/CellData.h"
#include "core/ChipTypeUtils.h"
#include "engine/core/Event.h"
#include "engine/scene/Object.h"

#include <array>
#include <initializer_list>
#include <vector>

class CellView;
class ChipBaseView;
class GridView;
class LevelChipGroup;
class PlayfieldView;

/// Creates all chips of a level, and lists the live ones by section and kind. The factory also chooses the
/// kinds of new chips that refill the board (ChoiceOfNewChips.cpp).
class ChipsFactory : public Component {
    COMPONENT(ChipsFactory, Component)
public:
    using ChipList = std::vector<ChipBaseView*>;
    /// Kinds of chips for a weighted random choice, each with the sum of its own weight and all those before
    /// it.
    using Candidates = std::vector<std::pair<float, ChipType>>;

    /// Registers a class for these kinds of chips. Chip classes do so in their source files:
    ///
    ///     static const bool KNOWN = ChipsFactory::Know<ChipEggView>({…});
    template <class T>
    static bool Know(std::initializer_list<ChipType> types) {
        return Know(types, T::StaticClass());
    }
    static bool Knows(ChipType type);

    void Init(PlayfieldView* playfield);

    // --- Making chips; the caller places them. Null for a kind that is not known. ---

    ChipBaseView* Create(GridView* grid, ChipType type, int state = 0, int param = 0);
    ChipBaseView* CreateChip(GridView* grid, const CellData& cell);
    ChipBaseView* CreateBottomChip(GridView* grid, const CellData& cell);
    ChipBaseView* CreateTopChip(GridView* grid, const CellData& cell);
    ChipBaseView* CreateBottomHiddenChip(GridView* grid, const CellData& cell);
    /// Creates a new chip for this cell. Null if no kind of chip may come in. `isFall` means the same as for
    /// GetAvailableChipTypes.
    ChipBaseView* GenerateNewChip(CellView* cell, bool isFall);

    /// Returns the level's name for log messages, such as "Level 12". While the chips that the level itself
    /// places are created, the text also names the section and the cell.
    std::string Place() const;
    void SetCell(const CellView* cell) { _cell = cell; }

    /// Sets the object that is copied for each new chip of this kind. Without such a template, the chips
    /// aren't drawn.
    void SetTemplate(ChipType type, Object* chip) { _templates[IndexOf(type)] = chip; }

    // --- Live chips ---

    void OnCreateChip(ChipBaseView* chip);
    void OnDestroyChip(ChipBaseView* chip);
    /// The chips of a kind, also those whose last animation still plays, in the order in which they were
    /// added. Copy the list before you create, destroy, recolour or move chips.
    const ChipList& GetAllChipsByType(int gridIndex, ChipType type) const;
    int GetChipsCount(ChipType type) const;
    int GetChipsCount(int gridIndex, ChipType type) const;
    /// Compares `chip` with the colours that can come in, and returns the one with the fewest chips in the
    /// section.
    ChipType GetMinimumColorChipType(int gridIndex, ChipType chip) const;
    template <class F>
    bool AnyChip(F&& condition) const {
        for (const auto& section : _allChips)
            for (const ChipList& list : section)
                for (ChipBaseView* chip : list)
                    if (condition(*chip)) return true;
        return false;
    }
    /// Raised with the section, the kind and the new count whenever the number of live chips changes.
    Event<int, ChipType, int> OnChipCountChange;

    // --- Choosing a kind ---

    /// Returns the kinds of chips that may come into column `x`, or those of all columns if `x` has none.
    /// With `isFall`, returns only kinds that may come in during play. With `isFall` and a chip that waits
    /// above the column, removes that chip and returns only its kind. The next call changes the result.
    const Candidates& GetAvailableChipTypes(GridView* grid, int x, bool isFall, bool onlyCommonAndBombs);
    /// Draws a kind at random. UNDEFINED if there are no candidates.
    ChipType GenerateNewChipType(const Candidates& candidates);

private:
    static constexpr int MarkersAt = 100; ///< arrays hold the kinds 997 to 999 from this index on
    static constexpr std::size_t KindCount = MarkersAt + 3;
    static std::size_t IndexOf(ChipType type);
    static bool Know(std::initializer_list<ChipType> types, const ClassInfo& chipClass);
    static std::array<const ClassInfo*, KindCount>& Classes();

    ChipType TakePredefinedChipType(GridView* grid, int x);
    void AddGroup(const LevelChipGroup& group, GridView* grid, bool isFall, bool onlyCommonAndBombs);
    bool HasEnoughForGoal(GridView* grid, ChipType type) const;
    float GetChipPriory(GridView* grid, const LevelChipGroup& group, ChipType type);
    float GetChipSimplification(GridView* grid, const LevelChipGroup& group, ChipType color);
    ChipType GetComplication(ChipType type);
    ChipType GetNextColorChip();

    PlayfieldView* _playfield = nullptr;
    const CellView* _cell = nullptr;
    std::array<Ref<Object>, KindCount> _templates;
    std::vector<std::array<ChipList, KindCount>> _allChips;
    Candidates _chipsHelper;
    std::array<float, ChipTypeUtils::ColorChips.size()> _colorFactors{};
    bool _colorFactorsKnown = false;
    std::vector<ChipType> _canFallColorChips, _curCanFallColorChips;
};
