/*
 * Chooses the group that a player moves into next. The profile is condensed into an outline, rules
 * are tested against it and the current group, and the fitting rule with the lowest number wins.
 * One condition splits players by the remainder of their id, which comes from CurrentUid() and not
 * from the profile.
 */
#include "config/groups/StaticUserGroups.h"

#include "config/PlayerTraits.h"
#include "core/CurrentPlayer.h"

#include <algorithm>
#include <vector>

RECORD_FIELDS_FROM(StaticUserGroupsData, StaticCollectionItemCode, KEY("curr_grp", CurrentGroup).OmitNull(),
                   KEY("payer", IsPayer).OmitNull(), KEY("slevel", StartLevel).OmitNull(),
                   KEY("elevel", EndLevel).OmitNull(), KEY("dev", Divider).OmitNull(),
                   KEY("val", Modulo).OmitNull(), KEY("set_grp", SetGroup));

namespace {
/// True if the player's id, divided by `divider`, leaves the remainder `modulo`. Also true if the id isn't
/// known yet, or isn't a positive `int`.
bool IsInPart(int divider, int modulo) {
    std::int64_t uid = 0;
    if (!ParseInteger(CurrentUid(), uid) || uid <= 0 || uid > INT32_MAX) return true;
    // With the divider 5, the id 17 leaves 2. A divider of 0 would make `%` undefined, so the id
    // itself is compared instead.
    return (divider == 0 ? uid : uid % divider) == modulo;
}
} // namespace

bool StaticUserGroupsData::Fits(const PlayerOutline& player, int currentGroup) const {
    const int level = std::max(player.level.value_or(1), 1);
    if (CurrentGroup && *CurrentGroup != currentGroup) return false;
    if (IsPayer && player.isPayer != IsPayer) return false;
    if (StartLevel && level < *StartLevel) return false;
    if (EndLevel && level > *EndLevel) return false;
    // The id matters only if the rule gives both numbers.
    return !Divider || !Modulo || IsInPart(*Divider, *Modulo);
}

bool StaticUserGroups::TryGetNextGroup(const BaseApiResponse* profile, int currentGroup,
                                       int& nextGroup) const {
    nextGroup = 1;
    const PlayerOutline player = profile ? PlayerOutline::Of(*profile) : PlayerOutline();
    if (!player.level) return false;
    const std::pair<int, Keep<StaticUserGroupsData>>* rule = nullptr;
    // The numbers are compared first, so `Fits` is skipped for a rule that couldn't replace the
    // one already found.
    for (const auto& each : All)
        if ((!rule || each.first < rule->first) && each.second->Fits(player, currentGroup)) rule = &each;
    if (!rule) return false;
    nextGroup = rule->second->SetGroup;
    return true;
}
