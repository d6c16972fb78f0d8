/*
 * Chooses what the tab button shows: the item of the boost that ends first, else the multiplier
 * item, else the button's own icon. Update asks for the state at short intervals and redraws
 * everything, while ShowItem loads an image just when the item changes.
 */
#include "ui/hud/menu/MenuButtonSliderItemCollections.h"

#include "config/StaticData.h"
#include "config/collections/StaticChipCollection.h"
#include "config/items/Items.h"
#include "core/Game.h"
#include "core/TextFormatting.h"
#include "engine/time/Streams.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "foundation/GameTime.h"
#include "profile/GameChecks.h"
#include "profile/UserData.h"
#include "profile/collections/UserCollections.h"
#include "ui/framework/controls/items/IconPlacer.h"
#include "ui/windows/menu/collections/CollectionsMainView.h"

COMPONENT_FIELDS(MenuButtonSliderItemCollections, FIELD(_icon), FIELD(_collectionsItemIcon),
                 FIELD(_timerText), FIELD(_collectionsFrame2), FIELD(_collectionsFrame3));

void MenuButtonSliderItemCollections::OnCreated() {
    Streams::NowAndInterval(0.5, this, [this] { Update(); });
    // Also updates at each new second, so that this countdown and the one inside the tab change in the same
    // frame.
    GameTime::EverySecond(this, [this] { Update(); });
}

std::optional<MenuButtonSliderItemCollections::Boost> MenuButtonSliderItemCollections::FirstBoostToEnd() {
    std::optional<Boost> first;
    for (const StaticChipCollection& collection : Game::Static->StaticChipCollections) {
        const UserCollections::Boost running =
            Game::User->Collections->GetCurrentBoostItem(collection.ChipType);
        // Of ends at 500 and 300, 300 wins; of equal ends, the earlier collection in the list
        // stays.
        if (running.TimeItem && (!first || running.TimeItem->UserAmount() < first->end))
            first = {running.OutItem, running.Index, running.TimeItem->UserAmount()};
    }
    return first;
}

void MenuButtonSliderItemCollections::Update() {
    // Checks is asked only once the game is loaded.
    const bool available = Game::IsLoaded && Game::Checks->IsCollectionsAvailable();
    const Item* multiplier = available ? CollectionsMainView::GetMulty() : nullptr;
    const std::optional<Boost> boost = available ? FirstBoostToEnd() : std::nullopt;

    ShowItem(boost ? boost->item : multiplier);
    const std::int64_t left = boost ? GameTime::Until(boost->end) : 0;
    _timerText->Set(boost ? TextFormatting::GetNumericTime(left, false, true) : "");
    // The frames need a multiplier and a boost together: step 0 turns on the first, step 1 the
    // second, other steps neither.
    _collectionsFrame2->SetActive(multiplier && boost && boost->step == 0);
    _collectionsFrame3->SetActive(multiplier && boost && boost->step == 1);
}

void MenuButtonSliderItemCollections::ShowItem(const Item* item) {
    const int id = item ? item->Id : 0;
    _icon->color.a = item ? 0 : 1;
    _collectionsItemIcon->Owner()->SetActive(item);
    // The id is stored even when there is no item, so the sequence 7, 7, none, 7 loads the image
    // twice: at the first 7 and at the last.
    if (std::exchange(_lastItemId, id) != id && item) IconPlacer::LoadItemImage(_collectionsItemIcon, item);
}
