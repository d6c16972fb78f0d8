#pragma once

#include "engine/ui/LayoutGroup.h"

/// Puts children of any size into rows, as a text does with its words. Each row is aligned by itself. If the
/// number of rows is fixed, the children are divided among at most that many rows, whatever the width is.
class AutoFlowLayout : public LayoutGroup {
    COMPONENT(AutoFlowLayout, LayoutGroup)
public:
    void SetFixedRows(bool fixed) { Change(_fixedRows, fixed); }
    /// Sets the greatest number of children in one row; 0 means as many as fit. Has no effect while the
    /// number of rows is fixed.
    void SetConstrainChildrenCount(int count) { Change(_constrainChildrenCount, count); }
    Vector2 Spacing() const { return _spacing; }
    void SetSpacing(Vector2 spacing) { Change(_spacing, spacing); }

protected:
    WantedSize Measure(Axis axis, const std::vector<Object*>& items) const override;
    void Place(Axis axis, const std::vector<Object*>& items) override;

private:
    struct Row {
        std::size_t begin = 0;
        std::size_t end = 0;
        Vector2 size;
    };
    std::vector<Row> Rows(Axis axis, const std::vector<Object*>& items, float width) const;

    Vector2 _spacing;
    bool _fixedRows = false;
    int _fixedRowsCount = 1;
    int _constrainChildrenCount = 0;
};
