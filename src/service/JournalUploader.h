#pragma once

#include "engine/time/DelayedCall.h"
#include "service/Journal.h"

class IServiceProvider;

/// Keeps the journal of one run: saves it a few seconds after it has changed, and sends it to the server in
/// batches once the player has been quiet for a moment. Records leave it only when the server has
/// acknowledged them. After a failure they wait for the next record. While the profile can't be saved they
/// wait for the disk.
class JournalUploader : public Counted {
public:
    explicit JournalUploader(IServiceProvider* gateway);

    int MaxLogsPerReq = 10;
    Event<> Acknowledged; ///< after each batch that the server has

    /// With the number that the saved profile has reached.
    void ReadLogs(int savedSequence);
    bool WasStartWithoutLogs() const { return _wasStartWithoutLogs; }
    std::size_t Count() const { return _journal.Count(); }
    /// All that the server hasn't acknowledged.
    std::vector<RawJson> Waiting() const { return _journal.Oldest(Count()); }
    int LastSequence() const { return _journal.LastSequence(); }

    void LogAction(const Operation& operation, const BaseResponse& response);
    /// When the server has acknowledged all that was noted by then.
    Promise<> WhenHeard();
    /// Saves and sends now.
    void ForceLog();
    /// The device has given up its game for another one, which lacks them.
    void LeaveOutChanges();
    /// For good: nothing is added in this run.
    void ClearLogs();
    /// Saves, and leaves the files to the journal of the next run.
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
