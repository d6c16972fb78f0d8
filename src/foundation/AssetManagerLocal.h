#pragma once

#include "foundation/AssetsManager.h"
#include "foundation/UtilsCollections.h"

/// Loads for one screen or feature, and remembers what, so that all of it can go together.
class AssetManagerLocal : public Counted {
public:
    template <class T>
    Promise<T> Load(const std::string& path) {
        AddPath(path);
        return AssetsManager::Create()->Loader->Load<T>(path);
    }
    template <class T>
    Promise<T> LoadAndCache(const std::string& path) {
        AddPath(path);
        return AssetsManager::Create()->Loader->LoadAndCache<T>(path);
    }
    void AddPath(const std::string& path) { UtilsCollections::AddOnce(_paths, path); }
    /// For everybody: the loader's cache is shared.
    void Unload() { AssetsManager::Create()->Loader->UnloadCatalogAsset(std::exchange(_paths, {})); }

private:
    std::vector<std::string> _paths;
};
