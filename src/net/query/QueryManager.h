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

/// The queued way to the server: one request at a time, numbered as they leave. Operations that nobody waits
/// for travel in batches.
///
/// One service behind the server may hang while all others are well, and only the next answer tells whether
/// the line is dead. So three questions decide which request goes next, and are asked anew each time:
///
/// Whose is it? It is the player's if they wait for it, have said something by it, or would be told of its
/// failure and wait for nothing else. It may be a step towards such a request if it needs the connection, or
/// is queued while the player waits. Any other request is the game's own.
///
/// Has it hung? It has when it is lost, or isn't answered within nine seconds. Unless a hung request is the
/// player's, it counts as the game's own from then on, and goes after all others. So do the requests to the
/// same service.
///
/// Does it hold up others? A hung request makes way for all that aren't the game's own, and goes again two
/// seconds later. When there are none, the connection counts as lost. The options of the waiting operations
/// decide then: this request fails, or all of them do, or the queue is held until the player has closed a
/// window that tells of it. A player who has gone on meanwhile isn't told, and the queue goes on by itself.
///
/// When the player has waited long enough (ServerWait), the requests that they wait for fail, too: those that
/// haven't left are dropped, and the answer to one that has left comes as an AnswerIsLate.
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
    /// For news that the server should have before the next request. When the server refuses them, the player
    /// who waits for that request isn't told.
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

    /// Nothing that is numbered is queued or under way.
    bool IsLastSequenceGot() const;

private:
    struct RequestBundle {
        Operation Asked;
        std::shared_ptr<SignedRequest> Request; ///< empty until it leaves
        OperationOptions Options;
        Promise<ServerAnswer> Callback;
        bool IsWaitedFor = false; ///< by the player
        Ref<Counted> AskedIn;     ///< see Screens::InFront
        double RestsUntil = 0;    ///< by Clock::UnscaledTime; 0 unless it has hung

        /// A window over anything but what has asked would disturb.
        bool MayTell() const;
        bool IsPlayers() const;
        bool IsOwn() const;
        /// Nobody was told to try again.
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
    /// True when the queue is held or emptied.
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

    std::deque<RequestBundle> _requestsQueue; ///< the first is the one under way
    bool _inProcess = false;
    Promise<ServerAnswer> _answer; ///< to the one under way
    bool _canAddNewRequestToQueue = true;

    std::uint32_t _sequence = 1; ///< the next to be given
    Promise<> _lastAnswers;      ///< none unless a reload waits

    std::vector<Operation> _queueMulti;
    int _batchesUnderWay = 0;
};
