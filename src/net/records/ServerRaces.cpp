/*
 * Maps the race records to JSON keys and runs the pause after a loss in the midnight and picnic
 * races.
 */
#include "net/records/ServerRaces.h"

#include "net/records/Rows.h"

RECORD_FIELDS_FROM(ServerRaceEventData, ServerEventData, IF_SET("reward", Rewards),
                   IF_SET("need_score", NeedScores));
RECORD_FIELDS_FROM(ServerMouseRaceData, ServerRaceEventData);
RECORD_FIELDS_FROM(ServerMidnightRaceData, ServerRaceEventData, IF_SET("cooldown", Cooldown),
                   IF_SET("players", PlayersNeed), IF_SET("all_rewards", AllStagesReward),
                   IF_SET("cdt", CooldownEndTime), IF_SET("sh_end", NeedShowEnd),
                   IF_SET("reinit", NeedReinit));
RECORD_FIELDS(ServerRaces, IF_SET("schedule", Schedule), IF_SET("delivery", Delivery),
              IF_SET("midnight", Midnight), IF_SET("tip", Tip), IF_SET("picnic", Picnic),
              IF_SET("mouse", Mouse));

void ServerMidnightRaceData::ClearProgress() {
    // Replaces the room's whole score map, so the other players' scores go too.
    if (Room) Room->UsersScores = {{CurrentUid(), 0}};
}

void ServerMidnightRaceData::StartPause() {
    CooldownEndTime = GameTime::Now() + Cooldown.value_or(0);
    // The pause ends at most one second after the room does. At time 1000, with a cooldown of 600
    // and a room that ends at 1200, it ends at 1201 instead of 1600.
    if (Room && Room->TimeEnd.value_or(0) != 0)
        CooldownEndTime = std::min(*CooldownEndTime, *Room->TimeEnd + 1);
}

void ServerMidnightRaceData::SetCooldown() {
    StartPause();
    NeedShowEnd = true;
}

void ServerMidnightRaceData::SetCooldownClearProgress() {
    ClearProgress();
    StartPause();
}

ServerMidnightRaceData* ServerRaces::TryGetRaceByType(std::string_view type) {
    return type == "midnight" ? Midnight.Get() : type == "picnic" ? Picnic.Get() : nullptr;
}
