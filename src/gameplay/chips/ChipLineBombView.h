#pragma once

#include "gameplay/chips/ChipBombAbstractView.h"

/// Clears a line: its two halves fly apart from its cell to the edges of the section. HORIZONTAL_BOMB takes
/// its row, VERTICAL_BOMB its column; pairs of bombs also send them along the diagonals.
class ChipLineBombView : public ChipBombAbstractView {
    COMPONENT(ChipLineBombView, ChipBombAbstractView)
public:
    static constexpr float SPEED = 0.1f; ///< seconds a cell, for the whole to end

    void Init(PlayfieldView* playfieldView, GridView* grid, ChipType type, int state, int param) override;
    void SetDeltas(Vector2Int deltas) { _deltas = deltas; }

protected:
    float TimeToFreeCell() const override { return 0.5f; }
    Promise<> CollectAnimation(const CombinationPtr& combination) override;

private:
    Promise<> CollectLine(const CombinationPtr& combination);

    Vector2Int _deltas;
};
