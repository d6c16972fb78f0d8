#pragma once

#include "gameplay/board/CellView.h"

#include <vector>

class ChipCommonView;
class ColorBoard;

/// The chips of one section: places those that the level defines, colours the others so that no match lies
/// ready and a move is possible, and shuffles the colours when no move is left.
class ChipsContainerView : public Component {
    COMPONENT(ChipsContainerView, Component)
public:
    static constexpr const char* ShuffleTag = "Shuffle";

    void Init(GridView* gridView, PlayfieldView* playfieldView);

    /// Each once, in the order of the cells.
    std::vector<ChipBaseView*> GetAllChipsByType(ChipType type) const;

    /// Resolved when a move is possible; shuffles first if it must. Rejected when not even that helped.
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
