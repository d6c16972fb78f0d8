#pragma once

#include "core/UpCall.h"
#include "engine/core/Observable.h"
#include "engine/time/Clock.h"
#include "engine/time/DelayedCall.h"
#include "net/QueryErrors.h"
#include "net/operations/Operation.h"
#include "net/query/HttpChannel.h"

#include <deque>

class ServerWait;

/// The queued way to the server: one request at a time, in the order in which they were made. Operations that
/// nobody waits for travel in batches. Requests are numbered, so that a reload can wait for the last answer.
///
/// When the connection fails, what the waiting operations ask for decides: the one request fails, or they all
/// do, or the player is told and the queue is held until they have closed that window. Who has gone on
/// meanwhile isn't told: then what would be held goes again by itself. When the player has waited long enough
/// (ServerWait), what they wait for fails, too: what hasn't left is dropped, and the answer to what has comes
/// as an AnswerIsLate.
///
/// One service behind the server may hang while all others are well, and only the next answer tells whether
/// the line is dead. So a request that nobody misses, and that isn't answered in time, lines up again behind
/// those that somebody does, and waits until the player has done what they are about. Its time is shorter
/// while they wait for it.
class QueryManager : public HttpChannel {
public:
    static constexpr const char* QUERY_MANAGER_WIN_LOCK = "QueryManager";

    /// Over everything else; resolved when the player has closed it.
    static inline ScreenCall<Promise<>(QueryErrorType, const std::string& message,
                                       const Json::Map& logParams)>
        ShowFailure;
    /// An answer has told of another saved game. True when that makes the game load anew.
    static inline ModelCall<Promise<bool>(QueryManager&, const Operation&, std::shared_ptr<BaseResponse>)>
        SettleSaves;
    /// For the answers inside a batch, which nobody waits for.
    static inline ModelCall<void(const BaseApiResponse&)> Apply;

    QueryManager();

    /// False while a request has been under way for longer than BadInternetTimeout.
    Observable<bool> IsGoodInternet{true};
    int BadInternetTimeout = 5;

    Answer Send(const Operation& operation, bool needLock) override;
    /// For what the server should only know before the next request: whoever waits for that isn't told when
    /// this one is refused.
    Answer SendAhead(const Operation& operation);
    void MultiRequest(const Operation& operation) override;
    void ForceSendMultiRequest();
    void SendLog(LogType type, const std::string& logText, const std::string& name = "") override;

    // --- The steps of a reload, in this order ---

    /// From here on requests are rejected, and batches kept back.
    void LockNewRequestsQueue() { _canAddNewRequestToQueue = false; }
    /// Resolved when every numbered request was answered, has failed, or can no longer be sent.
    Promise<> WaitForLastAnswers();
    void Invalidate() override;
    /// For an account that the server doesn't know. No reload follows, so what waits and what comes is
    /// rejected: it would keep the input locked for good.
    void GiveUp();
    /// What hasn't left yet is dropped, and its callers never hear of it.
    void ResetManager();

    bool IsLastSequenceGot() const { return _sequence == _lastGotSequence + 1; }

private:
    struct RequestBundle {
        Operation Asked;
        SignedRequest Request;
        OperationOptions Options;
        Promise<ServerAnswer> Callback;
        bool IsWaitedFor = false; ///< by the player
        Ref<Counted> AskedIn;     ///< see Screens::InFront
        bool WasHeld = false;     ///< it goes again once
        bool WasPassed = false;   ///< see LetOthersPass
        double AskedAt = Clock::UnscaledTime();

        /// A window over anything but what has asked would disturb.
        bool MayTell() const;
        /// By the player: they wait for it, or look at what it is for.
        bool IsMissed() const;
        /// Nobody was told to try again.
        bool MayGoAgain() const;
    };

    Answer Ask(Operation operation, bool needLock, bool isAhead);
    Answer Carry(Operation operation, std::shared_ptr<ServerWait> wait, bool isAhead);
    Answer Exchange(Operation operation, std::shared_ptr<ServerWait> wait, bool isAhead);
    SignedRequest Numbered(const Operation& operation);
    Promise<ServerAnswer> Enqueue(const Operation& operation, const SignedRequest& request, bool isWaitedFor);
    void CountAsAnswered(std::uint32_t sequence);
    void CheckLastAnswers();

    void Process();
    Promise<> SendHead();
    bool IsInTheWay() const;
    void CheckWay();
    bool IsPlayerBusy() const;
    void LetOthersPass();
    /// True when the queue is held or emptied.
    bool OnConnectionError();
    Promise<> AskIfOthersAnswer();
    bool AnyQueued(bool (*is)(const RequestBundle&)) const;
    void DropWaitedFor();
    void ReportRefusal(const SignedRequest& request, const std::string& message, bool isAhead);
    Promise<> TellPlayer(SignedRequest request, QueryErrorType type, std::string message);

    void CheckMultiQuery();
    Promise<> SendBatch(std::vector<Operation> operations);

    std::deque<RequestBundle> _requestsQueue; ///< the first is the one under way
    bool _inProcess = false;
    Promise<ServerAnswer> _answer; ///< to the one under way
    bool _isLate = false;          ///< it has been under way for longer than it may be in the way
    bool _wasInTheWay = false;     ///< the last one that was sent
    double _lastMissed = 0;        ///< when one that the player misses was last answered, or wasn't
    DelayedCall _rest;             ///< of those that were passed, while the player is busy
    bool _canAddNewRequestToQueue = true;

    std::uint32_t _sequence = 1; ///< the next to be given
    std::uint32_t _lastGotSequence = 0;
    Promise<> _lastAnswers; ///< none unless a reload waits

    std::vector<Operation> _queueMulti;
    int _batchesUnderWay = 0;
};
