/*
 * Decides whether the device or the server answers an operation, and ties together the parts that
 * do so. Send() and MultiRequest() try Local first, and what Local doesn't know goes to
 * QueryManager, as a rule only once _onConnect is no longer pending. Local's answers flow on to
 * Journal, and the journal's acknowledgements to Profile. The constructor wires these parts;
 * Init() must then read the journal and start connecting. Retire() ends a provider's work for good
 * by stopping its parts and setting _isRetired, which the connecting code checks.
 */
#include "service/MobileServiceProvider.h"

#include "core/Game.h"
#include "core/GameConsts.h"
#include "core/GameLogger.h"
#include "core/Screens.h"
#include "engine/time/Clock.h"
#include "net/QueryErrors.h"
#include "net/operations/OperationWatch.h"
#include "net/query/QueryManager.h"
#include "net/query/QueryManagerAsync.h"
#include "profile/UserData.h"
#include "service/JournalUploader.h"
#include "service/ProfileUploader.h"
#include "service/SaveChoice.h"
#include "service/StaticDataUpdater.h"
#include "service/local/LocalServiceProvider.h"
#include "social/MobileSocialConnector.h"

namespace {
// In seconds. WaitLoadModelTime is added to it, so if the server asks for 5, the start gives up
// after 8.
constexpr float LeastWaitForModel = 3;
/// Seconds after which IsDeviceKnown() is true even if the server hasn't accepted the journal.
constexpr double LongestTelling = 60;

// The provider built last. The next constructor retires it, even if it never became
// Game::ServiceProvider.
Ref<MobileServiceProvider> newest;
} // namespace

MobileServiceProvider* MobileServiceProvider::Current() {
    return dynamic_cast<MobileServiceProvider*>(Game::ServiceProvider.Get());
}

bool MobileServiceProvider::WaitForDisk() {
    return !Current() || Current()->Local->WaitForDisk();
}

// Without a gateway of this class, only an open SaveChoice forbids the upload.
bool MobileServiceProvider::MayUpload() {
    const MobileServiceProvider* gateway = Current();
    return !SaveChoice::IsOpen() &&
           (!gateway || (!gateway->Local->Data.MayGiveWay() && gateway->IsServersGameKnown));
}

MobileServiceProvider::MobileServiceProvider() {
    if (newest) newest->Retire();
    newest = this;
    QueryManager = Make<::QueryManager>();
    AsyncQueryManager = Make<QueryManagerAsync>();
    Local = Make<LocalServiceProvider>();
    Journal = Make<JournalUploader>(this);
    Profile = Make<ProfileUploader>(this);
    SetServer(GameConsts::ServerEntryPoint());
    Local->Answered.Add(Journal.Get(), &JournalUploader::LogAction);
    Journal->Acknowledged.Add(Profile.Get(), &ProfileUploader::OnJournalAcknowledged);
    // Retire() stops the journal but doesn't clear it, so the logs of the erased player are
    // dropped here first.
    Local->UserDataCleared.Add(this, [this] {
        ClearLogs();
        Retire();
    });
    Game::UnknownAccount.Add(QueryManager.Get(), &::QueryManager::GiveUp);
}

void MobileServiceProvider::Init(bool relogin) {
    Journal->ReadLogs(Local->LoadedSequence());
    // Needs the journal to be read already. If the journal ends at 43 and the saved game at 40,
    // new actions are numbered after 43 and so reuse no number.
    Local->ContinueSequenceAfter(Journal->LastSequence());
    Local->ResetFirstSafeInSessionFlag();
    if (!Local->HasMoreThanServer()) Profile->Levels.BeginKnown();
    if (Game::GameLogger) Game::GameLogger->Gateway = this;
    _onConnect.Then(this, [this] { return OnConnected(); });
    GetLoadPromise(relogin).Then(this, [this] {
        // Set before _onConnect resolves, because OnConnected() first waits for the advertising
        // id. Until TellOfDevice() restarts this clock, IsDeviceKnown() would otherwise be true.
        _deviceToldSince = Clock::UnscaledTime();
        _onConnect.ResolveOnce();
    });
}

void MobileServiceProvider::Retire() {
    _isRetired = true;
    // Abandons whoever still waits for the connection.
    if (_onConnect.IsPending()) _onConnect = Promise<>::Pending();
    Journal->Stop();
    Profile->Stop();
    QueryManager->Invalidate();
    AsyncQueryManager->Invalidate();
}

bool MobileServiceProvider::IsValid() const {
    return Local->IsValid();
}

