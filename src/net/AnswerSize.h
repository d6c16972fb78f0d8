#pragma once

#include <algorithm>
#include <string_view>

/// More records than any answer or push has. A few letters each can ask for, they would hold the frame for
/// seconds, and take all the memory. In a list, "null" is an empty record.
inline bool HasTooManyRecords(std::string_view json) {
    constexpr std::string_view none = "null";
    auto count = std::ranges::count(json, '{');
    for (std::size_t at = 0; (at = json.find(none, at)) != json.npos; at += none.size()) ++count;
    return count > 100'000;
}
