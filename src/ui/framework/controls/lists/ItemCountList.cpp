/*
 * Declares that the list of counted items adds no template fields.
 */
#include "ui/framework/controls/lists/ItemCountList.h"

COMPONENT_FIELDS(ItemCountList);
