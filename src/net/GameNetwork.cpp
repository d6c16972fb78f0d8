#include "net/GameNetwork.h"

#include "engine/core/Log.h"
#include "engine/net/Network.h"

bool GameNetwork::NetworkReachable() {
    return Network::Reachable();
}

void GameNetwork::SetMode(GameMode mode) {
    if (Mode == mode) return;
    LogMessage(std::string("[GameNetwork] Mode = ") + (mode == GameMode::Online ? "Online" : "Offline"));
    Mode = mode;
    Updated.Raise(mode);
}
