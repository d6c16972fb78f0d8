/*
 * Registers the entry's three fields, all optional, so a template may leave out those it doesn't
 * need.
 */
#include "ui/framework/windows/EmptyHintItem.h"

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/framework/controls/items/UIChipView.h"

COMPONENT_FIELDS(EmptyHintItem, FIELD(image).Optional(), FIELD(text).Optional(), FIELD(chip).Optional());
