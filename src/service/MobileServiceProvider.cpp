#include "service/MobileServiceProvider.h"

#include "config/StaticData.h"
#include "core/Game.h"
#include "core/GameConsts.h"
#include "core/GameLocalization.h"
#include "core/GameLogger.h"
#include "core/Screens.h"
#include "engine/time/Clock.h"
#include "foundation/AssetsManager.h"
#include "net/QueryErrors.h"
#include "net/operations/EventOperations.h"
#include "net/operations/LocalSaveOperations.h"
#include "net/operations/OperationWatch.h"
#include "net/operations/UserOperations.h"
#include "net/query/LogUploader.h"
#include "net/query/QueryManager.h"
#include "net/query/QueryManagerAsync.h"
#include "platform/PlatformMobile.h"
#include "platform/analytics/AttributionPartner.h"
#include "platform/analytics/MobileAnalytics.h"
#include "profile/PushesMeanwhile.h"
#include "profile/ServerDataUpdater.h"
#include "profile/UserData.h"
#include "profile/UserRegisterData.h"
#include "profile/WaitingNews.h"
#include "service/AccountDeletion.h"
#include "service/ChosenSave.h"
#include "service/JournalUploader.h"
#include "service/SaveChoice.h"
#include "service/SentPurchases.h"
#include "service/ServerData.h"
#include "service/StaticDataUpdater.h"
#include "service/local/LocalServiceProvider.h"
#include "social/SocialNetwork.h"
#include "social/adapters/AbstractSocialAdapter.h"
#include "social/push/UserSockets.h"

namespace {
const std::string TAG = "[MobileServiceProvider] ";
constexpr float RetrySeconds = 10;
constexpr float LeastWaitForModel = 3;
/// A server that has failed at profiles so often in a row doesn't take them.
constexpr int FailuresUntilGivenUp = 3;

Ref<MobileServiceProvider> newest;

SendUserProfileToServerOperation ProfileReport(const BaseApiResponse& profile) {
    Maybe<ServerGlobalData> global;
    if (profile.Global) global = profile.Global->CloneToSend();
    Maybe<ServerUser> user = profile.User;
    if (user) SentPurchases::AddTo(*user, profile);
    return {std::move(user), std::move(global)};
}

/// An address that an answer names, or nothing if the game may not go there.
std::string Followed(const std::string& present, const std::string& next) {
    if (next.empty() || ServerAddress::MayFollow(present, next)) return next;
    LogWarning(TAG + "The server's new address is refused: " + next);
    return "";
}
} // namespace

MobileServiceProvider* MobileServiceProvider::Current() {
    return dynamic_cast<MobileServiceProvider*>(Game::ServiceProvider.Get());
}

bool MobileServiceProvider::IsProfileOnDisk() {
    return !Current() || Current()->Local->IsOnDisk();
}

MobileServiceProvider::MobileServiceProvider() {
    if (newest) newest->Retire();
    newest = this;
    QueryManager = Make<::QueryManager>();
    AsyncQueryManager = Make<QueryManagerAsync>();
    Local = Make<LocalServiceProvider>();
    Journal = Make<JournalUploader>(this);
    SetServer(GameConsts::ServerEntryPoint());
    Local->Answered.Add(Journal.Get(), &JournalUploader::LogAction);
    Journal->Acknowledged.Add(this, [this] {
        if (IsProfileDue() && !_profileUpdateActions.empty()) ReportProfile();
    });
    Local->UserDataCleared.Add(this, [this] {
        ClearLogs();
        InvalidateAll();
    });
    Game::UnknownAccount.Add(QueryManager.Get(), &::QueryManager::GiveUp);
}

void MobileServiceProvider::Init(bool relogin) {
    Journal->ReadLogs(Local->LoadedSequence());
    Local->ContinueSequenceAfter(Journal->LastSequence());
    Local->ResetFirstSafeInSessionFlag();
    if (Game::GameLogger) Game::GameLogger->Gateway = this;
    _onConnect.Then(this, [this] { return OnConnected(); });
    GetLoadPromise(relogin).Then(this, [this] { _onConnect.ResolveOnce(); });
}

