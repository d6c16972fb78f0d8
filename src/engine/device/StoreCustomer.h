#pragma once

#include "engine/data/Json.h"

/// Stores what other companies, such as the app store, know about a paying player. They know the player and
/// not the device. So all of the player's devices share this data if RememberIn has set a folder for it.
class StoreCustomer {
public:
    /// The data that was stored under this name; an empty map if there is none.
    static Json Recall(const std::string& what);
    static void Remember(const std::string& what, const Json& content);
    /// Sets the folder that simulates the companies' servers. Without one, the data is stored in the device's
    /// own preferences.
    static void RememberIn(const std::string& folder);
};
