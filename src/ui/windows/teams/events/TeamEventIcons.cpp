/*
 * Refreshes the texts of two event icons on each timer tick. Both methods run the base class's
 * tick first and then set their own texts, so theirs are the ones that remain.
 */
#include "ui/windows/teams/events/TeamEventIcons.h"

#include "core/Game.h"
#include "core/TextFormatting.h"
#include "engine/ui/Text.h"
#include "events/teams/UserCommunityEventTeamBattle.h"
#include "events/teams/UserCommunityEventTeamChest.h"

COMPONENT_FIELDS(TeamChestHUDIcon);
COMPONENT_FIELDS(TeamBattleHUDIcon);

void TeamChestHUDIcon::OnTimer() {
    EventIcon::OnTimer();
    const auto* chest = DataAs<UserCommunityEventTeamChest>();
    // Once the event isn't available, the text is left as the base class has it.
    if (!chest || !chest->IsAvailable()) return;
    const bool hasChest = chest->HaveChestsToOpen() && NeedShowAlarm();
    timeText->Set(hasChest ? Game::Localize("unlock")
                           : TextFormatting::GetCharNumericTime(chest->TimeLeft(), true, 2, true));
}

void TeamBattleHUDIcon::OnTimer() {
    EventIcon::OnTimer();
    const auto* battle = DataAs<UserCommunityEventTeamBattle>();
    if (battle && battle->IsAvailable())
        timeText->Set(TextFormatting::GetCharNumericTime(battle->TimeLeft(), true, 2, true));
    // 0 means that there is no place yet, and the rank is then left empty.
    const int place = battle && battle->IsInited() ? battle->TeamPlace() : 0;
    SetRank(place > 0 ? std::to_string(place) : "");
}