void MobileServiceProvider::Retire() {
    _isRetired = true;
    if (_onConnect.IsPending()) _onConnect = Promise<>::Pending(); // whoever waits for it is let go
    Journal->Stop();
    QueryManager->Invalidate();
    AsyncQueryManager->Invalidate();
}

void MobileServiceProvider::InvalidateAll() {
    _isValid = false;
    Local->Invalidate();
    Retire();
}

BaseApiResponse* MobileServiceProvider::Data() const {
    return &Local->Data;
}

const std::string& MobileServiceProvider::Server() const {
    return QueryManager->Server;
}

void MobileServiceProvider::SetServer(const std::string& address) {
    QueryManager->Server = AsyncQueryManager->Server = address;
}

void MobileServiceProvider::SendLog(LogType type, const std::string& logText, const std::string& name) {
    QueryManager->SendLog(type, logText, name);
}

void MobileServiceProvider::ForceLog() {
    Journal->ForceLog();
}

void MobileServiceProvider::ClearLogs() {
    Journal->ClearLogs();
}

// --- Who answers ---

IServiceProvider::Answer MobileServiceProvider::Send(const Operation& operation, bool needLock) {
    OperationWatch::Asked.Raise(operation);
    if (LocalServiceProvider::Knows(operation.GetKind())) {
        const Answer answer = Local->Send(operation);
        if (answer.IsResolved()) CheckActionToSendUserProfile(operation);
        return answer;
    }
    // The choice between two saved games may come up while connecting.
    if (!operation.Is<UpdateLinkOperation>() && RefusesWhileConnecting(operation))
        return Answer::Rejected(NoInternetException());
    return QueryManager->Send(operation, needLock);
}

IServiceProvider::Answer MobileServiceProvider::SendAhead(const Operation& operation, bool needLock) {
    OperationWatch::Asked.Raise(operation);
    return QueryManager->SendAhead(operation, needLock);
}

void MobileServiceProvider::MultiRequest(const Operation& operation) {
    OperationWatch::Asked.Raise(operation);
    if (LocalServiceProvider::Knows(operation.GetKind()))
        Local->Send(operation);
    else if (!RefusesWhileConnecting(operation))
        QueryManager->MultiRequest(operation);
}

bool MobileServiceProvider::RefusesWhileConnecting(const Operation& operation) const {
    if (!_onConnect.IsPending()) return false;
    LogMessage(TAG + "OnConnect.IsPending " + operation.ToString());
    Screens::ShowNoConnection();
    return true;
}

void MobileServiceProvider::CheckActionToSendUserProfile(const Operation& operation) {
    const bool counts = std::ranges::count(_profileUpdateActions, operation.Envelope()->Action) > 0;
    // While connecting, which actions count is still to be heard.
    if (counts || _onConnect.IsPending()) _profileReport = Answer::Pending();
    // What belongs together is sent together, as it is saved.
    if (counts && !_reporting.Active())
        _reporting = DelayedCall::Tied(this, 0, [this] { ReportProfile(); }).Unscaled();
}

/// Not before it is settled that this game goes on: a server may take it for the newest as soon as it comes.
void MobileServiceProvider::ReportProfile() {
    if (!_onConnect.IsPending() && MayUpload())
        _profileReport = NoteArrival(AsyncQueryManager->Send(ProfileReport(*Data()), false));
}

IServiceProvider::Answer MobileServiceProvider::NoteArrival(Answer sent) {
    const int gains = Local->Gains();
    const auto answer = co_await std::move(sent);
    const auto ask = [] { Game::GetServerUserInfo(); };
    if (!answer->ProfileChanged.value_or(false))
        Local->NoteArrival(gains);
    else // it has another game, and says more when it is asked
        Game::GameLoadingPromise.Then(this, ask);
    co_return answer;
}

