#pragma once

#include "config/store/FileVersionsByGroup.h"
#include "engine/core/Event.h"
#include "engine/data/Files.h"

#include <string>
#include <string_view>
#include <vector>

/// Reads and writes files on the device: the configuration of each group of players, and files that belong to
/// no group, such as the keys of the player's account.
class FileResourcesLoader {
public:
    static constexpr const char* CRC_FILE = "files_crc";
    static constexpr const char* MODEL_DATA_FILE = "model_data";

    /// The files of this group of players.
    static FileVersionsByGroup& GetGroup(std::int64_t group);
    static FileVersionsByGroup& NoGroup() { return GetGroup(0); }

    /// The groups of players that the file "reg_groups" lists. Only these, and group 1, can have
    /// configuration files that come with the game.
    static std::vector<std::int64_t> AvailableGroups();
    static bool HasResources(std::int64_t group);
    /// The groups of players for which the device has stored configuration files.
    static std::vector<int> GetSavedGroupsNums();

    /// Writes a file, and makes its folder if that is missing. If the write fails, the old file stays as it
    /// was, and the function returns false.
    static bool WriteTextToFile(const std::string& path, std::string_view text, Sync sync = Sync::Now);
    /// Raised by the first write that fails although the disk isn't full. Failures while the game loads don't
    /// count.
    static inline Event<> CantWrite;

    /// The size of the folder in which `GameLogger` saves logs, in bytes; -1 if it can't be read.
    static std::int64_t GetEngineLogsFolderSize();
};
