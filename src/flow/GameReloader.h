#pragma once

#include "engine/scene/Component.h"
#include "engine/time/DelayedCall.h"

/// Reloads the game without ending the program, such as after a long time in the background. Also asks the
/// server for the player's news.
class GameReloader : public Component {
    COMPONENT(GameReloader, Component)
public:
    /// Closes the whole game, and loads it again. Other folders call this as `Game::Reload`.
    static Promise<> Reload(bool needChangeSsk, bool forceReload);
    /// Asks the server for the player's present data, and applies the answer. Waits if there is no
    /// connection. If a request is already under way, a second one follows, because the answer to the first
    /// may be older than this call.
    void GetServerUserInfo();
    /// Sends a single request for the player's present data, without waiting for a connection. False if the
    /// answer's part about the team's events wasn't applied, because an upload of the saved game has failed
    /// just before.
    Promise<bool> RefreshNow();

    /// Quits the program after ReloadThreshold() seconds, unless KillAutoExit() is called before.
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