bool MobileServiceProvider::IsProfileDue() const {
    return _profileReport && !_profileReport.IsResolved();
}

Promise<> MobileServiceProvider::SendProfileAhead(bool needLock) {
    ForceLog();
    if (_profileUpdateActions.empty() || _onConnect.IsPending() || !MayUpload()) co_return;
    try {
        co_await NoteArrival(SendAhead(ProfileReport(*Data()), needLock));
        _profileFailures = 0;
    } catch (...) {
        const Failure why = Failure::Current();
        if (!why || why.Is<NoInternetException>()) throw;
        if (!IsRefusal(why) && ++_profileFailures < FailuresUntilGivenUp) throw;
    }
}

// --- Connecting ---

Promise<> MobileServiceProvider::GetLoadPromise(bool relogin) {
    while (!_isRetired) {
        Failure failure;
        try {
            co_await SignIn();
            co_await GetBackendServer(relogin);
            co_await GetServerProfile(relogin);
            co_return;
        } catch (...) {
            failure = Failure::Current();
        }
        LogMessage(TAG + "Not connected: " + failure.Text());
        co_await WaitForNextTry(failure);
    }
    throw Rejection();
}

Promise<> MobileServiceProvider::WaitForNextTry(Failure why) {
    return DelayedCall::UnscaledWait(RetrySeconds, this);
}

Promise<> SocialServiceProvider::WaitForNextTry(Failure why) {
    const auto& showFailure = ::QueryManager::ShowFailure;
    // Of an account that the server refuses the player hears otherwise.
    if (Game::IsSskError() || !showFailure.IsAnswered()) return MobileServiceProvider::WaitForNextTry(why);
    return showFailure(why.Is<NoInternetException>() ? QueryErrorType::Network : QueryErrorType::Server,
                       why.Text(), Json::Map());
}

template <class Op>
Promise<std::shared_ptr<typename Op::Response>>
MobileServiceProvider::AskWhileConnecting(Op operation, const char* failureLine) {
    std::shared_ptr<typename Op::Response> answer;
    try {
        answer = co_await QueryManager->RequestPromise(operation, false);
    } catch (...) {
        LogMessage(TAG + failureLine);
        if (!_isRetired) throw;
    }
    // The next gateway is connecting by now: this answer would mix two accounts' keys.
    if (_isRetired) throw Rejection();
    co_return answer;
}

Promise<> MobileServiceProvider::SignIn() {
    co_await RegisterUser();
    co_await GetProfile();
    if (ChosenSave::WasLeftBehind() && co_await ChosenSave::Take(false)) Game::Reload(true, true);
    if (Local->Data.HasLosses) co_await AskForLostGame();
}

/// What this device has lost of the player's game the server may still have.
Promise<> MobileServiceProvider::AskForLostGame() {
    std::shared_ptr<UpdateLinkOperation::Response> answer;
    try {
        answer = co_await AskWhileConnecting(UpdateLinkOperation(true), "AskForLostGame Error");
    } catch (const UnreadableAnswer&) {
        throw;
    } catch (const ServerLogicException&) {
        co_return; // an account that the server doesn't know is found out next
    }
    const ServerUser* saved = answer->Profile.Get();
    const ServerUser* own = Data()->User.Get();
    if (ProfileStore::IsUsable(saved) &&
        (!ProfileStore::IsUsable(own) || SaveChoice::HasMore(*saved, *own))) {
        // An old copy, or a new player.
        if (own && !SaveChoice::HasMore(*own, *saved)) Local->Data.IsAtServer = true;
        if (co_await SaveChoice::Settle(SaveChoice::Summary(*saved)) != SaveChoice::Outcome::GoesOn)
            Game::Reload(true, true);
    }
    Local->Data.HasLosses = false;
    Local->Commit();
}

bool MobileServiceProvider::MayUpload() {
    return !SaveChoice::IsOpen() && !(Current() && Current()->Local->Data.HasLosses);
}

