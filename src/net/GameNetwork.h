#pragma once

#include "engine/core/Observable.h"

enum class GameMode { Offline = 0, Online = 1 };

/// Knows whether the game can reach its server.
class GameNetwork : public Counted {
public:
    Observable<GameMode> Mode{GameMode::Offline};
    Event<GameMode> Updated;

    /// True if the device is in any network, even if the game's server can't be reached.
    static bool NetworkReachable();
    bool IsOnline() const { return Mode == GameMode::Online; }
    bool IsOffline() const { return Mode == GameMode::Offline; }

    void OnHaveInternet() { SetMode(GameMode::Online); }
    void OnNoInternet() { SetMode(GameMode::Offline); }

private:
    void SetMode(GameMode mode);
};
