#pragma once

#include "config/levels/CellData.h"
#include "engine/ui/BoxCollider2D.h"
#include "gameplay/board/ChipsContainerView.h"
#include "gameplay/board/CombinationFinder.h"
#include "gameplay/board/GridView.h"
#include "gameplay/level/PlayfieldView.h"

class EditorCellView;
class SectionFloor;

/// The board on which the level editor shows and paints a level. Nothing falls or matches on it. Painting
/// changes the level's data at once.
class EditorPlayfieldView : public PlayfieldView {
    COMPONENT(EditorPlayfieldView, PlayfieldView)
public:
    /// Shows this section of the level. A negative number shows all sections, of which only the top one can
    /// be painted.
    void Init(Keep<LevelData> level, int fromSection);

    /// The data that a touch paints into a cell. If it is null, touches paint nothing.
    CellDataPtr SelectedCellData;
    /// Raised after each attempt to paint a cell. False if the chip had no room there, or if
    /// `SelectedCellData` is null.
    Event<bool> Painted;

    /// Moves the board up or down. It is highest at 0, in its usual place at 0.5, and lowest at 1.
    void SetScroll(float value);
    void OnScreenResize() override;

    GridView* AddSection(Object* object) const override;
    void AddCurrentAction(ActionName) override {}
    void RemoveCurrentAction(ActionName) override {}
    bool HasUpgradedBombs() const override { return false; }

private:
    float _scroll = 0.5f;
};

/// A section on the level editor's board. It also shows the rows that wait above the board.
class EditorGridView : public GridView {
    COMPONENT(EditorGridView, GridView)
public:
    /// Creates all chips of the section again, from the present data of its cells.
    void RedrawSection();

protected:
    int RowsShown() const override;
    CellView* AddCell(Object* object) const override;
    ChipsContainerView* AddChipsContainer(Object* object) const override;

private:
    Ref<SectionFloor> _floor;
};

/// Creates only the chips that the level itself places, and no random ones.
class EditorChipsContainerView : public ChipsContainerView {
    COMPONENT(EditorChipsContainerView, ChipsContainerView)
public:
    using ChipsContainerView::CreateDefinedChips;

protected:
    void Draw() override {}
};

class EditorCombinationFinder : public CombinationFinder {
public:
    using CombinationFinder::CombinationFinder;

    /// True if the cell's chip belongs to three chips of one colour in a line, or is the lower left one of
    /// four in a square. Chips above the board don't count.
    static bool CheckSomeCombination(const CellView* targetCell);
};

/// Paints the cells over which the pressed pointer moves.
class EditorTouchController : public Component, public ColliderHandler {
    COMPONENT(EditorTouchController, Component)
public:
    void Init(EditorPlayfieldView* playfieldView);
    EditorCellView* GetTouchedCell() const;
    /// The cell that was touched last; null if the touch hit no cell.
    Ref<EditorCellView> LastCell;

    void OnColliderDown() override { OnColliderHold(); }
    void OnColliderHold() override;
    void OnColliderUp() override { _lastCell = nullptr; }

private:
    void Paint(Vector2Int place) const;

    Ref<EditorPlayfieldView> _playfieldView;
    Ref<EditorCellView> _lastCell;
};