Promise<> MobileServiceProvider::RegisterUser() {
    if (!Game::User->RegisterData->MobileUid().empty()) co_return;
    if (Game::Static) Game::Static->UpdateGroup();
    const auto answer = co_await AskWhileConnecting(
        RegisterOperation(SocialNetwork::Network, AttributionPartner::ConversionData), "Register User Error");
    if (answer->MobileUid.empty()) throw UnreadableAnswer("The registration names no install");
    LogMessage(TAG + "Register User " + answer->MobileUid + " wait_model = " +
               std::to_string(answer->WaitModel) + " gdpr = " + (answer->Gdpr ? "True" : "False"));
    Game::User->RegisterData->Register(answer->MobileUid, answer->MobileAuthKey, answer->Gdpr);
    WaitLoadModelTime = answer->WaitModel;
}

Promise<> MobileServiceProvider::GetProfile() {
    const AccountKeys account = AccountKeys::Current();
    if (Game::User->RegisterData->HasValidUid())
        co_return LogMessage(TAG + "Skip GetProfile, uid = " + account.Uid);
    const auto answer = co_await AskWhileConnecting(
        GetProfileOperation(SocialNetwork::Network, account.MobileUid, account.MobileAuthKey),
        "GetProfile User Error");
    if (answer->Uid.empty()) throw UnreadableAnswer("The answer names no account");
    Game::User->RegisterData->ChangeUid(answer->Uid, answer->AuthKey);
    LogMessage(TAG + "Info User " + answer->Uid);
}

Promise<> MobileServiceProvider::GetBackendServer(bool relogin) {
    std::shared_ptr<GetServerOperation::Response> answer;
    Failure refusal;
    try {
        answer = co_await AskWhileConnecting(GetServerOperation(Journal->WasStartWithoutLogs()),
                                             "GetBackendServer Error");
    } catch (const UnreadableAnswer&) {
        throw; // a hotel's login page says nothing about the account
    } catch (const ServerLogicException&) {
        refusal = Failure::Current();
    }
    if (!answer) {
        co_await OnAccountRefused();
        refusal.Throw();
    }
    if (AccountDeletion::WasAsked()) AccountDeletion::Forget();
    if (!answer->Langs.empty()) GameLocalization::AddLangsFromServer(answer->Langs);
    if (!relogin) Game::SessionKey.reset();
    if (answer->Server && Game::Server) Game::Server->Update(answer->Server, true, answer->IsSyncProfile());
    ApplyServerSettings(*answer);
    LogMessage(TAG + "GetBackendServer");
    if (!answer->FbDelete) co_return;
    if (AbstractSocialAdapter* adapter = SocialNetwork::CurrentAdapter()) adapter->Logout();
    QueryManager->MultiRequest(FBDeleteConfirmOperation());
}

Promise<> MobileServiceProvider::OnAccountRefused() {
    if (AccountDeletion::WasAsked() && co_await IsAccountGone())
        Game::GameLoadingPromise.Then(this, [] { AccountDeletion::Complete(); });
    else
        Game::OnBadUid();
}

/// A refusal may have any reason. The proof is that the server names another account for this install.
Promise<bool> MobileServiceProvider::IsAccountGone() {
    const AccountKeys account = AccountKeys::Current();
    if (account.MobileUid.empty()) co_return false; // a page names the next account by itself
    try {
        const auto answer = co_await AskWhileConnecting(
            GetProfileOperation(SocialNetwork::Network, account.MobileUid, account.MobileAuthKey),
            "GetProfile User Error");
        co_return !answer->Uid.empty() && answer->Uid != account.Uid;
    } catch (const UnreadableAnswer&) {
        throw;
    } catch (const ServerLogicException&) {
        co_return false;
    }
}

