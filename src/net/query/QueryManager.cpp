#include "net/query/QueryManager.h"

#include "config/Settings.h"
#include "core/Game.h"
#include "core/Screens.h"
#include "engine/time/Clock.h"
#include "net/GameNetwork.h"
#include "net/Secrets.h"
#include "net/ServerWait.h"
#include "net/operations/UserOperations.h"
#include "net/query/LogUploader.h"

namespace {
constexpr std::string_view ERROR_SEQUENCE = "Err seq";
/// Before a held request goes again without a window.
constexpr float PauseUntold = 1;
/// How long a request in the background may hold up what the player misses: their press has fifteen in all.
constexpr float LongestInTheWay = 9;
/// Whoever was told that there is no connection, and tries again, comes before the game's own questions.
constexpr float TimeToTryAgain = 5;

/// The push channels may hold, and then nothing else would show when it is over. False if it was offline.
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
    ForceSendMultiRequest(); // what was asked for earlier leaves earlier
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
    const SignedRequest request = Numbered(operation);
    Promise<ServerAnswer> sent = Enqueue(operation, request, wait || operation.IsAwaited);
    operation.SendCreateTimeIfNeed();

    std::shared_ptr<BaseResponse> response;
    Failure failure;
    try {
        response = ReadAnswer(operation, co_await std::move(sent));
        operation.OnResponse(*response);
    } catch (...) {
        failure = Failure::Current();
    }
    if (wait) wait->End();
    if (failure.Is<ServerLogicException>()) ReportRefusal(request, failure.Text(), isAhead);
    if (const BaseApiRequest* envelope = operation.Envelope()) CountAsAnswered(envelope->Sequence);
    if (!response) failure.Throw();
    if (AccountKeys::Current().Uid != asker) throw Rejection(); // the device has another account by now
    co_return response;
}

SignedRequest QueryManager::Numbered(const Operation& operation) {
    if (BaseApiRequest* envelope = operation.Envelope()) {
        envelope->Sequence = _sequence++;
        LogMessage(_tag + "--> Got sequence [" + std::to_string(envelope->Sequence) + "]");
    }
    return Prepare(operation, {ServerAddress::Rnd()});
}

void QueryManager::SendLog(LogType type, const std::string& logText, const std::string& name) {
    Make<LogUploader>(Server)->SendLog(type, logText, name);
}

// --- The queue ---

Promise<ServerAnswer> QueryManager::Enqueue(const Operation& operation, const SignedRequest& request,
                                            bool isWaitedFor) {
    const auto callback = Promise<ServerAnswer>::Pending();
    _requestsQueue.push_back(
        {operation, request, operation.Options(), callback, isWaitedFor, Screens::InFront()});
    if (isWaitedFor && ServerWait::IsTimeUp())
        DropWaitedFor();
    else
        Process();
    return callback;
}

void QueryManager::Process() {
    if (_inProcess) return CheckWay();
    if (!IsValid() || _requestsQueue.empty()) return;
    if (!GameNetwork::NetworkReachable() && OnConnectionError()) return;
    if (_requestsQueue.front().WasPassed && IsPlayerBusy()) return LetOthersPass();
    SendHead();
}

