#include "ui/hud/counters/Money1Panel.h"

COMPONENT_FIELDS(Money1Panel, FIELD(_adNotify), FIELD(_btnPlus));

void Money1Panel::HideIcons() {
    _iconsHided = true;
    _adNotify->SetActive(false);
    if (_btnPlus) _btnPlus->Destroy();
}
