// The part of MobileServiceProvider that connects: it registers the device with the server, and fetches the
// player's state from there.

#include "config/StaticData.h"
#include "core/Game.h"
#include "core/GameLocalization.h"
#include "engine/time/Clock.h"
#include "gameplay/level/GameStats.h"
#include "net/QueryErrors.h"
#include "net/operations/EventOperations.h"
#include "net/operations/UserOperations.h"
#include "net/query/QueryManager.h"
#include "net/rules/SavedGameComparison.h"
#include "offers/store/CreditedPurchases.h"
#include "platform/PlatformMobile.h"
#include "platform/analytics/AttributionPartner.h"
#include "platform/analytics/MobileAnalytics.h"
#include "profile/PushesMeanwhile.h"
#include "profile/ServerDataUpdater.h"
#include "profile/UserData.h"
#include "profile/UserRegisterData.h"
#include "profile/WaitingNews.h"
#include "service/AccountDeletion.h"
#include "service/JournalUploader.h"
#include "service/LostAccount.h"
#include "service/MobileServiceProvider.h"
#include "service/ProfileUploader.h"
#include "service/SaveChoice.h"
#include "service/ServerData.h"
#include "service/ServersGame.h"
#include "service/local/LocalServiceProvider.h"
#include "social/SocialNetwork.h"
#include "social/adapters/AbstractSocialAdapter.h"
#include "social/push/UserSockets.h"

namespace {
constexpr float RetrySeconds = 10;
} // namespace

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
    // If the server has refused this program or its account, the player is told elsewhere.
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
    // After a reload the next gateway is connecting, perhaps for another account. This answer could then mix
    // the keys of the two accounts.
    if (_isRetired) throw Rejection();
    co_return answer;
}

// --- An account for this device ---

Promise<> MobileServiceProvider::SignIn() {
    if (Game::User->RegisterData->MobileUid().empty()) {
        NoteWhereGameIsFrom();
        co_await RegisterUser();
    }
    co_await GetProfile();
    // Once the load has read the device's saved game, the player may be playing. AskOpenQuestions() does the
    // rest later.
    if (SaveChoice::IsGameRead()) co_return;
    if (Local->Data.OtherSave && SaveChoice::IsTakenAtOnce()) co_await TakeChosenGame();
    if (Local->Data.HasLosses) co_await AskForLostGame();
}

/// Fetches the server's saved game, which is to replace the device's. If the server refuses to send it, the
/// device connects all the same.
Promise<> MobileServiceProvider::TakeChosenGame() {
    try {
        co_await ServersGame::Take(ServersGame::Asker::Load);
    } catch (const ServerLogicException& refusal) {
        LogMessage(TAG + "The chosen game is refused: " + refusal.what());
    }
}

/// Notes if the saved game and its account were copied from another device, such as by a system backup. That
/// device may have newer progress, so the server is asked for its saved game before anything is uploaded.
void MobileServiceProvider::NoteWhereGameIsFrom() {
    SavedProfile& here = Local->Data;
    if (here.HasLosses || !here.User || !Game::User->RegisterData->HasValidUid()) return;
    here.HasLosses = true;
    Local->Commit();
}

Promise<> MobileServiceProvider::RegisterUser() {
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
    std::shared_ptr<GetProfileOperation::Response> answer;
    Failure refusal;
    try {
        answer = co_await AskWhileConnecting(
            GetProfileOperation(SocialNetwork::Network, account.MobileUid, account.MobileAuthKey),
            "GetProfile User Error");
    } catch (...) {
        refusal = Failure::Current();
        if (!IsRefusal(refusal) || !LostAccount::WasLeftBehindOn(account.MobileUid)) throw;
    }
    if (!answer) {
        co_await RegisterUser();
        if (AccountKeys::Current().MobileUid == account.MobileUid)
            refusal.Throw(); // the server has already refused this install id
        co_return co_await GetProfile();
    }
    if (answer->Uid.empty()) throw UnreadableAnswer("The answer names no account");
    CreditedPurchases::ChangeOwner("", answer->Uid);
    Game::User->RegisterData->ChangeUid(answer->Uid, answer->AuthKey);
    LogMessage(TAG + "Info User " + answer->Uid);
}

/// Fetches the server's saved game, because the device's may lack something. If the server's game may have
/// more, SaveChoice::Settle() decides which of the two goes on. The request also ties this install to its
/// account.
Promise<> MobileServiceProvider::AskForLostGame() {
    std::shared_ptr<UpdateLinkOperation::Response> answer;
    try {
        answer = co_await AskWhileConnecting(UpdateLinkOperation(true), "AskForLostGame Error");
    } catch (const UnreadableAnswer&) {
        throw;
    } catch (const ServerLogicException&) {
        co_return; // GetBackendServer() finds out whether the server knows the account
    }
    const ServerUser* saved = answer->Profile.Get();
    const ServerUser* own = Data()->User.Get();
    if (ProfileStore::IsUsable(saved)) {
        if (!ProfileStore::IsUsable(own) ||
            (!SaveChoice::IsForerunner(*saved) &&
             (Local->History().Saves.empty() || SavedGameComparison::HasMore(*saved, *own)))) {
            // If the device's game has nothing more than the server's, the player needn't choose.
            if (own && !SavedGameComparison::HasMore(*own, *saved)) Local->Data.IsAtServer = true;
            if (co_await SaveChoice::Settle(SaveChoice::Summary(*saved)) != SaveChoice::Outcome::GoesOn)
                Game::Reload(true, true);
        } else {
            Local->Supersede(SaveHistory::Of(*saved));
        }
    }
    Local->Data.HasLosses = false;
    Local->Commit();
}

