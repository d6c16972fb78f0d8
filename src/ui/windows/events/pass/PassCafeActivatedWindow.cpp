/*
 * Runs the sequence that answers `UserPassCafe::ShowActivation`: first the confirmation window,
 * then the rewards, then the padlocks in the pass's main window. Each stage waits for the one
 * before it, and the sequence stops early if the game is no longer loaded.
 */
#include "ui/windows/events/pass/PassCafeActivatedWindow.h"

#include "config/items/Item.h"
#include "core/Game.h"
#include "engine/time/ObjectTweens.h"
#include "engine/ui/Text.h"
#include "events/passes/UserPassCafe.h"
#include "profile/RewardScreens.h"
#include "ui/framework/controls/buttons/SetUpButton.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/windows/events/pass/PassCafeWindow.h"

COMPONENT_FIELDS(PassCafeActivatedWindow, FIELD(_title), FIELD(_button), FIELD(_checkMark),
                 FIELD(_animationDuration));

/// Shows the windows that follow the purchase of the premium pass.
static Promise<> ShowActivation(Keep<UserPassCafe> pass, std::vector<ItemCount> items) {
    // `items` is the coroutine's own copy, so the caller's list keeps the entries that are left
    // out here.
    std::erase_if(items,
                  [](const ItemCount& entry) { return !entry.Item() || entry.Item()->IsProfileItem(); });
    co_await AbstractWindow::WhenClosed(PassCafeActivatedWindow::Of(pass));
    if (!Game::IsLoaded) co_return;
    co_await RewardScreens::ShowPassReward(pass, items);
    if (!Game::IsLoaded) co_return;

    Ref<PassCafeWindow> ladder = Game::Windows->GetOpenWindow<PassCafeWindow>();
    // A window that is already closing can't show the padlocks, so a new one is opened, but not
    // during a level. There, the sequence ends at the next check.
    if ((!ladder || ladder->IsClosing()) && !Game::PlayField) ladder = PassCafeWindow::Of(pass);
    if (!ladder) co_return;
    co_await ladder->OpenAnimEndPromise;
    // Checked again, because the window may have gone during the wait.
    if (ladder) co_await ladder->AfterActivate();
}

static const bool KNOWN = UserPassCafe::ShowActivation.Answer(
    [](UserPassCafe* pass, std::vector<ItemCount> items) { return ShowActivation(pass, std::move(items)); });

PassCafeActivatedWindow* PassCafeActivatedWindow::Of(const UserPassCafe* pass) {
    return Game::Windows->ScreenChange<PassCafeActivatedWindow>(
        OtherWindows::Stay, [&](PassCafeActivatedWindow* window) { window->Init(*pass); });
}

void PassCafeActivatedWindow::Init(const UserPassCafe& pass) {
    _title->Set(pass.Title());
    SetUpButton(_button, "continue", this, [this] { Close(); });
    // The mark starts invisible and turned, which gives the two tweens of `OnShow` their way to
    // go. They run side by side for the same time.
    _checkMark->SetScale(0);
    _checkMark->SetRotation(-150);
}

void PassCafeActivatedWindow::OnShow() {
    ScaleTween(_checkMark, 1, _animationDuration).Ease(Easing::OutBack);
    RotateTween(_checkMark, 0, _animationDuration).Ease(Easing::OutSine);
}
