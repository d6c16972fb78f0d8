#pragma once

#include "net/records/BaseApiResponse.h"

/// The player's profile, as it is saved on the device.
struct SavedProfile : BaseApiResponse {
    /// The number of the newest operation when the profile was saved.
    int Sequence = 0;
    /// Counts the saves of the profile. Not every save has a new operation number.
    std::int64_t Save = 0;
    /// True if this saved game may lack something that the server's has, and the two haven't been compared
    /// yet. Until then, no upload may replace the server's game.
    bool HasLosses = false;
    /// True if the server's saved game has all that was won on this device, or if the player has given up the
    /// rest.
    bool IsAtServer = false;
    /// A summary of the server's saved game. Null unless that game may still replace this one.
    Maybe<ServerRemoteUser> OtherSave;

    /// True if the server's saved game may still replace this one. Until that is decided, this one isn't
    /// uploaded.
    bool MayGiveWay() const { return HasLosses || OtherSave; }
    void NoteGoesOn() {
        HasLosses = false;
        OtherSave = nullptr;
    }

    using BaseApiResponse::operator=;
    RECORD(SavedProfile);
};

/// Saves and loads the player's profile. The device has five copies of it: the newest, an older one, one that
/// survives a power cut, the first one saved after the game was last loaded, and one in the preferences. The
/// newest file is replaced as a whole, so the program can be killed at any moment.
///
/// - The copy with the last operation counts, wherever it is: a full disk may have refused the file, and
///   accepted the preferences.
/// - A copy that can be read whole comes before one that can't. If there is none, a damaged copy is read
///   without its damaged parts.
/// - If the newest file is damaged, it is kept under another name.
/// - If the newest file exists but can't be opened, the start waits until it can be opened (SavedGameCheck).
class ProfileStore {
public:
    static constexpr const char *DATA_FILE_NAME = "user_data", *DATA_FILE_NAME_BACKUP = "user_data_back",
                                *DATA_FILE_NAME_LAST_SESSION = "user_data_last_session",
                                *DATA_FILE_PLAYER_PREFS = "user_data_prefs";

    struct Loaded {
        SavedProfile profile;              ///< has no `User` if no copy is usable
        bool isFromBackup = false;         ///< true if the newest file has to be written again
        std::vector<std::string> troubles; ///< messages for the statistics

        /// Logs why a copy can't be read whole, and notes the reason for the statistics. With `isExpected`,
        /// writes a plain message instead of a warning: a new player has no files yet.
        void Complain(const std::string& text, const std::string& cause = "", bool isExpected = false);
    };

    /// True if the profile knows the player's level. Without that it is neither read nor saved.
    static bool IsUsable(const ServerUser* user);
    static std::string PathOf(const char* name);

    /// Reads the best copy of the profile. Changes nothing on the disk.
    Loaded Load();
    /// True if there were copies of the profile, and none of them can be used.
    bool HasOnlyDamaged() const { return _hasOnlyDamaged; }
    void Save(const SavedProfile& profile);
    /// True if the disk has refused the last save. The newest copy is then among the preferences, which keep
    /// it in memory.
    static bool HasFailed();
    /// Waits until the last save is on the disk, where not even a power cut can take it away. False if the
    /// disk has refused it.
    static bool WaitForDisk();
    /// True while the disk is still busy with the last save. Callers that can wait ask this once a frame,
    /// because WaitForDisk() would hold up the frame.
    static bool IsUnderWay();
    static void Delete();

    /// Makes the next save also write the copy DATA_FILE_NAME_LAST_SESSION.
    void BeginRun() { _savedFirstOfRun = false; }

private:
    struct Copy;
    struct Copies;
    static std::string SafePath();
    /// Lists damaged copies for KeepDamaged(). Sets HasLosses if one of them may have held more than the
    /// loaded profile.
    void NoteDamaged(Copies& copies, Loaded& loaded);
    void KeepDamaged();
    static void KeepSafe();

    std::vector<std::string> _damaged; ///< damaged files that the next saves would write over
    std::string _damagedPreference;
    bool _hasOnlyDamaged = false;
    bool _hasSaved = false;
    bool _savedFirstOfRun = false;
};
