#pragma once

#include "engine/time/DelayedCall.h"
#include "net/IServiceProvider.h"
#include "service/LevelsKnownToServer.h"

class MobileServiceProvider;

/// Tells the server how the player's profile stands, which the journal's records don't: after the actions
/// that the server has asked for, and ahead of a question whose answer depends on it. What is lost on the way
/// goes again, ever more seldom, until the server has answered. What the server refuses goes again for some
/// minutes.
class ProfileUploader : public Counted {
public:
    explicit ProfileUploader(MobileServiceProvider* gateway);

    /// The names of those actions. Without any the server doesn't want profiles.
    std::vector<std::string> ProfileUpdateActions;
    LevelsKnownToServer Levels;

    /// For each that the device has answered.
    void CheckActionToSendUserProfile(const Operation& operation);
    /// The server lacks what a level has changed: the connection was away.
    bool IsDue() const { return _report && !_report.IsResolved(); }
    void OnJournalAcknowledged();
    /// The server has refused the last one, and takes it now.
    void SendAgain();
    /// Sends the saved game before the next request, as what was played without a connection, or just now,
    /// hasn't reached the server. The journal's first batch leaves, too; further ones may come after that
    /// request. Resolved when the profile has arrived, or the server doesn't want it. A missing connection, a
    /// question to the player, and a server that fails stand in the way of what comes next, for as long as
    /// they last: a prize can wait, but not be won again.
    Promise<> SendAhead();
    /// As SendAhead, but without the journal, which takes as long again: for who only wants the game to be
    /// safe there.
    Promise<> SendAlone();
    /// It knows all that was won: nothing has to go ahead.
    bool HasServerAll() const;
    /// The gateway has been replaced: nothing more is sent.
    void Stop();

private:
    using Answer = IServiceProvider::Answer;

    bool MaySend() const;
    void SendAfter(float pause);
    void Send();
    Answer NoteArrival(Answer sent);
    void GoAgainAfter(const Failure& failure);

    const Ref<MobileServiceProvider> _gateway;
    Answer _report; ///< the last one, if any was due
    DelayedCall _sending;
    std::optional<double> _failsSince;   ///< the server has taken none
    std::optional<double> _refusedSince; ///< it has refused each
    bool _isUnderWay = false;
    bool _isStopped = false;
};
