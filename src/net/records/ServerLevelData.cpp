/*
 * Maps the player's level progress, the attempt that is running and the difficulty counters to
 * short JSON keys.
 */
#include "net/records/ServerLevelData.h"

#include "net/records/Rows.h"

// A section's easy and hard counters share a key, with "h_" in front for the hard one, as in "tcs"
// and "h_tcs". A new member that has to outlast the session needs an entry here as well as in the
// struct.
RECORD_FIELDS(ServerLevelData, IF_SET("level_id", LevelId), IF_SET("level_played", LevelPlayed),
              IF_SET("sec_level_id", EasyLevelIdInSection), IF_SET("h_sec_level_id", HardLevelIdInSection),
              IF_SET("stm", WinLevelTime), IF_SET("wc", TryCount), IF_SET("wc_try", TryAgainSeenCount),
              IF_SET("started", Started), IF_SET("mv", Moves), IF_SET("last_dif", LastDifficulty),
              IF_SET("mv_lvl", MovesLevelId), IF_SET("simpl", Simplification), IF_SET("delta", DeltaWinRates),
              IF_SET("lwcnt", LevelsWinInCurrentSession), IF_SET("lwcnt_tm", TimeToResetLevelsWinCount),
              IF_SET("lvl_win_streak", LevelsWinCountStreak),
              IF_SET("lvl_loose_streak", LevelsLooseCountStreak), IF_SET("wr2", UseWR2),
              IF_SET("tm_start", TimeStarted), IF_SET("tcs", EasyAttemptsCountInSection),
              IF_SET("h_tcs", HardAttemptsCountInSection), IF_SET("h_add_min", HardAddMinAttemptsInSection),
              IF_SET("add_min", EasyAddMinAttemptsInSection), IF_SET("out_wr", OutWinRate),
              IF_SET("need_wr", NeedWinRate));
