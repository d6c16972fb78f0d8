#pragma once

#include "engine/core/Promise.h"
#include "gameplay/board/CellView.h"

#include <vector>

class CellsEfficiencyHelper;
class ChipsContainerView;
class LevelGridSmart;
class SectionsContainerView;

/// A section of a level: a rectangle of cells, listed column by column from the left, each from the bottom
/// up. The order matters to rules that take the first of several equally good cells.
class GridView : public Component {
    COMPONENT(GridView, Component)
public:
    GridView();
    ~GridView() override;

    /// Creates the cells of the section, and then the chips that lie in them.
    void Init(SectionsContainerView* container, LevelGridSmart* gridData, int gridIndex);

    SectionsContainerView* SectionsContainer() const { return _sectionsContainer; }
    const Ref<PlayfieldView>& Playfield() const;
    const Ref<ChipsContainerView>& ChipsContainer() const { return _chipsContainer; }
    CellsEfficiencyHelper& EfficiencyHelper() const { return *_efficiencyHelper; }
    /// The level's data for this section, with the rows of chips that still wait above the board.
    LevelGridSmart& GridData() const { return *_gridData; }

    /// The number of the section in its level. Section 0 is the lowest, and is played last.
    int GridIndex() const { return _gridIndex; }
    int Width() const { return _width; }
    int Height() const { return _height; }

    const std::vector<Keep<CellView>>& Cells() const { return _cells; }
    /// The index of a cell in `Cells`, and in lists such as `CellsEfficiencyHelper::Scores`.
    std::size_t IndexOf(Vector2Int position) const {
        return static_cast<std::size_t>(position.x * _height + position.y);
    }
    /// The cell at this position, or null outside the section.
    CellView* GetCell(Vector2Int position) const {
        if (position.x < 0 || position.y < 0 || position.x >= _width || position.y >= _height) return nullptr;
        return _cells[IndexOf(position)];
    }
    ChipBaseView* GetChip(Vector2Int position) const;

    const std::vector<CellView*>& AllGenerating() const { return _allGenerating; }
    const std::vector<CellView*>& AllTopCells() const { return _allTopCells; }
    const std::vector<CellView*>& AllBottomCells() const { return _allBottomCells; }
    void CheckAllEmpty();
    /// Starts the fall of all chocolate bears that can fall now. False if the section has no bears.
    bool WakeBears();

    /// Starts the fall of chips that lie still although they could fall. False if there are none.
    bool WakeStuckChips();

    // --- The change to the next section ---

    /// The free cells at the top of each column, the highest first.
    std::vector<std::vector<CellView*>> GetTopEmptyCellsSorted() const;
    /// The colour chips and bombs of each column, the lowest first.
    std::vector<std::vector<ChipBaseView*>> GetRegularChipsSorted() const;
    /// Adds a chip to those that wait above column `x`, in the lowest free row.
    void AddToPredifinedCell(int x, CellDataPtr cellData);
    /// Shows that the section's goals are reached. Resolved when the next section can come.
    Promise<> BeforeGridChange();

    // --- A headless board ---

    /// Resolved when all chips have fallen after the present hits. On a headless board, some rules wait for
    /// this instead of an animation.
    Promise<> AfterFall();
    /// Resolves the promise of `AfterFall`. False if nothing was waiting.
    bool EndFall();

    // --- Moves of the player ---

    /// Raised after each move of the player, and also when the board may have come to rest.
    Event<> OnMoveEvent;
    /// Raised when the player tries a move, with the two cells of a swap, or with the tapped cell and null.
    Event<CellView*, CellView*> OnPlayerActionStartEvent;
    Event<> OnPlayerActionBeforeCollectEvent;
    Event<> OnPlayerActionEndEvent;

    void InvokeOnPlayerActionStartEvent(CellView* cell1, CellView* cell2);
    void OnPlayerActionBeforeCollect(bool isSuccess);
    void InvokeOnPlayerActionEndEvent(bool isSuccess);

    /// Positions where something was taken during the player's present move, each listed once.
    const std::vector<Vector2Int>& CellsCollected() const { return _cellsCollected; }
    void OnCellCollect(Vector2Int position);

    /// The number of a move, as reports and prediction services know it. Each tap on a cell and each swap of
    /// two neighbours, in either direction, has its own number.
    static int GetIndexFromCellsNew(Vector2Int from, Vector2Int to);
    struct MoveDecipherCellsData {
        CellView* Cell1 = nullptr;
        CellView* Cell2 = nullptr;
    };
    MoveDecipherCellsData DecipherMove(int index) const;

protected:
    /// The number of rows that get cells. The level editor overrides this and the next two functions.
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
    /// The number of the player's moves whose hits aren't over.
    int _actionsCollecting = 0;
    Promise<> _afterFall;
    bool _lockCellCollected = true;
};
