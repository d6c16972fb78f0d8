#pragma once

#include "engine/scene/Component.h"

#include <map>
#include <vector>

class ScrollRect;

/// Where a RecyclingList gets its rows from.
class RowSource {
public:
    virtual int GetItemCount() = 0;
    /// Fills a copy of the row's prototype, which may have shown another row before.
    virtual void SetCell(Object* cell, int index) = 0;

protected:
    ~RowSource() = default;
};

/// A column of equal rows in the ScrollRect beside it, with only as many objects as are seen at once: ten
/// thousand rows cost as much as ten. The first row is the template of all; it lies inactive in the content.
class RecyclingList final : public Component {
    COMPONENT(RecyclingList, Component)

public:
    float spacing = 0;
    float top = 0; ///< free room above the first row and below the last one
    float bottom = 0;

    /// The source is a component or another object that is asked only as long as it exists.
    template <class Source>
    void SetSource(Source* source) {
        _source = source;
        _sourceObject = source;
    }

    void SetRow(Object* prototype) { _row = prototype; }

    /// Fills all rows anew, from the top. It cannot be done while the list is inactive: then it gives false.
    bool Reload();
    /// Fills the rows that are laid out now anew, where they are. Rows added at the end appear by themselves.
    void Refresh();

    /// The rows that are laid out now, from the top, and the number of rows that have been so far.
    std::vector<Object*> Rows() const;
    int LaidOutCount() const { return _laidOut; }

    void OnStart() override;
    void OnLateUpdate() override;

private:
    void Update();
    void Fill(int index);
    float Step() const;
    int Count() const;

    Ref<Object> _row;
    Ref<ScrollRect> _scroll;
    RowSource* _source = nullptr;
    Ref<Counted> _sourceObject;

    std::map<int, Ref<Object>> _rows;
    std::vector<Ref<Object>> _spare;
    int _count = 0;
    int _laidOut = 0;
    bool _filled = false;
};