// --- The server's settings, or its refusal of the account ---

Promise<> MobileServiceProvider::GetBackendServer(bool relogin) {
    std::shared_ptr<GetServerOperation::Response> answer;
    Failure refusal;
    try {
        const bool hasNothingToTell = Journal->WasStartWithoutLogs() && !GameStats::IsWinUnreported();
        answer = co_await AskWhileConnecting(GetServerOperation(hasNothingToTell, Local->History().Saves),
                                             "GetBackendServer Error");
    } catch (const UnreadableAnswer&) {
        throw; // an unreadable answer, such as a hotel's login page, says nothing about the account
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
    bool isGone = false;
    try {
        isGone = co_await IsAccountGone();
    } catch (...) {
        if (_isRetired || AccountDeletion::WasAsked()) throw;
    }
    if (isGone && AccountDeletion::WasAsked())
        co_return void(Game::GameLoadingPromise.Then(this, [] { AccountDeletion::Complete(); }));
    Game::OnBadUid();
    if (LostAccount::Found() != LostAccount::Finding::None)
        Game::GameLoadingPromise.Then(this, [] { LostAccount::TellPlayer(); });
}

/// True if the account of this device no longer exists. The proof is that the server names another account
/// for the same install. A refusal alone proves nothing.
Promise<bool> MobileServiceProvider::IsAccountGone() {
    const AccountKeys account = AccountKeys::Current();
    // Without a `MobileUid`, the game runs on a web page, and the page chooses the account.
    if (account.MobileUid.empty()) co_return false;
    try {
        if (Local->Data.HasLosses) {
            // Ties this install to its account. Before that, the server could name another account for the
            // install.
            co_await AskWhileConnecting(UpdateLinkOperation(true), "AskForLostGame Error");
            co_return false;
        }
        const auto answer = co_await AskWhileConnecting(
            GetProfileOperation(SocialNetwork::Network, account.MobileUid, account.MobileAuthKey),
            "GetProfile User Error");
        const bool isGone = !answer->Uid.empty() && answer->Uid != account.Uid;
        if (isGone && !AccountDeletion::WasAsked())
            LostAccount::NoteFound(LostAccount::Finding::ReplacedByOther);
        co_return isGone;
    } catch (const UnreadableAnswer&) {
        throw;
    } catch (const ServerLogicException&) {
        LostAccount::NoteFound(LostAccount::Finding::Refused);
        co_return false;
    }
}

// --- The player's state on the server ---

Promise<> MobileServiceProvider::GetServerProfile(bool relogin) {
    const PushesMeanwhile pushes;
    const double askedAt = Clock::UnscaledTime();
    const bool knowsLevels = Profile->Levels.AreAll();
    const auto answer = co_await AskWhileConnecting(ServerUserInfoOperation(relogin, Local->History().Saves),
                                                    "GetServerProfile Error");
    if (knowsLevels) Profile->Levels.NoteAnswer(answer->TimeStamp);
    if (Game::User) ApplyServerProfile(answer, pushes, askedAt);
}

Promise<> MobileServiceProvider::ApplyServerProfile(std::shared_ptr<BaseApiResponse> answer,
                                                    PushesMeanwhile pushes, double askedAt) {
    if (Game::User->Inited.IsPending()) WaitingNews::TakeFrom(*answer);
    co_await Game::User->Inited;
    co_await _onConnect; // applying the answer may send requests to the server, which are refused until then
    if (_isRetired) co_return;
    const auto cleared = co_await RequestPromise(ContestWeeklyClearDataOperation());
    Game::ServerDataUpdater->Update(*cleared);
    pushes.HaveOvertaken(*answer);
    if (Local->HasMoreThanServer()) PushesMeanwhile::LeaveOutTeamEvents(*answer);
    Game::User->Sockets->SetDeafSince(askedAt);
    Game::ServerDataUpdater->Update(*answer);
}

/// Settles which saved game goes on, if that is still open, and tries again until it succeeds. After that the
/// player may be offered a former account.
Promise<> MobileServiceProvider::AskOpenQuestions() {
    for (int pauses = 1; !_isRetired && Local->Data.MayGiveWay(); ++pauses) {
        try {
            const Maybe<ServerRemoteUser> other = Local->Data.OtherSave;
            if (other && co_await SaveChoice::Settle(*other) != SaveChoice::Outcome::GoesOn)
                co_return void(Game::Reload(true, true));
            if (Refusal.IsUnderWay()) co_await Refusal;
            if (Local->Data.HasLosses) co_await AskForLostGame();
        } catch (...) {
            LogMessage(TAG + "Still not settled which game goes on: " + Failure::Current().Text());
        }
        if (!Local->Data.MayGiveWay()) break;
        co_await DelayedCall::UnscaledWait(RetrySeconds * static_cast<float>(std::min(pauses, 6)), this);
    }
    if (!_isRetired) co_await LostAccount::OfferFormer();
}

/// Does nothing if AskOpenQuestions() is running, or if OnConnected() hasn't called it yet.
void MobileServiceProvider::AskAgainWhichGoesOn() {
    if (_openQuestions && !_openQuestions.IsUnderWay()) _openQuestions = AskOpenQuestions();
}

Promise<> MobileServiceProvider::OnConnected() {
    if (Game::Mobile && Game::Mobile->Analytics)
        Game::Mobile->Analytics->SetUserId(AccountKeys::Current().Uid);
    _openQuestions = AskOpenQuestions();
    const std::string id = co_await MobileAnalytics::GetAdvertisingId();
    if (!id.empty() && Game::User && !_isRetired) Game::User->RegisterData->SetAdvertisingId(id);
    co_await TellOfDevice();
}
