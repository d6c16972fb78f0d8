#pragma once

#include "engine/core/Promise.h"
#include "engine/data/Json.h"
#include "flow/ThisLoad.h"
#include "net/operations/LevelOperations.h"

#include <optional>
#include <string>

class PreloaderScreen;

/// Loads the game: creates the services, reads the configuration, and prepares the player's data. This class
/// has the common steps. Its subclasses, for installed programs and for web pages, decide the order of the
/// steps.
class DataLoader : public Counted {
public:
    /// With `needChangeSsk`, the server begins a new session. `iframeVars` are the values that a hosting web
    /// page has passed.
    explicit DataLoader(bool needChangeSsk, Json iframeVars = {});

    /// Runs all steps of the loading. Resolved when the player can enter the game.
    virtual Promise<> Load(PreloaderScreen* preloader) = 0;

    /// The game's language: the one that was set for debugging, or else the player's choice, or else that of
    /// the social network or of the device.
    static std::string GetApplicationLocale();
    /// Sets the game's language, and creates the objects for the configuration and the texts. These are still
    /// empty.
    static void CreateContent();
    /// Loads the texts that come with the game, if none are loaded yet. Windows that open early in the
    /// loading need them.
    static void NeedTexts();

    /// The result of a level that was interrupted by the end of the program, or by a reload. It is set after
    /// the result was counted.
    std::optional<LevelEndOperation::Request> LevelOfLastSession;
    bool HasItCostLife = false; ///< true if the interrupted level has cost the player a life

protected:
    void SetPreloader(PreloaderScreen* preloader);
    void SetProgress(int percent);
    /// Reports a step of the loading to the server's log.
    static void Report(const std::string& step);
    Promise<> Frame() const;

    Promise<> CreateBase();
    virtual void CreateServiceProvider(bool relogin) = 0;
    Promise<> WaitForServer();
    Promise<> InitTexts() const;
    Promise<> GetStaticData();
    virtual Promise<> GetUserInfo();
    Promise<> CheckLevelStatsOnLastSession();
    Promise<> GetUserFriendsWithLog() const;
    static void InitMobilePlatform();

    const ThisLoad _load;
    const bool _needChangeSsk;

private:
    Ref<PreloaderScreen> _preloader;
    const Json _iframeVars;
};
