/*
 * Maps the pass records to JSON keys; the steps fixed at joining are part of the record, under
 * "trh".
 */
#include "net/records/ServerPasses.h"

#include "net/records/Rows.h"

RECORD_FIELDS_FROM(ServerPassData, ServerEventData, KEY("etime", EndTime), KEY("cr", CollectedRewardsRegular),
                   KEY("cpr", CollectedRewardsPremium), KEY("trh", SavedThresholdsData), KEY("p", IsPremium),
                   KEY("c", TotalCount), KEY("e", IsEnded));
RECORD_FIELDS(ServerPasses, IF_SET("schedule", Schedule), IF_SET("cafe", Cafe));
