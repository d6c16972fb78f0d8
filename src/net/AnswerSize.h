#pragma once

#include <algorithm>
#include <string_view>

/// More records than any answer or push has. A few letters each can ask for, they would hold the frame for
/// seconds, and take all the memory.
inline bool HasTooManyRecords(std::string_view json) {
    return std::ranges::count(json, '{') > 100'000;
}
