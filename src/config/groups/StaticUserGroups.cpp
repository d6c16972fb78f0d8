#include "config/groups/StaticUserGroups.h"

#include "core/Game.h"
#include "net/records/BaseApiResponse.h"
#include "profile/UserData.h"

#include <algorithm>
#include <vector>

RECORD_FIELDS_FROM(StaticUserGroupsData, StaticCollectionItemCode, KEY("curr_grp", CurrentGroup).OmitNull(),
                   KEY("payer", IsPayer).OmitNull(), KEY("slevel", StartLevel).OmitNull(),
                   KEY("elevel", EndLevel).OmitNull(), KEY("dev", Divider).OmitNull(),
                   KEY("val", Modulo).OmitNull(), KEY("set_grp", SetGroup));

namespace {
/// Players whose id isn't known yet, or has more than 32 bits, fit every part.
bool IsInPart(int divider, int modulo) {
    std::int64_t uid = 0;
    if (!Game::User || !ParseInteger(Game::User->Uid(), uid) || uid <= 0 || uid > INT32_MAX) return true;
    return (divider == 0 ? uid : uid % divider) == modulo;
}
} // namespace

bool StaticUserGroupsData::Fits(const BaseApiResponse& profile, int currentGroup) const {
    const ServerUser& user = *profile.User;
    const int level = std::max(user.LevelData->LevelId, 1);
    if (CurrentGroup && *CurrentGroup != currentGroup) return false;
    if (IsPayer && (!user.Bank || user.Bank->IsPayer() != *IsPayer)) return false;
    if (StartLevel && level < *StartLevel) return false;
    if (EndLevel && level > *EndLevel) return false;
    return !Divider || !Modulo || IsInPart(*Divider, *Modulo);
}

bool StaticUserGroups::TryGetNextGroup(const BaseApiResponse* profile, int currentGroup,
                                       int& nextGroup) const {
    nextGroup = 1;
    if (!profile || !profile->User || !profile->User->LevelData) return false;
    const std::pair<int, Keep<StaticUserGroupsData>>* rule = nullptr;
    for (const auto& each : All)
        if ((!rule || each.first < rule->first) && each.second->Fits(*profile, currentGroup)) rule = &each;
    if (!rule) return false;
    nextGroup = rule->second->SetGroup;
    return true;
}
