/*
 * Shows one reward of a step. `Init` sets up the contents, while `UpdateVisual` draws the state
 * and must run again when the reward has been taken.
 */
#include "ui/windows/events/pass/PassRewardView.h"

#include "core/Game.h"
#include "foundation/AbstractAnimationController.h"
#include "ui/framework/controls/buttons/ButtonText.h"
#include "ui/framework/controls/items/ItemCountView.h"

COMPONENT_FIELDS(PassRewardView, FIELD(GetButton), FIELD(HintButton), FIELD(_itemCountView),
                 FIELD(_lockAnimation), FIELD(_checkMark), FIELD(_shine), FIELD(_extraIcons));

void PassRewardView::Init(const PassRewardItem& item) {
    _item = item;
    GetButton->SetText(Game::Localize("claim"));
    SetItemCounts();
    UpdateVisual();
}

void PassRewardView::SetItemCounts() {
    // Only a single item without an extra icon is shown as itself. Otherwise the icon at the place
    // `ExtraIcon` stands for the reward: 1 picks the second icon. An empty reward shows neither.
    const bool showsItem = _item.Reward.size() == 1 && _item.ExtraIcon < 1;
    _itemCountView->Owner()->SetActive(showsItem);
    if (showsItem) _itemCountView->SetItemCount(_item.Reward.front());
    for (int index = 0; Object * icon : _extraIcons)
        icon->SetActive(index++ == _item.ExtraIcon && !showsItem && !_item.Reward.empty());
}

void PassRewardView::UpdateVisual() {
    // A reward can be both locked and taken; the check mark then wins over the padlock.
    const bool isLocked = _item.IsLocked() && !_item.IsTaked();
    _checkMark->SetActive(_item.IsTaked());
    _lockAnimation->Owner()->SetActive(isLocked);
    if (isLocked) _lockAnimation->Play("st_0");
    GetButton->Owner()->SetActive(_item.CanTake());
    _shine->SetActive(_item.CanTake());
}

Promise<> PassRewardView::RemoveLock() {
    // Must run before `UpdateVisual`, which would hide the padlock of an unlocked reward. Without
    // a visible padlock, the caller gets a resolved promise and needs no special case.
    return _lockAnimation->Owner()->Active() ? _lockAnimation->Play("st_1") : Promise<>::Resolved();
}
