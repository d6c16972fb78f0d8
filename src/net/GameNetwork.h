#pragma once

#include "engine/core/Observable.h"

enum class GameMode { Offline = 0, Online = 1 };

/// Whether the game has the server, as its last requests and its push channels have found it.
class GameNetwork : public Counted {
public:
    Observable<GameMode> Mode{GameMode::Offline};
    Event<GameMode> Updated;

    /// Is there any network at all?
    static bool NetworkReachable();
    bool IsOnline() const { return Mode == GameMode::Online; }
    bool IsOffline() const { return Mode == GameMode::Offline; }

    void OnHaveInternet() { SetMode(GameMode::Online); }
    void OnNoInternet() { SetMode(GameMode::Offline); }

private:
    void SetMode(GameMode mode);
};
