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

/// Sends requests to the server one at a time, from a queue, and numbers them in the order in which they
/// leave. Operations that nobody waits for are sent in batches.
///
/// One service behind the server may hang while all others work, and only the next answer shows whether the
/// whole connection is lost. So three questions decide which request goes next. They are asked again before
/// each request:
///
/// - Does the request belong to the player? It does if the player waits for its answer, wants to tell the
///   server something by it, or would be told of its failure and waits for nothing else. A request that needs
///   the connection may be a step towards the player's request. While the player waits, so may others that
///   aren't batches. All the rest are the game's own.
/// - Has the request hung? It has if the connection failed, or if no answer has come within nine seconds.
///   Unless it belongs to the player, a hung request then counts as the game's own and goes after all others.
///   So do requests to the same service.
/// - Does a hung request hold up others? It makes way for all that aren't the game's own, and is sent again
///   two seconds later. If only its caller may repeat it, it fails instead. If it holds up no others, the
///   connection counts as lost. Then the options of the waiting operations decide: only this request fails,
///   or all fail, or the queue is held until the player has closed a window that tells of it. A player who
///   has left the screen meanwhile isn't told, and the queue goes on by itself.
///
/// When the player has waited for the longest time (see ServerWait), the requests that the player waits for
/// fail, too. Those that haven't been sent are dropped. The one under way may still be answered: see
/// AnswerIsLate.
class QueryManager : public HttpChannel {
public:
    static constexpr const char* QUERY_MANAGER_WIN_LOCK = "QueryManager";

    /// Tells the player that a request has failed, in a window above all others. Resolved when the player has
    /// closed that window.
    static inline ScreenCall<Promise<>(QueryErrorType, const std::string& message,
                                       const Json::Map& logParams)>
        ShowFailure;
    /// Called when an answer has told of another saved game on the server. Decides whether that one or the
    /// device's goes on. Resolved with true if the game loads anew.
    static inline ModelCall<Promise<bool>(QueryManager&, const Operation&, std::shared_ptr<BaseResponse>)>
        SettleSaves;
    /// Applies an answer from a batch to the player's model, because no caller waits for that answer.
    static inline ModelCall<void(const BaseApiResponse&)> Apply;

    QueryManager();

    /// False while the server hasn't answered a request for more than `BadInternetTimeout` seconds.
    Observable<bool> IsGoodInternet{true};
    int BadInternetTimeout = 5;

    Answer Send(const Operation& operation, bool needLock) override;
    /// Sends a report that the server should have before the next request, such as the saved game. If the
    /// server refuses the report, the player isn't told.
    Answer SendAhead(const Operation& operation);
    void MultiRequest(const Operation& operation) override;
    void ForceSendMultiRequest();
    void SendLog(LogType type, const std::string& logText, const std::string& name = "") override;

    // --- Stopping: a reload calls LockNewRequestsQueue, WaitForLastAnswers, Invalidate and ResetManager ---

    /// Rejects new requests from now on, and holds back batches.
    void LockNewRequestsQueue() { _canAddNewRequestToQueue = false; }
    /// Resolved when every request with a sequence number was answered, has failed, or can no longer be sent.
    Promise<> WaitForLastAnswers();
    void Invalidate() override;
    /// Rejects all requests that haven't been sent, and all new ones. Called when the server doesn't know the
    /// account: no reload follows then, so the callers must get an error.
    void GiveUp();
    /// Drops all requests that haven't been sent, without settling their promises. New requests are accepted
    /// again.
    void ResetManager();

    /// True if no request with a sequence number is queued or under way.
    bool IsLastSequenceGot() const;

private:
    struct RequestBundle {
        Operation Asked;
        std::shared_ptr<SignedRequest> Request; ///< empty until the request is sent
        OperationOptions Options;
        Promise<ServerAnswer> Callback;
        bool IsWaitedFor = false; ///< the player waits for the answer
        Ref<Counted> AskedIn;     ///< the screen in front when the request was made
        /// For a hung request, the Clock::UnscaledTime from which on it may be sent again; else 0.
        double RestsUntil = 0;

        /// True if a window may tell the player of a failure. The operation's options must allow that, and
        /// the player must be waiting for this request, or still be on the screen where it was made.
        bool MayTell() const;
        bool IsPlayers() const;
        bool IsOwn() const;
        /// True if the queue may send the request again, because nobody is told to repeat it.
        bool MayGoAgain() const;
        double GoesAt() const { return IsPlayers() ? 0 : RestsUntil; }
    };

    Answer Ask(Operation operation, bool needLock, bool isAhead);
    Answer Carry(Operation operation, std::shared_ptr<ServerWait> wait, bool isAhead);
    Answer Exchange(Operation operation, std::shared_ptr<ServerWait> wait, bool isAhead);
    Promise<ServerAnswer> Enqueue(const Operation& operation, std::shared_ptr<SignedRequest> request,
                                  bool isWaitedFor);

    void Process();
    Promise<> SendHead();
    Promise<ServerAnswer> Deliver(Operation operation, std::shared_ptr<SignedRequest> request);
    bool IsInTheWay() const;
    void CheckWay();
    void NoteHanging(const OperationKind& service);
    /// Handles a lost connection. True if the requests in the queue are held or were rejected; false if the
    /// queue simply goes on.
    bool OnConnectionError();
    Promise<> AskIfOthersAnswer();
    bool AnyQueued(bool (*is)(const RequestBundle&)) const;
    SignedRequest AsSent(const RequestBundle& bundle) const;
    void DropWaitedFor();
    void ReportRefusal(const SignedRequest& request, const std::string& message, bool isAhead);
    Promise<> TellPlayer(SignedRequest request, QueryErrorType type, std::string message);

    void CheckLastAnswers();

    void CheckMultiQuery();
    Promise<> SendBatch(std::vector<Operation> operations);

    std::deque<RequestBundle> _requestsQueue; ///< while `_inProcess`, the first one is under way
    bool _inProcess = false;
    Promise<ServerAnswer> _answer; ///< the answer to the request under way
    bool _canAddNewRequestToQueue = true;

    std::uint32_t _sequence = 1; ///< the number of the next request
    /// Set when a reload begins to wait for the last answers; removed by ResetManager.
    Promise<> _lastAnswers;

    std::vector<Operation> _queueMulti;
    int _batchesUnderWay = 0;
};
