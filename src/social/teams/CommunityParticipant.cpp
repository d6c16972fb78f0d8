/*
 * Gives a member's level, or 0 without level data, and the rank's name; LEADER has the key
 * "cmnt_role_1".
 */
#include "social/teams/CommunityParticipant.h"

#include "core/Game.h"
#include "gameplay/level/UserLevelData.h"
#include "profile/UserData.h"

int CommunityParticipant::Score() const {
    return User && User->LevelData ? User->LevelData->LevelId : 0;
}

std::string CommunityParticipant::RoleName() const {
    return Game::Localize("cmnt_role_" + std::to_string(static_cast<int>(Role)));
}
