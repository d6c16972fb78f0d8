#include "ui/hud/HUDController.h"

COMPONENT_FIELDS(HUDController, KEY("hudTopLayer", _hudTopLayer),
                 KEY("hudTopLayerNotSafe", _hudTopLayerNotSafe));
