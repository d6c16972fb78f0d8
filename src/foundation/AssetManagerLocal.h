#pragma once

#include "foundation/AssetsManager.h"
#include "foundation/UtilsCollections.h"

/// Loads assets for one screen or feature, and remembers their paths, so that they can be unloaded together.
class AssetManagerLocal : public Counted {
public:
    using Progress = AssetsLoader::Progress;

    template <class T = Object>
    Promise<Ref<T>> Create(const std::string& path, Object* parent = nullptr) {
        return Remember(path, AssetsManager::Create()->Create<T>(path, parent));
    }
    /// Loads one path, or a list of paths.
    template <class T, class Paths>
    auto Load(const Paths& paths, const Progress& onProgress = {}) {
        return Remember(paths, AssetsManager::Create()->Loader->Load<T>(paths, onProgress));
    }
    template <class T, class Paths>
    auto LoadAndCache(const Paths& paths, const Progress& onProgress = {}) {
        return Remember(paths, AssetsManager::Create()->Loader->LoadAndCache<T>(paths, onProgress));
    }

    void AddPath(const std::string& path) { UtilsCollections::AddOnce(_paths, path); }
    void AddPath(const std::vector<std::string>& paths) {
        for (const std::string& path : paths) AddPath(path);
    }
    /// Removes the assets from the loader's cache, which the whole program shares.
    void Unload() { AssetsManager::Create()->Loader->UnloadCatalogAsset(std::exchange(_paths, {})); }

private:
    /// Remembers the paths when their assets have been loaded.
    template <class Paths, class T>
    Promise<T> Remember(const Paths& paths, const Promise<T>& load) {
        load.Then(this, [this, paths](const T&) { AddPath(paths); });
        return load;
    }

    std::vector<std::string> _paths;
};
