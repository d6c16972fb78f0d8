#pragma once

#include "engine/scene/Component.h"
#include "engine/time/DelayedCall.h"

/// Reloads the game without ending the program, as after a change of the language or the account, or after a
/// long time in the background. After a shorter time there, it only asks the server for the player's news.
class GameReloader : public Component {
    COMPONENT(GameReloader, Component)
public:
    /// Closes the whole game, and loads it again. Other folders call this as `Game::Reload`.
    static Promise<> Reload(bool needChangeSsk, bool forceReload);
    /// Asks the server for the player's present data, and applies the answer. Without a connection it tries
    /// again later. If a request is already under way, another one follows it, because its answer may be
    /// older than this call.
    void GetServerUserInfo();
    /// Asks the server for the player's present data only once, and without waiting for a connection. False
    /// if the server hasn't accepted the device's saved game before. Its answer may then be out of date in
    /// parts: these are left out, and `GetServerUserInfo` is called to ask again.
    Promise<bool> RefreshNow();

    /// Quits the program after as many seconds as the game may be in the background without a reload.
    /// `KillAutoExit` prevents that.
    void StartAutoExit();
    void KillAutoExit();

    void OnApplicationPause(bool paused) override;

private:
    static Promise<> DrainRequests(bool forceReload);
    static void DisposeData();
    /// Seconds in the background after which the game reloads; 0 or less for never.
    static int ReloadThreshold();

    void OnDeactivate();
    void OnActivate();
    void ReloadAfterAbsence(std::int64_t absence);
    Promise<> Refresh();

    std::int64_t _pauseTime = 0;
    DelayedCall _autoExit;
    bool _isRefreshDue = false;
    Promise<> _refreshing;
};