Promise<> QueryManager::SendHead() {
    _inProcess = true;
    DelayedCall slow =
        DelayedCall::Tied(this, BadInternetTimeout, [this] { IsGoodInternet = false; }).Unscaled();
    _isLate = false;
    DelayedCall late = DelayedCall::Tied(this, LongestInTheWay, [this] {
                           _isLate = true;
                           CheckWay();
                       }).Unscaled();
    _answer = Promise<ServerAnswer>::Pending();
    SendWebRequest(_requestsQueue.front().Request)
        .Then(nullptr,
              [answered = Settler(_answer)](const ServerAnswer& answer) { answered->ResolveOnce(answer); });
    const ServerAnswer answer = co_await _answer;
    slow.Kill();
    late.Kill();
    _inProcess = false;
    IsGoodInternet = true;

    const bool noConnection = answer.outcome == HttpOutcome::ConnectionError;
    const bool isInTheWay = noConnection && IsInTheWay();
    _wasInTheWay = isInTheWay;
    if (_requestsQueue.front().IsMissed()) _lastMissed = Clock::UnscaledTime();
    if (isInTheWay && _requestsQueue.front().MayGoAgain()) co_return LetOthersPass();
    if (noConnection && !isInTheWay && OnConnectionError()) co_return;
    const Promise<ServerAnswer> callback = std::move(_requestsQueue.front().Callback);
    _requestsQueue.pop_front();
    if (answer.IsOk()) {
        if (Game::Network) Game::Network->OnHaveInternet();
        callback.Resolve(answer);
    } else if (noConnection) {
        callback.Reject(NoInternetException());
    } else {
        const std::string why = HttpOutcomeName(answer.outcome) + (" code=" + std::to_string(answer.status));
        LogWarning(_tag + why);
        callback.Reject(ExpectedError(why));
    }
    Process();
}

bool QueryManager::RequestBundle::MayTell() const {
    return Options.NeedShowWindowError && !WasHeld && (IsWaitedFor || Screens::IsStillIn(AskedIn));
}

bool QueryManager::RequestBundle::IsMissed() const {
    return IsWaitedFor || MayTell();
}

bool QueryManager::RequestBundle::MayGoAgain() const {
    return Options.NeedSendRequestOnErrorClose || (Asked.IsQuiet && !Asked.IsAwaited);
}

bool QueryManager::AnyQueued(bool (*is)(const RequestBundle&)) const {
    return std::ranges::any_of(_requestsQueue, is);
}

// --- Failures ---

bool QueryManager::IsInTheWay() const {
    const RequestBundle& head = _requestsQueue.front();
    // What a player has said once mustn't be said twice: it is held, and goes again unchanged.
    const bool isHeld = head.Options.NeedCheckInternet && head.Options.NeedSendRequestOnErrorClose;
    // What was asked since a press may be a step to what that waits for, and a lost connection would empty
    // the queue of some that nobody is told of.
    return IsValid() && !_wasInTheWay && !_lastAnswers && !isHeld && !head.IsMissed() &&
           std::any_of(_requestsQueue.begin() + 1, _requestsQueue.end(), [](const RequestBundle& next) {
               return next.IsMissed() || next.Options.NeedCheckInternet ||
                      next.AskedAt >= ServerWait::Since();
           });
}

/// As if the time-out of the one under way had come. Its answer may still arrive, and nobody hears it.
void QueryManager::CheckWay() {
    if (_isLate && IsInTheWay() && _requestsQueue.front().MayGoAgain())
        _answer.ResolveOnce(ServerAnswer()); // none
}

/// What they do may take several requests.
bool QueryManager::IsPlayerBusy() const {
    return !_lastAnswers && (ServerWait::IsOn() || Clock::UnscaledTime() < _lastMissed + TimeToTryAgain);
}

/// The first one does, and with it those to the same service, which would hang as well. They take new
/// numbers: a server may expect them in order.
void QueryManager::LetOthersPass() {
    if (!AnyQueued([](const RequestBundle& bundle) { return !bundle.WasPassed; })) {
        _rest = DelayedCall::Tied(this, PauseUntold, [this] { Process(); }).Unscaled();
        return;
    }
    RequestBundle head = std::move(_requestsQueue.front());
    _requestsQueue.pop_front();
    const auto goesToo = [kind = &head.Asked.GetKind()](const RequestBundle& bundle) {
        return &bundle.Asked.GetKind() == kind && !bundle.IsMissed() && bundle.MayGoAgain();
    };
    const auto others = std::ranges::stable_partition(_requestsQueue, std::not_fn(goesToo));
    auto late = _requestsQueue.insert(others.begin(), std::move(head));
    for (; late != _requestsQueue.end(); ++late) {
        LogMessage(_tag + late->Asked.ToString() + " lets the others pass");
        late->WasPassed = true;
        late->Request = Numbered(late->Asked);
    }
    Process();
}

