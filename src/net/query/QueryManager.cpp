#include "net/query/QueryManager.h"

#include "config/Settings.h"
#include "core/Game.h"
#include "core/Screens.h"
#include "engine/time/Clock.h"
#include "net/GameNetwork.h"
#include "net/ServerWait.h"
#include "net/WithoutSecrets.h"
#include "net/operations/UserOperations.h"
#include "net/query/LogUploader.h"

namespace {
constexpr std::string_view ERROR_SEQUENCE = "Err seq";
/// Seconds until a held request is sent again, if no window tells the player of the failure.
constexpr float PauseUntold = 1;
/// Seconds after which a request without an answer counts as hung. The player waits for at most about fifteen
/// seconds, so there is time left for another request.
constexpr float LongestAnswer = 9;
constexpr double RestOfHung = 2;
/// Seconds after the failure of queued requests until the game itself asks whether the server can be reached
/// again. The player can try again earlier.
constexpr float TimeToTryAgain = 5;

/// Notes that the connection is lost, and asks the server for news after a pause. The answer shows that
/// requests get through again. False if the game was offline already, or if there is no GameNetwork.
bool GoOffline(float pause) {
    if (!Game::Network || Game::Network->IsOffline()) return false;
    Game::Network->OnNoInternet();
    DelayedCall::Tied(Game::Network.Get(), pause, [] { Game::GetServerUserInfo(); }).Unscaled();
    return true;
}
} // namespace

QueryManager::QueryManager()
    : HttpChannel("[QueryManager] ") {
    ServerWait::TimeIsUp.Add(this, &QueryManager::DropWaitedFor);
}

// --- One request, from its making to its answer ---

IServiceProvider::Answer QueryManager::Send(const Operation& operation, bool needLock) {
    if (!_canAddNewRequestToQueue) return Answer::Rejected(ExpectedError("Can't send"));
    RequireServer();
    ForceSendMultiRequest(); // the batch's operations are older, so they are sent first
    return Ask(operation, needLock, false);
}

IServiceProvider::Answer QueryManager::SendAhead(const Operation& operation) {
    if (!_canAddNewRequestToQueue) return Answer::Rejected(ExpectedError("Can't send"));
    RequireServer();
    return Ask(operation, false, true);
}

IServiceProvider::Answer QueryManager::Ask(Operation operation, bool needLock, bool isAhead) {
    if (!needLock || operation.IsQuiet) return Carry(operation, nullptr, isAhead);
    const auto wait = std::make_shared<ServerWait>();
    const Answer answer = Carry(operation, wait, isAhead);
    return wait->Limit(answer, AnswerIsLate(answer));
}

IServiceProvider::Answer QueryManager::Carry(Operation operation, std::shared_ptr<ServerWait> wait,
                                             bool isAhead) {
    const std::shared_ptr<BaseResponse> response = co_await Exchange(operation, wait, isAhead);
    if (response->ProfileChanged.value_or(false) && response->RemoteProfile &&
        co_await SettleSaves(*this, operation, response))
        throw Rejection();
    if (auto* answer = dynamic_cast<BaseApiResponse*>(response.get())) answer->FixServerDrop();
    co_return response;
}

IServiceProvider::Answer QueryManager::Exchange(Operation operation, std::shared_ptr<ServerWait> wait,
                                                bool isAhead) {
    const std::string asker = AccountKeys::Current().Uid;
    const auto request = std::make_shared<SignedRequest>();
    Promise<ServerAnswer> sent = Enqueue(operation, request, wait || operation.IsAwaited);

    std::shared_ptr<BaseResponse> response;
    Failure failure;
    try {
        response = ReadAnswer(operation, co_await std::move(sent));
        operation.OnResponse(*response);
    } catch (...) {
        failure = Failure::Current();
    }
    if (wait) wait->End();
    if (failure.Is<ServerLogicException>()) ReportRefusal(*request, failure.Text(), isAhead);
    if (!response) failure.Throw();
    if (AccountKeys::Current().Uid != asker) throw Rejection(); // the device has another account by now
    co_return response;
}

void QueryManager::SendLog(LogType type, const std::string& logText, const std::string& name) {
    Make<LogUploader>(Server)->SendLog(type, logText, name);
}

// --- The queue ---

Promise<ServerAnswer> QueryManager::Enqueue(const Operation& operation,
                                            std::shared_ptr<SignedRequest> request, bool isWaitedFor) {
    const auto callback = Promise<ServerAnswer>::Pending();
    _requestsQueue.push_back(
        {operation, std::move(request), operation.Options(), callback, isWaitedFor, Screens::InFront()});
    if (isWaitedFor && ServerWait::IsTimeUp())
        DropWaitedFor();
    else
        Process();
    return callback;
}

