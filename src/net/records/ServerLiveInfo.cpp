/*
 * Maps the stored state of the player's lives to JSON keys.
 */
#include "net/records/ServerLiveInfo.h"

#include "net/records/Rows.h"

RECORD_FIELDS(ServerLiveInfo, IF_SET("tmempty", TimeWhenEmpty), IF_SET("add", Bonus),
              IF_SET("u", HelpedUsers), IF_SET("max", SavedMax), IF_SET("tm", SavedTime));
