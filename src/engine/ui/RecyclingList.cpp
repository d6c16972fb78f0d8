/*
 * Works out from the scroll position which row indices are visible, and keeps one object for each
 * of them in `_rows`. Update does this: it moves rows that have left the window to `_spare`, and
 * Fill takes objects from there before it copies the prototype. The first Reload that succeeds
 * sets `_filled`; from then on, scrolling or a changed item count also leads to Update.
 */
#include "engine/ui/RecyclingList.h"

#include "engine/scene/Object.h"
#include "engine/scene/SceneLists.h"
#include "engine/ui/ScrollRect.h"

#include <algorithm>
#include <cmath>

COMPONENT_FIELDS(RecyclingList, KEY("row", _row), KEY("scroll", _scroll).Optional(), FIELD(spacing),
                 FIELD(top), FIELD(bottom));

float RecyclingList::Step() const {
    return _row->Size().y + spacing;
}

int RecyclingList::Count() const {
    return _source && _sourceObject ? std::max(_source->GetItemCount(), 0) : 0;
}

bool RecyclingList::Reload() {
    if (!ActiveAndEnabled()) return false;
    if (!_scroll) _scroll = Get<ScrollRect>();
    if (!_scroll || !_row) return false;
    _row->SetActive(false);
    for (const auto& [index, row] : _rows)
        if (row) _spare.push_back(row);
    _rows.clear();
    _laidOut = 0;
    // Count is never negative, so -1 makes the next Update set the content's height even if the
    // number of rows is the same.
    _count = -1;
    _filled = true;
    _scroll->Stop();
    // The first Update gives the content its new height, from which SetPosition finds the top. The
    // second one fills the rows that are visible there.
    Update();
    _scroll->SetPosition({0, 1});
    Update();
    return true;
}

void RecyclingList::Refresh() {
    // Loops over a copy, because SetCell may change `_rows`, for example by calling Reload.
    const auto rows = _rows;
    for (const auto& [index, row] : rows)
        if (row && index < Count()) _source->SetCell(row, index);
}

void RecyclingList::OnStart() {
    if (_row) _row->SetActive(false);
    if (!_scroll) _scroll = Get<ScrollRect>();
    if (!_scroll) return;
    // `Changed` is raised before drawing, so that rows that scroll into view are filled in the same frame.
    _scroll->Changed.Add(this, [this](Vector2) {
        if (_filled) Update();
    });
}

void RecyclingList::OnLateUpdate() {
    if (_filled && Count() != _count) Update();
}

void RecyclingList::Update() {
    if (!_scroll || !_scroll->Content() || !_row) return;
    Object* content = _scroll->Content();
    const float step = Step();
    const int count = Count();
    if (count != _count) {
        _count = count;
        // The last row has no gap below it: 3 rows of 80 with a spacing of 20 need 3 * 100 - 20 =
        // 280.
        const float rows = count > 0 ? static_cast<float>(count) * step - spacing : 0;
        content->SetHeight(top + rows + bottom);
    }
    if (!(step > 0)) return;

    const Rect view = _scroll->View(), all = _scroll->ContentBounds();
    const float above = all.Top() - top - view.Top(); // how far the first row begins above the visible part
    // With a step of 100, `top` 20, a window 500 high and the content scrolled by 250, `above` is
    // 230. Then `first` is 2 and `end` is 8, so rows 2 to 7 are kept or filled.
    const int first = std::max(static_cast<int>(std::floor(above / step)), 0);
    const int end = std::min(static_cast<int>(std::ceil((above + view.height) / step)), count);
    std::erase_if(_rows, [&](const auto& entry) {
        if (entry.first >= first && entry.first < end) return false;
        if (entry.second) _spare.push_back(entry.second);
        return true;
    });
    for (int i = first; i < end; ++i)
        if (!_rows.count(i)) Fill(i);
    // Rows that Fill has used again are no longer in `_spare`, so just the leftovers are hidden.
    for (Object* row : _spare)
        if (row) row->SetActive(false);
}

void RecyclingList::Fill(int index) {
    Object* row = nullptr;
    while (!row && !_spare.empty()) {
        row = _spare.back();
        _spare.pop_back();
    }
    if (!row) row = Object::Copy(_row, _scroll->Content());
    Layout2D layout = row->Layout();
    layout.anchorMin.y = layout.anchorMax.y = 1;
    // Measured from the content's upper edge to the row's pivot. With `top` 10, a step of 100, a
    // height of 80 and a pivot of 0.5, row 2 gets -10 - 200 - 40 = -250.
    layout.position.y =
        -top - static_cast<float>(index) * Step() - layout.sizeOffset.y * (1 - layout.pivot.y);
    row->SetLayout(layout);
    row->SetActive(true);
    _rows[index] = row;
    _laidOut = std::max(_laidOut, index + 1);
    SceneLists::Guard(*this, "SetCell", [&] { _source->SetCell(row, index); });
}

std::vector<Object*> RecyclingList::Rows() const {
    std::vector<Object*> rows;
    for (const auto& [index, row] : _rows)
        if (row) rows.push_back(row);
    return rows;
}
