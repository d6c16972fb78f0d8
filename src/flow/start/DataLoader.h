#pragma once

#include "engine/core/Promise.h"
#include "engine/data/Json.h"
#include "flow/ThisLoad.h"
#include "net/operations/LevelOperations.h"

#include <optional>
#include <string>

class PreloaderScreen;

/// The start-up chain: makes the services of one load and brings the player's data in order. The steps are
/// here; which of them run, and in which order, is said by the loader of each kind of host.
class DataLoader : public Counted {
public:
    /// With `needChangeSsk` a new session begins.
    explicit DataLoader(bool needChangeSsk, Json iframeVars = {});

    /// Resolved when the game can be entered.
    virtual Promise<> Load(PreloaderScreen* preloader) = 0;

    /// What the debug console asks for, else what the player chose, else what the network or the device
    /// speaks.
    static std::string GetApplicationLocale();
    /// The language, the build's constants, and empty tables for configuration and texts.
    static void CreateContent();
    /// For windows that open before the chain has come to the texts. Those that are packaged will do.
    static void NeedTexts();

    /// The level that the last run left unfinished, once it has been reported.
    std::optional<LevelEndOperation::Request> LevelOfLastSession;
    bool HasItCostLife = false; ///< One that hasn't come back since.

protected:
    void SetPreloader(PreloaderScreen* preloader);
    void SetProgress(int percent);
    /// Tells the analytics.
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
