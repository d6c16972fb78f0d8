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
/// the line is dead. So three questions decide who goes when, and are asked anew each time:
///
/// Whose is it? The player's, if they wait for it, have said something by it, or would be told of its failure
/// and wait for nothing else. Perhaps a step to that, if it needs the connection, or is queued while they
/// wait. Else the game's own.
///
/// Has it hung? It has when it is lost, or isn't answered within nine seconds. Unless it is the player's, it
/// is the game's own from then on, and comes after all others, as does what goes to the same service.
///
/// Does it hold up anybody? What has hung makes way for whatever isn't the game's own, and goes again two
/// seconds later. With nobody to make way for, the connection counts as lost. What the waiting operations ask
/// for decides then: the one request fails, or they all do, or the player is told and the queue is held until
/// they have closed that window. Who has gone on meanwhile isn't told: what would be held goes again by
/// itself.
///
/// When the player has waited long enough (ServerWait), what they wait for fails, too: what hasn't left is
/// dropped, and the answer to what has comes as an AnswerIsLate.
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
