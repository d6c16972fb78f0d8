/*
 * Holds the loading steps that the installed and the web versions share, while a subclass's Load
 * sets their order. CreateBase has to run first, because it fills the Game objects that the later
 * steps use. The static data comes before the player's data, since the player's request carries
 * its versions, and an interrupted level is reported only after both. Waits pass through
 * _load.Step, and the progress bar gets 0 to 10 for the server and 20 to 40 for the static data.
 */
#include "flow/start/DataLoader.h"

#include "config/Settings.h"
#include "config/StaticData.h"
#include "config/store/FileResourcesLoader.h"
#include "core/Game.h"
#include "core/GameConsts.h"
#include "core/GameLocalization.h"
#include "core/Utils.h"
#include "engine/data/Unicode.h"
#include "engine/device/Device.h"
#include "events/GlobalData.h"
#include "events/GlobalUsers.h"
#include "flow/level/LevelRoad.h"
#include "flow/start/SavedGameCheck.h"
#include "foundation/GameTime.h"
#include "gameplay/level/GameStats.h"
#include "net/GameNetwork.h"
#include "net/ServerLogs.h"
#include "net/operations/UserOperations.h"
#include "offers/store/AbstractStorePurchases.h"
#include "platform/PlatformMobile.h"
#include "platform/adverts/AdvertisingController.h"
#include "profile/SendAndApply.h"
#include "profile/UserData.h"
#include "profile/UserLivesInfo.h"
#include "profile/UserRegisterData.h"
#include "service/MobileServiceProvider.h"
#include "service/ServerData.h"
#include "service/local/LocalServiceProvider.h"
#include "social/MobileSocialConnector.h"
#include "social/SocialNetwork.h"
#include "social/UserFriends.h"
#include "social/adapters/AbstractSocialAdapter.h"
#include "ui/preloader/PreloaderScreen.h"

DataLoader::DataLoader(bool needChangeSsk, Json iframeVars)
    : _needChangeSsk(needChangeSsk)
    , _iframeVars(std::move(iframeVars)) {}

void DataLoader::SetPreloader(PreloaderScreen* preloader) {
    _preloader = preloader;
}

void DataLoader::SetProgress(int percent) {
    if (_preloader) _preloader->SetProgress(percent);
}

void DataLoader::Report(const std::string& step) {
    ServerLogs::LoadGameProgress(step);
}

Promise<> DataLoader::Frame() const {
    return _load.Step(Utils::NextFrame());
}

std::string DataLoader::GetApplicationLocale() {
    if (!GameLocalization::DEBUG_LOCALE_KEY.empty()) return GameLocalization::DEBUG_LOCALE_KEY;
    if (std::string chosen = UserRegisterData::GetLocale(); !chosen.empty()) return chosen;
    if (const auto* adapter = SocialNetwork::CurrentAdapter()) return adapter->Locale();
    return ToLower(Utils::To2LetterISOCode(Device::About().language));
}

void DataLoader::CreateContent() {
    GameLocalization::Locale = GetApplicationLocale();
    LogMessage("InitLocale: " + GameLocalization::Locale);
    Game::Consts = Make<GameConsts>();
    Game::Static = Make<StaticData>();
    Game::Localization = Make<GameLocalization>();
}

void DataLoader::NeedTexts() {
    if (Game::Localization->LocalizationLoaded.IsResolved()) return;
    using Languages = OrderedMap<std::string, OrderedMap<std::string, std::string>>;
    // Tries the player's language before English: for the locale ru, lang_ru and then lang_en. The
    // first file that loads ends the method; if neither does, the texts stay unloaded.
    for (const std::string& name : {"lang_" + Game::Localization->GetValidLocale(), std::string("lang_en")})
        if (const auto texts = FileResourcesLoader::GetGroup(1).LoadJsonFromResources<Languages>(name))
            return Game::Localization->Load(texts->Get("lang"));
}

