/*
 * Shows how full the money box is, sells its contents and plays its breaking. `CanClose` also
 * serves as the sign of a running purchase: once `OnBuyClick` has cleared it, count updates, the
 * help button and further purchase taps are ignored. `BreakMoneyBox` then leads to `OnBuySuccess`,
 * which plays `Burst`, closes the window and shows the reward.
 */
#include "ui/windows/offers/moneybox/OfferMoneyBoxCoinWindow.h"

#include "config/SoundManager.h"
#include "core/Game.h"
#include "engine/time/DelayedCall.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "foundation/AbstractAnimationController.h"
#include "foundation/Format.h"
#include "net/GameNetwork.h"
#include "offers/kinds/UserOfferMoneyBox.h"
#include "offers/payments/PurchaseScreens.h"
#include "profile/ServerDataUpdater.h"
#include "ui/framework/controls/buttons/ButtonText.h"
#include "ui/framework/windows/OpenWindowUpdates.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/windows/bank/PurchaseButton.h"
#include "ui/windows/offers/moneybox/OfferMoneyBoxCoinHelpWindow.h"

COMPONENT_FIELDS(OfferMoneyBoxCoinWindow, FIELD(_moneyBox), FIELD(_desc), FIELD(_count), FIELD(_capacity),
                 FIELD(_bar), FIELD(_buyBtn), FIELD(_helpBtn), FIELD(_moneyboxBtn), FIELD(_confetti),
                 FIELD(_clock));

namespace {
constexpr float SHAKE_ANIM_TIME = 3, BURST_TIME = 2;
constexpr const char *IDLE_ANIM = "st_0", *FULL_ANIM = "st_4", *SHAKE_ANIM = "st_5", *REWARD_ANIM_1 = "st_6",
                     *REWARD_ANIM_RELOAD = "st_7";

const bool KNOWN[] = {
    UserOfferMoneyBox::ShowWindow.Answer([](UserOfferMoneyBox* offer, const Json::Map& logParams) {
        return AbstractWindow::WhenClosed(OfferMoneyBoxCoinWindow::Of(offer, logParams));
    }),
    PurchaseScreens::BreakMoneyBox.Answer([](Callback<Promise<>()> showReward) {
        auto* window = Game::Windows->GetOpenWindow<OfferMoneyBoxCoinWindow>();
        if (window) window->OnBuySuccess(showReward);
        // The result tells the caller whether a window has taken over `showReward`. If it is
        // false, the reward hasn't been shown from here.
        return window != nullptr;
    }),
};
} // namespace

OfferMoneyBoxCoinWindow* OfferMoneyBoxCoinWindow::Of(UserOfferMoneyBox* offer, const Json::Map& logParams) {
    return Game::Windows->ScreenChange<OfferMoneyBoxCoinWindow>(
        OtherWindows::Minimize, [&](auto* window) { window->Init(offer); }, logParams);
}

void OfferMoneyBoxCoinWindow::Init(UserOfferMoneyBox* offer) {
    SetOffer(_box = offer);
    CloseWithOffer();
    offer->OnWindowShow(); // the game's next start won't open the window by itself again
    OpenWindowUpdates::Follow(
        this, [offer] { return offer->BankPosition.Get(); },
        [this](const UserBankItem* position) {
            PurchaseButton::MakeBuyButton(_buyBtn, position, {this, [this] { OnBuyClick(); }});
        });
    _helpBtn->SetOnClick(this, [this] {
        if (CanClose) OfferMoneyBoxCoinHelpWindow::Of(_box);
    });
    // The box itself can't be tapped until `Burst` turns it into the button that breaks it.
    _moneyboxBtn->SetTouchable(false);
    offer->Count.Subscribe(this, [this](int count) { OnCountUpdate(count); });
    // A change of the network mode leaves the count as it is, but the purchase button depends on
    // being online.
    Game::Network->Mode.SubscribeChanges(this, [this](GameMode) { OnCountUpdate(_box->Count); });
}

