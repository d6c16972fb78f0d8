/*
 * Fills one entry of a list of avatars or frames, and plays the opening of its padlock. Init must
 * run first, because ShowUnlock reads the item stored there.
 */
#include "ui/hud/profile/ProfileItemView.h"

#include "core/Locker.h"
#include "engine/time/DelayedCall.h"
#include "engine/ui/Image.h"
#include "foundation/AbstractAnimationController.h"
#include "ui/framework/controls/items/IconPlacer.h"

COMPONENT_FIELDS(ProfileItemView, FIELD(_selection), FIELD(_lock), FIELD(_newTape), FIELD(_itemView),
                 FIELD(_frameExtra));

void ProfileItemView::Init(StaticProfileItem* item) {
    Item = item;
    IconPlacer::LoadItemImage(_itemView, item);
    _lock->Owner()->SetActive(!item->IsAvailable());
    _newTape->SetActive(item->IsUnseen());
    for (const auto& [code, decoration] : _frameExtra) decoration->SetActive(code == item->ModelId);
    SetSelected(false);
}

void ProfileItemView::SetSelected(bool selected) {
    for (const auto& mark : _selection) mark->SetActive(selected);
}

Promise<> ProfileItemView::ShowUnlock() {
    _lock->Owner()->SetActive(true);
    // An item that is still locked keeps its padlock and stays unseen.
    if (!Item->IsAvailable()) co_return;
    // Held until the coroutine ends, by whichever way, so the lock covers both the wait and the
    // animation.
    const LockHold lock = Locker::Hold("profile_item_unlock");
    co_await DelayedCall::Wait(0.5f, this);
    co_await _lock->Play("st_1");
    if (!ActiveAndEnabled()) co_return; // the window was closed meanwhile
    _lock->AlphaTween(0, 0.5f);
    Item->SetViewed(true);
}
