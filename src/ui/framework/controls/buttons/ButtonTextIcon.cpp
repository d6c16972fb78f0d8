/*
 * Shows an item on a button, with its picture as the icon and its count as the label.
 */
#include "ui/framework/controls/buttons/ButtonTextIcon.h"

#include "config/items/ItemCount.h"
#include "engine/ui/Image.h"
#include "ui/framework/controls/items/IconPlacer.h"

COMPONENT_FIELDS(ButtonTextIcon, FIELD(icon));

void ButtonTextIcon::SetIcon(Image* value) {
    icon = value;
}

void ButtonTextIcon::SetItemCount(const ItemCount& ic) {
    // An icon whose object was inactive would otherwise stay hidden.
    if (icon) icon->Owner()->SetActive(true);
    IconPlacer::LoadItemImage(icon, ic.Item());
    SetText(std::to_string(ic.Count));
}
