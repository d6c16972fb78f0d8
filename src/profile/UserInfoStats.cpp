/*
 * Merges a server's record into a player's statistics, so that values which the record lacks keep
 * their earlier state.
 */
#include "profile/UserInfoStats.h"

#include "net/records/ServerUserParts.h"

void UserInfoStats::Update(const ServerUserInfo& info) {
    using enum StatType;
    const std::pair<StatType, std::optional<int>> told[] = {
        {level_end_try_1, info.level_end_try_1},
        {cmmnt_items_request_add_21, info.cmmnt_items_request_add_21},
        {cmmnt_items_request_get_21, info.cmmnt_items_request_get_21},
        {cmmnt_items_request_add_81, info.cmmnt_items_request_add_81},
        {cllsuse_2, info.cllsuse_2},
        {cllsuse_3, info.cllsuse_3},
        {locations_end, info.locations_end},
        {league_all_score, info.league_all_score},
        {league_max_score, info.league_max_score},
        {league_place_1, info.league_place_1},
        {league_score, info.league_score},
    };
    // The test asks whether a value was sent, not whether it is nonzero, so a sent 0 replaces an
    // older number.
    for (const auto& [type, value] : told)
        if (value) Stats[type] = *value;
    if (info.UserRegistrationDate) UserRegistrationDate = info.UserRegistrationDate;
}
