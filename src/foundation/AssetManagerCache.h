#pragma once

#include "engine/core/OrderedMap.h"

#include <any>
#include <string>

/// Stores loaded assets by their paths. An empty entry means that the asset couldn't be loaded.
class AssetManagerCache {
public:
    /// The asset with this path. Null if the path isn't in the cache; an empty T if the asset couldn't be
    /// loaded or is of another type.
    template <class T>
    const T* Find(const std::string& path) const {
        static const T nothing{};
        const std::any* entry = _entries.Find(path);
        if (!entry) return nullptr;
        const T* asset = std::any_cast<T>(entry);
        return asset ? asset : &nothing;
    }
    template <class T>
    void Set(const std::string& path, T asset) {
        _entries[path] = std::move(asset);
    }
    /// Stores these assets, apart from empty ones.
    template <class T>
    void Add(const OrderedMap<std::string, T>& assets) {
        for (const auto& [path, asset] : assets)
            if (asset) Set(path, asset);
    }
    void Remove(const std::string& path) { _entries.Remove(path); }
    void Clear() { _entries.Clear(); }

private:
    OrderedMap<std::string, std::any> _entries;
};
