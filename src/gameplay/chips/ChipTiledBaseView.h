#pragma once

#include "gameplay/chips/ChipBaseView.h"

/// A chip that is drawn as one piece with equal chips in the cells around it.
class ChipTiledBaseView : public ChipBaseView {
    COMPONENT(ChipTiledBaseView, ChipBaseView)
public:
    void OnPlaced() override;

protected:
    /// The layer of the neighbouring cells in which the equal chips lie.
    virtual ChipLayer JoiningLayer() const = 0;
    /// True if a neighbour of the same kind is drawn as one piece with this chip.
    virtual bool Joins(const ChipTiledBaseView& other) const { return true; }
    void OnChipDestroyed() override;
    void Redraw();

private:
    /// The chip in that cell with which this one is drawn as one piece, or null.
    ChipTiledBaseView* GetChipWithSameType(Vector2Int place) const;
    void RedrawNeighbours();
};
