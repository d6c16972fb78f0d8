#pragma once

#include "config/levels/CellData.h"
#include "core/ChipLayer.h"
#include "gameplay/board/Combination.h"
#include "gameplay/board/GridElementBaseView.h"

#include <array>

class ChipBaseView;

/// One square of a section: what the level says of it, and up to one chip in each layer. Three things meet
/// here: a hit on the square goes to the right layer, a chip comes and goes, and a cell that lost its main
/// chip sees to its refill.
///
/// A chip of several cells is known to each of them. While a chip moves into a cell, the cell holds it
/// already and is locked for others.
class CellView : public GridElementBaseView {
    COMPONENT(CellView, GridElementBaseView)
public:
    static constexpr std::array<Vector2Int, 4> NEAR_CELLS{{{0, 1}, {1, 0}, {0, -1}, {-1, 0}}};
    static constexpr std::array<Vector2Int, 8> NEAR_CELLS_WITH_CORNERS{
        {{0, 1}, {1, 0}, {0, -1}, {-1, 0}, {-1, 1}, {1, -1}, {1, 1}, {-1, -1}}};

    void Init(PlayfieldView* playfieldView, GridView* gridView, Vector2Int position, CellDataPtr data);

    const CellDataPtr& Data() const { return _data; }
    void SetData(CellDataPtr data);

    /// A hole: nothing lies here, and chips fall through.
    bool IsEmpty() const { return !_data; }
    bool IsBorder() const { return _data && _data->IsBorder(); }
    bool IsNormal() const { return _data && !_data->IsBorder(); }
    /// New chips come in here.
    bool IsFill() const { return _isFill; }
    /// The highest, the lowest cell of its column that is no hole.
    bool IsTop() const { return _isTop; }
    bool IsBottom() const { return _isBottom; }
    void MarkTop() { _isTop = true; }
    void MarkBottom() { _isBottom = true; }

    /// A chip is on its way into this cell.
    bool LockedForMovingTo = false;

    ChipBaseView* GetChip(ChipLayer layer) const { return _chips[static_cast<std::size_t>(layer)]; }
    ChipBaseView* Chip() const { return GetChip(ChipLayer::COMMON); }
    ChipBaseView* ChipBottom() const { return GetChip(ChipLayer::BOTTOM); }
    ChipBaseView* ChipTop() const { return GetChip(ChipLayer::TOP); }
    ChipBaseView* ChipBottomHidden() const { return GetChip(ChipLayer::HIDDEN_BOTTOM); }
    ChipBaseView* GetChipOfType(ChipType type) const;
    /// Nothing covers the main chip, or only honey does.
    bool IsOpenForMatch() const;
    /// A chip is falling through the hole above it. It has nowhere else to land, so nothing may be put here.
    bool IsAwaited() const;
    /// Honey lets its chip go as soon as it is hit, although it is seen a moment longer.
    bool IsHeldByHoney() const;

    /// Puts a chip here, in all the cells that it covers, or takes away what is here. A cell that is left
    /// without its main chip is refilled.
    void SetChip(ChipBaseView* chip, ChipLayer layer = ChipLayer::COMMON);
    /// The same without refill, for trying out moves and for cells that stay behind.
    void SetChipWithoutRefill(ChipBaseView* chip, ChipLayer layer = ChipLayer::COMMON) {
        PutChip(chip, layer, false);
    }

    /// For a big chip that moves on by a row.
    void ForgetChip() { SetChipOnSingleCell(nullptr, ChipLayer::COMMON); }

    /// Without a main chip: makes a new one, or wakes the chips that can fall in.
    virtual void CheckEmpty();

    /// One hit: the first of the top, the main and the bottom chip takes it that can be hit now. The main
    /// chip then keeps its cell for at least so many seconds.
    void Collect(const CombinationPtr& combination, float timeToFreeCell = 0);
    /// The same after so many seconds, and the turn stays open until then. At once on a headless board.
    void CollectAfter(float delay, const CombinationPtr& combination, float timeToFreeCell);

    CellView* GetFirstUpWithChip() const;
    /// Those that exist, in the order of NEAR_CELLS.
    const std::vector<CellView*>& GetAllNearCashed();

    /// The cell as a level would write it, with what lies in it now. Null for a hole.
    CellDataPtr CreateData() const;
    std::string ToString() const override;

private:
    void PutChip(ChipBaseView* chip, ChipLayer layer, bool needCheckEmpty);
    void SetChipOnSingleCell(ChipBaseView* chip, ChipLayer layer);
    void GenerateChip();
    void WakeChipsAbove();
    bool WakeFirstChip(Vector2Int direction);
    bool IsBearAbove() const;
    bool IsWrittenHere(const ChipBaseView* chip) const;

    CellDataPtr _data;
    std::array<Ref<ChipBaseView>, ChipLayerCount> _chips;
    std::vector<CellView*> _allNearCells;
    bool _isFill = false;
    bool _isTop = false;
    bool _isBottom = false;
    bool _saidEmpty = false;
};
