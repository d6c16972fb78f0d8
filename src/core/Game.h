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

/// Which interface the HUD shows: that of the menu, of a level, of the level editor, or none.
enum class HudState { Menu = 0, Game = 1, Editor = 2, None = 3 };

/// The program's services and shared state, which any code reaches through this class: Game::Windows->…,
/// Game::User->…. Whoever creates a service assigns it to its member here. Until then the member tests false.
class Game {
public:
    // --- Objects and components of the scene, which owns them ---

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
    static inline Ref<Object> DebugConsole; ///< the developers' console; null until it is first switched on

    // --- Services for the whole run ---

    static inline Service<::BaseTemplates> BaseTemplates;
    static inline Service<::HudFactory> HudChipFactory;
    static inline Service<::HudFactory> IngameGoalsChipFactory; ///< icons of the goals on the table cloth
    static inline Service<::CardCollectionsColorFactory> CardCollectionsColorFactory;
    static inline Service<::GameLogger> GameLogger;
    static inline Service<::ServerLogs> ServerLogs;
    static inline Service<::GameChecks> Checks;
    static inline Service<::ServerDataUpdater> ServerDataUpdater;
    static inline Service<::AdvertisingController> AdvertisingController;
    static inline Service<::WindowsQueueController> WindowsQueueController;

    // --- Services that are made while the game loads, or soon after ---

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

    /// True from the start of the root object until the program quits.
    static inline bool Alive = false;

    static inline Observable<bool> IsLoaded;
    static inline Observable<::HudState> HudState;
    static bool IsInGame();
    /// True if `HudState` is `Menu` and no level is being started.
    static bool IsInMenu();
    /// The level that is being played; null in the menu.
    static inline ObservableService<::LevelData> CurrentLevelReactive;
    /// True after the first start of a level in this run of the program.
    static inline bool WasLevelPlayed = false;
    /// False while the program is in the background.
    static inline bool IsActive = true;
    /// True while the developers' console is switched on, usually by the server.
    static inline Observable<bool> IsDebugConsole;
    /// The session key that the server has given to this program. Requests send it, so that the server
    /// notices when the player's game runs on a second device.
    static inline std::optional<int> SessionKey;

    /// Pending while the game loads. Rejected if the load fails, or if another load begins before its end.
    static inline Promise<> GameLoadingPromise;
    /// Pending from the start of a level until its board is built.
    static inline Promise<> LevelStartPromise;
    /// Pending from the start of a level until the menu has shown what follows the level, such as rewards.
    static inline Promise<> AfterLevelStuffPromise;
    /// True after the server has refused this program: see `OnVersionError`, `OnSskError` and `OnBadUid`.
    /// Stays true until the program ends.
    static bool IsSskError() { return _wasSskError; }

    // --- Events ---

    /// Raised after the screen's size or orientation has changed, and when the banner of an advert has been
    /// loaded.
    static inline Event<> OnScreenResize;
    static inline Event<> LevelStartLoadEvent;
    static inline Event<> ApplicationQuit;
    /// Tells the listeners that the program has come back to the foreground.
    static inline Event<> ApplicationFocus;
    /// Raised when the program goes to the background.
    static inline Event<> ApplicationUnFocus;
    /// Raised when the server has refused this version of the program because it is too old.
    static inline Event<> VersionError;
    /// Raised after `VersionError`, but never while a level is being played. A window then tells the player
    /// to update the program.
    static inline Event<> UpdateNeeded;
    /// Raised when the server reports that the player's game runs on another device. The listener tells the
    /// player and then quits the program.
    static inline Event<> SecondCopyFound;
    /// Raised when the server has refused the player's account.
    static inline Event<> UnknownAccount;
    static inline Event<> NoFreeSpace;

    // --- Calls into `flow/`, for code that must not include it ---

    using Boosters = const std::vector<const Item*>&;
    /// Does what the menu's play button does: usually opens the start window of the next level.
    static inline FlowCall<void()> TryStartLevel;
    static inline FlowCall<void(Boosters)> StartLevel;
    static inline FlowCall<void(Boosters)> RestartLevel;
    /// Must be called when an attempt at a level has ended. A player who is out of moves is first offered
    /// more moves.
    static inline FlowCall<void(GameStats*)> EndLevel;
    /// Removes the board, and shows the menu if `needSetMenu` is true.
    static inline FlowCall<void(bool needSetMenu)> ExitGame;
    /// Closes the level and all windows, and loads the game again without ending the program. Resolved when
    /// the new load has begun. Unless `forceReload` is true, the new load waits for the requests that are
    /// under way. Does nothing while the game is loading.
    static inline FlowCall<Promise<>(bool needChangeSsk, bool forceReload)> Reload;
    /// Requests the player's present state from the server, as soon as there is a connection.
    static inline FlowCall<void()> GetServerUserInfo;

    // --- Operations ---

    /// Runs the action on the main thread: at once if called there, else soon after.
    static void ExecuteOnMainThread(std::function<void()> action);
    /// The text with this key in the player's language. Copy the text to keep it, because the next load of
    /// the game destroys it.
    static const std::string& Localize(std::string_view key);
    static std::string Localize(std::string_view key, const std::vector<std::string>& parameters);

    static Camera& MainCamera();
    /// Waits for `ApplicationFocus` if the program is in the background.
    static Promise<> WaitActivate();

    static void Quit();
    /// Opens this program's page in the app store.
    static void UpdateBuild();

    // Functions to call when the server refuses this program: its version, its session key or its account.
    static void OnVersionError();
    static void OnSskError();
    static void OnBadUid();

    /// Raises `NoFreeSpace`, but only once in each run of the program.
    static void TellNoFreeSpace();

    static void Reset();

private:
    static inline bool _wasSskError = false;
    static inline bool _toldNoFreeSpace = false;
};
