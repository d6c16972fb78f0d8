#pragma once

#include "engine/data/Json.h"

/// What other companies remember of a person who pays them. They know each customer, not the device: it is
/// the same on every device of theirs, and after the game was installed anew.
class Customer {
public:
    /// An empty map when nothing is remembered.
    static Json Recall(const std::string& what);
    static void Remember(const std::string& what, const Json& content);
    /// The folder that stands for those companies' computers. Without one all is among the device's own
    /// preferences.
    static void RememberIn(const std::string& folder);
};
