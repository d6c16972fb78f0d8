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
    /// Is this chip of the same kind one piece with it?
    virtual bool Joins(const ChipTiledBaseView& other) const { return true; }
    void OnChipDestroyed() override;
    void Redraw();

private:
    /// The chip in this cell that it joins, if there is one.
    ChipTiledBaseView* GetChipWithSameType(Vector2Int place) const;
    void RedrawNeighbours();
};