void MobileServiceProvider::ApplyServerSettings(const GetServerOperation::Response& answer) {
    if (Game::GameLogger) {
        const std::string logs = Followed(Server(), answer.CrashUrl);
        Game::GameLogger->Init(answer.MaxCrashForSession, logs.empty() ? nullptr : Make<LogUploader>(logs));
    }
    if (answer.CrashlogDelay > 0) GameLogger::CrashlogDelay = answer.CrashlogDelay;

    AssetsManager::PARTS_URL = answer.PartsUrl;
    AssetsManager::ResourcesLoadServerPath = answer.CatalogsUrl;
    AssetsManager::PreloadCatalogs = answer.PreloadCatalogs;
    // Nobody waits for them: until they are here, and if they fail, which is logged, the packaged files
    // serve.
    if (!answer.PreloadCatalogs.empty())
        AssetsManager::Create()->Loader->LoadAdditionContentCatalog(AssetsManager::PreloadCatalogs);
    if (answer.WaitModel) WaitLoadModelTime = *answer.WaitModel;
    if (answer.Fps > 0) Clock::SetFrameRate(answer.Fps);

    if (const std::string next = Followed(Server(), answer.ServerAddress); !next.empty()) SetServer(next);
    if (answer.RequestTimeout > 0)
        QueryManager->DefaultRequestTimeout = AsyncQueryManager->DefaultRequestTimeout =
            *answer.RequestTimeout;
    if (answer.LogsBatch > 0) Journal->MaxLogsPerReq = *answer.LogsBatch;
    if (!answer.ProfileUpdateActions.empty()) _profileUpdateActions = answer.ProfileUpdateActions;

    if (answer.PingInterval != 0 && Game::User && Game::User->Sockets)
        Game::User->Sockets->PingInterval = answer.PingInterval;
    if (answer.WebSocket) UserSockets::Init(*answer.WebSocket);
}

Promise<> MobileServiceProvider::GetServerProfile(bool relogin) {
    const PushesMeanwhile pushes;
    const std::int64_t askedAt = Clock::Utc();
    const auto answer =
        co_await AskWhileConnecting(ServerUserInfoOperation(relogin), "GetServerProfile Error");
    if (Game::User) ApplyServerProfile(answer, pushes, askedAt);
}

Promise<> MobileServiceProvider::ApplyServerProfile(std::shared_ptr<BaseApiResponse> answer,
                                                    PushesMeanwhile pushes, std::int64_t askedAt) {
    if (Game::User->Inited.IsPending()) WaitingNews::TakeFrom(*answer);
    co_await Game::User->Inited;
    co_await _onConnect; // what the answer sets going may ask the server in turn
    if (_isRetired) co_return;
    const auto cleared = co_await RequestPromise(ContestWeeklyClearDataOperation());
    Game::ServerDataUpdater->Update(*cleared);
    pushes.HaveOvertaken(*answer);
    Game::User->Sockets->SetDeafSince(askedAt);
    Game::ServerDataUpdater->Update(*answer);
}

Promise<> MobileServiceProvider::OnConnected() {
    if (Game::Mobile && Game::Mobile->Analytics)
        Game::Mobile->Analytics->SetUserId(AccountKeys::Current().Uid);
    const std::string id = co_await MobileAnalytics::GetAdvertisingId();
    if (!id.empty() && Game::User && !_isRetired) Game::User->RegisterData->SetAdvertisingId(id);
}

Promise<> MobileServiceProvider::WaitForLoadOrContinue(Callback<void(float)> onProgress) {
    WaitLoadModelTime = 0;
    const double start = Clock::UnscaledTime();
    const Promise<> update = StaticDataUpdater::Update();
    while (!update.IsResolved()) {
        co_await Streams::NextFrame();
        const double limit = WaitLoadModelTime + LeastWaitForModel, elapsed = Clock::UnscaledTime() - start;
        onProgress(static_cast<float>(std::min(1.0, elapsed / limit)));
        if (elapsed >= limit && !update.IsResolved())
            co_return LogMessage(TAG + "[WaitForLoadOrContinue] Time out for load static data at start");
    }
    LogMessage(TAG + "[WaitForLoadOrContinue] Load with actual static data");
}
