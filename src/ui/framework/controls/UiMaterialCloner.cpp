/*
 * Declares the component with an empty field list and defines no methods.
 */
#include "ui/framework/controls/UiMaterialCloner.h"

COMPONENT_FIELDS(UiMaterialCloner);
