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
/// leave. `MultiRequest` sends operations in batches.
///
/// One service behind the server may hang while all others work. So a request that the player doesn't wait
/// for usually makes way for others if its connection fails, or if no answer comes within nine seconds. It is
/// sent again later, or fails if only its caller may repeat it.
///
/// If no request makes way, a failed connection counts as lost. Then the options of the queued operations
/// decide: only this request fails, or all fail, or those that may be sent again are held, usually until the
/// player has closed a window that tells of the failure.
///
/// When the player has waited for the longest time (see ServerWait), the queued requests that the player
/// waits for fail. The one under way may still be answered: see AnswerIsLate.
class QueryManager : public HttpChannel {
public:
    static constexpr const char* QUERY_MANAGER_WIN_LOCK = "QueryManager";

    /// Opens a window that tells the player of a failed request. Resolved when that window has closed.
    static inline ScreenCall<Promise<>(QueryErrorType, const std::string& message,
                                       const Json::Map& logParams)>
        ShowFailure;
    /// Called when an answer has told of another saved game on the server. Usually decides whether that one
    /// or the device's goes on. Resolved with true if the game loads anew.
    static inline ModelCall<Promise<bool>(QueryManager&, const Operation&, std::shared_ptr<BaseResponse>)>
        SettleSaves;
    /// Applies an answer from a batch to the player's model, because no caller waits for that answer.
    static inline ModelCall<void(const BaseApiResponse&)> Apply;

    QueryManager();

    /// False while the queue has been waiting for an answer for more than `BadInternetTimeout` seconds.
    Observable<bool> IsGoodInternet{true};
    int BadInternetTimeout = 5;

    Answer Send(const Operation& operation, bool needLock) override;
    /// Sends an operation before the waiting batch, and without locking the player's input. If the server
    /// refuses the operation, the player isn't told.
    Answer SendAhead(const Operation& operation);
    void MultiRequest(const Operation& operation) override;
    void ForceSendMultiRequest();
    void SendLog(LogType type, const std::string& logText, const std::string& name = "") override;

    // --- Stopping: GameReloader shows the order of the calls ---

    /// Rejects new requests from now on, and holds back batches.
    void LockNewRequestsQueue() { _canAddNewRequestToQueue = false; }
    /// Resolved when every request that gets a sequence number was answered, has failed, or can no longer be
    /// sent.
    Promise<> WaitForLastAnswers();
    void Invalidate() override;
    /// Rejects all requests except for the one under way. New requests are rejected, too.
    void GiveUp();
    /// Drops all requests but the one under way, without settling their promises. New requests are accepted
    /// again.
    void ResetManager();

    /// True if no request that gets a sequence number is queued or under way.
    bool IsLastSequenceGot() const;

private:
    struct RequestBundle {
        Operation Asked;
        std::shared_ptr<SignedRequest> Request; ///< its `Uri` is empty until `Deliver` sets it
        OperationOptions Options;
        Promise<ServerAnswer> Callback;
        bool IsWaitedFor = false; ///< the player waits for the answer
        Ref<Counted> AskedIn;     ///< the screen in front when the request was made
        /// If the request counts as hung, it usually isn't sent before this Clock::UnscaledTime. Otherwise 0.
        double RestsUntil = 0;

        /// True if a window may tell the player of a failure. Usually false after the player has left the
        /// screen on which the request was made.
        bool MayTell() const;
        bool IsPlayers() const;
        bool IsOwn() const;
        /// True if the queue may send the request again by itself.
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
