/*
 * Copies prices and move counts that the window has already worked out, so the window must set its
 * coin offer and its least number of moves before it calls `Init`. The coin button leads back to
 * the window's `BuyMoves`, and the advert panel reports a success to its `OnAdSuccess`.
 */
#include "ui/windows/level/moves/TryAgainMovesAdvertOnOfferPanel.h"

#include "config/bank/ShopItem.h"
#include "core/Game.h"
#include "engine/ui/Text.h"
#include "ui/framework/controls/buttons/ButtonText.h"
#include "ui/framework/controls/items/ItemCountView.h"
#include "ui/windows/level/moves/LevelEndAdvertPanel2Steps.h"
#include "ui/windows/level/moves/TryAgainOfferPanels.h"
#include "ui/windows/level/moves/TryAgainWindow.h"

COMPONENT_FIELDS(TryAgainMovesAdvertOnOfferPanel, FIELD(_movesCount), FIELD(_btnTryAgain), FIELD(_price),
                 FIELD(_advertPanel), FIELD(_smallFirstAid));

void TryAgainMovesAdvertOnOfferPanel::Init(TryAgainWindow* window, const Keep<GameStats>& stats,
                                           bool needAdvert) {
    const MovesOnSale& forCoins = window->ForCoins();
    _btnTryAgain->Owner()->SetActive(forCoins.Entry);
    if (forCoins.Entry) _price->SetItemCount(forCoins.Entry->Price());
    _movesCount->Set("+" + std::to_string(window->MovesOf(forCoins)));
    _btnTryAgain->SetText(Game::Localize("play"));
    _btnTryAgain->SetOnClick(window, [window] { window->BuyMoves(); });

    // The advert and the small pack exclude each other. The pack enters `TryAgainParams` only if
    // its `Init` has succeeded, because its position and moves aren't set before that.
    if (needAdvert) {
        _advertPanel->Init(window, stats, {window, &TryAgainWindow::OnAdSuccess});
        _advertPanel->Owner()->SetActive(true);
    } else if (_smallFirstAid->Init(window->AddMovesMinCount())) {
        _smallFirstAid->Owner()->SetActive(true);
        window->TryAgainParams.FirstAidPos = _smallFirstAid->Position();
        window->TryAgainParams.FirstAidMoves = _smallFirstAid->MovesCount();
    }
}
