#pragma once

#include "core/Service.h"
#include "engine/core/Promise.h"

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

class AdvertisingController;
class BaseTemplates;
class CardCollectionsColorFactory;
class DataLoader;
class GameChecks;
class GameConsts;
class GameLocalization;
class GameLogger;
class GameNetwork;
class GameReloader;
class GlobalData;
class HUDController;
class HudFactory;
class IServiceProvider;
class LevelData;
class Loader;
class LocationLoader;
class Locker;
class MobileServiceProvider;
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

/// Where every part of the program finds the others: Game::Windows->…, Game::User->…. A service is put in by
/// whoever makes it, and tests false until then, so that any part runs without those it can do without. Game
/// has no rules of its own.
class Game {
public:
    // --- Things of the scene; the scene owns them ---

    static inline Ref<::WindowsController> Windows;
    static inline Ref<::HUDController> HUD;
    static inline Ref<::Locker> Locker;
    static inline Ref<::Loader> Loader;
    static inline Ref<::SoundManager> Sound;
    static inline Ref<::PreloaderScreen> Preloader;
    static inline Ref<::LocationLoader> LocationLoader;
    static inline Ref<::RateUsController> RateUsController;
    static inline Ref<::SocialNetwork> Social;
    static inline Ref<::HudFactory> HudChipFactory;
    static inline Ref<::HudFactory> IngameGoalsChipFactory;
    static inline Ref<::CardCollectionsColorFactory> CardCollectionsColorFactory;
    static inline Ref<::GameReloader> GameReloader;
    static inline Ref<::PlayfieldView> PlayField;

    // --- Services for the whole run ---

    static inline Service<::BaseTemplates> BaseTemplates;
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
    /// The level being played; none in the menu.
    static inline ObservableService<::LevelData> CurrentLevelReactive;
    /// The key that the server gave this run, sent with every request.
    static inline std::optional<int> SessionKey;

    // --- Operations ---

    /// For callbacks that may come on any thread. On the main one the action runs now.
    static void ExecuteOnMainThread(std::function<void()> action);
    /// The text of this key in the player's language; the key itself while nobody knows texts. Good until the
    /// game loads again.
    static const std::string& Localize(std::string_view key);
    static std::string Localize(std::string_view key, const std::vector<std::string>& parameters);

    /// Raises NoFreeSpace, the first time in a run: the interface tells the player.
    static void TellNoFreeSpace();
    static inline Event<> NoFreeSpace;

    static void Reset();

private:
    static inline bool _toldNoFreeSpace = false;
};
