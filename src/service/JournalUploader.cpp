/*
 * Passes answered operations to the journal and runs two timers, one for saving it and one for
 * sending it. LogAction() starts both. When the sending timer ends, SendWhenSaved() waits for a
 * suitable frame, and SendTmpLogToServer() uploads batch after batch, removing each once it is
 * answered and handing the answer to the profile's updater. Stop() ends both timers and sets a
 * flag that a running upload checks after each request.
 */
#include "service/JournalUploader.h"

#include "config/Settings.h"
#include "core/Game.h"
#include "net/ServerWait.h"
#include "net/operations/LogOperations.h"
#include "profile/ServerDataUpdater.h"
#include "service/MobileServiceProvider.h"
#include "service/local/ProfileStore.h"

namespace {
/// Seconds until the next attempt to send the journal, if the disk has refused the profile.
constexpr float SecondsForDisk = 5;

int LogDelay() {
    return Game::Settings ? Game::Settings->LogDelay : 0;
}

void Apply(const BaseApiResponse& answer) {
    if (!Game::ServerDataUpdater) return;
    Game::ServerDataUpdater->Update(answer);
    for (const BaseApiResponse& inner : answer.Responses) Game::ServerDataUpdater->Update(inner);
}
} // namespace

JournalUploader::JournalUploader(IServiceProvider* gateway)
    : _gateway(gateway) {
    Game::ApplicationQuit.Add(this, [this] {
        // After Stop() the journal of the next load may own the files, so this one mustn't write
        // them when the game quits.
        if (!_isStopped) _journal.Save();
    });
}

void JournalUploader::ReadLogs(int savedSequence) {
    _journal.Read(savedSequence);
    _wasStartWithoutLogs = _journal.Count() == 0;
}

void JournalUploader::LogAction(const Operation& operation, const BaseResponse& response) {
    if (!operation.NeedLog() || _isStopped || !Game::Alive) return;
    _journal.Add(Journal::Record(operation, response));
    SaveSoon();
    SendSoon();
}

Promise<> JournalUploader::WhenHeard() {
    if (_journal.Count() == 0) return Promise<>::Resolved();
    if (!_heard.IsPending()) _heard = Promise<>::Pending();
    return _heard;
}

void JournalUploader::ForceLog() {
    if (LogDelay() <= 0 || _isStopped) return;
    _journal.Save();
    SendTmpLogToServer();
    SendSoon();
}

void JournalUploader::LeaveOutChanges() {
    // The limit 0 covers records with positive operation numbers. Those of refused operations, and
    // of kinds that don't change the profile, stay in the journal.
    _journal.StrikeOutChangesAfter(0);
    _journal.Save();
}

void JournalUploader::ClearLogs() {
    // Clears first, so that the save in Stop() finds nothing to write.
    _journal.Clear();
    Stop();
}

void JournalUploader::Stop() {
    if (std::exchange(_isStopped, true)) return;
    _heard = nullptr; // abandons callers that still wait for WhenHeard()
    _saving.Kill();
    _sending.Kill();
    _journal.Save();
}

void JournalUploader::SaveSoon() {
    // A running timer isn't restarted, so frequent records can't put off the save. SendAfter()
    // does restart its timer: with a pause of 10 seconds, records at 0 and 6 are sent at 16 at the
    // earliest.
    if (_saving.Active()) return;
    const int delay = Game::Settings ? Game::Settings->LogSaveDelay : 0;
    _saving = DelayedCall::Tied(this, delay, [this] { _journal.Save(); }).Unscaled();
}

void JournalUploader::SendSoon() {
    SendAfter(static_cast<float>(LogDelay()));
}

void JournalUploader::SendAfter(float pause) {
    _sending.Kill();
    _sending = DelayedCall::Tied(this, pause, [this] { SendWhenSaved(); }).Unscaled();
}

/// Sends the journal in the first frame in which the disk isn't busy with the profile, and the player isn't
/// waiting for the server.
void JournalUploader::SendWhenSaved() {
    if (!ProfileStore::IsUnderWay() && !ServerWait::IsOn())
        SendTmpLogToServer();
    else
        _sending = DelayedCall::Tied(this, 0, [this] { SendWhenSaved(); }).Unscaled();
}

Promise<> JournalUploader::SendTmpLogToServer() {
    if (_isProcess || !_gateway || !_gateway->OnConnect()) co_return;
    _isProcess = true;
    try {
        co_await _gateway->OnConnect();
        while (!_isStopped && _journal.Count() > 0 && MobileServiceProvider::MayUpload() &&
               MobileServiceProvider::WaitForDisk()) {
            // With 23 records and MaxLogsPerReq at 10, the batches have 10, 10 and 3 records.
            // LogAction() adds at the end, so new records don't shift those being sent.
            const LogQueriesOperation batch(_journal.Oldest(MaxLogsPerReq));
            const std::size_t count = batch.RequestObject().Logs.size();
            LogMessage(MobileServiceProvider::TAG + "Logs try send count = " + std::to_string(count) +
                       ", total = " + std::to_string(_journal.Count()));
            // A failed request throws past RemoveOldest(), so its batch stays for the next
            // attempt.
            const auto answer = co_await _gateway->RequestPromise(batch, false);
            if (_isStopped) break;
            _journal.RemoveOldest(count);
            SaveSoon();
            Apply(*answer);
            if (_journal.Count() == 0 && _heard.IsPending()) _heard.Resolve();
            Acknowledged.Raise();
            if (ServerWait::IsOn()) {
                SendSoon(); // the rest is sent when the player isn't waiting for the server
                break;
            }
        }
    } catch (...) {
        LogMessage(MobileServiceProvider::TAG + "Logs sending to server failed");
    }
    _isProcess = false;
    if (!_isStopped && _journal.Count() > 0 && ProfileStore::HasFailed()) SendAfter(SecondsForDisk);
}
