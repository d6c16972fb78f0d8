/*
 * Makes the list of layouts a field that templates can set.
 */
#include "ui/framework/controls/layout/AutoFlowLayoutStuffer.h"

COMPONENT_FIELDS(AutoFlowLayoutStuffer, FIELD(layout));
