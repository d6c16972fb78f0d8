/*
 * Runs a win window from its opening to the flight of its rewards. Begin stores the callbacks,
 * holds the rewards back and starts the timers. Close marks the window as left, and Leave runs
 * `BeforeClose` and then the adverts, during which the window can close. OnClose calls `Continue`
 * and starts Finish, which plays the closing animation, releases what is still held and resolves
 * AnimPromise after the adverts.
 */
#include "ui/windows/level/win/AbstractWinScreen.h"

#include "config/SoundManager.h"
#include "config/items/Item.h"
#include "config/items/ItemCountExtension.h"
#include "core/Game.h"
#include "core/Locker.h"
#include "engine/time/DelayedCall.h"
#include "engine/ui/CanvasGroup.h"
#include "net/records/BaseApiResponse.h"
#include "profile/UserData.h"
#include "profile/adverts/UserAds.h"
#include "ui/hud/HUDContent.h"
#include "ui/hud/HUDController.h"
#include "ui/hud/drops/DropController.h"

COMPONENT_FIELDS(AbstractWinScreen, FIELD(_flyDuration));

void AbstractWinScreen::Begin(const BaseApiResponse& resp, Keep<GameStats> stats, Callback<> onContinue,
                              Callback<Promise<>()> beforeClose) {
    _stats = std::move(stats);
    Continue = std::move(onContinue);
    BeforeClose = std::move(beforeClose);
    _held = HiddenRewards::Of({});
    AddRewards(resp.GetDrop());

    CanClose = false;
    DelayedCall::Tied(this, ANIM_DELAY, [this] { OpenAnimation(); });
    DelayedCall::Tied(this, 1, [this] { CanClose = true; });
    if (!Game::Sound) return;
    // Chooses the menu's music now, because the end of an advert starts the music that was chosen last.
    Game::Sound->PlayMusic(SoundManager::DefaultMusic);
    Game::Sound->StopMusic(true);
    DelayedCall::Tied(this, MusicDelay, [] {
        if (Game::Sound) Game::Sound->PlayMusic();
    });
}

void AbstractWinScreen::AddRewards(const std::vector<ItemCount>& rewards) {
    for (const ItemCount& reward : rewards) _held.Add(reward);
    ItemCountExtension::MergeItemCounts(_rewards, rewards);
}

void AbstractWinScreen::Close() {
    if (!TakesTaps() || IsClosing()) return;
    // Set before the wait in Leave, so that a second tap fails TakesTaps and can't start another
    // advert.
    _wasClosedOnce = true;
    Leave().Finally(this, [this] {
        if (Exists()) AbstractWindow::Close(); // in case `Leave` hasn't closed the window
        _advertPromise.ResolveOnce();
    });
}

Promise<> AbstractWinScreen::Leave() {
    // A failed promise doesn't keep the player in the window. After the wait the window may be
    // gone or closing, so that is tested again.
    if (BeforeClose) co_await BeforeClose().EitherWay();
    if (!Exists() || IsClosing()) co_return;
    co_await Game::User->Ads->OnLevelEnd({this, [this] {
                                              if (Exists()) AbstractWindow::Close();
                                          }});
}

void AbstractWinScreen::ForceClose() {
    // Without `Continue`, OnClose just releases the held rewards and skips Finish.
    Continue = nullptr;
    CanClose = true;
    AbstractWindow::Close();
}

Promise<> AbstractWinScreen::Maximize() {
    if (!_wasClosedOnce) return AbstractWindow::Maximize();
    canvasGroup->blocksTouches = true; // no tap may reach the level below
    return Promise<>::Resolved();
}

void AbstractWinScreen::OnClose() {
    if (!Continue) return _held.Release();
    // Emptied before the call, so a repeated OnClose can't run the callback twice.
    std::exchange(Continue, nullptr)();
    Finish();
}

Promise<> AbstractWinScreen::Finish() {
    {
        // The block ends the lock with the animation; otherwise it would last through the advert
        // wait below.
        const LockHold lock = Locker::Hold(ClassName());
        co_await CloseAnimation().EitherWay();
    }
    _held.Release();
    co_await _advertPromise;
    AnimPromise.ResolveOnce();
}

Promise<> AbstractWinScreen::WaitForMenu() const {
    // With the default `_flyDuration` this waits 0.9 - 0.7 + 0.5 = 0.7 seconds. The wait is tied
    // to the HUD, because the window can be gone by then.
    return DelayedCall::Wait(std::max(FLY_DURATION - _flyDuration, 0.f) + 0.5f, Game::HUD->Content);
}

void AbstractWinScreen::DropRewards(Vector3 from, bool needUp) {
    if (DropController* drops = DropController::Current())
        _held.LetFly([&] { drops->DropItems(_rewards, from, needUp, COIN_PILES); });
}
