/*
 * Draws a collection's tab, its selected state, its alarm mark and its reaction to arriving
 * pieces. The tab hands the collection to the alarm, which subscribes to the amounts of the items
 * in the recipes and checks IsDue again after a change.
 */
#include "ui/windows/menu/collections/CollectionsScreenTab.h"

#include "config/collections/StaticChipCollection.h"
#include "config/items/CorrespondingItem.h"
#include "engine/ui/Image.h"
#include "foundation/TweenUtils.h"
#include "profile/collections/UserCollections.h"
#include "ui/framework/controls/buttons/BasicButton.h"
#include "ui/framework/controls/items/IconPlacer.h"

COMPONENT_FIELDS(CollectionsScreenTabAlarm);
COMPONENT_FIELDS(CollectionsScreenTab, FIELD(_activeContainer), FIELD(_deactiveContainer), FIELD(_item),
                 FIELD(_alarm));

bool CollectionsScreenTabAlarm::IsDue(const StaticChipCollection& collection) {
    return ChipCollectionCraftItemExtencion::CanUse(collection) ||
           ChipCollectionCraftItemExtencion::CanCraft(collection);
}

void CollectionsScreenTabAlarm::Watch(const StaticChipCollection& collection, Counted* owner,
                                      const Callback<>& changed) {
    for (const ChipCollectionCraftItem& recipe : collection.CraftCollection)
        for (const Item* item : {recipe.In.Item(), recipe.Out.Item()})
            if (item) item->UserReactive().SubscribeChanges(owner, [changed](int) { changed(); });
    changed();
}

void CollectionsScreenTabAlarm::Init(const StaticChipCollection& collection) {
    // The collection is captured by value, so later calls do not depend on the caller's reference.
    Watch(collection, this, {this, [this, collection] { Owner()->SetActive(IsDue(collection)); }});
}

void CollectionsScreenTab::Init(const StaticChipCollection& collection) {
    IconPlacer::LoadItemImage(_item->Get<Image>(),
                              CorrespondingItem(static_cast<ChipType>(collection.ChipType)));
    _alarm->Init(collection);
}

void CollectionsScreenTab::SetOn(bool isOn) {
    _activeContainer->SetActive(isOn);
    _deactiveContainer->SetActive(!isOn);
    // The selected tab ignores touches, so tapping it does not select it again.
    Get<BasicButton>()->SetTouchable(!isOn);
}

void CollectionsScreenTab::OnItemDropArrival() {
    // Pieces can land in quick succession. Finishing the running pulse first lets the next one
    // start from the icon's resting state.
    _pulse.Complete();
    _pulse = TweenUtils::OnSelectAnimation(_item);
}
