/*
 * Fetches assets by way of the catalogues, registers further catalogues, and downloads single
 * pictures. Failures reach the caller in two ways: `Fetch` logs them and returns false, while the
 * functions for catalogues and pictures throw.
 */
#include "foundation/AssetsLoader.h"

#include "engine/anim/Animation.h"
#include "engine/core/Log.h"
#include "engine/data/Folders.h"
#include "engine/net/Catalogues.h"
#include "engine/net/HttpRequest.h"
#include "engine/time/Streams.h"
#include "foundation/AssetsManager.h"

Promise<bool> AssetsLoader::Fetch(std::string path, Progress onProgress) {
    const auto tell = [&path](const char* step) {
        if (AssetsManager::NeedLog) LogMessage("[AssetsLoader] " + path + ": " + step);
    };
    std::string error;
    if (Catalogues::Has(path)) {
        // Tries at most twice. A success clears the error of the first attempt, so only two
        // failures in a row make the result false.
        for (int attempt = 0; attempt < 2; ++attempt) {
            tell(attempt == 0 ? "asking its catalogue" : "asking again");
            try {
                co_await Catalogues::Fetch(path);
                error.clear();
                break;
            } catch (const std::exception& failure) {
                error = failure.what();
            }
        }
        tell(error.empty() ? "fetched" : "not fetched");
    } else {
        // A path in no catalogue isn't an error here. The result is true a frame later, and
        // whether the packaged file exists isn't checked.
        tell("looked for among the packaged files");
        co_await Streams::NextFrame();
    }
    // Also reported after a failure: 1 means that the attempt is over, and only the result tells
    // whether it succeeded.
    if (onProgress) onProgress(1);
    if (!error.empty()) LogError("The asset " + path + " can't be fetched: " + error);
    co_return error.empty();
}

void AssetsLoader::EndLoading(const std::string& path, int number) {
    const Running* running = _nowLoading.Find(path);
    // The number tells loads of the same path apart. If load 1 ends after load 2 has taken its
    // place, the entry of load 2 stays.
    if (running && running->number == number) _nowLoading.Remove(path);
}

Promise<> AssetsLoader::UnloadAll() {
    // Comes first, because assets that the cache still holds would count as used.
    Cache.Clear();
    Picture::FreeUnused();
    Animation::FreeUnused();
    return Promise<>::Resolved();
}

Promise<> AssetsLoader::CatalogInit(Callback<> onComplete) {
    co_await Streams::NextFrame();
    for (const std::string& key : Catalogues::Paths()) {
        CatalogKeys.insert(key);
        // "ui/ShopWindow" gives "ShopWindow". Without a slash, `rfind` returns `npos`, and adding
        // 1 wraps round to 0, so the whole key is the name.
        const std::string name = key.substr(key.rfind('/') + 1);
        // If two keys end in the same name, the later one replaces the earlier.
        if (name.find("Screen") != name.npos || name.find("Window") != name.npos) CatalogWindows[name] = key;
    }
    onComplete();
}

void AssetsLoader::UnloadCatalogAsset(const std::vector<std::string>& paths) {
    for (const std::string& path : paths) UnloadCatalogAsset(path);
}

Promise<> AssetsLoader::LoadAdditionContentCatalog(std::string name, Progress onProgress, bool isLocal) {
    LogMessage("Start load catalog : " + name);
    const std::string address =
        isLocal ? Folders::Assets() + "/" + name
                : AssetsManager::ResourcesLoadServerPath + "/" + AssetsManager::BuildTarget + "/" + name;
    if (onProgress) onProgress(0);
    try {
        co_await (isLocal ? Catalogues::RegisterPackaged(address) : Catalogues::Register(address));
        if (onProgress) onProgress(1);
    } catch (const std::exception& failure) {
        LogError("Error catalog loading: " + address + " (ex: " + failure.what() + ")");
        // Passed on after logging, so a list of catalogues stops at the first that fails, and
        // those after it aren't loaded.
        throw;
    }
    LogMessage("Catalog loaded : " + address);
}

Promise<> AssetsLoader::LoadAdditionContentCatalog(std::vector<std::string> names, Progress onProgress) {
    for (std::size_t i = 0; i < names.size(); ++i) {
        co_await LoadAdditionContentCatalog(names[i], [&](float share) {
            // Spreads the progress evenly over the list. With four catalogues, the end of the
            // second gives (1 + 1) / 4 = 0.5, and the start of the third gives (2 + 0) / 4, the
            // same value, so the progress never jumps back.
            if (onProgress) onProgress((static_cast<float>(i) + share) / static_cast<float>(names.size()));
        });
    }
}

Promise<Picture> AssetsLoader::LoadURLImage(std::string address) {
    const HttpRequest request{.address = address, .timeout = 30, .largestAnswer = 8 << 20};
    const HttpAnswer answer = co_await request.Send();
    // A refused request and bytes that aren't a picture both give an empty picture, so a single
    // test covers both.
    const Picture picture = answer.IsOk() ? Picture::DecodeForeign(answer.bytes) : Picture();
    if (!picture) throw std::runtime_error("Error while loading URL " + address);
    co_return picture;
}
