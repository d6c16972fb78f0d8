/*
 * Ties the fields of the win rate records to the short keys of their stored form.
 */
#include "gameplay/level/LevelWinRates.h"

RECORD_FIELDS(LevelWinRateCurve, KEY("s", Simplification), KEY("c", PlayCount), KEY("ms", MouseBonus),
              KEY("dif", Difficulty).OmitDefault(), KEY("m", WinRatesByMoves));
RECORD_FIELDS(LevelWinRates, KEY("wr", Curves), KEY("wr_ms", MouseDifficultyCurves), KEY("mw", MovesSpent));
