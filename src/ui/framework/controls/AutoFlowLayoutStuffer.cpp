/*
 * Lists `layout` as the component's field and defines no methods.
 */
#include "ui/framework/controls/AutoFlowLayoutStuffer.h"

COMPONENT_FIELDS(AutoFlowLayoutStuffer, FIELD(layout));
