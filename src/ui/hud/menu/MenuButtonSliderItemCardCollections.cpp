/*
 * Swaps two icons as the count of the wild card item changes: 0 shows the regular one, 1 or more
 * the golden one. Without that item, both stay as they are.
 */
#include "ui/hud/menu/MenuButtonSliderItemCardCollections.h"

#include "config/StaticData.h"
#include "config/items/Items.h"
#include "core/Game.h"

COMPONENT_FIELDS(MenuButtonSliderItemCardCollections, FIELD(_regularIcon), FIELD(_goldenCardIcon));

void MenuButtonSliderItemCardCollections::OnCreated() {
    const Item* wildCard = Game::Static->Items->WildCard();
    if (!wildCard) return;
    wildCard->UserReactive().Subscribe(this, [this](int count) {
        _regularIcon->SetActive(count < 1);
        _goldenCardIcon->SetActive(count > 0);
    });
}
