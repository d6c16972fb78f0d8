/*
 * Keeps the pickaxe count on the event's icon up to date and names the icon as the place where
 * dropped pickaxes land.
 */
#include "ui/windows/events/dig/CaribbeanIcon.h"

#include "config/SoundManager.h"
#include "config/items/Item.h"
#include "core/Game.h"
#include "engine/ui/Text.h"
#include "events/dig/UserTempleBase.h"

COMPONENT_FIELDS(CaribbeanIcon, FIELD(_countText));

void CaribbeanIcon::SetData(IOfferData* data) {
    OfferIcon::SetData(data);
    // Ends the subscription to the previous event first. With data of another type, the icon then
    // listens to no event.
    RemoveListeners();
    if (auto* dig = DataAs<UserTempleBase>()) _updates = dig->Updated.Add(this, [this] { OnTimer(); });
}

void CaribbeanIcon::UpdateAlarm() {
    OfferIcon::UpdateAlarm();
    const auto* dig = DataAs<UserTempleBase>();
    const int picks = dig ? dig->PicksCount.Get() : 0;
    _countText->Set(std::to_string(picks));
    // With 3 picks the counter is visible unless the alarm has to show. With 0 picks, or without
    // an event, it is hidden.
    _countText->Owner()->Parent()->SetActive(picks > 0 && !NeedShowAlarm());
}

Promise<> CaribbeanIcon::ShowDrop(int count, InitClip initAction) {
    co_await OfferIcon::ShowDrop(count, initAction);
    Game::Sound->PlaySoundCaribbeanDrop();
}

IItemDropAnimated* CaribbeanIcon::DropTargetFor(const Item& item) {
    return item.ModelId == Item::CARIBBEAN_PICKAXE ? this : nullptr;
}
