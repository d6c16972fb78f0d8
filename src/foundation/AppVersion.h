#pragma once

#include <string_view>

/// Compares this program's version with one that the server requires.
struct AppVersion {
    /// True if this program is older than the version `least`. Only the first three parts count, and each is
    /// compared as a number. False if `least` isn't a version.
    static bool IsBefore(std::string_view least);
};
