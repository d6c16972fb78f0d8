/*
 * Opens a small window over the current ones and fills it from one collection: the title from the
 * matching bomb, the two icons from the results of the first two recipes.
 */
#include "ui/windows/menu/collections/CollectionsInfoScreen.h"

#include "config/collections/StaticChipCollection.h"
#include "config/items/CorrespondingItem.h"
#include "core/Game.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/framework/controls/buttons/SetUpButton.h"
#include "ui/framework/controls/items/IconPlacer.h"
#include "ui/framework/windows/WindowsController.h"

COMPONENT_FIELDS(CollectionsInfoScreen, FIELD(_title), FIELD(_item2Icon), FIELD(_item3Icon),
                 FIELD(_buttonOk));

CollectionsInfoScreen* CollectionsInfoScreen::Of(const StaticChipCollection& chipCollection) {
    return Game::Windows->ScreenChange<CollectionsInfoScreen>(
        OtherWindows::Stay, [&](CollectionsInfoScreen* window) { window->Init(chipCollection); });
}

void CollectionsInfoScreen::Init(const StaticChipCollection& chipCollection) {
    // If no item corresponds to this chip type, the title keeps the text it had.
    if (const Item* bomb = CorrespondingItem(static_cast<ChipType>(chipCollection.ChipType)))
        _title->Set(bomb->Name());
    // Recipe 0 makes the middle form and recipe 1 the strongest. The collection must have both,
    // since `at` throws on a missing one.
    IconPlacer::LoadItemImage(_item2Icon, chipCollection.CraftCollection.at(0).Out.Item());
    IconPlacer::LoadItemImage(_item3Icon, chipCollection.CraftCollection.at(1).Out.Item());
    SetUpButton(_buttonOk, "ok", this, [this] { Close(); });
}
