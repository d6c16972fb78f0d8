#pragma once

#include "config/levels/CellData.h"
#include "core/ChipLayer.h"
#include "gameplay/board/Combination.h"
#include "gameplay/board/GridElementBaseView.h"

#include <array>

class ChipBaseView;

/// A cell of the board, with up to one chip in each layer. The cell passes a hit on to the topmost chip that
/// can be hit, and is refilled when it has lost its main chip.
///
/// A chip that covers several cells is stored in each of them. A falling chip is stored in its next cell as
/// soon as it begins to move there.
class CellView : public GridElementBaseView {
    COMPONENT(CellView, GridElementBaseView)
public:
    static constexpr std::array<Vector2Int, 4> NEAR_CELLS{{{0, 1}, {1, 0}, {0, -1}, {-1, 0}}};
    static constexpr std::array<Vector2Int, 8> NEAR_CELLS_WITH_CORNERS{
        {{0, 1}, {1, 0}, {0, -1}, {-1, 0}, {-1, 1}, {1, -1}, {1, 1}, {-1, -1}}};

    void Init(PlayfieldView* playfieldView, GridView* gridView, Vector2Int position, CellDataPtr data);

    const CellDataPtr& Data() const { return _data; }
    void SetData(CellDataPtr data);

    /// True if the cell is a hole in the board: no chip can stay here, but chips fall through.
    bool IsEmpty() const { return !_data; }
    bool IsBorder() const { return _data && _data->IsBorder(); }
    bool IsNormal() const { return _data && !_data->IsBorder(); }
    /// True if new chips appear in this cell.
    bool IsFill() const { return _isFill; }
    /// True for the highest cell of a column, without counting holes. `IsBottom` is true for the lowest one.
    bool IsTop() const { return _isTop; }
    bool IsBottom() const { return _isBottom; }
    void MarkTop() { _isTop = true; }
    void MarkBottom() { _isBottom = true; }

    /// True while no other chip may come into the cell, mostly because one is on its way there.
    bool LockedForMovingTo = false;

    ChipBaseView* GetChip(ChipLayer layer) const { return _chips[static_cast<std::size_t>(layer)]; }
    ChipBaseView* Chip() const { return GetChip(ChipLayer::COMMON); }
    ChipBaseView* ChipBottom() const { return GetChip(ChipLayer::BOTTOM); }
    ChipBaseView* ChipTop() const { return GetChip(ChipLayer::TOP); }
    ChipBaseView* ChipBottomHidden() const { return GetChip(ChipLayer::HIDDEN_BOTTOM); }
    ChipBaseView* GetChipOfType(ChipType type) const;
    /// True if nothing covers the cell's main chip, or only honey does.
    bool IsOpenForMatch() const;
    /// True if a chip is falling through the holes just above this cell. Nothing else may be put into the
    /// cell then.
    bool IsAwaited() const;
    /// True if honey keeps the cell's main chip from moving.
    bool IsHeldByHoney() const;

    /// Puts a chip into this cell and all others that it covers. Null removes the present chip, and cells
    /// without a main chip are then refilled.
    void SetChip(ChipBaseView* chip, ChipLayer layer = ChipLayer::COMMON);
    /// Puts a chip into the cell or removes it as `SetChip` does, but doesn't refill the cell.
    void SetChipWithoutRefill(ChipBaseView* chip, ChipLayer layer = ChipLayer::COMMON) {
        PutChip(chip, layer, false);
    }

    /// Removes the main chip from this cell alone. If the chip covers other cells, it stays in them.
    void ForgetChip() { SetChipOnSingleCell(nullptr, ChipLayer::COMMON); }

    /// Refills the cell if it has no main chip: creates a new chip, or lets chips above fall. On a headless
    /// board, the bot lets them fall.
    virtual void CheckEmpty();

    /// Hits the topmost chip of the cell that can be hit now. If the main chip is taken, the cell usually
    /// stays occupied for at least `timeToFreeCell` seconds.
    void Collect(const CombinationPtr& combination, float timeToFreeCell = 0);
    /// Hits the cell as `Collect` does, but after `delay` seconds. The player's turn doesn't end before that.
    /// On a headless board the hit comes at once.
    void CollectAfter(float delay, const CombinationPtr& combination, float timeToFreeCell);

    CellView* GetFirstUpWithChip() const;
    /// The neighbours of the cell, in the order of NEAR_CELLS.
    const std::vector<CellView*>& GetAllNearCashed();

    /// Describes the cell and the chips that lie in it now, in the format of a level. Null for a hole.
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
