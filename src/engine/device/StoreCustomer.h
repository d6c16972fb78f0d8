#pragma once

#include "engine/data/Json.h"

/// Stores what the simulated app store and the simulated web page know about a player. Devices that give the
/// same folder to RememberIn share this data.
class StoreCustomer {
public:
    /// The data that was stored under this name; an empty map if there is none.
    static Json Recall(const std::string& what);
    static void Remember(const std::string& what, const Json& content);
    /// Sets the folder for this data. Without one, the data is stored in the Preferences.
    static void RememberIn(const std::string& folder);
};