void QueryManager::Process() {
    CheckLastAnswers();
    // CheckWay runs later, so that it notices the ServerWait that some callers create right after their
    // request.
    if (_inProcess) {
        DelayedCall::Tied(this, 0, [this] { CheckWay(); }).Unscaled();
        return;
    }
    if (!IsValid() || _requestsQueue.empty()) return;
    const auto next = std::ranges::min_element(_requestsQueue, {}, &RequestBundle::GoesAt);
    const double rest = next->GoesAt() - Clock::UnscaledTime();
    if (rest > 0 && !_lastAnswers) {
        DelayedCall::Tied(this, static_cast<float>(rest), [this] { Process(); }).Unscaled();
        return;
    }
    std::rotate(_requestsQueue.begin(), next, next + 1);
    if (GameNetwork::NetworkReachable() || !OnConnectionError()) SendHead();
}

Promise<> QueryManager::SendHead() {
    _inProcess = true;
    DelayedCall slow =
        DelayedCall::Tied(this, BadInternetTimeout, [this] { IsGoodInternet = false; }).Unscaled();
    DelayedCall late = DelayedCall::Tied(this, LongestAnswer, [this] {
                           _requestsQueue.front().RestsUntil = Clock::UnscaledTime();
                           CheckWay();
                       }).Unscaled();
    _answer = Promise<ServerAnswer>::Pending();
    Deliver(_requestsQueue.front().Asked, _requestsQueue.front().Request)
        .Then(
            nullptr,
            [answered = Settler(_answer)](const ServerAnswer& answer) { answered->ResolveOnce(answer); },
            [answered = Settler(_answer)](const Failure& why) { answered->RejectOnce(why); });
    ServerAnswer answer;
    Failure failure;
    try {
        answer = co_await _answer;
    } catch (...) {
        failure = Failure::Current();
    }
    slow.Kill();
    late.Kill();
    _inProcess = false;
    IsGoodInternet = true;

    RequestBundle& head = _requestsQueue.front();
    const bool isLost = failure.Is<NoInternetException>();
    if (isLost) head.RestsUntil = Clock::UnscaledTime() + RestOfHung;
    if (isLost && IsInTheWay()) {
        NoteHanging(head.Asked.GetKind());
        if (head.MayGoAgain()) {
            LogMessage(_tag + head.Asked.ToString() + " lets the others pass");
            *head.Request = {};
            co_return Process();
        }
    } else if (isLost && OnConnectionError()) {
        co_return;
    }
    const Promise<ServerAnswer> callback = std::move(head.Callback);
    _requestsQueue.pop_front();
    if (failure) {
        callback.Reject(failure);
    } else {
        if (Game::Network) Game::Network->OnHaveInternet();
        callback.Resolve(answer);
    }
    Process();
}

/// Sends the request, and returns the server's answer. Rejected with a NoInternetException if the connection
/// has failed.
Promise<ServerAnswer> QueryManager::Deliver(Operation operation, std::shared_ptr<SignedRequest> request) {
    // A request with an address was sent before. It is sent again unchanged.
    if (request->Uri.empty()) {
        if (BaseApiRequest* envelope = operation.Envelope()) {
            envelope->Sequence = _sequence++;
            LogMessage(_tag + "--> Got sequence [" + std::to_string(envelope->Sequence) + "]");
        }
        *request = Prepare(operation, {ServerAddress::Rnd()});
        operation.SendCreateTimeIfNeed();
    }
    const ServerAnswer answer = co_await SendWebRequest(*request);
    if (answer.IsOk()) co_return answer;
    if (answer.outcome == HttpOutcome::ConnectionError) throw NoInternetException();
    const std::string why = HttpOutcomeName(answer.outcome) + (" code=" + std::to_string(answer.status));
    LogWarning(_tag + why);
    throw ExpectedError(why);
}

bool QueryManager::RequestBundle::MayTell() const {
    return Options.NeedShowWindowError && (IsWaitedFor || Screens::IsStillIn(AskedIn));
}

/// True if the request matters to the player, usually because the player waits for its answer.
bool QueryManager::RequestBundle::IsPlayers() const {
    const bool isSaid = Options.NeedCheckInternet && Options.NeedSendRequestOnErrorClose;
    return IsWaitedFor || isSaid || (MayTell() && !ServerWait::IsOn());
}

