#pragma once

#include "engine/core/Counted.h"
#include "engine/core/FieldTable.h"
#include "engine/core/Log.h"
#include "engine/core/OrderedMap.h"

#include <string>
#include <string_view>
#include <unordered_map>

/// An entry of a configuration table. Entries are only read; whoever keeps one holds a Ref or a Keep, because
/// all tables are made anew when the game loads again.
class StaticCollectionItem : public Counted {
public:
    int Id = 0;

    RECORD(StaticCollectionItem);
};

/// An entry that also has a code name.
class StaticCollectionItemCode : public StaticCollectionItem {
public:
    std::string ModelId;

    RECORD(StaticCollectionItemCode);
};

/// A configuration table by number, in the order of its file: first matches and draws hang on it.
template <class T>
class StaticCollection : public Counted {
public:
    using Map = OrderedMap<int, Keep<T>>;

    StaticCollection() = default;
    explicit StaticCollection(Map all) {
        for (auto& [id, entry] : all)
            if (entry) All[id] = std::move(entry);
    }

    Map All;

    /// Null if there is none.
    T* Get(int id) const {
        const Keep<T>* entry = All.Find(id);
        return entry ? entry->Get() : nullptr;
    }
    T* operator[](int id) const { return Get(id); }
};

void LogMissingCode(std::string_view code, const std::type_info& collection);

/// A table that is also searched by code names.
template <class T>
class StaticCollectionCode : public StaticCollection<T> {
public:
    using StaticCollection<T>::StaticCollection;
    using StaticCollection<T>::Get;

    /// The first with this code; null, with a log line, if there is none.
    T* Get(std::string_view code) const {
        for (; _known < this->All.Count(); ++_known) {
            T* entry = this->All.At(_known).second;
            _byCode.emplace(entry->ModelId, entry);
        }
        if (const auto found = _byCode.find(code); found != _byCode.end()) return found->second;
        LogMissingCode(code, typeid(*this));
        return nullptr;
    }

private:
    mutable std::unordered_map<std::string_view, T*> _byCode;
    mutable std::size_t _known = 0;
};

/// A table by the names of types.
template <class T>
class StaticCollectionType : public Counted {
public:
    using Map = OrderedMap<std::string, Keep<T>>;

    explicit StaticCollectionType(Map all = {})
        : All(std::move(all)) {}

    const Map All;

    /// Null if there is none.
    T* GetByType(const std::string& type) const { return All.Get(type); }
};
