#include "social/MobileSocialConnector.h"

#include "config/store/FileResourcesLoader.h"
#include "config/store/StaticDataFileName.h"
#include "core/Game.h"
#include "core/Screens.h"
#include "core/Util.h"
#include "engine/data/Digest.h"
#include "engine/data/Preferences.h"
#include "engine/data/Unicode.h"
#include "engine/time/Engine.h"
#include "net/IServiceProvider.h"
#include "net/ServerLogs.h"
#include "net/ServerWait.h"
#include "net/operations/AccountOperations.h"
#include "profile/RewardScreens.h"
#include "profile/TellRefusal.h"
#include "profile/UserData.h"
#include "profile/UserRegisterData.h"
#include "profile/UserSettings.h"
#include "service/LostAccount.h"
#include "service/MobileServiceProvider.h"
#include "social/AccountSwitch.h"
#include "social/SocialNetwork.h"
#include "social/adapters/mobile/CodeMobileAdapter.h"

namespace {
/// `StoreFiles` writes the static data into the folder of this group of players.
constexpr int FilesGroup = 1;
/// Key of a preference that marks an unfinished sign-in. If the game finds this key while loading, it signs
/// the player out.
constexpr const char* UntiedKey = "untied_sign_in";
/// Key of a setting of the player: the uid of the account that the player has linked to a social network.
constexpr const char* TiedKey = "signed_in_uid";

struct OfferedProfile {
    std::string sn;
    int level;
};
/// The saved game that the server offers; kept during a reload.
std::optional<OfferedProfile> serverAdvertProfile;
/// True if the game ignores the server's offers of another saved game.
bool isProfileRefused = false;
Promise<> userLoading, advertQuestion;

const bool KNOWN = RegisterReset([] {
    serverAdvertProfile.reset();
    isProfileRefused = false;
    userLoading = advertQuestion = nullptr;
});

void StoreFiles(const Json::Map& files) {
    const std::vector<std::string> names = StaticDataFileName::ALL();
    for (const auto& [name, file] : files) {
        if (!Util::Has(names, name) || !file["data"] || !file["ver"]) continue;
        const std::string text = file["data"].IsText() ? file["data"].Text() : file["data"].Print();
        FileResourcesLoader::GetGroup(FilesGroup).SaveFileWithVersion(name, text, file["ver"].Integer());
    }
}

/// Tells the player if a request about accounts fails. The queue of requests reports nothing about these
/// requests.
template <class T>
Promise<T> TellFailure(Promise<T> request) {
    request.WithoutValue().Catch([](const Failure& why) {
        if (why.Is<NoInternetException>()) Screens::ShowNoConnection();
    });
    return TellRefusal(std::move(request));
}

/// Replaces the device's account by the one that the server knows by `token`: a token of the network `sn`, or
/// an advertising id. When the promise is resolved, the caller must reload the game.
Promise<> Link(std::string token, std::string sn) {
    const Keep<IServiceProvider> gateway = Game::ServiceProvider.Get();
    const auto isSameLoad = [gateway] {
        return Game::IsLoaded && Game::ServiceProvider.Get() == gateway.Get();
    };
    const std::optional<int> sessionKey = std::exchange(Game::SessionKey, std::nullopt);
    std::shared_ptr<LinkToSNOperation::Response> answer;
    try {
        answer =
            co_await Game::ServiceProvider->RequestPromise(LinkToSNOperation(Game::User->Uid(), token, sn));
        if (!isSameLoad()) throw Rejection();
        // The server has named the present account, so there is no other saved game to load. The device's
        // saved game stays, because it may be newer than the server's.
        if (answer->Uid == Game::User->Uid()) {
            serverAdvertProfile.reset();
            throw ServerRefusal("The other game isn't there any more");
        }
        AccountSwitch{answer->Uid, answer->AuthKey, answer->Profile, answer->Global}.Apply();
    } catch (...) {
        // After a reload, the game gets a new session key, which the former one must not replace.
        if (isSameLoad()) Game::SessionKey = sessionKey;
        throw;
    }
    LogMessage(std::string("[LinkToSNOperation] response, hasFiles: ") +
               (answer->Files.Empty() ? "FALSE" : "TRUE"));
    StoreFiles(answer->Files);
}

/// Gives a player without a name the one from the social network. The input is locked meanwhile, so that no
/// level begins before the game is reloaded.
Promise<> TakeName(AbstractSocialAdapter* adapter) {
    const SocialProfile profile =
        co_await ServerWait::For(adapter->GetProfile()).Catch([](const Failure&) { return SocialProfile(); });
    if (Game::User->IsDefaultName() && !IsBlank(profile.FirstName)) {
        Game::User->SetFirstName(profile.FirstName);
        Game::User->LastName = profile.LastName;
    }
    co_await Game::User->SaveUserNameAndAvatarRequest(false).EitherWay();
}

/// False after a reload of the game, which creates another adapter.
bool IsOfThisLoad(const AbstractSocialAdapter* adapter) {
    return Game::IsLoaded && SocialNetwork::CurrentAdapter() == adapter;
}

/// Finds the account that belongs to the social account. True if that account has replaced the device's
/// former one.
Promise<bool> FindAccount(AbstractSocialAdapter* adapter, std::string sn) {
    // These networks give no token by which the server could find the account.
    if (CodeMobileAdapter::Serves(sn)) co_return false;
    const auto owner =
        co_await Game::ServiceProvider->RequestPromise(GetSNUserInfoOperation(adapter->AccessToken(), sn));
    if (!IsOfThisLoad(adapter)) throw Rejection();
    if (owner->Uid.empty()) throw std::runtime_error("The server names no account");
    if (owner->Uid == Game::User->Uid()) {
        Game::User->Settings->Set(TiedKey, Game::User->Uid());
        co_await TakeName(adapter);
        co_return false;
    }
    if (!co_await MobileSocialConnector::ChooseSave(owner->Level, owner->Money)) throw Rejection();
    co_await Link(adapter->AccessToken(), sn);
    co_return true;
}

Promise<> RunConnect(Keep<AbstractSocialAdapter> adapter, std::string sn) {
    ServerLogs::SocialConnect(sn);
    bool isAnotherAccount = false;
    try {
        Preferences::SetNumber(UntiedKey, 1);
        co_await adapter->Login();
        if (!Game::IsInMenu()) {
            RewardScreens::DropText(Game::Localize("save_desc"));
            throw std::runtime_error("A level has begun meanwhile");
        }
        co_await Screens::CloseAll("MobileSocialConnector.Connect");
        isAnotherAccount = co_await TellFailure(FindAccount(adapter, sn));
        if (!IsOfThisLoad(adapter)) throw Rejection();
    } catch (...) {
        LogMessage("[MobileSocialConnector] Not connected. " + Failure::Current().Text());
        if (!IsOfThisLoad(adapter)) co_return; // after a reload, `LeaveUntied` signs the player out
        adapter->Logout();
        Preferences::Delete(UntiedKey);
        // Otherwise, after a crash the next start might sign the player out again, and say so.
        Preferences::Flush();
        co_return;
    }
    Preferences::Delete(UntiedKey);
    Preferences::Flush(); // otherwise, after a crash the next start might sign the player out
    MobileSocialConnector::TellConnectedOnRestart(sn);
    // If the account has changed, the reload doesn't wait for answers that are still on their way, because
    // they belong to the old account.
    Game::Reload(true, isAnotherAccount);
}

bool MayAskNow() {
    return serverAdvertProfile && Game::IsLoaded && Game::IsInMenu();
}

/// The key under which the preferences store the account that the server knows by this device's advertising
/// id.
std::string KnownKey() {
    return "known_as_" + Md5Text(Game::User->RegisterData->AdvertisingId());
}

Promise<> OfferAdvertProfile() {
    while (MayAskNow() && Screens::IsAnyTutorLeading()) co_await Streams::NextFrame();
    if (!MayAskNow()) co_return;

    const OfferedProfile offer = *serverAdvertProfile;
    // The server offers the saved game of another account. If the player has given up that account on this
    // device, the offered game is usually an older state of the present one.
    const bool isOfThisGame = LostAccount::WasLeft(Preferences::GetText(KnownKey()));
    const bool wanted = !isOfThisGame && co_await MobileSocialConnector::AskToLoadProfile(offer.level);
    if (wanted) co_await TellFailure(Link(Game::User->RegisterData->AdvertisingId(), offer.sn));
    serverAdvertProfile.reset();
    isProfileRefused = !wanted;
    if (!wanted) {
        ServerLogs::SendLog("advert_connect_disable");
        if (auto* gateway = MobileServiceProvider::Current()) gateway->TellOfDevice();
        co_return;
    }
    MobileSocialConnector::AcceptOpenConsent();
    Game::Reload(true, true);
}
} // namespace

