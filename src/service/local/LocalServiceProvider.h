#pragma once

#include "engine/core/Event.h"
#include "engine/core/Promise.h"
#include "engine/time/DelayedCall.h"
#include "net/rules/SaveHistory.h"
#include "service/local/ProfileStore.h"

class Operation;
struct LocalHandler;
struct OperationKind;

/// The game's server on the device. It owns the profile, answers most operations by applying the game's rules
/// to it, and saves it after each. Its answers look like those of the real server, and hold copies only.
///
/// The rules are plain functions in `handlers/`. An operation is carried out whole or not at all: when its
/// handler refuses or throws, the profile is as it was.
class LocalServiceProvider : public Counted {
public:
    static constexpr const char *REGISTER_DATA_FILE_NAME = "register_data", *SEQ_FILE_NAME = "seq";

    /// When the profile was last saved before this run.
    static inline std::int64_t LastSessionTime = 0;
    /// Off while a profile of the server is stored, which is no action of the player.
    static inline bool SaveLastSessionTimeAvailable = true;

    /// Loads the profile; a new player's is empty until the operation "info".
    LocalServiceProvider();

    SavedProfile Data;
    /// The player was made in this run.
    bool IsRegister = false;

    /// Does the device answer this kind, or the server?
    static bool Knows(const OperationKind& kind);
    /// For kinds that it knows. The promise is settled already. A rule that forbids the operation usually
    /// answers with an error text.
    Promise<std::shared_ptr<BaseResponse>> Send(const Operation& operation);

    /// Raised with every answer, before the profile is saved if it is going to be: what is written down here
    /// can't be missing for a change that was kept.
    Event<const Operation&, const BaseResponse&> Answered;
    /// For whoever changes Data without an operation: CountGains first, if the player may have won something.
    void Commit();
    /// Notes what the player has more than in the record given, so that the server hears of it in time.
    void CountGains(const BaseApiResponse& before);
    /// This game has something that the server's lacks.
    void NoteGain();
    /// Until it has the profile; a save that has failed is tried again. False when the disk doesn't take it.
    bool WaitForDisk();
    /// There was a saved game, and nothing of it can be used.
    bool HasOnlyDamagedGame() const {
        return !ProfileStore::IsUsable(Data.User.Get()) && _store.HasOnlyDamaged();
    }
    /// The number of the last operation that the profile had when it was read.
    int LoadedSequence() const { return _loadedSequence; }

    /// The player has won something since the server last had this game, or gave it.
    bool HasMoreThanServer() const;
    /// Grows with all that is won: the server has no more than was there when its copy was made.
    int Gains() const { return _gains; }
    void NoteArrival(int gains);
    /// For the next upload. The id has to be on the disk before it is sent: otherwise a game that is killed
    /// takes its own upload for another device's.
    void AddSaveId();
    SaveHistory History() const { return Data.User ? SaveHistory::Of(*Data.User) : SaveHistory(); }
    /// The game goes on in place of the other one.
    void Supersede(const SaveHistory& other);
    /// The player gives up this game for the server's. If it ends before that has come, the next start takes
    /// it without a question.
    void GiveUp();

    void ResetFirstSafeInSessionFlag() { _store.BeginRun(); }
    /// The next number for a journaled request; they go on from run to run. Waiting for the disk with each
    /// would cost frames, so after a sudden end it is the journal that knows the last one.
    int GetSequence();
    void ContinueSequenceAfter(int last);

    /// False when the account was deleted from the device.
    bool IsValid() const { return _isValid; }
    /// Deletes it. Nothing is saved or answered afterwards.
    void ClearUserData();
    Event<> UserDataCleared;

private:
    /// True when there was anything to change.
    bool ChangeHistory(const std::function<void(SaveHistory&)>& change);
    /// As it is.
    void Write();
    std::shared_ptr<BaseApiResponse> Answer(const Operation& operation, const LocalHandler& handler);
    void ReportChangedItems(BaseApiResponse& response);
    Promise<> ReportLoading(std::vector<std::string> troubles);

    ProfileStore _store;
    DelayedCall _retry;
    int _sequence = 0, _loadedSequence = 0;
    int _gains = 0;
    std::int64_t _writeWithId = 0; ///< the SavedProfile::Save for which the next upload has its id
    bool _isValid = true;
};

/// Makes one save of several operations on the device: they are saved when the SavedTogether goes. So if the
/// game is killed, a gift and the note that it was taken are either both saved or both missing. Don't wait
/// for a frame or the server meanwhile.
class SavedTogether {
public:
    SavedTogether() { ++_open; }
    SavedTogether(const SavedTogether&) = delete;
    ~SavedTogether();

    /// What has changed since isn't saved yet.
    static bool IsAny() { return _open > 0; }

private:
    friend class LocalServiceProvider;

    static inline int _open = 0;
    static inline Keep<LocalServiceProvider> _unsaved;
};
