#pragma once

#include "engine/core/Promise.h"
#include "gameplay/board/CellView.h"

#include <vector>

class CellsEfficiencyHelper;
class ChipsContainerView;
class LevelGridSmart;
class SectionsContainerView;

/// One section of a level: a rectangle of cells, kept column by column from the bottom up. This order breaks
/// every tie: the first or best cell or move is the first in it.
class GridView : public Component {
    COMPONENT(GridView, Component)
public:
    GridView();
    ~GridView() override;

    /// Makes the cells, then the chips that lie in them.
    void Init(SectionsContainerView* container, LevelGridSmart* gridData, int gridIndex);

    SectionsContainerView* SectionsContainer() const { return _sectionsContainer; }
    const Ref<PlayfieldView>& Playfield() const;
    const Ref<ChipsContainerView>& ChipsContainer() const { return _chipsContainer; }
    CellsEfficiencyHelper& EfficiencyHelper() const { return *_efficiencyHelper; }
    /// The level's own record; the rows above the board are taken from it as they come in.
    LevelGridSmart& GridData() const { return *_gridData; }

    /// 0 is the lowest section.
    int GridIndex() const { return _gridIndex; }
    int Width() const { return _width; }
    int Height() const { return _height; }

    const std::vector<Keep<CellView>>& Cells() const { return _cells; }
    /// Where a cell stands in Cells, and in every list that has an entry for each cell.
    std::size_t IndexOf(Vector2Int position) const {
        return static_cast<std::size_t>(position.x * _height + position.y);
    }
    /// Null outside the section.
    CellView* GetCell(Vector2Int position) const {
        if (position.x < 0 || position.y < 0 || position.x >= _width || position.y >= _height) return nullptr;
        return _cells[IndexOf(position)];
    }
    ChipBaseView* GetChip(Vector2Int position) const;

    const std::vector<CellView*>& AllGenerating() const { return _allGenerating; }
    const std::vector<CellView*>& AllTopCells() const { return _allTopCells; }
    const std::vector<CellView*>& AllBottomCells() const { return _allBottomCells; }
    void CheckAllEmpty();
    /// Big falling chips go before the small ones that could take their place; false if there are none.
    bool WakeBears();

    /// On a resting board: lets those chips go that could move but were woken by nobody, because what keeps
    /// the chips above from coming stopped or was covered only later. False if there are none.
    bool WakeStuckChips();

    // --- The way to the next section ---

    /// For each column the free cells above everything that lies in it, the lowest last.
    std::vector<std::vector<CellView*>> GetTopEmptyCellsSorted() const;
    /// For each column its colour chips and bombs, the lowest first.
    std::vector<std::vector<ChipBaseView*>> GetRegularChipsSorted() const;
    /// This will come in by column x, after all that waits there already.
    void AddToPredifinedCell(int x, CellDataPtr cellData);
    /// Resolved when the section may be left.
    Promise<> BeforeGridChange();

    // --- A headless board ---

    /// For what a shown board sees a moment later: resolved when all has fallen after the present hits.
    Promise<> AfterFall();
    /// Called by whoever lets the chips fall; false when nobody has waited for it.
    bool EndFall();

    // --- What the player does ---

    /// After each move and whenever the board has come to rest.
    Event<> OnMoveEvent;
    /// The two cells of a swap; a tap has no second one.
    Event<CellView*, CellView*> OnPlayerActionStartEvent;
    Event<> OnPlayerActionBeforeCollectEvent;
    Event<> OnPlayerActionEndEvent;

    void InvokeOnPlayerActionStartEvent(CellView* cell1, CellView* cell2);
    void OnPlayerActionBeforeCollect(bool isSuccess);
    void InvokeOnPlayerActionEndEvent(bool isSuccess);

    /// The cells hit during the present action of the player, each once.
    const std::vector<Vector2Int>& CellsCollected() const { return _cellsCollected; }
    void OnCellCollect(Vector2Int position);

    /// Every swap of neighbours, in each direction, and every single cell has a number of its own, from 0 to
    /// 454. Reports and helpers name moves by it.
    static int GetIndexFromCellsNew(Vector2Int from, Vector2Int to);
    struct MoveDecipherCellsData {
        CellView* Cell1 = nullptr;
        CellView* Cell2 = nullptr;
    };
    MoveDecipherCellsData DecipherMove(int index) const;

protected:
    /// The rows that get cells, and what the section is made of.
    virtual int RowsShown() const;
    virtual CellView* AddCell(Object* object) const;
    virtual ChipsContainerView* AddChipsContainer(Object* object) const;

private:
    void DrawSection();
    void ListSpecialCells();

    SectionsContainerView* _sectionsContainer = nullptr;
    LevelGridSmart* _gridData = nullptr;
    Ref<ChipsContainerView> _chipsContainer;
    const std::unique_ptr<CellsEfficiencyHelper> _efficiencyHelper;
    int _gridIndex = 0;
    int _width = 0;
    int _height = 0;
    std::vector<Keep<CellView>> _cells;
    std::vector<CellView*> _allGenerating, _allTopCells, _allBottomCells;
    std::vector<Vector2Int> _cellsCollected;
    int _actionsCollecting = 0; ///< a quick player makes the next move while the last one still bursts
    Promise<> _afterFall;
    bool _lockCellCollected = true;
};
