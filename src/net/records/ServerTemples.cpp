/*
 * Maps the temple records to JSON keys and sets up the player's fields from the server's record.
 */
#include "net/records/ServerTemples.h"

#include "net/records/Rows.h"
#include "net/rules/TempleFieldGenerator.h"

RECORD_FIELDS(LocalTempleItem, KEY("x", X), KEY("y", Y), KEY("r", Rotation), KEY("i", ItemIndex),
              KEY("t", IsTaken));
RECORD_FIELDS(LocalTempleField, KEY("it", Items), KEY("oc", OpenedCells), KEY("w", Width), KEY("h", Height),
              KEY("rwrd", Reward));
RECORD_FIELDS(LocalTempleData, KEY("picks", Picks), KEY("fields", TempleFields));
RECORD_FIELDS(ServerTempleField, KEY("rwrd", Reward), KEY("size", Size));
RECORD_FIELDS_FROM(ServerTempleEventData, ServerEventData, KEY("type", Type), KEY("fields", TempleFields),
                   KEY("local", LocalData), KEY("start_pickaxe", StartPickaxe));
RECORD_FIELDS(ServerTemples, IF_SET("schedule", Schedule), IF_SET("caribbean", Caribbean));

// Replaces LocalData as a whole, so picks, opened cells and taken items from an earlier call are
// lost. StartPickaxe and the inherited members other than Id aren't copied and keep the values
// they had here.
void ServerTempleEventData::CreateData(const ServerTempleEventData& serverRecord) {
    Type = serverRecord.Type;
    Id = serverRecord.Id;
    TempleFields = serverRecord.TempleFields;
    LocalData = TempleFieldGenerator::Create(serverRecord);
}
