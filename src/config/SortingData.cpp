/*
 * Binds a sort entry's fields to "panel" and "sort".
 */
#include "config/SortingData.h"

RECORD_FIELDS(IconSortingData, KEY("panel", PanelType).OmitNull(), KEY("sort", SortId));
