/*
 * Moves collected chips to the bar and then pays out the finished steps. Chips arrive through the
 * offer's Drop callback, which leads to OnDrop. Payment starts from AfterDrop or once the menu is
 * quiet, and both go through UpdateSlider, so they share one running update. Animations that the
 * player must not interrupt hold the KEY_LOCK lock.
 */
#include "ui/windows/offers/collect/CollectOfferBarIcon.h"

#include "core/Game.h"
#include "core/HudFactory.h"
#include "core/Locker.h"
#include "engine/time/DelayedCall.h"
#include "engine/time/Streams.h"
#include "engine/ui/Image.h"
#include "engine/ui/Keyboard.h"
#include "offers/kinds/UserOfferCollect.h"
#include "profile/UserItems.h"
#include "ui/framework/controls/texts/TextHolder.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/hud/HUDController.h"
#include "ui/hud/drops/DropController.h"
#include "ui/preloader/PreloaderScreen.h"
#include "ui/windows/offers/collect/UserOfferCollectSlider.h"
#include "ui/windows/reward/TextRewardWindow.h"

COMPONENT_FIELDS(CollectOfferBarIcon, FIELD(_slider));

UserOfferCollectBase& CollectOfferBarIcon::Offer() const {
    return *DataAs<UserOfferCollectBase>();
}

void CollectOfferBarIcon::SetData(IOfferData* data) {
    OfferIcon::SetData(data);
    _slider->Init(&Offer(), false);
    // Without a template for the chip, the icon keeps the picture it already has.
    const Object* chip = Game::HudChipFactory->GetChipTemplate(Offer().TargetChip);
    if (chip) image->SetPicture(chip->Get<Image>()->GetPicture());
}

void CollectOfferBarIcon::AddListeners() {
    // The offer may outlive the icon, so the callback holds a Ref and tests it. If the icon is
    // gone, it returns a resolved promise and the caller isn't left waiting.
    Offer().Drop = {nullptr, [icon = Ref(this)](int count) {
                        return icon ? icon->OnDrop(count) : Promise<>::Resolved();
                    }};
    // Drop is set before this return because chips can arrive while no reward is due.
    if (!Offer().CanGetReward()) return;
    // Pays the rewards of finished steps as soon as the menu is visible and no window is open.
    const auto isQuiet = [] {
        const bool isCovered = Game::Preloader && Game::Preloader->Owner()->ActiveSelf();
        return Game::IsLoaded && !isCovered && Game::IsInMenu() && Game::Windows->OpenedWindowsCount() == 0;
    };
    Streams::OnceWhenTrue(this, isQuiet, [this] { UpdateSlider(); });
}

Promise<> CollectOfferBarIcon::OnDrop(int count) {
    auto* clip = dropTemplate.Make<IconTextHolder>(Game::HUD->HudTopLayer());
    clip->Icon()->SetPicture(image->GetPicture());
    // One chip flies without a number; three show "+3".
    clip->SetText(count > 1 ? "+" + std::to_string(count) : "");
    co_await DropController::Current()->DropClip(clip->Owner(), dropStart, image->Owner()->Position());
    ShakeAnimation();
    if (_slider) co_await _slider->UpdateVisual(true);
}

// Returns the running update if there is one. Without this, a drop and the quiet-menu trigger
// could both ask for the reward of the same step.
Promise<> CollectOfferBarIcon::UpdateSlider() {
    if (_update.IsPending()) return _update;
    const bool isSilent = Keyboard::IsHeld(Key::KeypadMultiply);
    _update = (isSilent ? CollectAllRewardSilentlyDebug() : CollectAllReward()).EitherWay();
    return _update;
}

// Pays one step per pass, and waits for the player to close its reward window before the next. The
// step's number is the proof of payment: if it was 2 before GetReward and is still 2 after, the
// loop ends, which also keeps it from asking forever.
Promise<> CollectOfferBarIcon::CollectAllReward() {
    co_await RaiseBar();
    while (Exists() && Offer().CanGetReward()) {
        const int step = Offer().CurrentThresholdId();
        LogMessage("GetReward " + std::to_string(step));
        const std::vector<ItemCount> reward = co_await Offer().GetReward();
        // The step is still open, so its reward wasn't paid.
        if (Offer().CurrentThresholdId() == step) co_return;
        _slider->UpdateVisual(false, true);
        if (!reward.empty()) co_await AbstractWindow::WhenClosed(TextRewardWindow::Of(reward));
        // Taken only after the reward window has closed. It covers the pause and the bar's
        // animation, and is released at the end of each pass. RaiseBar holds the same key inside
        // it.
        const LockHold lock = Locker::Hold(KEY_LOCK);
        co_await DelayedCall::Wait(0.25f, nullptr);
        co_await RaiseBar();
    }
}

Promise<> CollectOfferBarIcon::CollectAllRewardSilentlyDebug() {
    while (Exists() && Offer().CanGetReward()) {
        const int step = Offer().CurrentThresholdId();
        UserItems::DropItems(co_await Offer().GetReward(), image->Owner()->Position(), false);
        // Leaves the loop rather than the method, so the bar is still brought up to date after a
        // step that wasn't paid.
        if (Offer().CurrentThresholdId() == step) break;
    }
    if (_slider) _slider->UpdateVisual(false);
}

// The lock lives as long as the coroutine, so it is released only when the bar's animation has
// finished.
Promise<> CollectOfferBarIcon::RaiseBar() {
    const LockHold lock = Locker::Hold(KEY_LOCK);
    if (_slider) co_await _slider->UpdateVisual(true);
}
