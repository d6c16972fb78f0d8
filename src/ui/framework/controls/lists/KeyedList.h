#pragma once

#include "ui/framework/controls/lists/PrototypeList.h"

#include <map>
#include <string>

/// Rows that stay with their key while a list changes: standings, in which players come, go and overtake.
/// Whatever a row is doing goes on, and the scroll view keeps its place.
///
///     _rows.Update(_rowTemplate, players, &Player::Uid,
///                  [](PlayerRow* row, const Player& player, bool isNew) { … });
template <class View, class Key = std::string>
class KeyedList {
public:
    /// Makes the missing rows, takes away those without a record, and puts each last among its siblings in
    /// turn before it is shown: a divider that `show` puts at the row's index stands right above it.
    template <class Records, class KeyOf, class Show>
    void Update(const View* prototype, const Records& records, KeyOf keyOf, Show show,
                Object* parent = nullptr) {
        prototype->Owner()->SetActive(false);
        std::map<Key, Ref<View>> before = std::exchange(_rows, {});
        for (const auto& record : records) {
            const Key key = std::invoke(keyOf, record);
            Ref<View>& row = _rows[key];
            if (row) continue; // a key counts once
            if (auto known = before.extract(key)) row = known.mapped();
            const bool isNew = !row;
            if (isNew) row = CopyOfPrototype(prototype, parent);
            row->Owner()->SetLast();
            show(row.Get(), record, isNew);
        }
        Destroy(before);
    }

    /// Null for a key without a row.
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
