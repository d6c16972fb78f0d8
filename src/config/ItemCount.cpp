/*
 * Ties configuration keys to fields; "alt" can nest another ItemCount.
 */
#include "config/ItemCount.h"

RECORD_FIELDS(ItemCount, KEY("id", ItemId), KEY("cnt", Count), KEY("icon", ReplaceIconPath),
              KEY("alt", AlternativeItemCount));
