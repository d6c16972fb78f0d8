/*
 * Lets the player collect moves from several adverts and hands them over as one sum. `_sales`
 * holds one entry for each advert, and `_currentState` is both the number of entries earned and
 * the index of the next one. Opening the window earns the first entry at once, since its advert
 * has been watched already. `OnGetClick` closes the window, adds the sum to the level and then
 * tells the caller.
 */
#include "ui/windows/level/moves/TryAgainWatchAdvertWindow.h"

#include "config/bank/ShopItem.h"
#include "config/levels/LevelData.h"
#include "core/EventController.h"
#include "core/Game.h"
#include "core/Locker.h"
#include "core/Utils.h"
#include "engine/ui/Text.h"
#include "foundation/Format.h"
#include "gameplay/level/GameStats.h"
#include "platform/adverts/AdvertisingController.h"
#include "ui/framework/controls/buttons/ButtonText.h"
#include "ui/framework/windows/WindowsController.h"

COMPONENT_FIELDS(TryAgainWatchAdvertWindow, FIELD(_title), FIELD(_desc), FIELD(_btnWatchMore),
                 FIELD(_btnGetPrize), FIELD(_gloveTemplate), FIELD(_lockButtonsUpdate));

TryAgainWatchAdvertWindow* TryAgainWatchAdvertWindow::Of(Keep<GameStats> stats,
                                                         Callback<> onAdvertEndSuccess) {
    return Game::Windows->ScreenChange<TryAgainWatchAdvertWindow>(
        OtherWindows::Minimize, [&](TryAgainWatchAdvertWindow* window) {
            window->_stats = stats;
            window->_onAdvertEndSuccess = onAdvertEndSuccess;
            window->Init();
        });
}

void TryAgainWatchAdvertWindow::Init() {
    // The earned moves reach the level only through `OnGetClick`, so an ordinary close would lose
    // them.
    CanClose = false;
    _desc->Set(Game::Localize(_stats->LevelData->TimeLevel ? "watch_more_time" : "watch_more"));
    _btnWatchMore->SetText(Game::Localize("watch_ad"));
    // A failure while the advert is shown or redeemed ends in `OnGetClick`, so the player still
    // gets the moves earned before it.
    _btnWatchMore->SetOnClick(
        this, [this] { OnAdvertClick().Catch(this, [this](const Failure&) { OnGetClick(); }); });
    _btnGetPrize->SetText(Game::Localize("get_items"));
    _btnGetPrize->SetOnClick(this, &TryAgainWatchAdvertWindow::OnGetClick);

    for (const ShopItem* entry : _stats->AddMovesAdvert()) _sales.emplace_back(entry);
    _gloves.Fill(_gloveTemplate.Get(), _sales,
                 [](LevelEndAdvertPanelGloveTemplate* glove, const MovesOnSale& sale) {
                     glove->Init(sale.Moves);
                     glove->SetOff();
                 });
    EventController::AddListener(this, &TryAgainWatchAdvertWindow::OnAdsUpdated);
    if (!_sales.empty()) Earn();
}

// Needs an entry that isn't earned yet, because it uses the index without a check. With entries of
// 3 and 2 moves, the first call shows 3 and leaves the index at 1. The second shows 5 and leaves
// it at 2, which makes `IsAllEarned` true.
void TryAgainWatchAdvertWindow::Earn() {
    _gloves[_currentState]->SetOn();
    _currentMoves += _sales[_currentState++].Moves;
    const char* what = _stats->LevelData->TimeLevel ? "got_seconds" : "got_moves";
    _title->Set(Format("{} {}", Game::Localize(what), _currentMoves));
    UpdateButtons();
}

void TryAgainWatchAdvertWindow::UpdateButtons() {
    if (!_lockButtonsUpdate) _btnWatchMore->SetLock(!CanWatchNext(), true);
}

Promise<> TryAgainWatchAdvertWindow::OnAdvertClick() {
    if (_btnWatchMore->Locked() || (!IsAllEarned() && !CanWatchNext()))
        co_return Utils::ShowFloatingText(_btnWatchMore.Get(), Game::Localize("ad_not_loaded"));
    if (!IsAllEarned()) {
        const MovesOnSale next = _sales[_currentState];
        const AdOptions watched = co_await Game::AdvertisingController->ShowAdPromise(next.Entry->AdvertId);

        // Blocks touches until the moves for the advert are earned, because a tap could close this window.
        const LockHold lock = Locker::Hold("TryAgain.Advert");
        if (IsClosing() || IsAllEarned()) co_return; // the advert's reward came too late
        // If this fails, `Earn` doesn't run, so the advert adds nothing to the sum.
        co_await MovesOnSale::Redeem(next, watched);
        Earn();
    }
    // After the last advert there is nothing left to choose, so the moves are handed over without
    // another press.
    if (IsAllEarned()) OnGetClick();
}

void TryAgainWatchAdvertWindow::OnGetClick() {
    // A press, a failure and the last advert all lead here. This check lets only the first of them
    // add the moves.
    if (IsClosing()) return;
    ForceClose();
    if (_currentMoves <= 0) return;
    _stats->AddMoves(_currentMoves);
    _onAdvertEndSuccess();
}

void TryAgainWatchAdvertWindow::OnClose() {
    EventController::RemoveListener(this, &TryAgainWatchAdvertWindow::OnAdsUpdated);
}