BaseApiResponse* MobileServiceProvider::Data() const {
    return &Local->Data;
}

const std::string& MobileServiceProvider::Server() const {
    return QueryManager->Server;
}

// Both managers change together, since Server() reads the address from QueryManager alone.
void MobileServiceProvider::SetServer(const std::string& address) {
    QueryManager->Server = AsyncQueryManager->Server = address;
}

void MobileServiceProvider::SendLog(LogType type, const std::string& logText, const std::string& name) {
    QueryManager->SendLog(type, logText, name);
}

Promise<> MobileServiceProvider::TellOfDevice() {
    _deviceToldSince = Clock::UnscaledTime();
    co_await Journal->WhenHeard();
    _deviceToldSince.reset();
    co_await Game::User->Inited; // the server's answer to the journal is applied by then
    MobileSocialConnector::OnDeviceKnown();
}

// Also true before the first connection, when no wait has begun. A wait that began at second 100
// counts as over just after second 160.
bool MobileServiceProvider::IsDeviceKnown() const {
    return !_deviceToldSince || Clock::UnscaledTime() > *_deviceToldSince + LongestTelling;
}

void MobileServiceProvider::ForceLog() {
    Journal->ForceLog();
}

void MobileServiceProvider::ClearLogs() {
    Journal->ClearLogs();
    AsyncQueryManager->Invalidate(); // or a planned upload of the saved game could go to the next account
}

// --- Operations: does the device answer, or the server? ---

IServiceProvider::Answer MobileServiceProvider::Send(const Operation& operation, bool needLock) {
    OperationWatch::Asked.Raise(operation);
    if (LocalServiceProvider::Knows(operation.GetKind())) {
        const Answer answer = Local->Send(operation);
        // Only an answer that is resolved on return can prompt an upload of the saved game.
        if (answer.IsResolved()) Profile->CheckActionToSendUserProfile(operation);
        return answer;
    }
    // An UpdateLinkOperation is sent even while connecting, because the choice between two saved games may
    // need it then.
    if (!operation.Is<UpdateLinkOperation>() && RefusesWhileConnecting(operation))
        return Answer::Rejected(NoInternetException());
    return QueryManager->Send(operation, needLock);
}

// Asks neither Local nor RefusesWhileConnecting(), so the operation goes to QueryManager even
// before the connection stands.
IServiceProvider::Answer MobileServiceProvider::SendAhead(const Operation& operation) {
    OperationWatch::Asked.Raise(operation);
    return QueryManager->SendAhead(operation);
}

// The caller gets no answer: an operation refused while connecting is not kept for later, and
// UpdateLinkOperation has no exception here.
void MobileServiceProvider::MultiRequest(const Operation& operation) {
    OperationWatch::Asked.Raise(operation);
    if (LocalServiceProvider::Knows(operation.GetKind()))
        Local->Send(operation);
    else if (!RefusesWhileConnecting(operation))
        QueryManager->MultiRequest(operation);
}

bool MobileServiceProvider::RefusesWhileConnecting(const Operation& operation) const {
    // Stays pending if Retire() comes before the connection, so a retired provider goes on
    // refusing.
    if (!_onConnect.IsPending()) return false;
    LogMessage(TAG + "OnConnect.IsPending " + operation.ToString());
    if (!operation.IsQuiet) Screens::ShowNoConnection();
    return true;
}

// --- The start ---

Promise<> MobileServiceProvider::WaitForLoadOrContinue(Callback<void(float)> onProgress) {
    WaitLoadModelTime = 0;
    const double start = Clock::UnscaledTime();
    const Promise<> update = StaticDataUpdater::Update();
    while (!update.IsResolved()) {
        co_await Streams::NextFrame();
        // Worked out anew in each frame, because the connecting code may set WaitLoadModelTime
        // meanwhile. After 1.5 seconds of 3 the progress is 0.5; if the server then adds 3
        // seconds, it falls back to 0.25.
        const double limit = WaitLoadModelTime + LeastWaitForModel, elapsed = Clock::UnscaledTime() - start;
        onProgress(static_cast<float>(std::min(1.0, elapsed / limit)));
        // An update that finishes in the very frame in which the time runs out still counts as
        // loaded.
        if (elapsed >= limit && !update.IsResolved())
            co_return LogMessage(TAG + "[WaitForLoadOrContinue] Time out for load static data at start");
    }
    LogMessage(TAG + "[WaitForLoadOrContinue] Load with actual static data");
}
