#pragma once

#include "gameplay/chips/ChipBombAbstractView.h"

/// A bomb that clears a line: its two halves fly from its cell to the edges of the section. HORIZONTAL_BOMB
/// clears a row, VERTICAL_BOMB a column.
class ChipLineBombView : public ChipBombAbstractView {
    COMPONENT(ChipLineBombView, ChipBombAbstractView)
public:
    /// The effect lasts so many seconds for each cell between the bomb and the farther edge.
    static constexpr float SPEED = 0.1f;

    void Init(PlayfieldView* playfieldView, GridView* grid, ChipType type, int state, int param) override;
    void SetDeltas(Vector2Int deltas) { _deltas = deltas; }

protected:
    float TimeToFreeCell() const override { return 0.5f; }
    Promise<> CollectAnimation(const CombinationPtr& combination) override;

private:
    Promise<> CollectLine(const CombinationPtr& combination);

    Vector2Int _deltas;
};
