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

/// The one place where chips come into being. It keeps a list of the live chips of each section and kind, and
/// chooses the kind of every chip that the level doesn't place itself: first those that wait above the board,
/// then by chance and weight from the level's groups.
class ChipsFactory : public Component {
    COMPONENT(ChipsFactory, Component)
public:
    using ChipList = std::vector<ChipBaseView*>;
    /// Weights are running totals.
    using Candidates = std::vector<std::pair<float, ChipType>>;

    /// Said by the source of each chip class: static const bool KNOWN = ChipsFactory::Know<ChipEggView>({…});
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
    /// Of a kind that may come into this cell, during play or in the first filling.
    ChipBaseView* GenerateNewChip(CellView* cell, bool isFall);

    /// Where chips are being made, for the log: "Level 12", or down to the cell while a section is filled.
    std::string Place() const;
    void SetCell(const CellView* cell) { _cell = cell; }

    /// What chips of this kind are copied from, with all that the player sees of them. Without a template a
    /// chip has its rules only.
    void SetTemplate(ChipType type, Object* chip) { _templates[IndexOf(type)] = chip; }

    // --- Live chips ---

    void OnCreateChip(ChipBaseView* chip);
    void OnDestroyChip(ChipBaseView* chip);
    /// The list itself, in the order in which they came: copy it before anything that makes or ends chips.
    const ChipList& GetAllChipsByType(int gridIndex, ChipType type) const;
    int GetChipsCount(ChipType type) const;
    int GetChipsCount(int gridIndex, ChipType type) const;
    /// The colour with the fewest chips; the given kind if nothing is rarer.
    ChipType GetMinimumColorChipType(int gridIndex, ChipType chip) const;
    template <class F>
    bool AnyChip(F&& condition) const {
        for (const auto& section : _allChips)
            for (const ChipList& list : section)
                for (ChipBaseView* chip : list)
                    if (condition(*chip)) return true;
        return false;
    }
    /// Section, kind, new count.
    Event<int, ChipType, int> OnChipCountChange;

    // --- Choosing a kind ---

    /// What may come into this column; x below 0 for any. Good until the next call.
    const Candidates& GetAvailableChipTypes(GridView* grid, int x, bool isFall, bool onlyCommonAndBombs);
    /// UNDEFINED if there is nothing to draw from.
    ChipType GenerateNewChipType(const Candidates& candidates);

private:
    static constexpr int MarkersAt = 100; ///< new kinds have the free numbers below it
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
