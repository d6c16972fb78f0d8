/*
 * Chooses the folders for the game's files and turns asset names into paths. The first call of
 * Chosen fills one shared Places from the environment, with fallbacks, and the setters change it
 * afterwards. The getters return references into it, so a reference taken earlier shows a later
 * setter's path. Asset picks the cache or the assets folder by the set of fetched names.
 */
#include "engine/data/Folders.h"

#include <cstdlib>
#include <filesystem>
#include <set>

struct Folders::Places {
    std::string persistent, cache, device, assets;
    std::set<std::string> fetched;
};

namespace {
std::string Environment(const char* name) {
    const char* value = std::getenv(name);
    return value ? value : "";
}

std::filesystem::path Program() {
    std::error_code error;
    const auto path = std::filesystem::read_symlink("/proc/self/exe", error);
    return error ? std::filesystem::path("game") : path;
}

// `chosen` names the whole folder, while `standard` and HOME give a base to which the program's
// file name is added. With HOME=/home/me, both variables unset and a program called game,
// "/.cache" gives /home/me/.cache/game.
std::string UserFolder(const char* chosen, const char* standard, const char* inHome) {
    if (std::string path = Environment(chosen); !path.empty()) return path;
    std::string base = Environment(standard);
    if (base.empty()) {
        const std::string home = Environment("HOME");
        base = (home.empty() ? std::filesystem::temp_directory_path().string() : home) + inHome;
    }
    return base + "/" + Program().filename().string();
}

/// Looks for a folder "assets" beside the program, and then in the folders above, unless the environment
/// variable GAME_ASSETS names a folder.
std::string PackagedFolder() {
    if (std::string path = Environment("GAME_ASSETS"); !path.empty()) return path;
    std::error_code error;
    // The walk ends at the root, which isn't searched itself. If Program() gives just "game", its
    // parent is empty and the relative path "assets" is returned.
    for (auto folder = Program().parent_path(); folder.has_relative_path(); folder = folder.parent_path())
        if (std::filesystem::is_directory(folder / "assets", error)) return (folder / "assets").string();
    return "assets";
}

// Asset and Fetched add "/" and a name, so slashes at the end are cut off. A lone "/" stays.
void Set(std::string& place, std::string path) {
    while (path.size() > 1 && path.back() == '/') path.pop_back();
    place = std::move(path);
}
} // namespace

Folders::Places& Folders::Chosen() {
    static Places places = [] {
        Places found;
        Set(found.persistent, UserFolder("GAME_DATA", "XDG_DATA_HOME", "/.local/share"));
        Set(found.cache, UserFolder("GAME_CACHE", "XDG_CACHE_HOME", "/.cache"));
        Set(found.device, UserFolder("GAME_DEVICE", "XDG_STATE_HOME", "/.local/state"));
        Set(found.assets, PackagedFolder());
        return found;
    }();
    return places;
}

const std::string& Folders::Persistent() {
    return Chosen().persistent;
}
const std::string& Folders::Cache() {
    return Chosen().cache;
}
const std::string& Folders::Device() {
    return Chosen().device;
}
const std::string& Folders::Assets() {
    return Chosen().assets;
}
std::string Folders::Packaged() {
    return PackagedFolder();
}
std::string Folders::Asset(const std::string& file) {
    return (Chosen().fetched.contains(file) ? Fetched() : Assets()) + "/" + file;
}
void Folders::PreferFetched(const std::string& file) {
    Chosen().fetched.insert(file);
}
void Folders::SetPersistent(std::string path) {
    Set(Chosen().persistent, std::move(path));
}
void Folders::SetCache(std::string path) {
    Set(Chosen().cache, std::move(path));
    // The names stand for copies in the old cache folder, which the new one may lack, so Asset
    // goes back to Assets().
    Chosen().fetched.clear();
}
void Folders::SetDevice(std::string path) {
    Set(Chosen().device, std::move(path));
}
void Folders::SetAssets(std::string path) {
    Set(Chosen().assets, std::move(path));
}