Promise<> DataLoader::CreateBase() {
    CreateContent();
    if (SavedGameCheck::FindClosed()) {
        co_await _load.Step(SavedGameCheck::WaitUntilOpen());
        CreateContent(); // again, because the player's language possibly couldn't be read before
    }
    // Network and Mobile outlive a reload, so they are created only if missing, whereas the
    // player's objects below are replaced on each loading.
    if (!Game::Network) Game::Network = Make<GameNetwork>();
    if (!Game::Mobile) Game::Mobile = Make<PlatformMobile>();
    // Removes the last loading's advert partners now, before an answer of the server names new ones.
    if (Game::AdvertisingController) Game::AdvertisingController->DestroyPartners();
    // Init starts here but is awaited only at the end, so CreateServiceProvider can't rely on its
    // having finished.
    const Promise<> social =
        Game::Social->Init(GameLocalization::Locale, _iframeVars).Then(&MobileSocialConnector::LeaveUntied);
    Game::Global = Make<GlobalData>();
    Game::User = Make<UserData>();
    Game::Server = Make<ServerData>();
    // Needs the new Game::User, whose account the web version changes in here, and has to set
    // Game::ServiceProvider for the next line. A wish for a new session is passed on as relogin =
    // false.
    CreateServiceProvider(!_needChangeSsk);
    Game::ServiceProvider->OnConnect().Then(this, [this] {
        // The connection may come after this load is over, and the screen is then left alone.
        if (_preloader && !_load.IsOver()) _preloader->SetUid(Game::User->Uid());
    });
    co_await _load.Step(social);
}

Promise<> DataLoader::WaitForServer() {
    co_await _load.Step(MobileServiceProvider::Current()->WaitForLoadOrContinue(
        {this, [this](float share) { SetProgress(static_cast<int>(Utils::GetPercent(share, 0, 10))); }}));
    SetProgress(10);
}

// Loads no texts: it reports the step and lets two frames pass.
Promise<> DataLoader::InitTexts() const {
    Report("init texts start");
    return _load.Step(Utils::NextFrame(2));
}

Promise<> DataLoader::GetStaticData() {
    Report("static start");
    Game::Static->UpdateGroupByStaticRules();
    // A share of 0.5 puts the bar at 20 + 20 * 0.5 = 30.
    co_await _load.Step(Game::Static->GetStaticData(
        [self = Keep(this)](float share) { self->SetProgress(static_cast<int>(20 + 20 * share)); }));
    if (_preloader) _preloader->SetGroup(Game::Static->LoadedGroup());
}

Promise<> DataLoader::GetUserInfo() {
    if (MobileServiceProvider::Current()->Local->HasOnlyDamagedGame())
        co_await _load.Step(SavedGameCheck::AskToBeginAnew());
    // Makes Now() read the time again, because the server may just have corrected a wrong clock.
    GameTime::MarkNotActual();
    const auto& model = Game::Static->ModelVersionData;
    const UserInfoOperation info(Game::Static->Versions, model ? std::optional(*model) : std::nullopt);
    const auto answer = co_await _load.Step(Game::ServiceProvider->RequestPromise(info));
    // The player's objects are initialised before the answer is applied. If applying throws, the
    // exception also ends the Load that awaits this step.
    Game::User->Init();
    Game::Global->Users->Init(Game::User);
    ApplyOrThrow(*answer);
}

Promise<> DataLoader::CheckLevelStatsOnLastSession() {
    Report("check stats start");
    try {
        const auto levelEnd = GameStats::GetLastGameStats();
        if (!levelEnd) co_return;
        // Counted before the report, which may take a life: 5 before and 4 after means that the
        // level has cost one, 5 and 5 that it hasn't.
        const int lives = Game::User->Lives->TotalCount();
        co_await _load.Step(LevelRoad::ReportEnd(*levelEnd));
        // Reached only if the report succeeded; after a failure both fields keep their former
        // values.
        HasItCostLife = Game::User->Lives->TotalCount() < lives;
        LevelOfLastSession = levelEnd->RequestAs<LevelEndOperation>();
    } catch (...) {
        // The stored result of the level is deleted below all the same. Otherwise the next start would try to
        // report it again.
        LogWarning("The unfinished level can't be reported: " + Failure::Current().Text());
    }
    GameStats::ClearStats();
}

Promise<> DataLoader::GetUserFriendsWithLog() const {
    Report("user frnds start");
    return _load.Step(Game::User->Friends->InitFriends());
}

void DataLoader::InitMobilePlatform() {
    Report("init mobile start");
    Game::Mobile->Init();
    LogMessage("[DataLoaderMobile] Purchases");
    // Only begins the purchases' setup; the loading doesn't wait for it.
    Game::Mobile->Purchases->StartInitialize();
}
