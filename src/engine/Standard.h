#pragma once

// Headers of the standard library that many sources use, and the macro KNOWN. This file is precompiled for
// the engine.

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

/// The name of a variable that nobody reads, because only its initialisation matters: it registers something
/// while the program starts.
///
///     static const bool KNOWN = RegisterReset(&Forget);
///
/// Each use gives another name, so that one translation unit can have several of these variables.
#define KNOWN KNOWN_JOIN(known, __COUNTER__)
#define KNOWN_JOIN(name, count) KNOWN_PASTE(name, count)
#define KNOWN_PASTE(name, count) name##count
