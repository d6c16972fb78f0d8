#pragma once

#include "engine/time/DelayedCall.h"
#include "service/Journal.h"

class IServiceProvider;

/// Saves the journal soon after it has changed, and sends it to the server in batches. Records are removed
/// when the server has acknowledged them. If sending fails, the next record starts another attempt.
class JournalUploader : public Counted {
public:
    explicit JournalUploader(IServiceProvider* gateway);

    int MaxLogsPerReq = 10;
    Event<> Acknowledged; ///< raised after each batch that the server has acknowledged

    /// Reads the journal from the disk. `savedSequence` is the number of the last operation that the saved
    /// profile contains.
    void ReadLogs(int savedSequence);
    bool WasStartWithoutLogs() const { return _wasStartWithoutLogs; }
    std::size_t Count() const { return _journal.Count(); }
    /// Returns all records that the server hasn't acknowledged yet.
    std::vector<RawJson> Waiting() const { return _journal.Oldest(Count()); }
    int LastSequence() const { return _journal.LastSequence(); }

    void LogAction(const Operation& operation, const BaseResponse& response);
    /// Resolved when the server has acknowledged the whole journal.
    Promise<> WhenHeard();
    /// Sends the journal without the usual pause.
    void ForceLog();
    /// Removes all recorded changes from the journal. Called when the device has given up its saved game for
    /// another one, which lacks these changes.
    void LeaveOutChanges();
    /// Deletes the journal, and records nothing more.
    void ClearLogs();
    /// Saves the journal, and records nothing more. The next load of the game makes a journal object of its
    /// own for the same files.
    void Stop();

private:
    void SaveSoon();
    void SendSoon();
    void SendAfter(float pause);
    void SendWhenSaved();
    Promise<> SendTmpLogToServer();

    const Ref<IServiceProvider> _gateway;
    Journal _journal;
    DelayedCall _saving, _sending;
    Promise<> _heard;
    bool _isStopped = false;
    bool _isProcess = false;
    bool _wasStartWithoutLogs = false;
};
