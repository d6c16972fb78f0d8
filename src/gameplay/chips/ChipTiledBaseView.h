#pragma once

#include "gameplay/chips/ChipBaseView.h"

/// A chip that is drawn as one with the like chips around it.
class ChipTiledBaseView : public ChipBaseView {
    COMPONENT(ChipTiledBaseView, ChipBaseView)
public:
    void OnPlaced() override;

protected:
    /// The layer on which its like lie.
    virtual ChipLayer JoiningLayer() const = 0;
    void OnChipDestroyed() override;

private:
    /// The like chip in this cell, if there is one.
    ChipTiledBaseView* GetChipWithSameType(Vector2Int place) const;
    void Redraw();
    void RedrawNeighbours();
};
