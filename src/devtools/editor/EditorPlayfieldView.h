#pragma once

#include "config/levels/CellData.h"
#include "engine/ui/BoxCollider2D.h"
#include "gameplay/board/ChipsContainerView.h"
#include "gameplay/board/CombinationFinder.h"
#include "gameplay/board/GridView.h"
#include "gameplay/level/PlayfieldView.h"

class EditorCellView;
class SectionFloor;

/// The board of a level with play switched off: it holds only what the level says, nothing falls or matches,
/// and a touch paints. What is painted goes into the level at once.
class EditorPlayfieldView : public PlayfieldView {
    COMPONENT(EditorPlayfieldView, PlayfieldView)
public:
    /// Shows one section; all of them, with the top one to be painted, for a negative number.
    void Init(Keep<LevelData> level, int fromSection);

    /// What a touch paints, if anything.
    CellDataPtr SelectedCellData;
    /// False when what was to be painted has no room there, or there is nothing to paint with.
    Event<bool> Painted;

    /// At 0.5 the section is in the middle; 0 and 1 move it up and down by half its height.
    void SetScroll(float value);
    void OnScreenResize() override;

    GridView* AddSection(Object* object) const override;
    void AddCurrentAction(ActionName) override {}
    void RemoveCurrentAction(ActionName) override {}
    bool HasUpgradedBombs() const override { return false; }

private:
    float _scroll = 0.5f;
};

/// A section with the rows that wait above it.
class EditorGridView : public GridView {
    COMPONENT(EditorGridView, GridView)
public:
    /// Makes all chips anew from what the cells say now.
    void RedrawSection();

protected:
    int RowsShown() const override;
    CellView* AddCell(Object* object) const override;
    ChipsContainerView* AddChipsContainer(Object* object) const override;

private:
    Ref<SectionFloor> _floor;
};

/// Leaves the cells empty that the level leaves to chance.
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

    /// Is its chip one of three in a line, or the lower left one of a square? The rows above the board don't
    /// count.
    static bool CheckSomeCombination(const CellView* targetCell);
};

/// Paints each cell that a press comes to or leaps over, once.
class EditorTouchController : public Component, public ColliderHandler {
    COMPONENT(EditorTouchController, Component)
public:
    void Init(EditorPlayfieldView* playfieldView);
    EditorCellView* GetTouchedCell() const;
    /// Under the latest press.
    Ref<EditorCellView> LastCell;

    void OnColliderDown() override { OnColliderHold(); }
    void OnColliderHold() override;
    void OnColliderUp() override { _lastCell = nullptr; }

private:
    void Paint(Vector2Int place) const;

    Ref<EditorPlayfieldView> _playfieldView;
    Ref<EditorCellView> _lastCell;
};
