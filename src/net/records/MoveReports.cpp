/*
 * Gives the reports on a player's moves their JSON form, with the move nested inside the report on
 * the board.
 */
#include "net/records/MoveReports.h"

RECORD_FIELDS(GameGoalNeural, KEY("t", ChipType), KEY("c", Count));
RECORD_FIELDS(PlayerMoveNeural::Coordinates, KEY("x", x), KEY("y", y));
RECORD_FIELDS(PlayerMoveNeural, KEY("from", From), KEY("to", To), KEY("edge", Edge), KEY("tm", TimeStamp),
              KEY("hnt", WasHint), KEY("use_hnt", UsedHint));
// The keys are what the receiver sees, so a member can be renamed freely, but a key can't.
RECORD_FIELDS(MoveReportDataNeural, KEY("f", FieldMatrix), KEY("g", Goals), KEY("pmv", PlayerMove),
              KEY("mv", MovesLeft), KEY("b", Boosts), KEY("bu", BoostUsed), KEY("tut", TutorStep),
              KEY("wr_mv", WrongMoves), KEY("b_cl", BoostsClicked));
RECORD_FIELDS(CombinationScore, KEY("type", Type), KEY("score", Score), KEY("chips", Chips));
RECORD_FIELDS(MoveReportData, KEY("player_move", PlayerMove), KEY("combinations", AllCombinations));
