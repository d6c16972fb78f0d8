#include "ui/windows/teams/events/TeamEventIcons.h"

#include "core/Game.h"
#include "engine/ui/Text.h"
#include "events/teams/UserCommunityEventTeamBattle.h"
#include "events/teams/UserCommunityEventTeamChest.h"

COMPONENT_FIELDS(TeamChestHUDIcon);
COMPONENT_FIELDS(TeamBattleHUDIcon);

void TeamChestHUDIcon::OnTimer() {
    EventIcon::OnTimer();
    const auto* chest = DataAs<UserCommunityEventTeamChest>();
    if (chest && chest->IsAvailable() && chest->HaveChestsToOpen() && NeedShowAlarm())
        timeText->Set(Game::Localize("unlock"));
}

void TeamBattleHUDIcon::OnTimer() {
    EventIcon::OnTimer();
    const auto* battle = DataAs<UserCommunityEventTeamBattle>();
    const int place = battle && battle->IsInited() ? battle->TeamPlace() : 0;
    SetRank(place > 0 ? std::to_string(place) : "");
}
