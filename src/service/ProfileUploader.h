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

    /// The actions after which the server wants the saved game. A server that names none wants no saved
    /// games.
    std::vector<std::string> ProfileUpdateActions;
    LevelsKnownToServer Levels;

    /// Uploads the saved game if the server wants it after this operation, which the device has answered.
    void CheckActionToSendUserProfile(const Operation& operation);
    /// True if an upload of the saved game is due and hasn't succeeded yet.
    bool IsDue() const { return _report && !_report.IsResolved(); }
    void OnJournalAcknowledged();
    /// Uploads the saved game, which the server may have refused before.
    void SendAgain();
    /// Uploads the saved game, and begins to send the journal. A resolved promise doesn't prove that the
    /// server has the saved game.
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
    Answer _report; ///< the answer to the last upload, or to the one that is due; null at first
    DelayedCall _sending;
    std::optional<double> _failsSince;   ///< since when uploads have been failing
    std::optional<double> _refusedSince; ///< since when the server has been refusing uploads
    bool _isUnderWay = false;
    bool _isStopped = false;
};
