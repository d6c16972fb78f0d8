/*
 * Plays the change of a golden card into the chosen card as one coroutine, `Present`. It flies the
 * golden card in, waits for a tap, spins it until the real card takes its place, waits for another
 * tap and sends the real card to its album. `_held` keeps the reward back from the start until
 * that last flight, and `OnDestroyed` releases it if the window goes earlier. Taps reach the
 * coroutine through `_tapped`, which `WaitForTap` renews for each wait.
 */
#include "ui/windows/menu/cards/ChangeCardWindow.h"

#include "config/SoundManager.h"
#include "config/collections/StaticCardCollectionItem.h"
#include "core/Game.h"
#include "core/Locker.h"
#include "core/Utils.h"
#include "engine/time/DelayedCall.h"
#include "engine/time/ObjectTweens.h"
#include "engine/ui/Image.h"
#include "foundation/AbstractAnimationController.h"
#include "profile/collections/UserCardCollections.h"
#include "ui/framework/controls/buttons/BasicButton.h"
#include "ui/framework/controls/items/ItemCountView.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/hud/HUDContent.h"
#include "ui/hud/HUDController.h"
#include "ui/hud/drops/DropController.h"
#include "ui/hud/menu/MenuSlider.h"
#include "ui/windows/menu/cards/CardCollectionView.h"
#include "ui/windows/menu/cards/CardCollectionsMainView.h"
#include "ui/windows/menu/cards/CardCollectionsScreen.h"

COMPONENT_FIELDS(ChangeCardWindow, FIELD(_back), FIELD(_textContinue), FIELD(_goldenCard), FIELD(_realCard),
                 FIELD(_cardAnim), FIELD(_press));

namespace {
constexpr float FADE_TIME = 0.25f, BACK_FADE_TIME = 0.5f, START_ANIM_DELAY = 0.15f;
constexpr float REST_TIME = 0.2f; ///< seconds after an animation, before the next tap counts
constexpr float FLY_ANIM_TIME = 0.6f, FLY_ANIM_MOVE_TIME = 1.2f;
constexpr Vector3 CARD_CONTROL_POS{0, 500, 0};
constexpr int SPIN_ANIM_STEPS = 7;
constexpr float SPIN_ANIM_STEP_TIME = 0.15f, SPIN_RAYS_DELAY = 0.9f;
/// Seconds in which the flying card shrinks, and until the window closes.
constexpr float SHRINK_TIME = 0.9f, DROP_TIME = 1.6f;
constexpr float GOLDEN_CARD_ROTATE_DIFF = -9, GOLDEN_CARD_SCALE_DIFF = 0.93f, GOLDEN_CARD_START_SCALE = 0.23f,
                GOLDEN_CARD_ANIM_SCALE = 1.02f;

// Initialising this constant registers the handler, so no other code has to call it. If another
// tab is open, the cast gives null: the card then starts without a source object, and no list is
// scrolled.
const bool KNOWN = UserCardCollections::ShowChangeCard.Answer([](StaticCardCollectionItem* card) {
    auto* tab = dynamic_cast<CardCollectionsScreen*>(Game::HUD->Content->MenuPanel->CurrentScreen());
    ChangeCardWindow::Of(card, tab ? tab->MainView->GoldenCardView->Icon()->Owner().Get() : nullptr);
    if (tab) tab->MainView->ScrollTo(tab->MainView->RowOf(card->Collection()));
});
} // namespace

ChangeCardWindow* ChangeCardWindow::Of(StaticCardCollectionItem* card, const Object* fromTransform) {
    return Game::Windows->ScreenChange<ChangeCardWindow>(
        OtherWindows::Close, [&](ChangeCardWindow* window) { window->Present(card, fromTransform); });
}

void ChangeCardWindow::OnDestroyed() {
    _held.Release();
    // The window can be destroyed while `Present` waits for a tap, and after that no tap could end
    // the wait.
    if (_tapped.IsPending()) _tapped.Abandon();
    AbstractWindow::OnDestroyed();
}

Promise<> ChangeCardWindow::Present(StaticCardCollectionItem* card, const Object* fromTransform) {
    CanClose = false;
    // The player owns the card already, so it has to be held back before the animation begins.
    _held = HiddenRewards::Of({{card, 1}});
    _realCard->Init(card, true, true);
    // A tap during an animation finds `_tapped` already resolved and is not saved up, because the
    // next `WaitForTap` makes a new promise.
    _press->SetOnClick(this, [this] { _tapped.ResolveOnce(); });
    Utils::DOFade(_back, 1, BACK_FADE_TIME, 0);
    PlaceGoldenCard(fromTransform);

    co_await EnterFlyAnim();
    co_await WaitForTap();
    co_await AnimStepSpin();
    co_await WaitForTap();
    co_await AnimStepLast();
    CanClose = true;
    Close();
}

