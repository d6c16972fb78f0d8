#pragma once

#include "engine/core/Event.h"
#include "engine/core/Promise.h"
#include "engine/time/DelayedCall.h"
#include "net/rules/SaveHistory.h"
#include "service/local/ProfileStore.h"

class Operation;
struct LocalHandler;
struct OperationKind;

/// Answers operations on the device, in the form in which the server answers the others. It owns the player's
/// profile, applies the game's rules to it, and saves it after most operations.
///
/// The rules are plain functions in `handlers/`. If a handler refuses or throws, the profile is usually as it
/// was before: see LocalHandler::WithoutCommit().
class LocalServiceProvider : public Counted {
public:
    static constexpr const char *REGISTER_DATA_FILE_NAME = "register_data", *SEQ_FILE_NAME = "seq";

    /// The time of the player's last action before this load, in seconds since 1970.
    static inline std::int64_t LastSessionTime = 0;
    /// If false, saving the profile leaves the time of the player's last action as it is.
    static inline bool SaveLastSessionTimeAvailable = true;

    /// Loads the saved profile. A new player's profile is created later, by the operation "info".
    LocalServiceProvider();

    SavedProfile Data;
    /// True if the player has been created since the last load.
    bool IsRegister = false;

    /// True if the device answers this kind of operation, false if the server does.
    static bool Knows(const OperationKind& kind);
    /// Carries out an operation before the call returns, if Knows() is true for its kind. If the handler
    /// refuses the operation, the answer has an error text.
    Promise<std::shared_ptr<BaseResponse>> Send(const Operation& operation);

    /// Raised with each answer, before the profile is saved. So the journal notes an operation before its
    /// changes are saved.
    Event<const Operation&, const BaseResponse&> Answered;
    /// Saves the profile. After a change of `Data` without an operation, call CountGains() first if the
    /// player may have won something by it.
    void Commit();
    /// Compares the profile with an earlier copy. If the player has won something since, the profile counts
    /// as having more than the server's saved game.
    void CountGains(const BaseApiResponse& before);
    /// Notes that the profile has something that the server's saved game lacks.
    void NoteGain();
    /// Waits until the profile is on the disk, and repeats a save that has failed. False if the disk refuses
    /// that, too.
    bool WaitForDisk();
    /// True if the device has saved games, but none of them can be used.
    bool HasOnlyDamagedGame() const {
        return !ProfileStore::IsUsable(Data.User.Get()) && _store.HasOnlyDamaged();
    }
    /// The number of the last operation that the saved profile contained when it was loaded. The highest
    /// `int` if all copies of the profile were too damaged to be used.
    int LoadedSequence() const { return _loadedSequence; }

    /// True if the profile may have something that the server's saved game lacks.
    bool HasMoreThanServer() const;
    /// Counts the player's gains. An upload compares this number before and after, because the player may
    /// have won more meanwhile.
    int Gains() const { return _gains; }
    /// Notes that the server has received the profile as it was when Gains() gave this number.
    void NoteArrival(int gains);
    /// Gives the next upload an id, and saves the profile with it. Call this before each upload: without the
    /// saved id, the device might later take its own upload for another device's.
    void AddSaveId();
    SaveHistory History() const { return Data.User ? SaveHistory::Of(*Data.User) : SaveHistory(); }
    /// Notes that the device's saved game replaces the server's. `other` is the history of the server's game.
    void Supersede(const SaveHistory& other);
    /// Notes that the player has chosen the server's saved game. If the program ends before that game has
    /// arrived, the next start takes it without asking again.
    void GiveUp();

    void ResetFirstSafeInSessionFlag() { _store.BeginRun(); }
    /// Returns the next number for an operation that goes into the journal. The numbers continue after a
    /// restart.
    int GetSequence();
    void ContinueSequenceAfter(int last);

    /// False when the account was deleted from the device.
    bool IsValid() const { return _isValid; }
    /// Deletes the account and its saved game from the device. Afterwards this object saves nothing, and
    /// rejects all operations.
    void ClearUserData();
    Event<> UserDataCleared;

private:
    /// Changes the SaveHistory in the profile. False if it stays the same.
    bool ChangeHistory(const std::function<void(SaveHistory&)>& change);
    /// Saves the profile without changing it.
    void Write();
    std::shared_ptr<BaseApiResponse> Answer(const Operation& operation, const LocalHandler& handler);
    void ReportChangedItems(BaseApiResponse& response);
    Promise<> ReportLoading(std::vector<std::string> troubles);

    ProfileStore _store;
    DelayedCall _retry;
    int _sequence = 0, _loadedSequence = 0;
    int _gains = 0;
    std::int64_t _writeWithId = 0; ///< the value of Data.Save for which AddSaveId() has already made an id
    bool _isValid = true;
};

/// Saves the results of several operations in one write, when the last object of this class is destroyed. So
/// if the program is killed, a gift and the note that it was taken are either both saved or both missing.
/// Don't wait for a frame or for the server meanwhile.
class SavedTogether {
public:
    SavedTogether() { ++_open; }
    SavedTogether(const SavedTogether&) = delete;
    ~SavedTogether();

    /// True while a SavedTogether exists. Then the latest changes of the profile are perhaps not saved yet.
    static bool IsAny() { return _open > 0; }

private:
    friend class LocalServiceProvider;

    static inline int _open = 0;
    static inline Keep<LocalServiceProvider> _unsaved;
};
