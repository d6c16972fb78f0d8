#pragma once

#include "engine/ui/LayoutGroup.h"

/// Places children in a grid of equal cells. Either the number of columns or that of rows is fixed, or there
/// are as many columns as fit into the width.
class GridGroup : public LayoutGroup {
    COMPONENT(GridGroup, LayoutGroup)
public:
    enum class Constraint { Flexible, FixedColumns, FixedRows };

    void SetCellSize(Vector2 size) { Change(_cellSize, size); }
    Vector2 Spacing() const { return _spacing; }
    void SetSpacing(Vector2 spacing) { Change(_spacing, spacing); }
    Constraint Fixed() const { return _constraint; }
    int ConstraintCount() const { return _constraintCount; }
    void SetConstraint(Constraint constraint, int count);
    /// Sets whether the grid is filled column by column, from top to bottom, instead of row by row.
    void SetByColumns(bool byColumns) { Change(_byColumns, byColumns); }

protected:
    WantedSize Measure(Axis axis, const std::vector<Object*>& items) const override;
    void Place(Axis axis, const std::vector<Object*>& items) override;

private:
    int CountAlong(Axis axis, int items) const;
    float Length(Axis axis, int cells) const;

    Vector2 _cellSize{100, 100};
    Vector2 _spacing;
    Constraint _constraint = Constraint::Flexible;
    int _constraintCount = 2;
    bool _byColumns = false;
};
ENUM_NAMES(GridGroup::Constraint, ENUM_NAME(Flexible), ENUM_NAME(FixedColumns), ENUM_NAME(FixedRows));
