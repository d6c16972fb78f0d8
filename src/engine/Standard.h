#pragma once

// What the project uses of the standard library, and its one macro that every source may need; compiled once.

#include <algorithm>
#include <array>
#include <cmath>
#include <coroutine>
#include <cstdint>
#include <deque>
#include <filesystem>
#include <functional>
#include <limits>
#include <map>
#include <memory>
#include <numeric>
#include <optional>
#include <set>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <unordered_map>
#include <variant>
#include <vector>

/// The name of what a source only makes known while the program starts, and nobody calls again:
/// static const bool KNOWN = RegisterReset(&Forget);
/// It is another one each time, as neighbouring sources may be compiled as one.
#define KNOWN KNOWN_JOIN(known, __COUNTER__)
#define KNOWN_JOIN(name, count) KNOWN_PASTE(name, count)
#define KNOWN_PASTE(name, count) name##count
