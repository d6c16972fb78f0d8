/*
 * Offers the next advert in a level's list and credits its moves to the try-again window. Init
 * picks the entry and decides whether the offer stands, which the owner reads through IsAvailable.
 * After the advert, the moves are redeemed first, then recorded in the window's parameters and the
 * stats, and only then is the callback called.
 */
#include "ui/windows/level/moves/LevelEndAdvertPanel2Steps.h"

#include "config/Settings.h"
#include "config/bank/ShopItem.h"
#include "core/Game.h"
#include "core/Locker.h"
#include "core/Utils.h"
#include "engine/time/DelayedCall.h"
#include "engine/ui/Text.h"
#include "gameplay/level/GameStats.h"
#include "offers/bank/UserBank.h"
#include "platform/adverts/AdvertisingController.h"
#include "profile/UserData.h"
#include "ui/framework/controls/buttons/ButtonText.h"
#include "ui/windows/level/moves/TryAgainWindow.h"

COMPONENT_FIELDS(LevelEndAdvertPanel2Steps, FIELD(_movesText), FIELD(_advertButton));

void LevelEndAdvertPanel2Steps::Init(TryAgainWindow* tryAgainWindow, Keep<GameStats> stats,
                                     Callback<> onAdvertEndSuccess) {
    _tryAgainWindow = tryAgainWindow;
    _stats = std::move(stats);
    _onAdvertEndSuccess = std::move(onAdvertEndSuccess);

    const std::vector<ShopItem*> entries = _stats->AddMovesAdvert();
    // The number of adverts watched is the index of the next one. With two entries, 0 and 1 pick
    // an entry, while 2 gives an empty sale and makes the panel unavailable.
    _sale = MovesOnSale(std::cmp_less(_stats->AdsWatched, entries.size()) ? entries[_stats->AdsWatched]
                                                                          : nullptr);
    // Players who haven't paid get the offer at once. Payers get it when the count reaches the
    // setting: if that is 2, a count of 1 is too early.
    const bool isDue = !Game::User->Bank->IsPayer() ||
                       _stats->GetTryAgainWinSeen() >= Game::Settings->TRY_AGAIN_ADVERT_PAYMENT_TURN;
    _isAvailable = _sale.IsAdvertLoaded() && _sale.Moves > 0 && isDue;

    _movesText->Set("+" + std::to_string(_sale.Moves));
    _advertButton->SetText(Game::Localize("watch_ad"));
    if (_isAvailable) _advertButton->SetOnClick(this, [this] { WatchFirstAdvert(); });
}

Promise<> LevelEndAdvertPanel2Steps::WatchFirstAdvert() {
    if (_advertButton->Locked() || !_sale.IsAdvertLoaded())
        co_return Utils::ShowFloatingText(_advertButton.Get(), Game::Localize("ad_not_loaded"));
    const AdOptions watched = co_await Game::AdvertisingController->ShowAdPromise(_sale.Entry->AdvertId);

    // Blocks touches until the level has the moves for the advert, because a tap could give up the level.
    const LockHold lock = Locker::Hold("TryAgain.Advert");
    // The remaining steps write to the window, so they need one that is still open.
    if (!_tryAgainWindow || _tryAgainWindow->IsClosing()) co_return;
    co_await DelayedCall::Wait(0.5f, this);
    co_await MovesOnSale::Redeem(_sale, watched);
    _tryAgainWindow->TryAgainParams.BoughtPos = _sale.Position();
    // Moves add up over several adverts, while the position names only the latest: 3 moves and
    // then 5 make 8. A rejected Redeem never gets this far, so nothing is added.
    _tryAgainWindow->TryAgainParams.BoughtMoves += _sale.Moves;
    _stats->OnAdWatched(_sale.Moves);
    _onAdvertEndSuccess();
}
