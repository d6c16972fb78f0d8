#pragma once

#include "gameplay/board/CellView.h"

#include <vector>

class ChipCommonView;
class ColorBoard;

/// Creates the chips of a section at the start of a level, and shuffles its colour chips.
class ChipsContainerView : public Component {
    COMPONENT(ChipsContainerView, Component)
public:
    static constexpr const char* ShuffleTag = "Shuffle";

    void Init(GridView* gridView, PlayfieldView* playfieldView);

    /// The chips of this kind, each of them once, in the order of the section's cells.
    std::vector<ChipBaseView*> GetAllChipsByType(ChipType type) const;

    /// Shuffles the colour chips if no move is possible. Resolved when there is a move or a match, and
    /// rejected if the shuffle brought neither.
    Promise<> CheckForCombinationCandidate();
    Promise<> Shuffle();

protected:
    virtual void Draw();
    void CreateDefinedChips();

private:
    void Place(ChipBaseView* chip, int itemId, CellView* cell, ChipLayer layer) const;
    std::vector<ChipCommonView*> CreateRandomChips();
    void GenerateRandomChips(const std::vector<ChipCommonView*>& chips);
    void ColorRandomChip(ChipCommonView* chip, ColorBoard& board);
    void GenerateRandomHiddenChips();
    Promise<> EndShuffle(std::vector<Ref<ChipBaseView>> chips, bool helps);

    Ref<GridView> _gridView;
    Ref<PlayfieldView> _playfieldView;
    Promise<> _shuffle;
};
