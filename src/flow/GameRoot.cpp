/*
 * Builds the objects that the rest of the game reaches through Game, and sets the loading going.
 * Open() makes the canvas with its event system and sound, and adds the root to it. In the first
 * frame OnStart() runs Init(), which creates the shared services and then takes one of two ways:
 * InitForPlayer() for the full game, or LoadContentOnly() for the configuration alone. From then
 * on OnUpdate() compares the screen with the last known size, and OnApplicationQuit() takes the
 * player's data and the logger down.
 */
#include "flow/GameRoot.h"

#include "config/SoundManager.h"
#include "config/StaticData.h"
#include "core/BaseTemplates.h"
#include "core/CardCollectionsColorFactory.h"
#include "core/EventController.h"
#include "core/Game.h"
#include "core/GameLogger.h"
#include "core/HudFactory.h"
#include "core/Utils.h"
#include "engine/data/NumberText.h"
#include "engine/device/Device.h"
#include "engine/scene/Scene.h"
#include "engine/time/Clock.h"
#include "engine/time/Engine.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/EventSystem.h"
#include "events/GlobalData.h"
#include "flow/GameReloader.h"
#include "flow/start/DataLoader.h"
#include "flow/start/GameEntry.h"
#include "foundation/AssetsManager.h"
#include "foundation/GameTime.h"
#include "net/ServerLogs.h"
#include "net/operations/DeviceInfo.h"
#include "platform/adverts/AdvertisingController.h"
#include "profile/GameChecks.h"
#include "profile/ServerDataUpdater.h"
#include "profile/UserData.h"
#include "social/SocialNetwork.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/framework/windows/WindowsQueueController.h"
#include "ui/hud/HUDController.h"
#include "ui/hud/icons/IconSources.h"

COMPONENT_FIELDS(GameRoot);

namespace {
/// Drawing order of the root canvas. The canvases of the HUD and the windows have orders of their own.
constexpr int InterfaceOrder = 1000;
} // namespace

GameRoot* GameRoot::Open() {
    Object* canvas = Object::NewRect("Canvas");
    Game::MainCanvas = canvas->Add<Canvas>();
    Game::MainCanvas->order = InterfaceOrder;
    Object::NewRect("EventSystem", canvas)->Add<EventSystem>();
    Game::Sound = Object::New("Sound", canvas)->Add<SoundManager>();
    // The root is added last, so that Game::MainCanvas and Game::Sound are set before its
    // OnStart() runs.
    return canvas->Add<GameRoot>();
}

GameRoot* GameRoot::OpenLoaded() {
    GameRoot* root = Open();
    // This still takes effect after Open(), because Init() reads the flag only in the first frame.
    root->_hasPlayer = false;
    // The promise to test is made by Init() within the first frame, so one frame has to pass
    // before the test means anything.
    do {
        Engine::Frame();
    } while (Game::GameLoadingPromise.IsPending());
    return root;
}

void GameRoot::OnStart() {
    Game::Instance = this;
    // Has to exist before Init(), which calls StartLogging() on it.
    Game::GameLogger = Make<GameLogger>();
    Scene::KeepAcrossScenes(Owner());
    Clock::SetFrameRate(60);
    Device::KeepScreenOn(true);
    Init();
    if (Game::Sound) Game::Sound->Init();
}

void GameRoot::Init() {
    Game::Alive = true;
    Utils::SetMainContainer(this);
    EventController::Create();
    AssetsManager::Create();
    // Kept if it is there already, like the WindowsController on the root's object. The queue
    // controller and the factories below are made anew by each call.
    if (!Game::BaseTemplates) Game::BaseTemplates = Make<BaseTemplates>();
    Game::Windows = Owner()->GetOrAdd<WindowsController>();
    Game::WindowsQueueController = Make<WindowsQueueController>();
    Game::WindowsQueueController->Sources = Make<IconSources>();
    Game::HudChipFactory = Make<HudFactory>();
    Game::IngameGoalsChipFactory = Make<HudFactory>();
    Game::CardCollectionsColorFactory = Make<CardCollectionsColorFactory>();
    Game::GameLogger->StartLogging();
    Game::IsDebugConsole.SubscribeChanges(this, [this](bool on) { SwitchConsole(on); });
    GameTime::Init();
    // Without a player GameEntry isn't started, so the loading promise is set here. OpenLoaded()
    // runs frames until it is no longer pending.
    if (_hasPlayer)
        InitForPlayer();
    else
        Game::GameLoadingPromise = LoadContentOnly();
    LogDevice();
}

