#pragma once

#include "gameplay/board/CellView.h"

#include <span>

/// A cell of the level editor's board. It also shows what isn't visible in play, such as the cell's position.
class EditorCellView : public CellView {
    COMPONENT(EditorCellView, CellView)
public:
    /// Brushes that remove the whole cell, or the chip in one of its layers. `ApplyCellData` recognises them
    /// by their addresses, because all their contents are equal.
    static const CellDataPtr NULL_CELL, REMOVE_CHIP, REMOVE_TOP_CHIP, REMOVE_BOTTOM_CHIP,
        REMOVE_HIDDEN_OBJECT;

    /// Paints this cell with a brush. Each chip of the brush replaces what it covers in its layer. False if a
    /// chip has no room here and was left out.
    bool ApplyCellData(const CellDataPtr& data);
    void Redraw();

    void CheckEmpty() override {}

private:
    struct Layer;
    static std::span<const Layer> Layers();

    /// Stores a changed copy of the cell's data, because copies of the level share the old data.
    void Write(std::initializer_list<std::pair<CellData::Place, int>> changes);
    void Store(CellDataPtr data);
    void Clear(const Layer& layer);
    /// The cells that the brush's chip in this layer would cover. Empty if the chip has no room here.
    std::vector<CellView*> CellsBelow(const Layer& layer, const CellData& brush);
    bool Put(const Layer& layer, const CellData& brush);
    void MakeHole();
    CellData WithPairs(CellData brush) const;

    Ref<Object> _marks;
    CellDataPtr _beforeHole;
};
