/*
 * Lists by name the fields of both graphic base classes.
 */
#include "engine/draw/Graphic.h"

COMPONENT_FIELDS(Graphic, FIELD(color), FIELD(material));
COMPONENT_FIELDS(WorldGraphic, FIELD(layer), FIELD(order), FIELD(mask), FIELD(inCanvas));
