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
/// Whose store takes the configuration that comes with an account.
constexpr int FilesGroup = 1;
/// Stored from the beginning of a sign-in until its account is tied to the game's.
constexpr const char* UntiedKey = "untied_sign_in";
/// A setting of the player: the game's account that some network's is tied to.
constexpr const char* TiedKey = "signed_in_uid";

struct OfferedProfile {
    std::string sn;
    int level;
};
std::optional<OfferedProfile> serverAdvertProfile; ///< it outlives reloads
bool isProfileRefused = false;                     ///< a late answer may still offer it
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

/// Of requests about accounts the queue tells nothing, not even that the connection is missing.
template <class T>
Promise<T> TellFailure(Promise<T> request) {
    request.WithoutValue().Catch([](const Failure& why) {
        if (why.Is<NoInternetException>()) Screens::ShowNoConnection();
    });
    return TellRefusal(std::move(request));
}

/// When it is resolved the device has the other account, and the game must load anew.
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
        // An earlier game that was refused. What the server has of the present one may be older.
        if (answer->Uid == Game::User->Uid()) {
            serverAdvertProfile.reset();
            throw ServerRefusal("The other game isn't there any more");
        }
        AccountSwitch{answer->Uid, answer->AuthKey, answer->Profile, answer->Global}.Apply();
    } catch (...) {
        if (isSameLoad()) Game::SessionKey = sessionKey; // else there is a new one
        throw;
    }
    LogMessage(std::string("[LinkToSNOperation] response, hasFiles: ") +
               (answer->Files.Empty() ? "FALSE" : "TRUE"));
    StoreFiles(answer->Files);
}

/// Those who have no name yet take the one of their network. It is no failure when that can't be had. No
/// level may begin meanwhile: the game loads anew after this.
Promise<> TakeName(AbstractSocialAdapter* adapter) {
    const SocialProfile profile =
        co_await ServerWait::For(adapter->GetProfile()).Catch([](const Failure&) { return SocialProfile(); });
    if (Game::User->IsDefaultName() && !IsBlank(profile.FirstName)) {
        Game::User->SetFirstName(profile.FirstName);
        Game::User->LastName = profile.LastName;
    }
    co_await Game::User->SaveUserNameAndAvatarRequest(false).EitherWay();
}

/// The game hasn't begun to load anew since it made this adapter.
bool IsOfThisLoad(const AbstractSocialAdapter* adapter) {
    return Game::IsLoaded && SocialNetwork::CurrentAdapter() == adapter;
}

/// True when the device has another account now.
Promise<bool> FindAccount(AbstractSocialAdapter* adapter, std::string sn) {
    if (CodeMobileAdapter::Serves(sn)) co_return false; // the server knows nothing of these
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
        if (!IsOfThisLoad(adapter)) co_return; // the next load sees to it: LeaveUntied
        adapter->Logout();
        Preferences::Delete(UntiedKey);
        Preferences::Flush(); // or after a sudden end the next start would tell of it again
        co_return;
    }
    Preferences::Delete(UntiedKey);
    Preferences::Flush(); // or a game that ends now would take the sign-in back
    MobileSocialConnector::TellConnectedOnRestart(sn);
    // Answers that are still on their way belong to the old account: they must not be waited for.
    Game::Reload(true, isAnotherAccount);
}

bool MayAskNow() {
    return serverAdvertProfile && Game::IsLoaded && Game::IsInMenu();
}

/// The account whose café the server offers when this device has a new player.
std::string KnownKey() {
    return "known_as_" + Md5Text(Game::User->RegisterData->AdvertisingId());
}

Promise<> OfferAdvertProfile() {
    while (MayAskNow() && Screens::IsAnyTutorLeading()) co_await Streams::NextFrame();
    if (!MayAskNow()) co_return;

    const OfferedProfile offer = *serverAdvertProfile;
    // If this very game has left that account, the server only offers an earlier state of the same game.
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
    // Before its network has answered nothing comes of a sign-in, and that may never happen.
    const bool hasSignedIn = IsLoading() && adapter && adapter->IsLoggedIn;
    return hasSignedIn || serverAdvertProfile || advertQuestion.IsUnderWay();
}

Promise<> MobileSocialConnector::CheckAdvertProfile() {
    if (!advertQuestion.IsUnderWay()) advertQuestion = OfferAdvertProfile().EitherWay();
    return advertQuestion;
}
