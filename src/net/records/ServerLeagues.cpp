/*
 * Maps the league, cup and contest records to JSON keys; the event records extend the fields of
 * ServerEventData.
 */
#include "net/records/ServerLeagues.h"

#include "net/records/Rows.h"

RECORD_FIELDS_FROM(ServerLeague, ServerEventData, KEY("type", Type), KEY("round", Round),
                   KEY("round_diff", RoundDiff), KEY("need_resed_round_grp", NeedResetRoundGroup),
                   KEY("lvl", LevelId), KEY("lvl_stack", Stack), KEY("reward", Reward));
RECORD_FIELDS(ServerLeagues, IF_SET("schedule", Schedule), IF_SET("royal", LeagueData));
RECORD_FIELDS_FROM(ServerCupEventData, ServerEventData, KEY("win", WindowShowed), KEY("reward", Reward));
// The member RoyalCup goes under "king", because the key "royal" belongs to the league in
// ServerLeagues.
RECORD_FIELDS(ServerCups, IF_SET("schedule", Schedule), IF_SET("king", RoyalCup));
RECORD_FIELDS_FROM(ServerContestEventData, ServerEventData, KEY("reward", Rewards));
RECORD_FIELDS(ServerContests, IF_SET("schedule", Schedule), IF_SET("weekly", Weekly));
