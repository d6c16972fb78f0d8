#include "flow/GameRoot.h"

#include "core/BaseTemplates.h"
#include "core/CardCollectionsColorFactory.h"
#include "core/EventController.h"
#include "core/Game.h"
#include "core/GameLogger.h"
#include "core/HudFactory.h"
#include "core/Locker.h"
#include "core/SoundManager.h"
#include "engine/data/NumberText.h"
#include "engine/device/Device.h"
#include "engine/scene/Scene.h"
#include "engine/time/Clock.h"
#include "engine/time/Engine.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/EventSystem.h"
#include "flow/DataLoader.h"
#include "foundation/AssetsManager.h"
#include "foundation/GameTime.h"
#include "foundation/Utils.h"
#include "profile/UserData.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/framework/windows/WindowsQueueController.h"
#include "ui/hud/icons/IconSources.h"

COMPONENT_FIELDS(GameRoot);
static const bool answered = Game::Reload.Answer([](bool, bool) {
    if (Game::IsLoaded) Game::Instance->StartLoad();
    return Promise<>::Resolved();
});

namespace {
/// The interface lies over everything of the world.
constexpr int InterfaceOrder = 1000;
} // namespace

GameRoot* GameRoot::Open() {
    Object* canvas = Object::NewRect("Canvas");
    Game::MainCanvas = canvas->Add<Canvas>();
    Game::MainCanvas->order = InterfaceOrder;
    Object::NewRect("EventSystem", canvas)->Add<EventSystem>();
    Game::Sound = Object::New("Sound", canvas)->Add<SoundManager>();
    return canvas->Add<GameRoot>();
}

GameRoot* GameRoot::OpenLoaded() {
    GameRoot* root = Open();
    do Engine::Frame();
    while (Game::GameLoadingPromise.IsPending());
    return root;
}

void GameRoot::OnStart() {
    Game::Instance = this;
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
    StartLoad();
    if (auto* events = Owner()->FirstBelow<EventSystem>()) events->dragThreshold = DragThreshold();
    LogDevice();
}

void GameRoot::StartLoad() {
    Game::IsLoaded = false;
    Game::IsDebugConsole = false; // until the server allows it again
    Game::GameLoadingPromise.RejectOnce();
    const auto loading = Game::GameLoadingPromise = Promise<>::Pending();
    Game::DataLoader = Make<DataLoader>();
    Game::DataLoader->Load()
        .Then([] { return Utils::NextFrame(3); })
        .Then(
            this, [this] { OnLoadComplete(); },
            [loading](const Failure& error) {
                LogError("The game can't be loaded: " + error.Text());
                loading.RejectOnce(error);
            });
}

void GameRoot::OnLoadComplete() {
    LogMessage("OnLoadComplete");
    if (Game::Locker) Game::Locker->ClearAllLocks(); // what an earlier run of the game left
    if (Game::Sound) Game::Sound->OnActivate();
    Game::IsLoaded = true;
    Game::GameLoadingPromise.ResolveOnce();
}

void GameRoot::SwitchConsole(bool on) {
    if (!Game::DebugConsole) Game::DebugConsole = AssetsManager::CreateSync("Tools/Console", Owner());
    LogMessage(std::string("DebugConsole updated ") + (on ? "False" : "True") +
               " dc = " + (Game::DebugConsole ? Game::DebugConsole->Name() : "null"));
    if (Game::DebugConsole) Game::DebugConsole->SetActive(on);
}

int GameRoot::DragThreshold() {
    constexpr float baseThreshold = 10, baseDensity = 96;
    const float density = Screen::Density() > 0 ? Screen::Density() : baseDensity;
    return static_cast<int>(density * baseThreshold / baseDensity);
}

void GameRoot::LogDevice() {
    const Device::Facts& device = Device::About();
    const std::pair<const char*, std::string> facts[] = {
        {"Time", Utils::LocalTimeText("yyyy-MM-dd hh:mm:ss")},
        {"Version", device.version},
        {"SystemLanguage", Utils::To2LetterISOCode(device.language)},
        {"Platform", device.platform},
        {"BatteryLevel", FixedNumber(device.battery * 100, 1)},
        {"OperatingSystem", device.system},
        {"OperatingSystemFamily", device.systemFamily},
        {"DeviceModel", device.model},
        {"DeviceName", device.name},
        {"ProcessorType", device.processor},
        {"ProcessorCount", std::to_string(device.processorCount)},
        {"MaxTextureSize", std::to_string(device.largestTexture)},
        {"SystemMemorySize", std::to_string(device.memory)},
        {"GraphicsDeviceID", std::to_string(device.graphicsId)},
        {"GraphicsDeviceName", device.graphics},
        {"GraphicsMemorySize", std::to_string(device.graphicsMemory)},
        {"InstallerName", device.installer},
    };
    std::string text = "GameStarted";
    for (const auto& [name, value] : facts) text.append("\r\n").append(name).append(": ").append(value);
    LogMessage(text);
}

void GameRoot::OnUpdate() {
    const Vector2 resolution = Vector2Int{Screen::Width(), Screen::Height()};
    if (resolution == _resolution && Screen::Facing() == _orientation) return;
    _resolution = resolution;
    _orientation = Screen::Facing();
    Utils::NextFrame().Then(this, [] { ForceInvokeScreenResize(); });
}

void GameRoot::ForceInvokeScreenResize() {
    Game::OnScreenResize.Raise();
}

void GameRoot::OnApplicationQuit() {
    Game::ApplicationQuit.Raise();
    Game::Alive = false;
    Game::User = nullptr;
    if (Game::GameLogger) Game::GameLogger->Dispose();
    Game::Network = nullptr;
    Game::Global = nullptr;
    LogMessage("Application Quit");
}
