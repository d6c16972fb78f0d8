/*
 * Binds schedule entries, rooms and joined events to JSON keys, and checks the level that an entry
 * asks for.
 */
#include "net/records/ServerEventData.h"

#include "core/CurrentPlayer.h"
#include "core/Game.h"
#include "net/records/Rows.h"

RECORD_FIELDS(ServerScheduleItem, IF_SET("id", Id), IF_SET("stime", TimeStart), IF_SET("etime", TimeEnd),
              KEY("type", Type), KEY("loc", LocationId), KEY("lvl", Level), KEY("need_lvl", LevelNeed),
              KEY("min_ver", MinVer), KEY("pos", BankPosition), KEY("pos_moves", BankPositionLevel),
              KEY("init_reward", StartReward));
RECORD_FIELDS(EventRoomData, KEY("sid", ScheduleId), KEY("stm", TimeStart), KEY("etm", TimeEnd),
              KEY("sc", UsersScores), KEY("last", LastActive));
RECORD_FIELDS(ServerEventData, KEY("id", Id), KEY("channels", Channel), KEY("room", Room),
              KEY("users", Users));

bool ServerScheduleItem::HaveLevel() const {
    // An entry without LevelNeed gives false, so IsActiveInSchedule rejects it, while
    // GetActiveByType does not ask for the level.
    return Game::User && LevelNeed && CurrentLevel() >= *LevelNeed;
}
