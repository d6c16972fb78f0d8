/*
 * Switches between online and offline, storing the new mode before Updated is raised and ignoring
 * a repeated mode.
 */
#include "net/GameNetwork.h"

#include "engine/core/Log.h"
#include "net/Transport.h"

bool GameNetwork::NetworkReachable() {
    return Transport::Current().Reachable();
}

void GameNetwork::SetMode(GameMode mode) {
    if (Mode == mode) return;
    LogMessage(std::string("[GameNetwork] Mode = ") + (mode == GameMode::Online ? "Online" : "Offline"));
    Mode = mode;
    Updated.Raise(mode);
}
