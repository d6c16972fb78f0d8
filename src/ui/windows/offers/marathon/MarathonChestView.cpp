/*
 * Plays the animations of one chest and shows its reward on a holder that rises as the chest
 * opens. `SetReward` must have been given the same items before `DropItems` runs, because each
 * item starts from the view with its index.
 */
#include "ui/windows/offers/marathon/MarathonChestView.h"

#include "engine/time/DelayedCall.h"
#include "engine/time/ObjectTweens.h"
#include "foundation/AbstractAnimationController.h"
#include "ui/framework/controls/buttons/BasicButton.h"
#include "ui/framework/controls/layout/RectScalers.h"
#include "ui/framework/controls/lists/ItemCountList.h"
#include "ui/hud/drops/DropController.h"

COMPONENT_FIELDS(MarathonChestView, FIELD(Button), FIELD(_figure), FIELD(_rewardsHolder), FIELD(_rewards),
                 FIELD(_glow));

void MarathonChestView::Show() {
    _figure->Owner()->SetActive(true);
    _figure->PlaySequence({"st_0-1_idle", "st_1_idle"}, true);
}

void MarathonChestView::SetReward(const std::vector<ItemCount>& reward) {
    _rewards->Init(reward);
    _rewards->Get<ShrinkToFit>()->Fit(); // at once, or a doubled reward could first be drawn too large
}

Promise<> MarathonChestView::Open(bool byUser) {
    co_await DelayedCall::Wait(byUser ? 0 : 0.5f, this);
    // These delays begin after the wait above: the holder starts to move 0.3 s after the call for
    // the chosen chest, and after 0.8 s for another.
    ScaleTween(_rewardsHolder, byUser ? 1.3f : 1.f, 0.3f).Delay(0.3f).Ease(Easing::OutBack);
    AnchoredMoveTween(_rewardsHolder, {0, 120}, 0.3f).Relative().Delay(0.3f);
    _glow->SetActive(byUser);
    _figure->Owner()->SetActive(true);
    co_await _figure->PlaySequence({"st_1-2_open", "st_2_idle"}, true);
}

void MarathonChestView::DropItems(const std::vector<ItemCount>& reward) {
    if (DropController* drops = DropController::Current()) // null while the game is being loaded again
        for (std::size_t i = 0; i < reward.size(); ++i)
            drops->DropItem(reward[i], _rewards->Views[i]->Owner()->Position());
    // The views go even if nothing could fly, so the chest is left empty either way.
    _rewards->Views.Clear();
}
