/*
 * Shows the money box's count as a bar on its icon, and lets the coins of a level fly into it.
 * `DropIntoIcon` waits for the icon and calls `Drop`, which introduces the icon if needed, sends
 * the piles and then passes the new count to `ValueUpdated`. `_isDropping` keeps `OnStart` from
 * showing that count too early. `Drop` also notes whether `AfterDrop` should open the window.
 */
#include "ui/windows/offers/moneybox/OfferIconMoneyBox.h"

#include "engine/time/DelayedCall.h"
#include "engine/time/ObjectTweens.h"
#include "engine/time/Streams.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "foundation/AbstractAnimationController.h"
#include "offers/kinds/UserOfferMoneyBox.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/hud/HUDController.h"
#include "ui/hud/drops/DropController.h"
#include "ui/hud/icons/OffersController.h"

COMPONENT_FIELDS(OfferIconMoneyBox, FIELD(_icon), FIELD(_glow), FIELD(_countText), FIELD(_bar),
                 FIELD(_introduction), FIELD(_dodge));

namespace {
constexpr int Piles = 5;
constexpr int FramesToWaitForIcon = 120;

Promise<> DropIntoIcon(UserOfferMoneyBox* offer, int coins, bool isFirst) {
    if (!OffersController::Current()) co_return;
    OffersController::Current()->OnUpdateIcons();
    // The icon may not exist yet after the update, so it is looked for once a frame. After 120
    // frames the drop is given up without an error.
    for (int frame = 0; frame < FramesToWaitForIcon; ++frame) {
        if (auto* icon = dynamic_cast<OfferIconMoneyBox*>(OffersController::GetOfferIcon(offer)))
            co_return co_await icon->Drop(coins, isFirst);
        co_await Streams::NextFrame();
    }
}

const bool KNOWN = UserOfferMoneyBox::ShowIconDrop.Answer(DropIntoIcon);
} // namespace

UserOfferMoneyBox& OfferIconMoneyBox::Offer() const {
    return *DataAs<UserOfferMoneyBox>();
}

void OfferIconMoneyBox::OnStart() {
    if (Data() && !_isDropping) ValueUpdated(Offer().Count, true);
}

void OfferIconMoneyBox::AddListeners() {
    // Just the emptying of the box is shown from here. A rise is left to `Drop`, which shows it
    // after the coins have landed.
    Offer().Count.SubscribeChanges(this, [this](int count) {
        if (count == 0) ValueUpdated(0, false);
    });
}

// --- After a level ---

Promise<> OfferIconMoneyBox::Drop(int coins, bool isFirst) {
    _isDropping = true;
    // With 0 coins the box was full already, so its window isn't opened again for that.
    _needShowWindowAfterDrop = isFirst || (coins > 0 && Offer().IsFull());
    if (isFirst) {
        alphaGroup->alpha = 0;
        // `EitherWay` lets the icon become visible again even if the introduction fails.
        co_await Introduce().EitherWay();
        alphaGroup->alpha = 1;
    }
    if (coins > 0) _icon->Play("open");

    std::vector<Promise<>> landings;
    // Even 0 coins are sent as 1, so that there are piles to bounce off. The first pile to land
    // gets true from `std::exchange`, the later ones false.
    for (const Tween& pile : DropController::Current()->DropSpecialMoney1(
             std::max(coins, 1), Piles, {}, _icon->Owner()->Position(), false, true))
        landings.push_back(pile.Ending().Then(
            this, [this, coins] { OnPileLanded(coins, std::exchange(_isDropping, false)); }));
    co_await AllSettled(std::move(landings));
    _isDropping = false;
    if (Exists()) ValueUpdated(Offer().Count, false);
}

Promise<> OfferIconMoneyBox::Introduce() {
    const Ref<Object> figure = _introduction.Make(Game::HUD->HudTopLayer());
    // The 2 seconds cover 1 s of waiting and 0.5 s of flight, which leaves 0.5 s for "out".
    figure->Destroy(2);
    figure->Get<AbstractAnimationController>()->Play("in");
    co_await DelayedCall::Wait(1, nullptr);
    ScaleTween(figure, _icon->Owner()->Scale(), 0.5f);
    co_await MoveTween(figure, _icon->Owner()->Position(), 0.5f).Ease(Easing::InOutQuad).Ending();
    figure->Get<AbstractAnimationController>()->Play("out");
}

void OfferIconMoneyBox::OnPileLanded(int coins, bool isFirstPile) {
    if (isFirstPile) PlayThenIdle(coins > 0 ? "close" : "dodge");
    if (coins < 1) _dodge.Make(Owner())->Destroy(1);
}

Promise<> OfferIconMoneyBox::AfterDrop() {
    // The flag is cleared as it is read, so one drop opens the window at most once.
    if (!std::exchange(_needShowWindowAfterDrop, false)) co_return;
    co_await Game::Windows->WhenAllClosed();
    co_await UserOfferMoneyBox::ShowWindow(&Offer(), {});
}

// --- The number of coins ---

void OfferIconMoneyBox::ValueUpdated(int value, bool force) {
    const int most = std::max(Offer().MaxCount, 1);
    // True just for the update that reaches the limit: with a limit of 100, going from 80 to 100
    // counts, and 100 to 100 doesn't. `_lastCount` must therefore change last.
    const bool hasFilled = _lastCount < most && most <= value;
    const float share = static_cast<float>(value) / static_cast<float>(most);
    _glow->SetActive(value >= most);
    _fill.Kill();
    if (force || hasFilled)
        _bar->SetValue(share);
    else
        _fill = Tween::Value(this, _bar->Value(), share, 1, [this](float now) { _bar->SetValue(now); });
    if (force || hasFilled || value == 0) PlayThenIdle(hasFilled ? "close_full" : "close");
    if (!force) ShowTextCount(value - _lastCount);
    _lastCount = value;
}

void OfferIconMoneyBox::ShowTextCount(int delta) {
    if (delta == 0) return;
    Object* text = _countText->Owner();
    _countText->Set((delta > 0 ? "+" : "") + std::to_string(delta));
    // The previous number may still be waiting to shrink, and that would hide the new one.
    Tween::KillAll(text);
    ScaleTween(text, 1.f, 0.2f).From(Vector3()).OnComplete(text, [text] {
        ScaleTween(text, 0.f, 0.2f).Delay(1);
    });
}

void OfferIconMoneyBox::PlayThenIdle(const std::string& clip) {
    if (Owner()->Active()) _icon->PlaySequence({clip, Offer().IsFull() ? "full" : "idle"}, true);
}
