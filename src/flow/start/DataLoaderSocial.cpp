/*
 * Runs the shared loading steps for a web page, where the page decides on the account and the
 * server may hold a newer game. The account is taken over while the service provider is created,
 * before the provider's Init. Load then waits for a real connection, and GetUserInfo settles
 * whether the local or the server's saved game counts before the common step loads the player from
 * it.
 */
#include "flow/start/DataLoaderSocial.h"

#include "core/Game.h"
#include "core/GameConsts.h"
#include "net/operations/UserOperations.h"
#include "offers/store/SocialPurchase.h"
#include "platform/PlatformMobile.h"
#include "profile/UserData.h"
#include "profile/UserRegisterData.h"
#include "service/MobileServiceProvider.h"
#include "service/PurchasesInSavedGame.h"
#include "service/SaveChoice.h"
#include "service/SavesPerAccount.h"
#include "service/ServersGame.h"
#include "service/local/LocalServiceProvider.h"
#include "social/ExternalInterface.h"
#include "social/SocialNetwork.h"
#include "social/adapters/AbstractSocialAdapter.h"

#include <cstdlib>

Promise<> DataLoaderSocial::Load(PreloaderScreen* preloader) {
    SetPreloader(preloader);
    co_await CreateBase();

    Report("get load start");
    co_await _load.Step(WhenConnected());
    Report("wait load start");
    co_await WaitForServer();

    co_await InitTexts();
    SetProgress(20);
    co_await Frame();

    co_await GetStaticData();
    co_await Frame();
    SetProgress(40);

    Report("user info start");
    co_await GetUserInfo();
    co_await Frame();

    co_await CheckLevelStatsOnLastSession();
    co_await Frame();

    co_await GetUserFriendsWithLog();
    co_await Frame();
    SetProgress(100);

    // Comes before InitMobilePlatform, so that the page's SocialPurchase is in place when Mobile
    // is initialised.
    SellOnPage();
    InitMobilePlatform();
    Report("init mobile end");
}

/// Resolved when the game has connected to the server. Stays pending without a connection; rejected if the
/// server refuses the player's account.
Promise<> DataLoaderSocial::WhenConnected() {
    // A fast server may already have refused this program.
    if (Game::IsSskError()) return Promise<>::Rejected(std::runtime_error("SSK Error"));
    // Both callbacks share this promise, and the first to run settles it. The Once calls are
    // needed because a connection and a refusal may both occur.
    const auto connected = Promise<>::Pending();
    Game::ServiceProvider->OnConnect().Then(this, [connected] { connected.ResolveOnce(); });
    Game::UnknownAccount.Add(this, [connected] { connected.RejectOnce(std::runtime_error("SSK Error")); });
    return connected;
}

void DataLoaderSocial::TakeAccountFromPage() {
    const AbstractSocialAdapter* page = SocialNetwork::CurrentAdapter();
    if (!page || page->Uid().empty()) throw std::runtime_error("The page names no player");
    UserRegisterData& account = *Game::User->RegisterData;
    // If another player has used this browser before, that player's saved game is put aside. Otherwise it
    // could be played and uploaded under the new account.
    if (account.HasValidUid() && account.Uid() != page->Uid()) SavesPerAccount::PutAside(account.Uid());
    // Has to stay between PutAside, which needs the old account, and BringBack. If the browser
    // holds player A and the page names B, A's game is put aside, the account becomes B, and B's
    // earlier game is brought back. For an unchanged player this still takes over the page's
    // current key.
    account.ChangeUid(page->Uid(), page->AuthKey());
    SavesPerAccount::BringBack(page->Uid());
}

void DataLoaderSocial::CreateServiceProvider(bool relogin) {
    TakeAccountFromPage();
    const auto provider = Make<SocialServiceProvider>();
    Game::ServiceProvider = provider;
    provider->Init(relogin);
}

Promise<> DataLoaderSocial::ChooseGame(Maybe<ServerUser> servers, Maybe<ServerGlobalData> global) {
    // The local game stays unless the server's is better. It is then marked as following the
    // server's history, and still learns of the purchases recorded there.
    if (!SaveChoice::IsServersBetter(*servers)) {
        MobileServiceProvider::Current()->Local->Supersede(SaveHistory::Of(*servers));
        co_return PurchasesInSavedGame::LearnFromOther(*servers);
    }
    co_await _load.Step(ServersGame::Save(std::move(servers), std::move(global)));
}

Promise<> DataLoaderSocial::GetUserInfo() {
    const auto profile =
        co_await _load.Step(Game::ServiceProvider->RequestPromise(LoadUserOperation(), false));
    // Hands the profile on to the provider before any choice between the games is made.
    co_await _load.Step(
        Game::ServiceProvider->RequestPromise(SaveUserInfoOperation(BaseApiResponse(*profile))));
    // IsUsable has to be asked first, because the next check dereferences the user. If either
    // check fails, the local game stays as it is, without a comparison.
    if (ProfileStore::IsUsable(profile->User.Get()) && !SaveChoice::IsForerunner(*profile->User))
        co_await ChooseGame(profile->User, profile->Global);
    MobileServiceProvider& gateway = *MobileServiceProvider::Current();
    // An exception in the requests or in the choice skips these lines, so uploads don't begin
    // while the choice is open.
    gateway.Local->Data.NoteGoesOn(); // it is decided which saved game counts, so uploads may begin
    gateway.IsServersGameKnown = true;
    co_await DataLoader::GetUserInfo();
}

void DataLoaderSocial::SellOnPage() {
    const AbstractSocialAdapter* page = SocialNetwork::CurrentAdapter();
    // The page needs no null check, because TakeAccountFromPage has already ended the loading if
    // there is none. An existing SocialPurchase is kept, since Game::Mobile outlives a reload.
    if (ExternalInterface::IsAvailable() && page->TellsOfPayments() && !Game::Mobile->SocialPurchase)
        Game::Mobile->SocialPurchase = Make<SocialPurchase>();
}

static std::string FromEnvironment(const char* name) {
    const char* value = std::getenv(name);
    // An unset variable gives a null pointer, from which a std::string must not be made, so it
    // becomes an empty string.
    return value ? value : "";
}

std::string LocalSocialSettings::LocalUid() {
    return FromEnvironment("GAME_LOCAL_UID");
}

std::string LocalSocialSettings::LocalAuthKey() {
    return FromEnvironment("GAME_LOCAL_AUTH_KEY");
}

Json LocalSocialSettings::GetFakeInitData() {
    return Json::Map{
        {"sn", SOCIAL_NETWORK}, {"viewer_id", LocalUid()}, {"auth_key", LocalAuthKey()},
        {"locale", Locale},     {"isLocal", true},         {"server", GameConsts::ServerEntryPoint()}};
}
