#pragma once

#include <cstdint>

/// How hard a level is. The number is an index into `Settings::LevelDifficultyFactors`.
enum class LevelDifficulty : std::int32_t { Normal = 0, Medium = 1, Hard = 2, Event = 3 };
