#pragma once

#include "engine/core/FieldTable.h"

#include <string>

/// How much soup the player has given away. The saved game keeps this record as JSON in a setting of the
/// player.
struct ServerSoup {
    static constexpr const char* SETTINGS_KEY = "soup";
    static constexpr int PRICE = 10; ///< of one bowl, in coins

    int Bowls = 0;
    RECORD(ServerSoup);

    /// Reads the setting. An empty one gives zero bowls.
    static ServerSoup FromSetting(const std::string& json);
};
