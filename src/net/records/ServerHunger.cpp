/*
 * Binds the records of the hot kitchen to JSON keys: its schedule, the player's round and the
 * numbers reported after a level. The schedule entry and the round extend the tables of the common
 * event records.
 */
#include "net/records/ServerHunger.h"

#include "net/records/Rows.h"

RECORD_FIELDS(ServerHungerScheduleSettings, IF_SET("min_reward", MinReward), IF_SET("max_reward", MaxReward),
              IF_SET("return_prc", ReturnProcent), IF_SET("random_step", RandomStep),
              IF_SET("round_time", RoundTime));
// Keys differ between the records: NeedScore is "steps" here but "ns" in the round, and Reward is
// "reward" here but "rwrd" there.
RECORD_FIELDS_FROM(ServerHungerScheduleItem, ServerScheduleItem, KEY("players", PlayersCount),
                   KEY("pause", Pause), KEY("reward", Reward), KEY("steps", NeedScore),
                   KEY("settings", Settings));
// The number of players is "players_cnt" in this report, but "players" in the schedule and the
// round.
RECORD_FIELDS(HungerEventData, KEY("id", Id), KEY("cur_rwrd", CurrentReward), KEY("need_rwrd", NeedReward),
              KEY("need_players", NeedPlayers), KEY("max_remove_players", MaxRemovePlayers),
              KEY("remove_players_saved", RemovePlayersSaved), KEY("remove_players", RemovePlayers),
              KEY("scores_left_saved", ScoresLeftSaved), KEY("players_cnt", PlayersCount),
              KEY("lose", IsLose));
RECORD_FIELDS_FROM(ServerFireEventData, ServerEventData, KEY("rwrd", Reward),
                   KEY("max_players", InitialPlayersCount), KEY("players", PlayersCount), KEY("pause", Pause),
                   KEY("next_round", NextRoundAfterLoseTime), KEY("ns", NeedScore), KEY("cs", CurrentScore),
                   KEY("lose", IsLose), KEY("end", EndFlag), KEY("close", Closed),
                   KEY("min_reward", MinReward), KEY("max_reward", MaxReward),
                   KEY("return_prc", ReturnProcent), KEY("random_step", RandomStep),
                   KEY("end_round_time", EndRoundTime), KEY("cur_reward", CurrentReward),
                   KEY("lvl_saved", SavedNeedLevel));
// Schedule is inherited from ServerScheduleData, which has no table of its own, so it must be
// listed here.
RECORD_FIELDS(ServerHunger, IF_SET("schedule", Schedule), IF_SET("fire", Fire));
