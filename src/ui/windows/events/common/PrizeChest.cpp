/*
 * Plays the opening of a prize chest and then shows the prize in a reward window, as one coroutine
 * that ends when that window closes. A null or inactive chest is skipped, so the window comes
 * without the animation.
 */
#include "ui/windows/events/common/PrizeChest.h"

#include "core/Game.h"
#include "core/Locker.h"
#include "profile/HiddenRewards.h"
#include "ui/hud/HUDController.h"
#include "ui/windows/reward/ChestView.h"
#include "ui/windows/reward/TextRewardWindow.h"

static Promise<> Open(Ref<ChestView> chest, float seconds, Easing way) {
    const LockHold lock = Locker::Hold("race_chest_anim");
    const Ref<Object> box = chest->Owner();
    box->MoveTo(Game::HUD->HudTopLayer());
    chest->Jump();
    // The scaling isn't awaited: it runs beside the move below, which takes the same time, so the
    // chest opens at full size.
    ScaleTween(box, 1, seconds).Ease(Easing::InOutQuad);
    co_await LocalMoveTween(box, {0, -300, 0}, seconds).Ease(way).Ending();
    co_await chest->Open();
    co_await DelayedCall::Wait(0.4f, box);
    chest->Disappear();
    box->Destroy(1);
}

Promise<> PrizeChest::Present(Ref<ChestView> chest, std::vector<ItemCount> prize, int place, float seconds,
                              Easing way) {
    if (prize.empty()) co_return;
    HiddenRewards held = HiddenRewards::Of(prize);
    if (chest && chest->Owner()->Active()) co_await Open(chest, seconds, way);
    held.Release(); // from here on, the reward window hides the prize from the counters
    co_await AbstractWindow::WhenClosed(TextRewardWindow::OfPrizePlace(prize, place));
}