void OfferMoneyBoxCoinWindow::OnCountUpdate(int count) {
    if (!CanClose) return; // during a purchase, the old number stays until the window closes
    _count->Set(std::to_string(count));
    _capacity->Set(Format("{} / {}", count, _box->MaxCount));
    // 30 of 120 gives 0.25. The limit is raised to 1 so that a limit of 0 doesn't divide by zero.
    _bar->SetValue(static_cast<float>(count) / static_cast<float>(std::max(_box->MaxCount, 1)));
    _moneyBox->Play(_box->IsFull() ? FULL_ANIM : IDLE_ANIM, true);
    _buyBtn->SetEnabled(count > 0 && _box->BankPosition && Game::Network->IsOnline());
    _desc->Set(Game::Localize(_box->IsFull() ? "offer_desc_pb2_full" : "offer_desc_pb2_1"));
}

void OfferMoneyBoxCoinWindow::OnBuyClick() {
    if (!CanClose) return;
    // This has to precede `Buy`, or a change of the count during the purchase would redraw the box
    // as emptied before it breaks.
    CanClose = false;
    _buyBtn->SetEnabled(false);
    // The matching unlock is in `OnBuySuccess`, after the animation.
    Game::ServerDataUpdater->LockPaymentPromise();
    _box->Buy();
}

void OfferMoneyBoxCoinWindow::OnBuySuccess(Callback<Promise<>()> showReward) {
    // Set here too, because `BreakMoneyBox` reaches the open window whether or not `OnBuyClick`
    // has run in it.
    CanClose = false;
    Burst().Finally(this, [this, showReward] {
        // The unlock comes before the test of the window, so a closed window doesn't leave the
        // payment locked.
        if (Game::ServerDataUpdater) Game::ServerDataUpdater->UnlockPaymentPromise();
        if (!Exists() || IsClosing()) return; // a reload has closed the window
        ForceClose();
        // The reward is shown after this window has begun to close, and the offer's window may
        // return once no window is open.
        showReward().Then([] { return Game::Windows->WhenAllClosed(); }).Then([] {
            UserOfferMoneyBox::OpenWindowAfterOfferUpdate();
        });
    });
}

Promise<> OfferMoneyBoxCoinWindow::Burst() {
    // The player has paid, so the price and the offer's remaining time are hidden.
    _buyBtn->Owner()->SetActive(false);
    _clock->SetActive(false);
    _moneyBox->Play(SHAKE_ANIM, true);
    _desc->Set(Game::Localize("offer_desc_pb2_2"));
    // Resolved by the player's tap. Several taps can follow one another, also after the time has
    // run out, hence `ResolveOnce`.
    const Promise<> tapped = Promise<>::Pending();
    _moneyboxBtn->SetTouchable(true);
    _moneyboxBtn->SetOnClick(this, [tapped] { tapped.ResolveOnce(); });
    _moneyboxBtn->Owner()->SetActive(true);
    // The box breaks at the tap, or by itself after 3 seconds.
    co_await Race({tapped, DelayedCall::Wait(SHAKE_ANIM_TIME, nullptr)});

    _desc->Set(Game::Localize("complete_congrats"));
    _capacity->Set("");
    _bar->SetValue(0);
    for (const Component* left : std::initializer_list<Component*>{_bar, _moneyboxBtn})
        left->Owner()->SetActive(false); // there is nothing left to fill or to tap
    _confetti->SetActive(true);
    Game::Sound->PlaySoundOpenChest();
    _moneyBox->Play(REWARD_ANIM_1);
    // The burst gets a fixed 2 seconds, while the closing clip is awaited to its end.
    // `OnBuySuccess` goes on after both.
    co_await DelayedCall::Wait(BURST_TIME, nullptr);
    co_await _moneyBox->Play(REWARD_ANIM_RELOAD);
}
