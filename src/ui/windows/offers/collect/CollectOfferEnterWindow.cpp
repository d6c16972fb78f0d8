/*
 * Introduces a collect offer and enters the player into it. Init fills the window and ties the
 * offer's own Init to the promise of closing, so an ordinary close counts as joining. The enter
 * button joins at once, waits for the result and then goes on to a level. ForceClose is the way
 * out without joining, since it rejects that promise.
 */
#include "ui/windows/offers/collect/CollectOfferEnterWindow.h"

#include "core/Game.h"
#include "core/Utils.h"
#include "engine/ui/Text.h"
#include "offers/kinds/UserOfferCollect.h"
#include "ui/framework/controls/buttons/BasicButton.h"
#include "ui/framework/controls/items/ItemCountView.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/hud/icons/OffersController.h"
#include "ui/windows/level/panels/ColorableObject.h"
#include "ui/windows/offers/collect/CollectOfferPicture.h"
#include "ui/windows/offers/collect/UserOfferCollectSlider.h"

COMPONENT_FIELDS(CollectOfferEnterWindow, FIELD(_frame), FIELD(_backContainer), FIELD(_info), FIELD(_prize),
                 FIELD(_slider), FIELD(_startReward), FIELD(_btnEnter));

// Registers the handler by which the offer opens this window. Unlike handlers that return a
// promise, it gives the asker nothing to wait for.
static const bool KNOWN = UserOfferCollectCoffeeGrinders::ShowEnterWindow.Answer(
    [](UserOfferCollectBase* offer) { CollectOfferEnterWindow::Of(offer); });

CollectOfferEnterWindow* CollectOfferEnterWindow::Of(UserOfferCollectBase* offer) {
    return Game::Windows->ScreenChange<CollectOfferEnterWindow>(OtherWindows::Close,
                                                                [&](auto* window) { window->Init(offer); });
}

void CollectOfferEnterWindow::Init(UserOfferCollectBase* offer) {
    SetOffer(offer);
    // Once all rewards are taken there is no next goal, so the text gets an empty string in place
    // of the number.
    _info->Set(offer->GetDesc({offer->IsAllTaken() ? "" : std::to_string(offer->GetCurrentNeed())}));
    _frame->SetByColor(CollectFrameColor(offer->TargetChip));
    ShowCollectScene("offer_enter_back", offer->TargetChip, _backContainer);
    _slider->Init(offer, true);
    ShowPrizes(*offer);
    _btnEnter->SetOnClick(this, [this, offer] { OnEnterClick(offer); });
    CloseWithOffer();
    // The continuation belongs to the offer, not to the window, and captures only the offer. It
    // checks availability because the offer may have ended while the window was open.
    ClosePromise.Then(offer, [offer] {
        if (offer->IsAvailable()) offer->Init();
    });
}

// The promise must be rejected before the base class closes the window, or the continuation from
// Init could still enter the player.
void CollectOfferEnterWindow::ForceClose() {
    ClosePromise.RejectOnce();
    OfferWindow::ForceClose();
}

void CollectOfferEnterWindow::ShowPrizes(const UserOfferCollectBase& offer) {
    // The main prize is the first reward of the last step. With no steps, or an empty last reward,
    // the text stays as it was.
    if (!offer.Thresholds.empty() && !offer.Thresholds.back().Reward.empty())
        _prize->Set(Utils::LocalizeNumber(offer.Thresholds.back().Reward.front().Count));
    _startReward->Owner()->SetActive(offer.StartReward.has_value());
    if (offer.StartReward) _startReward->SetItemCount(*offer.StartReward);
}

// Starts joining before it reports the window action, then waits. The window may have been closed
// or destroyed meanwhile, and in that case no level window opens.
Promise<> CollectOfferEnterWindow::OnEnterClick(UserOfferCollectBase* offer) {
    Promise<> entered = offer->Init();
    Game::Windows->DispatchSomeWindowAction(this);
    co_await std::move(entered);
    if (!Exists() || IsClosing()) co_return;
    Close();
    OffersController::TryOpenLevelEnterWindow();
}
