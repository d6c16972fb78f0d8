#pragma once

#include "gameplay/chips/ChipBombAbstractView.h"

/// A bomb that clears a line: its two halves fly from its cell to the edges of the section. HORIZONTAL_BOMB
/// clears a row, VERTICAL_BOMB a column. Two swapped line bombs also clear the diagonals.
class ChipLineBombView : public ChipBombAbstractView {
    COMPONENT(ChipLineBombView, ChipBombAbstractView)
public:
    static constexpr float SPEED = 0.1f; ///< seconds for each cell of the longer half, until the effect ends

    void Init(PlayfieldView* playfieldView, GridView* grid, ChipType type, int state, int param) override;
    void SetDeltas(Vector2Int deltas) { _deltas = deltas; }

protected:
    float TimeToFreeCell() const override { return 0.5f; }
    Promise<> CollectAnimation(const CombinationPtr& combination) override;

private:
    Promise<> CollectLine(const CombinationPtr& combination);

    Vector2Int _deltas;
};
