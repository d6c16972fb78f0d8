#pragma once

#include "core/Service.h"
#include "core/UpCall.h"
#include "engine/core/Promise.h"

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

class AdvertisingController;
class BaseTemplates;
class Camera;
class Canvas;
class CardCollectionsColorFactory;
class DataLoader;
class GameChecks;
class GameConsts;
class GameLocalization;
class GameLogger;
class GameNetwork;
class GameReloader;
class GameRoot;
class GameStats;
class GlobalData;
class HUDController;
class HudFactory;
class IServiceProvider;
class Item;
class LevelData;
class Loader;
class LocationLoader;
class Locker;
class MobileServiceProvider;
class Object;
class PlatformMobile;
class PlayfieldView;
class PreloaderScreen;
class RateUsController;
class ServerData;
class ServerDataUpdater;
class ServerLogs;
class Settings;
class SocialNetwork;
class SoundManager;
class StaticData;
class TutorController;
class UserData;
class WindowsController;
class WindowsQueueController;

/// Which face the interface shows.
enum class HudState { Menu = 0, Game = 1, Editor = 2, None = 3 };

/// Where every part of the program finds the others: Game::Windows->…, Game::User->…. Whoever makes a service
/// puts it in here; until then it tests false. So any part runs without the services that it doesn't need.
/// Game has no rules of its own.
class Game {
public:
    // --- Things of the scene; the scene owns them ---

    static inline Ref<GameRoot> Instance;
    static inline Ref<Canvas> MainCanvas;
    static inline Ref<::WindowsController> Windows;
    static inline Ref<::HUDController> HUD;
    static inline Ref<::Locker> Locker;
    static inline Ref<::Loader> Loader;
    static inline Ref<::SoundManager> Sound;
    static inline Ref<::PreloaderScreen> Preloader;
    static inline Ref<::LocationLoader> LocationLoader;
    static inline Ref<::RateUsController> RateUsController;
    static inline Ref<::SocialNetwork> Social;
    static inline Ref<::GameReloader> GameReloader;
    static inline Ref<::PlayfieldView> PlayField;
    static inline Ref<Object> DebugConsole; ///< none until it is switched on

    // --- Services for the whole run ---

    static inline Service<::BaseTemplates> BaseTemplates;
    static inline Service<::HudFactory> HudChipFactory;
    static inline Service<::HudFactory> IngameGoalsChipFactory; ///< for the goals over the board
    static inline Service<::CardCollectionsColorFactory> CardCollectionsColorFactory;
    static inline Service<::GameLogger> GameLogger;
    static inline Service<::ServerLogs> ServerLogs;
    static inline Service<::GameChecks> Checks;
    static inline Service<::ServerDataUpdater> ServerDataUpdater;
    static inline Service<::AdvertisingController> AdvertisingController;
    static inline Service<::WindowsQueueController> WindowsQueueController;

    // --- Replaced by each run of the start-up chain ---

    static inline ObservableService<::UserData> User;
    static inline Service<::StaticData> Static;
    static inline Service<::Settings> Settings;
    static inline Service<::GlobalData> Global;
    static inline Service<::ServerData> Server;
    static inline Service<::GameNetwork> Network;
    static inline Service<::GameConsts> Consts;
    static inline Service<::GameLocalization> Localization;
    static inline Service<::PlatformMobile> Mobile;
    static inline Service<::IServiceProvider> ServiceProvider;
    static inline Service<::DataLoader> DataLoader;
    static inline Service<::TutorController> TutorController;

    // --- State ---

    /// From the start of the root object until the player quits.
    static inline bool Alive = false;

    static inline Observable<bool> IsLoaded;
    /// Set by the HUD; without one it is the menu.
    static inline Observable<::HudState> HudState;
    static bool IsInGame();
    /// And on no way into a level.
    static bool IsInMenu();
    /// The level being played; none in the menu.
    static inline ObservableService<::LevelData> CurrentLevelReactive;
    /// A board was started in this run.
    static inline bool WasLevelPlayed = false;
    /// The game is in the foreground.
    static inline bool IsActive = true;
    /// Whether this player may use the console: the server says so.
    static inline Observable<bool> IsDebugConsole;
    /// The key that the server gave this run, sent with every request.
    static inline std::optional<int> SessionKey;

    /// Pending while the game loads; rejected when another load begins.
    static inline Promise<> GameLoadingPromise;
    /// Pending until the board of the level that was asked for is played.
    static inline Promise<> LevelStartPromise;
    /// Pending from the start of a level until everything that follows it was shown.
    static inline Promise<> AfterLevelStuffPromise;
    /// This copy may no longer talk to the server: it is too old, was replaced by another one, or nobody
    /// knows its player. Stays so for the whole run.
    static bool IsSskError() { return _wasSskError; }

    // --- Events ---

    /// One frame after the screen has changed.
    static inline Event<> OnScreenResize;
    static inline Event<> LevelStartLoadEvent;
    static inline Event<> ApplicationQuit;
    /// The game has come back from the background, and goes there.
    static inline Event<> ApplicationFocus;
    static inline Event<> ApplicationUnFocus;
    /// This copy is too old for the server.
    static inline Event<> VersionError;
    /// The player must update the game, and no level is running.
    static inline Event<> UpdateNeeded;
    /// The player's game runs on another device. Whoever tells the player quits afterwards; when nobody
    /// listens the game quits by itself.
    static inline Event<> SecondCopyFound;
    /// The server doesn't know the player: no further requests.
    static inline Event<> UnknownAccount;
    static inline Event<> NoFreeSpace;

    // --- What steers the game, for those who can't include it ---

    using Boosters = const std::vector<const Item*>&;
    /// The play button: opens the start window of the next level, or shows what must be done first.
    static inline FlowCall<void()> TryStartLevel;
    static inline FlowCall<void(Boosters)> StartLevel;
    static inline FlowCall<void(Boosters)> RestartLevel;
    /// The level is won, out of moves, or given up.
    static inline FlowCall<void(GameStats*)> EndLevel;
    /// Takes the board away.
    static inline FlowCall<void(bool needSetMenu)> ExitGame;
    /// Tears the game down and loads it anew; resolved when the new load has begun. Without `forceReload` the
    /// answers under way are waited for. Does nothing while the game loads.
    static inline FlowCall<Promise<>(bool needChangeSsk, bool forceReload)> Reload;
    /// Asks the server for the player's state, as soon as it can be reached.
    static inline FlowCall<void()> GetServerUserInfo;

    // --- Operations ---

    /// For callbacks that may come on any thread. On the main one the action runs now.
    static void ExecuteOnMainThread(std::function<void()> action);
    /// The text of this key in the player's language; the key itself while nobody knows texts. Good until the
    /// game loads again.
    static const std::string& Localize(std::string_view key);
    static std::string Localize(std::string_view key, const std::vector<std::string>& parameters);

    static Camera& MainCamera();
    /// Resolved when the game is in the foreground.
    static Promise<> WaitActivate();

    static void Quit();
    /// Opens the game's page in the store.
    static void UpdateBuild();

    // What answers of the server may bring
    static void OnVersionError();
    static void OnSskError();
    static void OnBadUid();

    /// Raises NoFreeSpace, the first time in a run.
    static void TellNoFreeSpace();

    static void Reset();

private:
    static inline bool _wasSskError = false;
    static inline bool _toldNoFreeSpace = false;
};