void ChangeCardWindow::PlaceGoldenCard(const Object* fromTransform) {
    const auto height = [](const Object* object) { return object->Size().y * object->WorldScale().y; };
    _goldenCard->SetRotation(GOLDEN_CARD_ROTATE_DIFF);
    if (!fromTransform) return _goldenCard->SetScale(GOLDEN_CARD_START_SCALE);
    _goldenCard->SetPosition(fromTransform->Position());
    // Matches the golden card's height to that of the source. An icon 100 high and a card 400 high
    // give 100 / 400 * 0.93 = 0.2325. The result is set as the card's own scale, so the formula
    // fits only while that scale is still 1.
    _goldenCard->SetScale(height(fromTransform) / height(_goldenCard) * GOLDEN_CARD_SCALE_DIFF);
}

Promise<> ChangeCardWindow::EnterFlyAnim() {
    Utils::DOFade(_goldenCard, 1, FADE_TIME, 0);
    co_await DelayedCall::Wait(FADE_TIME + START_ANIM_DELAY, this);
    // A quadratic curve from the start over `CARD_CONTROL_POS` to the local origin, whose term is
    // zero and therefore absent. At t = 0.5 the card is at a quarter of `start` plus (0, 250, 0).
    // The lambda is `mutable` because the cleared x must last when the bounce takes t back below
    // 0.9.
    auto fly = [this, start = _goldenCard->LocalPosition()](float t) mutable {
        if (t >= 0.9f) start.x = 0; // after its first landing, the card bounces straight up
        _goldenCard->SetLocalPosition(start * ((1 - t) * (1 - t)) + CARD_CONTROL_POS * (2 * t * (1 - t)));
    };
    Tween::Value(this, 0.f, 1.f, FLY_ANIM_MOVE_TIME, fly).Ease(Easing::OutBounce);
    RotateTween(_goldenCard, 0, FLY_ANIM_TIME);
    ScaleTween(_goldenCard, 1, FLY_ANIM_MOVE_TIME);
    // The three tweens run side by side; the wait covers the longest, 1.2 seconds, plus the rest.
    co_await DelayedCall::Wait(FLY_ANIM_MOVE_TIME + REST_TIME, this);
}

Promise<> ChangeCardWindow::WaitForTap() {
    Utils::FadeAndDisable(_textContinue, true, FADE_TIME);
    // Replaces the promise that the previous tap resolved; awaiting that one would return at once.
    _tapped = Promise<>::Pending();
    co_await _tapped;
    Utils::FadeAndDisable(_textContinue, false, FADE_TIME);
}

Promise<> ChangeCardWindow::AnimStepSpin() {
    const LockHold lock = Locker::Hold("STEP_SPIN_LOCK");
    if (Game::Sound) Game::Sound->PlaySoundChangeCard();
    TweenSequence spin(this);
    float size = 1;
    // The x scale changes its sign at each step, so the card seems to turn over while it grows by
    // 2 percent a step. After seven steps `size` is 1.02 to the power of 7, about 1.149.
    for (int step = 0; step < SPIN_ANIM_STEPS; ++step, size *= GOLDEN_CARD_ANIM_SCALE)
        spin.Append(ScaleTween(_goldenCard, {step % 2 ? size : -size, size, size}, SPIN_ANIM_STEP_TIME));
    // 0.9 seconds is where the seventh step begins, after 6 * 0.15.
    spin.InsertCall(SPIN_RAYS_DELAY, this, [this] {
        _cardAnim->Owner()->SetActive(true);
        _cardAnim->Play("open_2");
    });
    co_await spin.Append(ScaleTween(_goldenCard, {0, size, size}, SPIN_ANIM_STEP_TIME / 2)).Ending();

    // The golden card is now edge-on with an x scale of 0, so the swap can't be seen. The real
    // card opens from the same zero width.
    _goldenCard->SetActive(false);
    Object* card = _realCard->Owner();
    card->SetActive(true);
    // Carries over the growth of the spin, so that the real card doesn't appear smaller than the
    // golden one was.
    const Vector3 full = card->Scale() * size;
    co_await ScaleTween(card, full, SPIN_ANIM_STEP_TIME / 2).From(Vector3{0, full.y, full.z}).Ending();
    co_await DelayedCall::Wait(REST_TIME, this);
}

Promise<> ChangeCardWindow::AnimStepLast() {
    const LockHold lock = Locker::Hold("STEP_CARD_LAST_LOCK");
    Utils::DOFade(_back, 0, FADE_TIME);
    co_await DelayedCall::UnscaledWait(FADE_TIME, this);
    Object* card = _realCard->Owner();
    // Without a controller the card stays in `_held` until `OnDestroyed` releases it.
    if (DropController* drops = DropController::Current()) // null while the game reloads
        _held.LetFly([&] {
            drops->DropItemsWithTransform({_realCard->CardCollectionItem(), 1}, card, card->Position());
        });
    ScaleTween(card, 0.4f, SHRINK_TIME);
    // The flight was given an object of this window, so the window stays open for 1.6 seconds,
    // well past the 0.9 seconds of shrinking.
    co_await DelayedCall::UnscaledWait(DROP_TIME, this);
}
