#pragma once

#include <string_view>

/// What the server asks of the application's version.
struct AppVersion {
    /// Their first three parts are compared, one by one. A text that is no version asks for nothing.
    static bool IsBefore(std::string_view least);
};