/// True if this request can wait until a hung one has ended.
bool QueryManager::RequestBundle::IsOwn() const {
    const bool mayBeStep =
        Options.NeedCheckInternet || (ServerWait::IsOn() && !Asked.Is<MultiRequestOperation>());
    return !IsPlayers() && (!mayBeStep || RestsUntil > 0);
}

bool QueryManager::RequestBundle::MayGoAgain() const {
    return Options.NeedSendRequestOnErrorClose || (Asked.IsQuiet && !Asked.IsAwaited);
}

bool QueryManager::AnyQueued(bool (*is)(const RequestBundle&)) const {
    return std::ranges::any_of(_requestsQueue, is);
}

// --- Failures ---

/// True if the first request in the queue is marked as hung, and should make way for others.
bool QueryManager::IsInTheWay() const {
    const RequestBundle& head = _requestsQueue.front();
    return head.RestsUntil > 0 && !head.IsPlayers() && IsValid() && !_lastAnswers &&
           AnyQueued([](const RequestBundle& bundle) { return !bundle.IsOwn(); });
}

/// Stops the request under way if it should make way for others: an answer that still comes is ignored. A
/// request that `DropWaitedFor` has marked isn't stopped, because its answer may still be applied.
void QueryManager::CheckWay() {
    if (!_inProcess || !IsInTheWay()) return;
    const RequestBundle& head = _requestsQueue.front();
    if (head.MayGoAgain() || head.Options.NeedCheckInternet) _answer.RejectOnce(NoInternetException());
}

/// Marks all queued requests of this kind as hung, because they would probably hang as well.
void QueryManager::NoteHanging(const OperationKind& service) {
    for (RequestBundle& bundle : _requestsQueue)
        if (&bundle.Asked.GetKind() == &service && bundle.RestsUntil == 0)
            bundle.RestsUntil = Clock::UnscaledTime();
}

bool QueryManager::OnConnectionError() {
    if (!AnyQueued([](const RequestBundle& bundle) { return bundle.Options.NeedCheckInternet; })) {
        if (GoOffline(0) && _canAddNewRequestToQueue) AskIfOthersAnswer();
        return false;
    }
    const NoInternetException error;
    LogWarning(_tag + error.what());
    // While a reload waits for the last answers, a lost connection makes all queued requests fail, and the
    // player isn't told.
    const bool mayAsk = !_lastAnswers;
    const bool holds =
        mayAsk && AnyQueued([](const RequestBundle& bundle) {
            return bundle.Options.NeedShowWindowError && bundle.Options.NeedSendRequestOnErrorClose;
        });
    const bool tells = mayAsk && AnyQueued([](const RequestBundle& bundle) { return bundle.MayTell(); });
    const SignedRequest head = tells ? AsSent(_requestsQueue.front()) : SignedRequest();
    // The failed requests leave the queue first, because opening a window and rejecting promises both run
    // code that may send new requests.
    std::deque<RequestBundle> held, failed;
    for (RequestBundle& bundle : _requestsQueue)
        (holds && bundle.Options.NeedSendRequestOnErrorClose ? held : failed).push_back(std::move(bundle));
    _requestsQueue = std::move(held);
    // A held request that fails again opens no second window.
    for (RequestBundle& bundle : _requestsQueue) bundle.Options.NeedShowWindowError = false;
    if (tells)
        TellPlayer(head, QueryErrorType::Network, error.what());
    else if (holds)
        DelayedCall::Tied(this, PauseUntold, [this] { Process(); }).Unscaled();
    for (const RequestBundle& bundle : failed) bundle.Callback.Reject(error);
    GoOffline(TimeToTryAgain);
    CheckLastAnswers();
    return true;
}

/// Sends a test request without queueing it: the queued requests could all be for one service that hangs. If
/// the server answers, the game counts as online again.
Promise<> QueryManager::AskIfOthersAnswer() {
    const ServerAnswer answer = co_await SendWebRequest(Prepare(OnlineOperation(), {ServerAddress::Rnd()}));
    if (answer.IsOk() && Game::Network) Game::Network->OnHaveInternet();
}

/// Returns the address and the JSON of a queued request, even if it hasn't been sent yet.
SignedRequest QueryManager::AsSent(const RequestBundle& bundle) const {
    return bundle.Request->Uri.empty() ? Prepare(bundle.Asked, {ServerAddress::Rnd()}) : *bundle.Request;
}

