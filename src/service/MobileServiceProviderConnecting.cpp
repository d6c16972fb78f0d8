// The part of the gateway that makes the device known to the server, and hears how the player stands there.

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

// --- An account for this device ---

Promise<> MobileServiceProvider::SignIn() {
    if (Game::User->RegisterData->MobileUid().empty()) {
        NoteWhereGameIsFrom();
        co_await RegisterUser();
    }
    co_await GetProfile();
    // Once the load has read the device's game the player is at play: see AskOpenQuestions. A server that
    // can't hand out its game keeps nobody offline.
    if (SaveChoice::IsGameRead()) co_return;
    if (Local->Data.OtherSave && SaveChoice::IsTakenAtOnce()) co_await TakeChosenGame();
    if (Local->Data.HasLosses) co_await AskForLostGame();
}

/// The last start has ended before that game came. A refusal doesn't keep this one from connecting.
Promise<> MobileServiceProvider::TakeChosenGame() {
    try {
        co_await ServersGame::Take(ServersGame::Asker::Load);
    } catch (const ServerLogicException& refusal) {
        LogMessage(TAG + "The chosen game is refused: " + refusal.what());
    }
}

/// Before anything is played here. A game that came with its account is another device's, which may have
/// played on. And the server doesn't know yet that this install has both.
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
            refusal.Throw(); // it would go on so for ever
        co_return co_await GetProfile();
    }
    if (answer->Uid.empty()) throw UnreadableAnswer("The answer names no account");
    CreditedPurchases::ChangeOwner("", answer->Uid);
    Game::User->RegisterData->ChangeUid(answer->Uid, answer->AuthKey);
    LogMessage(TAG + "Info User " + answer->Uid);
}

/// What this device has lost of the player's game the server may still have. The question also binds the
/// install to its account.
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
    if (ProfileStore::IsUsable(saved)) {
        if (!ProfileStore::IsUsable(own) ||
            (!SaveChoice::IsForerunner(*saved) &&
             (Local->History().Saves.empty() || SavedGameComparison::HasMore(*saved, *own)))) {
            // What is left of a damaged game, an old copy, or a new player.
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

// --- The server's word, unless it refuses the account ---

Promise<> MobileServiceProvider::GetBackendServer(bool relogin) {
    std::shared_ptr<GetServerOperation::Response> answer;
    Failure refusal;
    try {
        const bool hasNothingToTell = Journal->WasStartWithoutLogs() && !GameStats::IsWinUnreported();
        answer = co_await AskWhileConnecting(GetServerOperation(hasNothingToTell, Local->History().Saves),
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

/// A refusal may have any reason. The proof is that the server names another account for this install. When
/// it doesn't know the install either, the player may still go on without the account, but nothing is
/// deleted.
Promise<bool> MobileServiceProvider::IsAccountGone() {
    const AccountKeys account = AccountKeys::Current();
    if (account.MobileUid.empty()) co_return false; // a page names the next account by itself
    try {
        if (Local->Data.HasLosses) {
            // The install may not be bound to its account yet: whatever other one is named proves nothing.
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

// --- How the player stands there ---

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
    co_await _onConnect; // what the answer sets going may ask the server in turn
    if (_isRetired) co_return;
    const auto cleared = co_await RequestPromise(ContestWeeklyClearDataOperation());
    Game::ServerDataUpdater->Update(*cleared);
    pushes.HaveOvertaken(*answer);
    if (Local->HasMoreThanServer()) PushesMeanwhile::LeaveOutTeamEvents(*answer);
    Game::User->Sockets->SetDeafSince(askedAt);
    Game::ServerDataUpdater->Update(*answer);
}

/// Of what an earlier load has left open the server may know nothing. Where it fails, it is asked again.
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

/// What happens while connecting is asked about afterwards anyway.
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
