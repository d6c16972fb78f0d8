/*
 * Registers the component without fields, since it has nothing to configure.
 */
#include "ui/framework/controls/effects/UiMaterialCloner.h"

COMPONENT_FIELDS(UiMaterialCloner);
