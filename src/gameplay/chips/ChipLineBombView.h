#pragma once

#include "gameplay/chips/ChipBombAbstractView.h"

/// A bomb that clears a row, a column or a diagonal.
class ChipLineBombView : public ChipBombAbstractView {
    COMPONENT(ChipLineBombView, ChipBombAbstractView)
public:
    /// Seconds per cell, from which the duration of the effect is calculated.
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
