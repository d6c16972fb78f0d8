#pragma once

#include "engine/scene/Object.h"

#include <vector>

/// Copies a prototype, such as that of a list's rows. The copy is active, and lies below `parent`, or beside
/// the prototype if no parent is given. The prototype itself is hidden.
template <class View>
View* CopyOfPrototype(const View* prototype, Object* parent = nullptr) {
    Object* original = prototype->Owner();
    original->SetActive(false);
    Object* copy = Object::Copy(original, parent ? parent : original->Parent());
    copy->SetActive(true);
    return copy->Get<View>();
}

/// A list of rows that are all copied from one prototype. The component that shows the rows has the list as a
/// member.
///
///     _rows.Fill(_rowTemplate, players, [](PlayerRow* row, const Player& player) { row->Init(player); });
template <class View>
class PrototypeList {
public:
    /// Replaces all rows. `show` is called with each new row and its record, and also with the row's index if
    /// it takes a third parameter.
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

    /// Destroys all rows at once, and not only at the end of the frame.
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