void QueryManager::DropWaitedFor() {
    std::deque<RequestBundle> dropped;
    std::optional<SignedRequest> toTell;
    for (auto bundle = _requestsQueue.begin(); bundle != _requestsQueue.end();) {
        const bool hasLeft = _inProcess && bundle == _requestsQueue.begin();
        if (!std::exchange(bundle->IsWaitedFor, false)) {
            ++bundle;
            continue;
        }
        if (bundle->Options.NeedShowWindowError && !toTell) toTell = AsSent(*bundle);
        if (hasLeft) {
            bundle->Options = {false, false, false}; // not sent again: the player may have tried again
            ++bundle;
        } else {
            dropped.push_back(std::move(*bundle));
            bundle = _requestsQueue.erase(bundle);
        }
    }
    const NoInternetException error;
    if (toTell) TellPlayer(*toTell, QueryErrorType::Network, error.what());
    for (const RequestBundle& bundle : dropped) bundle.Callback.Reject(error);
}

void QueryManager::ReportRefusal(const SignedRequest& request, const std::string& message, bool isAhead) {
    const bool secondCopy = message.find(ERROR_SEQUENCE) != std::string::npos;
    const QueryErrorType type = secondCopy ? QueryErrorType::SecondCopy : QueryErrorType::GameLogic;
    const std::string line = _tag + "Query Error [" + EnumText(type) + "]: " + message;
    secondCopy || isAhead ? LogWarning(line) : LogError(line);
    // Asks for the player's data, because the answer tells whether the game now runs on another device.
    if (secondCopy && Game::IsLoaded && !Game::IsSskError()) Game::GetServerUserInfo();
    if (!isAhead && AnyQueued([](const RequestBundle& bundle) { return bundle.MayTell(); }))
        TellPlayer(request, type, message);
}

Promise<> QueryManager::TellPlayer(SignedRequest request, QueryErrorType type, std::string message) {
    Screens::HideSpinner();
    co_await ShowFailure(type, message,
                         {{"jsonContent", WithoutSecrets(request.JsonRequestString)}, {"uri", request.Uri}});
    // While `Game::Windows` is null, `ShowFailure` doesn't wait for the player. The pause keeps a held
    // request from being sent again at once.
    if (!ShowFailure.IsAnswered()) co_await DelayedCall::UnscaledWait(PauseUntold, this);
    ServerWait::ShowSpinner();
    Process();
}

// --- Batches ---

void QueryManager::MultiRequest(const Operation& operation) {
    _queueMulti.push_back(operation);
    CheckMultiQuery();
}

void QueryManager::CheckMultiQuery() {
    if (_batchesUnderWay == 0) ForceSendMultiRequest();
}

void QueryManager::ForceSendMultiRequest() {
    if (_canAddNewRequestToQueue && !_lastAnswers && !_queueMulti.empty())
        SendBatch(std::exchange(_queueMulti, {}));
}

Promise<> QueryManager::SendBatch(std::vector<Operation> operations) {
    ++_batchesUnderWay;
    try {
        const auto answer = co_await RequestPromise(MultiRequestOperation(operations), false);
        for (const BaseApiResponse& inner : answer->Responses) Apply(inner);
    } catch (...) {
        LogMessage(_tag + "A batch is lost: " + Failure::Current().Text());
    }
    --_batchesUnderWay;
    CheckMultiQuery();
}

// --- Reloading ---

Promise<> QueryManager::WaitForLastAnswers() {
    if (!_lastAnswers.IsPending()) _lastAnswers = Promise<>::Pending();
    const Promise<> waited = _lastAnswers;
    Process(); // sends held requests again, or rejects them
    return waited;
}

bool QueryManager::IsLastSequenceGot() const {
    return !AnyQueued([](const RequestBundle& bundle) { return bundle.Asked.Envelope() != nullptr; });
}

void QueryManager::CheckLastAnswers() {
    if (IsLastSequenceGot() || (!IsValid() && !_inProcess)) _lastAnswers.ResolveOnce();
}

void QueryManager::Invalidate() {
    HttpChannel::Invalidate();
    CheckLastAnswers();
}

void QueryManager::GiveUp() {
    LockNewRequestsQueue();
    Invalidate();
    while (_requestsQueue.size() > (_inProcess ? 1 : 0)) {
        const Promise<ServerAnswer> callback = std::move(_requestsQueue.back().Callback);
        _requestsQueue.pop_back();
        callback.Reject(ExpectedError("Can't send"));
    }
}

void QueryManager::ResetManager() {
    std::deque<RequestBundle> dropped = std::exchange(_requestsQueue, {});
    if (_inProcess) _requestsQueue.push_back(std::move(dropped.front()));
    dropped.clear();
    _isValid = _canAddNewRequestToQueue = true;
    _sequence = 1;
    std::exchange(_lastAnswers, nullptr).ResolveOnce();
}
