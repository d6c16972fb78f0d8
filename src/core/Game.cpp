#include "core/Game.h"

#include "engine/core/MainThread.h"
#include "engine/time/Engine.h"

static const bool known = RegisterReset(&Game::Reset);

void Game::ExecuteOnMainThread(std::function<void()> action) {
    RunOnMainThread(std::move(action));
}

std::string Game::Localize(std::string_view key, const std::vector<std::string>& parameters) {
    return std::string(key);
}

void Game::Reset() {
    IsLoaded = false;
    CurrentLevelReactive = nullptr;
    User = nullptr;
    TutorController = nullptr;
    DataLoader = nullptr;
    ServiceProvider = nullptr;
    Mobile = nullptr;
    Localization = nullptr;
    Consts = nullptr;
    Network = nullptr;
    Server = nullptr;
    Global = nullptr;
    Settings = nullptr;
    Static = nullptr;
    WindowsQueueController = nullptr;
    AdvertisingController = nullptr;
    ServerDataUpdater = nullptr;
    Checks = nullptr;
    ServerLogs = nullptr;
    GameLogger = nullptr;
    SessionKey.reset();
}
