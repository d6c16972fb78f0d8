#pragma once

#include "engine/core/Counted.h"
#include "engine/core/OrderedMap.h"
#include "engine/data/Json.h"

#include <string>

/// Tells the server what happens in the game, for its statistics.
class ServerLogs : public Counted {
public:
    virtual void SendLog(const std::string& action, const Json& parameters) = 0;

    /// How far the game has come in loading.
    void LoadGameProgress(const std::string& step) { SendLog("ldpr", Json::Map{{"action", step}}); }
};
