#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Promise.h"
#include "engine/draw/Picture.h"
#include "foundation/AssetManagerCache.h"

#include <functional>
#include <set>
#include <string>
#include <vector>

/// Loads assets by their paths, such as pictures, animations and templates. Assets that a registered
/// catalogue lists are downloaded if necessary; all others are packaged with the program. For a missing asset
/// the result is empty, which the caller must test.
class AssetsLoader : public Counted {
public:
    /// A function that is called with the finished share of the load, from 0 to 1.
    using Progress = std::function<void(float)>;

    AssetManagerCache Cache;

    template <class T>
    Promise<T> Load(const std::string& path, const Progress& onProgress = {}) {
        if (const Running* running = _nowLoading.Find(path))
            if (const auto* promise = std::any_cast<Promise<T>>(&running->promise)) return *promise;
        if (const T* cached = Cache.Find<T>(path)) return Promise<T>::Resolved(*cached);
        const auto result = Promise<T>::Pending();
        const int number = ++_lastNumber;
        _nowLoading[path] = {result, number};
        Fetch(path, onProgress).Then(this, [this, path, result, number](bool present) {
            EndLoading(path, number);
            result.Resolve(present ? LoadSync<T>(path) : T());
        });
        return result;
    }
    template <class T>
    Promise<T> LoadAndCache(const std::string& path, const Progress& onProgress = {}) {
        return Load<T>(path, onProgress).Then(this, [this, path](const T& asset) {
            Cache.Set(path, asset);
            return asset;
        });
    }
    template <class T>
    Promise<std::pair<std::string, T>> LoadWithName(std::string path) {
        co_return std::pair(path, co_await Load<T>(path));
    }
    /// Loads several assets, and returns them by their paths. Missing ones are empty.
    template <class T>
    Promise<OrderedMap<std::string, T>> Load(std::vector<std::string> paths, Progress onProgress = {}) {
        OrderedMap<std::string, T> assets;
        std::vector<Promise<T>> loads;
        const auto share = std::make_shared<float>(0.f);
        const float step = 1 / static_cast<float>(paths.size());
        for (const std::string& path : paths) {
            loads.push_back(Load<T>(path));
            if (onProgress) loads.back().Then(this, [=](const T&) { onProgress(*share += step); });
        }
        for (std::size_t i = 0; i < paths.size(); ++i) assets[paths[i]] = co_await loads[i];
        if (onProgress) onProgress(1);
        co_return assets;
    }
    template <class T>
    Promise<OrderedMap<std::string, T>> LoadAndCache(std::vector<std::string> paths,
                                                     Progress onProgress = {}) {
        const auto assets = co_await Load<T>(std::move(paths), std::move(onProgress));
        Cache.Add(assets);
        co_return assets;
    }
    /// Loads an asset at once, without a download. Empty if the asset isn't found.
    template <class T>
    static T LoadSync(const std::string& path) {
        if constexpr (std::is_same_v<T, Picture>)
            return Picture::Load(path.starts_with("img/") ? path.substr(4) : path);
        else if constexpr (std::is_constructible_v<T, std::string>)
            return T(path);
        else
            return T::Load(path);
    }

    /// Empties the cache, and frees all pictures and animations that nothing uses any more.
    Promise<> UnloadAll();
    void UnloadCatalogAsset(const std::string& path) { Cache.Remove(path); }
    void UnloadCatalogAsset(const std::vector<std::string>& paths);

    /// Downloads catalogues one after another, from the address that the server has given. Rejected as soon
    /// as one of them fails.
    Promise<> LoadAdditionContentCatalog(std::vector<std::string> names, Progress onProgress = {});
    Promise<> LoadAdditionContentCatalog(std::string name, Progress onProgress = {}, bool isLocal = false);

    /// Fills `CatalogKeys` with the paths of all assets that the catalogues list, and `CatalogWindows` with
    /// those of windows.
    Promise<> CatalogInit(Callback<> onComplete = {});
    std::set<std::string> CatalogKeys;
    OrderedMap<std::string, std::string> CatalogWindows; ///< paths of windows by the last part of the path
    const std::string* TryGetPathByType(const std::string& windowClass) const {
        return CatalogWindows.Find(windowClass);
    }

    /// Downloads a picture from an http or https address. Rejected if there is no picture at the address.
    Promise<Picture> LoadURLImage(std::string address);

private:
    /// Downloads the asset, if a catalogue lists it. False if the download fails.
    Promise<bool> Fetch(std::string path, Progress onProgress);
    void EndLoading(const std::string& path, int number);

    struct Running {
        std::any promise;
        int number; ///< distinguishes this load from a later one of the same path, but of another type
    };
    OrderedMap<std::string, Running> _nowLoading;
    int _lastNumber = 0;
};
