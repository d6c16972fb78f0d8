/*
 * Ties the operations for races, cups, leagues, contests, the hot kitchen and team events to their
 * action texts and JSON keys. Operations built on EventRequest share its one list of request
 * fields and so have none of their own here. Some kinds also name a way of sending, such as
 * ToServerOrTell or Unlogged.
 */
#include "net/operations/EventOperations.h"

REQUEST_FIELDS(EventRequest, KEY("id", Id).OmitDefault(), KEY("type", Type).OmitDefault());

OPERATION_KIND(RaceStartOperation, "race_init", ToServerOrTell);
OPERATION_KIND(RaceEndOperation, "race_end", ToServerOrTell);
OPERATION_KIND(RaceCooldownOperation, "race_cd", Unlogged);
OPERATION_KIND(RaceCooldownEndOperation, "race_end_cd", Unlogged);
OPERATION_KIND(RaceShowEndOperation, "race_show_end");

// Writes `id` and `type` just as EventRequest does, and adds `clear`, which is in the JSON only
// when it is true.
OPERATION_KIND(RaceSetNoNeedReinitOperation, "race_set_no_reinit", Unlogged);
REQUEST_FIELDS(RaceSetNoNeedReinitOperation::Request, KEY("id", Id).OmitDefault(),
               KEY("type", Type).OmitDefault(), KEY("clear", Clear).OmitDefault());

// A cup is begun by its id but ended by the code of its type, so the two requests have different
// keys. The same holds for leagues.
OPERATION_KIND(CupInitOperation, "cup_init", ToServerOrTell);
REQUEST_FIELDS(CupInitOperation::Request, KEY("id", Id));

OPERATION_KIND(CupEndOperation, "cup_end", ToServerOrTell);
REQUEST_FIELDS(CupEndOperation::Request, KEY("type", Type));

OPERATION_KIND(LeagueInitOperation, "league_init", ToServerOrTell);
REQUEST_FIELDS(LeagueInitOperation::Request, KEY("id", Id));

OPERATION_KIND(LeagueEndOperation, "league_end", ToServerOrTell);
REQUEST_FIELDS(LeagueEndOperation::Request, KEY("type", Type));

OPERATION_KIND(LeagueResetRoundsCountOperation, "league_reset_rounds");
REQUEST_FIELDS(LeagueResetRoundsCountOperation::Request, KEY("id", Id), KEY("chg_grp", ChangeGroup));

OPERATION_KIND(ContestStartOperation, "contest_init", ToServerOrTell);
OPERATION_KIND(ContestEndOperation, "contest_end", ToServerOrTell);
OPERATION_KIND(ContestWeeklyClearDataOperation, "contest_clear");
OPERATION_KIND(HungerStartOperation, "hunger_init");

OPERATION_KIND(HungerEndOperation, "hunger_end");
RESPONSE_FIELDS(HungerEndOperation::Response, KEY("lose_close", LoseClose).OmitNull());

OPERATION_KIND(CommunityEventStartOperation, "cmmnt_event_start", ToServerOrTell);
REQUEST_FIELDS(CommunityEventStartOperation::Request, KEY("type", Type).OmitNull());

OPERATION_KIND(EventRewardOperation, "cmmnt_event_reward", ToServerOrTell);
// The factory methods leave Team empty for a team chest and Chest empty for a team battle, so that
// key is missing from the JSON.
REQUEST_FIELDS(EventRewardOperation::Request, KEY("type", Type).OmitNull(), KEY("chest", Chest).OmitNull(),
               KEY("place", Place).OmitNull(), KEY("team", Team).OmitNull());

OPERATION_KIND(LocalEventEndOperation, "event_end");
REQUEST_FIELDS(LocalEventEndOperation::Request, KEY("type", Type));

OPERATION_KIND(LocalEventTeamChestJoinLevelOperation, "team_chest_join_lvl");
// FIELD uses the member's own name as the key, so renaming JoinLevel would change what is sent.
REQUEST_FIELDS(LocalEventTeamChestJoinLevelOperation::Request, FIELD(JoinLevel));

OPERATION_KIND(LocalEventTeamChestThresholdRewardOperation, "chest_threshold_rwrd");
REQUEST_FIELDS(LocalEventTeamChestThresholdRewardOperation::Request, KEY("type", Type), KEY("i", Index));
