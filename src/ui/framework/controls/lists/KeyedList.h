#pragma once

#include "ui/framework/controls/lists/PrototypeList.h"

#include <map>
#include <string>

/// A list of rows that belong to keys, such as the players of a ranking. When the records change, a key that
/// remains keeps its row, so the row's animations go on.
///
///     _rows.Update(_rowTemplate, players, &Player::Uid,
///                  [](PlayerRow* row, const Player& player, bool isNew) { … });
template <class View, class Key = std::string>
class KeyedList {
public:
    /// Creates the missing rows, destroys those without a record, and calls `show` for each row. Each row
    /// becomes its parent's last child before `show` is called.
    template <class Records, class KeyOf, class Show>
    void Update(const View* prototype, const Records& records, KeyOf keyOf, Show show,
                Object* parent = nullptr) {
        prototype->Owner()->SetActive(false);
        std::map<Key, Ref<View>> before = std::exchange(_rows, {});
        for (const auto& record : records) {
            const Key key = std::invoke(keyOf, record);
            Ref<View>& row = _rows[key];
            if (row) continue; // a second record with the same key is ignored
            if (auto known = before.extract(key)) row = known.mapped();
            const bool isNew = !row;
            if (isNew) row = CopyOfPrototype(prototype, parent);
            row->Owner()->SetLast();
            show(row.Get(), record, isNew);
        }
        Destroy(before);
    }

    /// The row with this key; null if there is none.
    View* Find(const Key& key) const {
        const auto found = _rows.find(key);
        return found == _rows.end() ? nullptr : found->second.Get();
    }
    std::size_t size() const { return _rows.size(); }
    void Clear() { Destroy(std::exchange(_rows, {})); }

private:
    static void Destroy(const std::map<Key, Ref<View>>& rows) {
        for (const auto& [key, row] : rows)
            if (row) row->Owner()->DestroyNow();
    }

    std::map<Key, Ref<View>> _rows;
};
