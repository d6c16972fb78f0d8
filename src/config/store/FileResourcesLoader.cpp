/*
 * Creates the file store of each group on first use, finds out which groups exist, and performs
 * the locked write that the stores rely on. A failed write is logged and, once the game has
 * loaded, also reported to the player or through an event.
 */
#include "config/store/FileResourcesLoader.h"

#include "config/groups/GroupsProbability.h"
#include "core/Game.h"
#include "core/Util.h"
#include "core/Utils.h"
#include "engine/core/Log.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "engine/time/Engine.h"

#include <map>

namespace {
std::map<std::int64_t, std::unique_ptr<FileVersionsByGroup>> groups;
bool hasToldOfFolder = false;
// The reset destroys the stores, so a reference from GetGroup must not be kept across it.
const bool KNOWN = RegisterReset([] {
    groups.clear();
    hasToldOfFolder = false;
});

void TellOf(const FileError& error) {
    if (!Game::IsLoaded) return; // while the game loads, a failure is only logged
    // The exchange sets the flag and returns its old value, so the event is raised once until the
    // next reset. A full disk leaves the flag alone.
    if (error.IsFullDisk())
        Game::TellNoFreeSpace();
    else if (!std::exchange(hasToldOfFolder, true))
        FileResourcesLoader::CantWrite.Raise();
}
} // namespace

FileVersionsByGroup& FileResourcesLoader::GetGroup(std::int64_t group) {
    auto& files = groups[group];
    // The constructor can call GetGroup again for group 0 or 1. `files` stays valid then, because
    // inserting into a std::map doesn't move its other elements.
    if (!files) files = std::make_unique<FileVersionsByGroup>(group);
    return *files;
}

std::vector<std::int64_t> FileResourcesLoader::AvailableGroups() {
    std::vector<std::int64_t> available;
    if (const auto listed = NoGroup().LoadJson<GroupsProbability::Map>("reg_groups"))
        for (const auto& [name, group] : *listed) available.push_back(group.Id);
    return available;
}

bool FileResourcesLoader::HasResources(std::int64_t group) {
    // Numbers below 1 must be answered without the list: reading it needs group 0, whose
    // constructor asks this very question and would recurse without end.
    return group < 1 || Util::Has(AvailableGroups(), group);
}

std::vector<int> FileResourcesLoader::GetSavedGroupsNums() {
    constexpr std::string_view prefix = "grp_";
    std::vector<int> numbers;
    for (const std::string& name : Files::ListFolders(Folders::Persistent(), "grp_*")) {
        std::int64_t number = 0;
        // "grp_12" gives 12; a folder whose ending doesn't parse as a number is skipped.
        if (!ParseInteger(std::string_view(name).substr(prefix.size()), number)) continue;
        LogMessage("Adding group " + std::to_string(number));
        numbers.push_back(static_cast<int>(number));
    }
    return numbers;
}

bool FileResourcesLoader::WriteTextToFile(const std::string& path, std::string_view text, Sync sync) {
    const auto lock = Files::Lock();
    if (!Utils::CheckAvailableSpace(text, true)) return false;
    try {
        // The path must contain a "/", since everything before the last one is taken as the
        // folder.
        Files::MakeFolder(path.substr(0, path.rfind('/')));
        Files::WriteText(path, text, sync);
        return true;
    } catch (const FileError& error) {
        LogError("[WriteTextToFile] Save file '" + path + "' err: " + error.what());
        TellOf(error);
        return false;
    }
}

std::int64_t FileResourcesLoader::GetEngineLogsFolderSize() {
    try {
        return Files::FolderSize(Folders::Persistent() + "/Logs");
    } catch (const FileError&) {
        return -1;
    }
}