bool QueryManager::OnConnectionError() {
    if (!AnyQueued([](const RequestBundle& bundle) { return bundle.Options.NeedCheckInternet; })) {
        if (GoOffline(0) && _canAddNewRequestToQueue) AskIfOthersAnswer();
        return false;
    }
    const NoInternetException error;
    LogWarning(_tag + error.what());
    // A reload waits for all of them: it would last until the connection is back.
    const bool mayAsk = !_lastAnswers;
    // Of a request that has gone again in vain its sender tells: the same window without end would be no way
    // out.
    const auto goesAgain = [](const RequestBundle& bundle) {
        return bundle.Options.NeedShowWindowError && bundle.Options.NeedSendRequestOnErrorClose &&
               !bundle.WasHeld;
    };
    const bool holds = mayAsk && AnyQueued(goesAgain);
    const bool tells = mayAsk && AnyQueued([](const RequestBundle& bundle) { return bundle.MayTell(); });
    for (RequestBundle& bundle : _requestsQueue) bundle.WasHeld |= holds;
    const SignedRequest head = _requestsQueue.front().Request;
    // Taken out first: opening a window and rejecting both run code that may send. What its sender is to try
    // again isn't sent by itself, whatever else is held.
    std::deque<RequestBundle> held, failed;
    for (RequestBundle& bundle : _requestsQueue)
        (holds && bundle.Options.NeedSendRequestOnErrorClose ? held : failed).push_back(std::move(bundle));
    _requestsQueue = std::move(held);
    if (tells)
        TellPlayer(head, QueryErrorType::Network, error.what());
    else if (holds)
        DelayedCall::Tied(this, PauseUntold, [this] { Process(); }).Unscaled();
    for (const RequestBundle& bundle : failed) bundle.Callback.Reject(error);
    GoOffline(TimeToTryAgain);
    return true;
}

/// Perhaps only one service hangs. What waits in the queue may go to the same, so this goes beside it.
Promise<> QueryManager::AskIfOthersAnswer() {
    const ServerAnswer answer = co_await SendWebRequest(Prepare(OnlineOperation(), {ServerAddress::Rnd()}));
    if (answer.IsOk() && Game::Network) Game::Network->OnHaveInternet();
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
        if (bundle->Options.NeedShowWindowError && !toTell) toTell = bundle->Request;
        if (hasLeft) {
            bundle->Options = {false, false, false}; // nobody is told twice, and they may have tried again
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
    // That answer names the present session, and so tells the player that this device has been replaced.
    if (secondCopy && Game::IsLoaded && !Game::IsSskError()) Game::GetServerUserInfo();
    if (!isAhead && AnyQueued([](const RequestBundle& bundle) { return bundle.MayTell(); }))
        TellPlayer(request, type, message);
}

Promise<> QueryManager::TellPlayer(SignedRequest request, QueryErrorType type, std::string message) {
    Screens::HideSpinner();
    co_await ShowFailure(type, message,
                         {{"jsonContent", WithoutSecrets(request.JsonRequestString)}, {"uri", request.Uri}});
    // Where nobody is asked, a held request would go round without a pause.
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
    Process(); // what is held goes again, or fails
    CheckLastAnswers();
    return waited;
}

void QueryManager::CountAsAnswered(std::uint32_t sequence) {
    if (sequence < _sequence)
        _lastGotSequence = std::max(_lastGotSequence, sequence); // else from before a reset
    CheckLastAnswers();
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
    _lastGotSequence = 0;
    std::exchange(_lastAnswers, nullptr).ResolveOnce();
}
