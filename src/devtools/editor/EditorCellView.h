#pragma once

#include "gameplay/board/CellView.h"

#include <span>

/// A cell that can be painted. It shows what play hides: its place, whether it makes new chips, whether it
/// waits above the board, and that a match lies ready.
class EditorCellView : public CellView {
    COMPONENT(EditorCellView, CellView)
public:
    /// Brushes that take away, known by their address: the whole cell, or what lies in one of its layers.
    static const CellDataPtr NULL_CELL, REMOVE_CHIP, REMOVE_TOP_CHIP, REMOVE_BOTTOM_CHIP,
        REMOVE_HIDDEN_OBJECT;

    /// Paints with a brush. Each of its chips replaces what it touches in its layer; false when one has no
    /// room in the section, and is left out. A brush without chips sets whether the cell makes new ones. A
    /// hole that is painted over becomes a cell, which makes new chips as it did before.
    bool ApplyCellData(const CellDataPtr& data);
    void Redraw();

    void CheckEmpty() override {}

private:
    struct Layer;
    static std::span<const Layer> Layers();

    /// The numbers of a cell are shared with copies of the level, so every change makes new ones.
    void Write(std::initializer_list<std::pair<CellData::Place, int>> changes);
    void Store(CellDataPtr data);
    void Clear(const Layer& layer);
    /// The cells that the chip would lie on; none when it has no room.
    std::vector<CellView*> CellsBelow(const Layer& layer, const CellData& brush);
    bool Put(const Layer& layer, const CellData& brush);
    void MakeHole();
    CellData WithPairs(CellData brush) const;

    Ref<Object> _marks;
    CellDataPtr _beforeHole;
};
