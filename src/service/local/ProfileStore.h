#pragma once

#include "net/records/BaseApiResponse.h"

/// The profile as it lies on the device.
struct SavedProfile : BaseApiResponse {
    /// The last number that a request had got when it was saved: the operations up to that one are in it.
    int Sequence = 0;

    using BaseApiResponse::operator=;
    RECORD(SavedProfile);
};

/// The player's profile on the device, in four copies: the newest, the one before it, the first of the run,
/// and one among the preferences. Files are replaced whole, so the game can be ended at any instant; the
/// other copies are for what a failing disk or a careless hand may do.
class ProfileStore {
public:
    static constexpr const char *DATA_FILE_NAME = "user_data", *DATA_FILE_NAME_BACKUP = "user_data_back",
                                *DATA_FILE_NAME_LAST_SESSION = "user_data_last_session",
                                *DATA_FILE_PLAYER_PREFS = "user_data_prefs";

    struct Loaded {
        SavedProfile profile;              ///< empty when no copy is usable
        bool isFromBackup = false;         ///< the newest file needs writing again
        std::vector<std::string> troubles; ///< for the statistics
    };

    /// Only a profile that knows the player's level is worth reading, or writing over another.
    static bool IsUsable(const ServerUser* user);
    static std::string PathOf(const char* name);

    static Loaded Load();
    void Save(const SavedProfile& profile);
    /// The last save did not reach the disk. Until one does, the newest copy is that of the preferences,
    /// which keep it in memory: a reload begins with it.
    static bool HasFailed();
    static void Delete();

    /// The next save is the first of a run.
    void BeginRun() { _savedFirstOfRun = false; }

private:
    bool _hasSaved = false;
    bool _savedFirstOfRun = false;
};