// Creates what only a game with a player needs. StartLoad() comes last, so that the services and
// the HUD are in place when loading begins.
void GameRoot::InitForPlayer() {
    Game::ServerLogs = Make<ServerLogs>();
    Game::Checks = Make<GameChecks>();
    Game::ServerDataUpdater = Make<ServerDataUpdater>();
    Game::AdvertisingController = Make<AdvertisingController>();
    Game::Social = Owner()->Add<SocialNetwork>();
    Game::GameReloader = Owner()->Add<GameReloader>();
    HUDController::Open(Owner());
    GameEntry::StartLoad(true);
}

Promise<> GameRoot::LoadContentOnly() {
    // Has to come first, because Game::Static is used in the next step. IsLoaded is set only after
    // the static data has arrived.
    DataLoader::CreateContent();
    co_await Game::Static->GetStaticData();
    Game::IsLoaded = true;
}

void GameRoot::SwitchConsole(bool on) {
    // The console is created at the first switch and reused later. While there is none, each
    // switch tries again to create it.
    if (!Game::DebugConsole) Game::DebugConsole = AssetsManager::CreateSync("Tools/Console", Owner());
    LogMessage(std::string("DebugConsole updated ") + (on ? "False" : "True") +
               " dc = " + (Game::DebugConsole ? Game::DebugConsole->Name() : "null"));
    if (Game::DebugConsole) Game::DebugConsole->SetActive(on);
}

void GameRoot::LogDevice() {
    DeviceInfo::Map facts = DeviceInfo::Describe();
    facts["Version"] = Device::About().version;
    // The battery's level is a fraction, so 0.873 is logged as 87.3.
    facts["BatteryLevel"] = FixedNumber(Device::About().battery * 100, 1);
    std::string text = "GameStarted";
    for (const char* name : {"Time", "Version", "SystemLanguage", "Platform", "BatteryLevel",
                             "OperatingSystem", "OperatingSystemFamily", "DeviceModel", "DeviceName",
                             "ProcessorType", "ProcessorCount", "MaxTextureSize", "SystemMemorySize",
                             "GraphicsDeviceID", "GraphicsDeviceName", "GraphicsMemorySize", "InstallerName"})
        text.append("\r\n").append(name).append(": ").append(facts.Get(name));
    LogMessage(text);
}

void GameRoot::OnUpdate() {
    const Vector2 resolution = Vector2Int{Screen::Width(), Screen::Height()};
    if (resolution == _resolution && Screen::Facing() == _orientation) return;
    // Both values are stored before the event is scheduled, so that one change raises it once and
    // not again in every later frame.
    _resolution = resolution;
    _orientation = Screen::Facing();
    // Listeners hear of the change one frame after it was seen. ForceInvokeScreenResize() itself
    // doesn't wait.
    Utils::NextFrame().Then(this, [] { ForceInvokeScreenResize(); });
}

void GameRoot::ForceInvokeScreenResize() {
    Game::OnScreenResize.Raise();
}

void GameRoot::OnApplicationQuit() {
    // Raised before anything is taken down, so that listeners can still use the player's data and
    // the network.
    Game::ApplicationQuit.Raise();
    // Cleared before the disposals, so that code which checks it while they run already finds
    // false.
    Game::Alive = false;
    // Disposed before the pointer is cleared, so that Dispose() can still reach the player through
    // Game. The pointer is null if the program quits before a player is loaded.
    if (Game::User) Game::User->Dispose();
    Game::User = nullptr;
    if (Game::GameLogger) Game::GameLogger->Dispose();
    Game::Network = nullptr;
    if (Game::Global) Game::Global->Dispose();
    Game::Global = nullptr;
    LogMessage("Application Quit");
}
