#pragma once

#include "engine/data/Json.h"

/// Stores the purchases that are made in the simulated app store and on the simulated web page. Devices that
/// give the same folder to RememberIn share these purchases.
class StoreCustomer {
public:
    /// The data that was stored under this name; an empty map if there is none.
    static Json Recall(const std::string& what);
    static void Remember(const std::string& what, const Json& content);
    /// Sets the folder in which the purchases are stored. Without a folder, they are stored in the
    /// Preferences.
    static void RememberIn(const std::string& folder);
};
