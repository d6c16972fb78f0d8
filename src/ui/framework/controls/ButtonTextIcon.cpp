/*
 * Shows an item's picture and its count on a button.
 */
#include "ui/framework/controls/ButtonTextIcon.h"

#include "config/ItemCount.h"
#include "engine/ui/Image.h"
#include "ui/framework/controls/IconPlacer.h"

COMPONENT_FIELDS(ButtonTextIcon, FIELD(icon));

void ButtonTextIcon::SetIcon(Image* value) {
    icon = value;
}

void ButtonTextIcon::SetItemCount(const ItemCount& ic) {
    // The icon's object may have been switched off, and a picture loaded into it would stay
    // unseen.
    if (icon) icon->Owner()->SetActive(true);
    IconPlacer::LoadItemImage(icon, ic.Item());
    SetText(std::to_string(ic.Count));
}
