#pragma once

#include "engine/core/Counted.h"

#include <map>
#include <optional>

struct ServerUserInfo;

/// The kinds of statistics about a player, with the names that the server uses.
enum class StatType {
    level_end_try_1,
    cmmnt_items_request_add_21,
    cmmnt_items_request_get_21,
    cmmnt_items_request_add_81,
    cllsuse_2,
    cllsuse_3,
    locations_end,
    league_all_score,
    league_max_score,
    league_place_1,
    league_score,
};

/// A player's statistics, as the server sends them, for the window about the player's profile.
class UserInfoStats : public Counted {
public:
    std::optional<std::int64_t> UserRegistrationDate; ///< seconds since 1970
    std::map<StatType, int> Stats;

    void Update(const ServerUserInfo& info);
    int GetStatValue(StatType type) const { return Stats.contains(type) ? Stats.at(type) : 0; }
};
