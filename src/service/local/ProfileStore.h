#pragma once

#include "net/records/BaseApiResponse.h"

/// The profile as it lies on the device.
struct SavedProfile : BaseApiResponse {
    /// The last number that a request had got when it was saved: the operations up to that one are in it.
    int Sequence = 0;
    /// Counts the saves: some change the profile without a new number.
    std::int64_t Save = 0;
    /// This device has lost the player's game or a part of it, or has an old copy, and nobody has asked the
    /// server yet what it knows: it may be more, and must not be written over.
    bool HasLosses = false;
    /// The server has all that was won here.
    bool IsAtServer = false;
    /// The server's game, as long as the player has still to choose between that and this one, or the server
    /// hasn't heard of the choice.
    Maybe<ServerRemoteUser> OtherSave;

    /// To the server's game. Until that is decided nothing is uploaded.
    bool MayGiveWay() const { return HasLosses || OtherSave; }
    void NoteGoesOn() {
        HasLosses = false;
        OtherSave = nullptr;
    }

    using BaseApiResponse::operator=;
    RECORD(SavedProfile);
};

/// The player's profile on the device, in five copies: the newest, the one before it, the last that no power
/// cut can take away, the first of the run, and one among the preferences. Files are replaced whole, so the
/// game can be ended at any instant; the other copies are for what a failing disk or a careless hand may do.
///
/// - The copy with the last operation counts, wherever it lies: a full disk may have refused the file, and
///   taken the preferences.
/// - A copy that reads whole goes before one that doesn't. Of the others the newest is read without its
///   faults, as a last resort.
/// - What was damaged is kept beside the files, as it was.
/// - A file that is there but can't be opened isn't passed over: the start-up chain waits until it can be.
class ProfileStore {
public:
    static constexpr const char *DATA_FILE_NAME = "user_data", *DATA_FILE_NAME_BACKUP = "user_data_back",
                                *DATA_FILE_NAME_LAST_SESSION = "user_data_last_session",
                                *DATA_FILE_PLAYER_PREFS = "user_data_prefs";

    struct Loaded {
        SavedProfile profile;              ///< empty when no copy is usable
        bool isFromBackup = false;         ///< the newest file needs writing again
        std::vector<std::string> troubles; ///< for the statistics

        /// A new player has no files yet, so that these aren't there is no reason for a warning.
        void Complain(const std::string& text, const std::string& cause = "", bool isExpected = false);
    };

    /// Only a profile that knows the player's level is worth reading, or writing over another.
    static bool IsUsable(const ServerUser* user);
    static std::string PathOf(const char* name);

    /// Changes nothing on the disk.
    Loaded Load();
    /// There were copies, and none of them can be used.
    bool HasOnlyDamaged() const { return _hasOnlyDamaged; }
    void Save(const SavedProfile& profile);
    /// The last save was refused. The newest copy is that of the preferences, which keep it in memory.
    static bool HasFailed();
    /// Until it has the last save, so that not even a power cut can take that away. False when it was
    /// refused.
    static bool WaitForDisk();
    /// Whether the disk is still busy with the last save. A caller who has time asks until it isn't, as
    /// WaitForDisk would hold up the frame. With a simulated clock this waits itself, so that runs repeat.
    static bool IsUnderWay();
    static void Delete();

    /// The next save is the first of a run.
    void BeginRun() { _savedFirstOfRun = false; }

private:
    struct Copy;
    struct Copies;
    static std::string SafePath();
    /// What the next save would write over is to be kept, and may have held more than what was loaded.
    void NoteDamaged(Copies& copies, Loaded& loaded);
    void KeepDamaged();
    static void KeepSafe();

    std::vector<std::string> _damaged; ///< files that the next save would write over
    std::string _damagedPreference;
    bool _hasOnlyDamaged = false;
    bool _hasSaved = false;
    bool _savedFirstOfRun = false;
};
