/*
 * Starts a series of adverts that earn extra moves or seconds for a level. Init fills in one badge
 * per advert and connects the button. A press plays the first advert, redeems its reward and then
 * hands over to TryAgainWatchAdvertWindow, which gets the same stats and success callback.
 */
#include "ui/windows/level/moves/LevelEndAdvertPanel.h"

#include "config/bank/ShopItem.h"
#include "config/levels/LevelData.h"
#include "core/Game.h"
#include "core/Locker.h"
#include "core/Utils.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Text.h"
#include "gameplay/level/GameStats.h"
#include "platform/adverts/AdvertisingController.h"
#include "ui/framework/controls/buttons/ButtonText.h"
#include "ui/windows/level/moves/TryAgainWatchAdvertWindow.h"

COMPONENT_FIELDS(LevelEndAdvertPanelGloveTemplate, FIELD(_count), FIELD(_canvasGroup), FIELD(_checkMark),
                 FIELD(_unlitAlpha));
COMPONENT_FIELDS(LevelEndAdvertPanel, FIELD(_caption), FIELD(_gloveTemplate), FIELD(_advertButton));

void LevelEndAdvertPanelGloveTemplate::Init(int count) {
    _count->Set("+" + std::to_string(count));
}

void LevelEndAdvertPanelGloveTemplate::Light(bool isOn) {
    _canvasGroup->alpha = isOn ? 1 : _unlitAlpha;
    if (_checkMark) _checkMark->SetActive(isOn);
}

void LevelEndAdvertPanel::Init(Keep<GameStats> stats, Callback<> onAdvertClick,
                               Callback<> onAdvertEndSuccess) {
    // Without adverts the button gets no handler, so WatchFirstAdvert can rely on a first entry.
    if (stats->AddMovesAdvert().empty()) return;
    _caption->Set(Game::Localize(stats->LevelData->TimeLevel ? "seconds_by_ads" : "moves_by_ads"));
    if (_gloveTemplate)
        for (const ShopItem* entry : stats->AddMovesAdvert())
            CopyOfPrototype(_gloveTemplate.Get())->Init(MovesOnSale(entry).Moves);
    _advertButton->SetText(Game::Localize("watch_ad"));
    // The handler copies the stats and both callbacks, because it runs long after Init has
    // returned.
    _advertButton->SetOnClick(this, [=, this] {
        onAdvertClick();
        WatchFirstAdvert(stats, onAdvertEndSuccess);
    });
}

// The parameters are taken by value so that they live in the coroutine while it waits for the
// advert.
Promise<> LevelEndAdvertPanel::WatchFirstAdvert(Keep<GameStats> stats, Callback<> onAdvertEndSuccess) {
    const MovesOnSale first(stats->AddMovesAdvert().front());
    // The advert is checked again at the press, since it may have become unavailable after the
    // panel was filled in.
    if (_advertButton->Locked() || !first.IsAdvertLoaded())
        co_return Utils::ShowFloatingText(_advertButton.Get(), Game::Localize("ad_not_loaded"));
    const AdOptions watched = co_await Game::AdvertisingController->ShowAdPromise(first.Entry->AdvertId);

    // Blocks touches until the moves for the advert are earned, because a tap could give up the level.
    const LockHold lock = Locker::Hold("TryAgain.Advert");
    if (!Owner() || !CanvasGroup::Interactable(Owner())) co_return; // the window was closed during the advert
    // If this is rejected, the next window doesn't open. The lock is released however the
    // coroutine ends.
    co_await MovesOnSale::Redeem(first, watched);
    co_await Utils::NextFrame();
    TryAgainWatchAdvertWindow::Of(stats, onAdvertEndSuccess);
}
