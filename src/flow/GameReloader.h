#pragma once

#include "engine/scene/Component.h"
#include "engine/time/DelayedCall.h"

/// Loads the game anew without ending the program: for another language, account or profile, and after a long
/// absence. It also watches the game go to the background and come back; after a short absence it only asks
/// the server what has happened meanwhile.
class GameReloader : public Component {
    COMPONENT(GameReloader, Component)
public:
    /// See Game::Reload.
    static Promise<> Reload(bool needChangeSsk, bool forceReload);
    /// Asks until an answer comes whose request has left after this call.
    void GetServerUserInfo();
    /// Asks once, and at once. False when the server doesn't take the game: then the answer was used without
    /// what it can't know, and has to be asked for again.
    Promise<bool> RefreshNow();

    /// Ends the game when it has been left alone for as long as a reload takes to be due.
    void StartAutoExit();
    void KillAutoExit();

    void OnApplicationPause(bool paused) override;

private:
    static Promise<> DrainRequests(bool forceReload);
    static void DisposeData();
    /// Seconds of absence after which the game is loaded anew; never for 0 or less.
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
