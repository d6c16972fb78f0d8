#pragma once

#include "engine/scene/Object.h"

#include <vector>

/// A shown copy of a row that a template holds as its prototype: beside it, unless a parent is given. The
/// prototype itself is hidden.
template <class View>
View* CopyOfPrototype(const View* prototype, Object* parent = nullptr) {
    Object* original = prototype->Owner();
    original->SetActive(false);
    Object* copy = Object::Copy(original, parent ? parent : original->Parent());
    copy->SetActive(true);
    return copy->Get<View>();
}

/// Rows made of one prototype and a list of records; a member of whatever shows them.
///
///     _rows.Fill(_rowTemplate, players, [](PlayerRow* row, const Player& player) { row->Init(player); });
template <class View>
class PrototypeList {
public:
    /// Replaces the rows. `show` gets each new one with its record, and its index if it takes one.
    template <class Records, class Show>
    void Fill(const View* prototype, const Records& records, Show show, Object* parent = nullptr) {
        Clear();
        prototype->Owner()->SetActive(false);
        for (const auto& record : records) {
            View* row = Add(prototype, parent);
            if constexpr (requires { show(row, record, 0); })
                show(row, record, static_cast<int>(_rows.size()) - 1);
            else
                show(row, record);
        }
    }

    View* Add(const View* prototype, Object* parent = nullptr) {
        return _rows.emplace_back(CopyOfPrototype(prototype, parent));
    }

    /// The rows take no room from here on.
    void Clear() {
        for (const Ref<View>& row : std::exchange(_rows, {}))
            if (row) row->Owner()->DestroyNow();
    }

    std::size_t size() const { return _rows.size(); }
    bool empty() const { return _rows.empty(); }
    const Ref<View>& operator[](std::size_t index) const { return _rows[index]; }
    auto begin() const { return _rows.begin(); }
    auto end() const { return _rows.end(); }

private:
    std::vector<Ref<View>> _rows;
};