Promise<> MobileSocialConnector::SignIn(std::string sn) {
    const Ref<Counted> place = Screens::InFront();
    co_await Game::Social->Adapter->ChangeAdapter(sn);
    if (Screens::IsStillIn(place)) Connect(sn);
}

Promise<> MobileSocialConnector::Connect(const std::string& needSn) {
    if (!IsLoading()) userLoading = RunConnect(Game::Social->Adapter.Get(), needSn);
    return userLoading;
}

void MobileSocialConnector::LeaveUntied() {
    AbstractSocialAdapter* adapter = SocialNetwork::CurrentAdapter();
    if (!adapter || !Preferences::Has(UntiedKey)) return;
    adapter->Logout();
    Preferences::Delete(UntiedKey);
    TellSignedOutOnRestart();
}

bool MobileSocialConnector::IsLoading() {
    return userLoading.IsUnderWay();
}

bool MobileSocialConnector::HasSignIn() {
    return Game::User->Settings->GetString(TiedKey) == Game::User->Uid();
}

Promise<> MobileSocialConnector::Disconnect() {
    if (!CodeMobileAdapter::Serves(Game::Social->Adapter->SN()))
        Game::User->Settings->Set(TiedKey, Game::User->Uid());
    Game::Social->Adapter->Logout();
    co_await Screens::CloseAll("MobileSocialConnector.Disconnect");
    Game::Reload(true, false);
}

void MobileSocialConnector::UpdateAdvertProfile(const BaseApiResponse& response) {
    if (response.Profiles.Empty() || isProfileRefused) return;
    const auto& [sn, profile] = response.Profiles.At(0);
    serverAdvertProfile = {sn, static_cast<int>(profile["level"].Integer())};
    CheckAdvertProfile();
}

void MobileSocialConnector::OnDeviceKnown() {
    if (serverAdvertProfile || Preferences::GetText(KnownKey()) == CurrentUid()) return;
    Preferences::SetText(KnownKey(), CurrentUid());
    Preferences::Flush();
}

bool MobileSocialConnector::MayChangeGame() {
    const AbstractSocialAdapter* adapter = SocialNetwork::CurrentAdapter();
    // Ignores a sign-in that the social network hasn't answered yet, because the answer may never come.
    const bool hasSignedIn = IsLoading() && adapter && adapter->IsLoggedIn;
    return hasSignedIn || serverAdvertProfile || advertQuestion.IsUnderWay();
}

Promise<> MobileSocialConnector::CheckAdvertProfile() {
    if (!advertQuestion.IsUnderWay()) advertQuestion = OfferAdvertProfile().EitherWay();
    return advertQuestion;
}
