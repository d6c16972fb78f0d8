#pragma once

#include "core/UpCall.h"
#include "engine/core/FieldTable.h"
#include "engine/core/OrderedMap.h"

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

struct BaseApiResponse;

/// Both ends belong to it; a missing one is open.
struct IntFilter {
    std::optional<int> Min, Max;

    bool Has(std::int64_t value) const;
    RECORD(IntFilter);
};

struct VersionFilter {
    std::optional<std::string> Min, Max;

    RECORD(VersionFilter);
};

/// What the filters ask about a player.
struct MarathonTraits {
    std::int64_t lives = 0; ///< with those that lie among the items
    int level = 0;
    int spent = 0;
    std::int64_t lastReward = 0; ///< when it was
    std::function<std::int64_t(int item)> countOf;

    static inline ModelCall<MarathonTraits(BaseApiResponse& profile)> Of;
};

/// For which players a reward is meant. What isn't given doesn't matter.
struct MarathonFilters {
    std::optional<IntFilter> Life;
    std::optional<IntFilter> Level;
    OrderedMap<int, IntFilter> Items; ///< how many the player has of each
    std::optional<IntFilter> Weight;  ///< what the player has spent
    std::optional<IntFilter> Time;    ///< seconds since the last reward
    std::optional<IntFilter> Days;    ///< calendar days since then
    std::optional<VersionFilter> Version;

    bool Check(BaseApiResponse& localData) const;

    static bool IsBetween(std::int64_t current, std::optional<int> min, std::optional<int> max);
    /// "1.12.3" is 112003. Throws std::invalid_argument for a text without three numbers. These numbers must
    /// not be compared with those of Utils.
    static int GetStringVersionToInt(std::string_view version);

    RECORD(MarathonFilters);
};
