/*
 * Keeps the entries in a vector and finds a key by a linear scan, or above 12 entries by a hash
 * index from key to position. The first search that needs the index builds it; adding a key
 * extends it, while removing or clearing drops it. Even a const search may build it, so threads
 * that share a map must take turns for reading too.
 */
#pragma once

#include <algorithm>
#include <cstdint>
#include <functional>
#include <initializer_list>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <unordered_map>
#include <utility>
#include <vector>

/// A map that keeps its keys in the order in which they were added. Large maps are searched by a hash index.
template <class K, class V>
class OrderedMap {
public:
    using Key = K;
    using Value = V;
    using Entry = std::pair<K, V>;

    OrderedMap() = default;
    OrderedMap(std::initializer_list<Entry> entries) {
        // A repeated key keeps its first position but takes the last value: {a, 1}, {b, 2}, {a, 3}
        // gives a = 3, b = 2.
        for (const auto& [key, value] : entries) (*this)[key] = value;
    }

    std::size_t Count() const { return _entries.size(); }
    bool Empty() const { return _entries.empty(); }
    // `i` isn't checked. The entry's key must not be changed, because an existing index would
    // still list the old one.
    Entry& At(std::size_t i) { return _entries[i]; }
    const Entry& At(std::size_t i) const { return _entries[i]; }
    auto begin() { return _entries.begin(); }
    auto end() { return _entries.end(); }
    auto begin() const { return _entries.begin(); }
    auto end() const { return _entries.end(); }

    // The pointer is valid until an entry is added or removed, since the vector may then move its
    // entries.
    template <class Q>
    V* Find(const Q& key) {
        const std::size_t i = Index(key);
        return i < _entries.size() ? &_entries[i].second : nullptr;
    }
    template <class Q>
    const V* Find(const Q& key) const {
        return const_cast<OrderedMap*>(this)->Find(key);
    }
    template <class Q>
    bool Has(const Q& key) const {
        return Find(key);
    }
    /// The value of this key, or `otherwise`.
    template <class Q>
    V Get(const Q& key, V otherwise = {}) const {
        const V* value = Find(key);
        return value ? *value : otherwise;
    }
    V& operator[](const K& key) {
        if (V* value = Find(key)) return *value;
        // The size before the entry is appended is its position. Without an index nothing is
        // noted; a later search adds all keys.
        if (_index) _index->emplace(key, static_cast<std::uint32_t>(_entries.size()));
        return _entries.emplace_back(key, V{}).second;
    }
    template <class Q>
    bool Remove(const Q& key) {
        const std::size_t i = Index(key);
        if (i >= _entries.size()) return false;
        _entries.erase(_entries.begin() + static_cast<std::ptrdiff_t>(i));
        // Each entry behind the removed one has moved down by one, so the stored positions are
        // wrong.
        _index.reset();
        return true;
    }
    void Clear() {
        _entries.clear();
        _index.reset();
    }
    // The order counts too: the same entries added in another order compare as unequal.
    bool operator==(const OrderedMap& other) const { return _entries == other._entries; }

private:
    /// The largest number of entries that is searched without a hash index.
    static constexpr std::size_t SearchedThrough = 12;

    struct Hash {
        using is_transparent = void;
        // Text is hashed as a string_view, so a literal finds a std::string key without
        // constructing one. Other keys are converted to `K` first, so that they hash like the
        // stored key.
        template <class Q>
        std::size_t operator()(const Q& key) const {
            if constexpr (std::is_convertible_v<const Q&, std::string_view>)
                return std::hash<std::string_view>()(key);
            else
                return std::hash<K>()(static_cast<K>(key));
        }
    };

    // Returns the position of the key, or the number of entries if it is absent.
    template <class Q>
    std::size_t Index(const Q& key) const {
        if (_entries.size() <= SearchedThrough) {
            const auto found = std::find_if(_entries.begin(), _entries.end(),
                                            [&](const Entry& e) { return e.first == key; });
            return static_cast<std::size_t>(found - _entries.begin());
        }
        if (!_index) {
            _index.reset(new Positions);
            for (std::size_t i = 0; i < _entries.size(); ++i)
                _index->emplace(_entries[i].first, static_cast<std::uint32_t>(i));
        }
        const auto found = _index->find(key);
        return found == _index->end() ? _entries.size() : found->second;
    }

    using Positions = std::unordered_map<K, std::uint32_t, Hash, std::equal_to<>>;
    /// Owns the map's hash index. Copying a map doesn't copy the index.
    struct IndexOwner : std::unique_ptr<Positions> {
        IndexOwner() = default;
        // Lets a map be copied although a unique_ptr can't be; the copy builds its own index when
        // a search needs it.
        IndexOwner(const IndexOwner&)
            : std::unique_ptr<Positions>() {}
        IndexOwner(IndexOwner&&) = default;
        // The target's old index goes, because it describes entries that the copy replaces.
        IndexOwner& operator=(const IndexOwner&) { return this->reset(), *this; }
        // A move keeps the index, as the entries move along with their positions unchanged.
        IndexOwner& operator=(IndexOwner&&) = default;
    };

    std::vector<Entry> _entries;
    mutable IndexOwner _index;
};
