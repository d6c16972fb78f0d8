/*
 * Binds the fields of a level's weighted chip groups to the short keys of its file.
 */
#include "config/levels/LevelChipGroup.h"

RECORD_FIELDS(LevelChipGroup, KEY("id", Id).OmitDefault(), KEY("c", Chips).OmitDefault(),
              KEY("prc", Probability).OmitDefault(), KEY("x", Columns).OmitDefault(),
              KEY("f", _canFall).OmitDefault(), PROPERTY("CanFall", CanFall, SetCanFall));
