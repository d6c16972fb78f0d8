#include "ui/framework/controls/ButtonTextIcon.h"

#include "engine/ui/Image.h"

COMPONENT_FIELDS(ButtonTextIcon, FIELD(icon));

void ButtonTextIcon::SetIcon(Image* value) {
    icon = value;
}
