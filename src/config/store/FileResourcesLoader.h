#pragma once

#include "config/store/FileVersionsByGroup.h"
#include "engine/core/Event.h"
#include "engine/data/Files.h"

#include <string>
#include <string_view>
#include <vector>

/// All files that the game stores on the device: the configuration of each player group, and what belongs to
/// no group (the profile, the account, the journal). Every write goes through WriteTextToFile.
class FileResourcesLoader {
public:
    static constexpr const char* CRC_FILE = "files_crc";
    static constexpr const char* MODEL_DATA_FILE = "model_data";

    /// Made at first use; lives until the program ends.
    static FileVersionsByGroup& GetGroup(std::int64_t group);
    static FileVersionsByGroup& NoGroup() { return GetGroup(0); }

    /// The groups that have packaged files of their own.
    static std::vector<std::int64_t> AvailableGroups();
    static bool HasResources(std::int64_t group);
    /// The groups with stored files.
    static std::vector<int> GetSavedGroupsNums();

    /// Whole or not at all, and with its folder. False, with a log line, when there is no room or the write
    /// fails; the file is then as it was, and the player is told.
    static bool WriteTextToFile(const std::string& path, std::string_view text, Sync sync = Sync::Now);
    /// Raised once in a run: the folder takes nothing, though the disk isn't full.
    static inline Event<> CantWrite;

    /// In bytes; -1 if they can't be measured.
    static std::int64_t GetEngineLogsFolderSize();
};
