#pragma once

#include "engine/scene/Component.h"

#include <map>
#include <vector>

class ScrollRect;

/// Gives a RecyclingList the number of its rows, and fills them.
class RowSource {
public:
    virtual int GetItemCount() = 0;
    /// Fills an object with the content of row `index`. The object may have shown another row before.
    virtual void SetCell(Object* cell, int index) = 0;

protected:
    ~RowSource() = default;
};

/// Fills a ScrollRect with a column of equally high rows, all copies of one prototype. Only the visible rows
/// have objects, which are used again for others.
class RecyclingList final : public Component {
    COMPONENT(RecyclingList, Component)

public:
    float spacing = 0;
    float top = 0; ///< free space above the first row; `bottom` is that below the last one
    float bottom = 0;

    /// Sets the object that fills the rows. The list may exist longer than that object.
    template <class Source>
    void SetSource(Source* source) {
        _source = source;
        _sourceObject = source;
    }

    void SetRow(Object* prototype) { _row = prototype; }

    /// Scrolls to the top, and fills the visible rows again. False, without an effect, if the list is
    /// inactive, or has no ScrollRect or no prototype.
    bool Reload();
    /// Fills the visible rows again, and doesn't scroll.
    void Refresh();

    /// The objects of the visible rows, from the top.
    std::vector<Object*> Rows() const;
    /// The number of rows from the first one down to the lowest one that was filled since the last Reload.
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
