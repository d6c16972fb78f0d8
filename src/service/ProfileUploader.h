#pragma once

#include "engine/time/DelayedCall.h"
#include "net/IServiceProvider.h"
#include "service/LevelsKnownToServer.h"

class MobileServiceProvider;

/// Uploads the player's saved game after each action that the server has named, and before some requests. A
/// lost upload is repeated until the server answers. A refused one is repeated for some minutes.
class ProfileUploader : public Counted {
public:
    explicit ProfileUploader(MobileServiceProvider* gateway);

    /// The actions after which the server wants the saved game. If there are none, it wants no saved games at
    /// all.
    std::vector<std::string> ProfileUpdateActions;
    LevelsKnownToServer Levels;

    /// Uploads the saved game if the server wants it after this operation, which the device has answered.
    void CheckActionToSendUserProfile(const Operation& operation);
    /// True if an upload of the saved game is due and hasn't succeeded yet.
    bool IsDue() const { return _report && !_report.IsResolved(); }
    void OnJournalAcknowledged();
    /// Uploads the saved game that the server has refused before, and should accept now.
    void SendAgain();
    /// Uploads the saved game and the beginning of the journal before the caller's next request. So the
    /// server knows what the player has just won.
    ///
    /// Resolved when the server has accepted or refused the upload, and usually if nothing can be uploaded
    /// now, such as while the device is connecting. After a rejection, such as by a lost connection, the
    /// caller should send its request later.
    Promise<> SendAhead();
    /// Uploads the saved game as SendAhead() does, but without the journal.
    Promise<> SendAlone();
    /// True if the server knows all that was won on this device, so that SendAhead() isn't needed.
    bool HasServerAll() const;
    /// Cancels the planned upload, and plans no more.
    void Stop();

private:
    using Answer = IServiceProvider::Answer;

    bool MaySend() const;
    void SendAfter(float pause);
    void Send();
    Answer NoteArrival(Answer sent);
    void GoAgainAfter(const Failure& failure);

    const Ref<MobileServiceProvider> _gateway;
    Answer _report; ///< the last upload's answer; pending while another is due, null before the first
    DelayedCall _sending;
    std::optional<double> _failsSince;   ///< since when uploads have been failing
    std::optional<double> _refusedSince; ///< since when the server has been refusing uploads
    bool _isUnderWay = false;
    bool _isStopped = false;
};
