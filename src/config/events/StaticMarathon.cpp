/*
 * Resolves a day's drop from its id at each call, and rounds a day down to a save spot.
 */
#include "config/events/StaticMarathon.h"

#include "config/StaticData.h"
#include "config/items/Drops.h"

RECORD_FIELDS(StaticMarathonDay, KEY("drop", _dropId), KEY("color", Color));

Drop* StaticMarathonDay::Drop() const {
    return StaticData::Find(&StaticData::Drops, _dropId);
}

int StaticMarathon::GetSaveSpotForDay(int day) {
    int spot = 1;
    // SAVE_SPOTS must be in ascending order, since the last match wins: day 5 gives 1, day 10
    // gives 8 and day 20 gives 15.
    for (const int next : SAVE_SPOTS)
        if (next <= day) spot = next;
    return spot;
}
