#pragma once

#include <cstdint>

/// How hard a level is, and what it pays: its number picks an entry of the settings' list.
enum class LevelDifficulty : std::int32_t { Normal = 0, Medium = 1, Hard = 2, Event = 3 };
