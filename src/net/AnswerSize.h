#pragma once

#include <algorithm>
#include <string_view>

/// True if the JSON text has more records than any real answer or push. Reading so many records could stop
/// the game for seconds and use up the memory.
inline bool HasTooManyRecords(std::string_view json) {
    constexpr std::string_view none = "null";
    auto count = std::ranges::count(json, '{');
    // In a list, "null" is read as an empty record.
    for (std::size_t at = 0; (at = json.find(none, at)) != json.npos; at += none.size()) ++count;
    return count > 100'000;
}
