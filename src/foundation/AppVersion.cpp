/*
 * Reads versions as numbers, so that 1.9 counts as older than 1.10, which a comparison of texts
 * would get wrong.
 */
#include "foundation/AppVersion.h"

#include "engine/core/Log.h"
#include "engine/device/Device.h"

#include <array>
#include <charconv>
#include <optional>
#include <string>

using Parts = std::array<int, 3>;

static std::optional<Parts> Read(std::string_view version) {
    Parts parts{};
    // Missing parts stay 0, so "1.2" is read as 1, 2, 0. Parts after the third aren't stored but
    // must still be numbers: "1.2.3.x" is refused, as is "1..2".
    for (std::size_t i = 0;; ++i) {
        const std::size_t end = std::min(version.find('.'), version.size());
        int number = 0;
        const auto [rest, error] = std::from_chars(version.data(), version.data() + end, number);
        if (error != std::errc() || rest != version.data() + end || number < 0) return {};
        if (i < parts.size()) parts[i] = number;
        if (end == version.size()) return parts;
        version.remove_prefix(end + 1);
    }
}

bool AppVersion::IsBefore(std::string_view least) {
    if (least.empty()) return false;
    const auto needed = Read(least), own = Read(Device::About().version);
    if (!needed) LogWarning("The server asks for a version that is none: " + std::string(least));
    // If either version can't be read, the program doesn't count as too old.
    return needed && own && *own < *needed;
}
