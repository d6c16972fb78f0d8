#pragma once

#include "engine/time/DelayedCall.h"
#include "net/IServiceProvider.h"
#include "service/LevelsKnownToServer.h"

class MobileServiceProvider;

/// Uploads the player's saved game, because the journal only tells what the player has done. An upload
/// follows each action that the server has named, and goes ahead of a request whose answer depends on the
/// player's progress. An upload that is lost on the way is repeated at growing intervals until the server
/// answers. One that the server refuses is repeated for some minutes.
class ProfileUploader : public Counted {
public:
    explicit ProfileUploader(MobileServiceProvider* gateway);

    /// The actions after which the server wants the saved game. If there are none, it wants no saved games at
    /// all.
    std::vector<std::string> ProfileUpdateActions;
    LevelsKnownToServer Levels;

    /// Uploads the saved game if the server wants it after this operation, which the device has answered.
    void CheckActionToSendUserProfile(const Operation& operation);
    /// True if an upload of the saved game is due and hasn't succeeded yet, as after a level without a
    /// connection.
    bool IsDue() const { return _report && !_report.IsResolved(); }
    void OnJournalAcknowledged();
    /// Uploads the saved game that the server has refused before, and should accept now.
    void SendAgain();
    /// Uploads the saved game before the next request, so that the server knows what the player has just won,
    /// or has won without a connection. The first batch of the journal is sent, too; further batches may
    /// follow after that request.
    ///
    /// Resolved when the server has accepted or refused the upload. Resolved at once if the server wants no
    /// saved games, while the device is connecting, or while the player is being asked which saved game goes
    /// on. Rejected if the connection or the server fails, or if the player has yet to be asked. The caller
    /// should then send its request later: a prize can wait, but can't be won again.
    Promise<> SendAhead();
    /// Uploads the saved game as SendAhead() does, but without the journal, which would take as long again.
    /// Enough for callers who only want the saved game to be safe on the server.
    Promise<> SendAlone();
    /// True if the server knows all that was won on this device, so that SendAhead() isn't needed.
    bool HasServerAll() const;
    /// Stops all uploads for good, because this gateway isn't used any more.
    void Stop();

private:
    using Answer = IServiceProvider::Answer;

    bool MaySend() const;
    void SendAfter(float pause);
    void Send();
    Answer NoteArrival(Answer sent);
    void GoAgainAfter(const Failure& failure);

    const Ref<MobileServiceProvider> _gateway;
    Answer _report; ///< the answer to the last upload; null if none was due yet
    DelayedCall _sending;
    /// When the first of the failures in a row came; empty after a success.
    std::optional<double> _failsSince;
    std::optional<double> _refusedSince; ///< when the first of the refusals in a row came
    bool _isUnderWay = false;
    bool _isStopped = false;
};
