#pragma once

#include "core/UpCall.h"
#include "engine/core/FieldTable.h"
#include "engine/core/OrderedMap.h"

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

struct BaseApiResponse;

/// A range of numbers that includes both ends. If an end is missing, the range has no limit there.
struct IntFilter {
    std::optional<int> Min, Max;

    bool Has(std::int64_t value) const;
    RECORD(IntFilter);
};

struct VersionFilter {
    std::optional<std::string> Min, Max;

    RECORD(VersionFilter);
};

/// The facts about a player that the filters of rewards depend on.
struct MarathonTraits {
    std::int64_t lives = 0;
    int level = 0;
    int spent = 0;
    std::int64_t lastReward = 0; ///< time stamp of the last daily reward
    std::function<std::int64_t(int item)> countOf;

    static inline ModelCall<MarathonTraits(BaseApiResponse& profile)> Of;
};

/// Conditions that a player must meet to get a reward. Filters that the file leaves out admit every player.
struct MarathonFilters {
    std::optional<IntFilter> Life;
    std::optional<IntFilter> Level;
    OrderedMap<int, IntFilter> Items; ///< how many the player has of each item
    std::optional<IntFilter> Weight;  ///< price in dollars of the player's dearest purchase
    std::optional<IntFilter> Time;    ///< seconds since the last reward
    std::optional<IntFilter> Days;    ///< calendar days (UTC) since the last reward
    std::optional<VersionFilter> Version;

    bool Check(BaseApiResponse& localData) const;

    static bool IsBetween(std::int64_t current, std::optional<int> min, std::optional<int> max);
    /// Converts a version to a number: "1.12.3" gives 112003, and an empty text 0. Throws
    /// std::invalid_argument for fewer than three numbers. The result can't be compared with that of
    /// `Utils::ConvertVersion`.
    static int GetStringVersionToInt(std::string_view version);

    RECORD(MarathonFilters);
};
