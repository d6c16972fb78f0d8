/*
 * Holds the steps from which the reward windows build their coroutines. The usual path is Begin,
 * HoldBack, SetupRewards, an appearing animation, Invite, Tap and Collect. _allRewards carries the
 * rewards with their views from step to step; _tap is the promise on which the coroutine waits and
 * which OnPress resolves; _held hides the rewards from the counters until the window lets them fly
 * or ends. AnimStepCards and AnimStepLast hold a lock while they run, and AnimStepLast closes the
 * window.
 */
#include "ui/windows/reward/RewardAbstractWindow.h"

#include "config/items/Item.h"
#include "core/Game.h"
#include "core/Locker.h"
#include "core/Utils.h"
#include "engine/time/DelayedCall.h"
#include "engine/time/ObjectTweens.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Text.h"
#include "foundation/AbstractAnimationController.h"
#include "foundation/TweenUtils.h"
#include "ui/framework/controls/buttons/ButtonText.h"
#include "ui/framework/controls/items/ItemCountViewWithTape.h"
#include "ui/framework/controls/lists/PrototypeList.h"
#include "ui/hud/HUDContent.h"
#include "ui/hud/HUDController.h"
#include "ui/hud/menu/MenuSlider.h"
#include "ui/windows/reward/RewardAnimations.h"
#include "ui/windows/reward/RewardCards.h"
#include "ui/windows/reward/RewardList.h"

COMPONENT_FIELDS(RewardAbstractWindow, FIELD(back), FIELD(textContinue), FIELD(hintText), FIELD(itemsControl),
                 FIELD(itemsCircleAnchor), FIELD(oneItemView), FIELD(oneItemAnim), FIELD(btnGet),
                 FIELD(btnDouble), FIELD(buttonsContainer), FIELD(cards), FIELD(arc), FIELD(itemsFlyTime),
                 FIELD(fadeTime), FIELD(fewItemsScale), FIELD(title), FIELD(titleText), FIELD(textCanvas),
                 FIELD(heading), FIELD(itemsStartPos), FIELD(itemViewTemplate), FIELD(press));

namespace {
constexpr float DimTime = 0.5f, TextFadeTime = 0.25f, CountTime = 0.25f;
constexpr float HIDE_ITEMS_FOR_CARDS_TIME = 0.5f;
constexpr std::size_t Few = 3;
} // namespace

void RewardAbstractWindow::OnAwake() {
    press->SetOnClick(this, [this] { OnPress(); });
    press->AnswersOnlyWhile([this] { return _tap.IsPending() && !_adInProcess; });
    btnGet->SetOnClick(this, [this] { OnPress(); });
    btnGet->SetText(Game::Localize("get_items"));
    textContinue->Set(Game::Localize("tap_to_continue"));
}

void RewardAbstractWindow::OnDestroyed() {
    AbstractWindow::OnDestroyed();
    // OnClose does this as well, but a window can be destroyed without being closed.
    _held.Release();
    _tap.Abandon();
}

RewardAbstractWindow::Rewards RewardAbstractWindow::ShownRewards() const {
    Rewards rewards;
    for (const Shown& shown : _allRewards) rewards.push_back(shown.reward);
    return rewards;
}

// --- Preparing the window ---

void RewardAbstractWindow::Begin() {
    CanClose = false;
    back->alpha = 0;
    // Without the end animation the background stays at alpha 0, so the screen isn't dimmed.
    if (_needEndAnim) FadeTween(back.Get(), 1, DimTime).Ease(Easing::OutQuad);
    FadeTween(heading.Get(), 1, TextFadeTime).From(0.f);
}

void RewardAbstractWindow::HoldBack(const Rewards& rewards) {
    for (const ItemCount& reward : rewards) _held.Add(reward);
}

RewardAbstractWindow::Rewards RewardAbstractWindow::FixRewards(const Rewards& rewards) {
    const RewardList list = RewardList::Of(rewards);
    AddCards(list.cards);
    return list.items;
}

void RewardAbstractWindow::AddCards(const std::vector<StaticCardCollectionItem*>& added) {
    HoldBack(cards->Add(added));
}

void RewardAbstractWindow::SetupRewards(const Rewards& rewards) {
    // MakeHardCenter decides the order, so an index in _allRewards matches a place on the arc and
    // not a position in the caller's list.
    for (const ItemCount& reward : arc.MakeHardCenter(rewards)) {
        auto* view = CopyOfPrototype(itemViewTemplate.Get());
        view->SetItemCount(reward);
        view->Owner()->SetActive(false);
        _allRewards.push_back({reward, view});
    }
    PlaceRewards();
}

void RewardAbstractWindow::PlaceRewards() {
    const std::size_t count = _allRewards.size();
    const auto places = arc.Places(static_cast<int>(count), itemsCircleAnchor->LocalPosition().y);
    // The bonus is added, not multiplied: with a template scale of 1 and the default bonus, three
    // rewards get 1.35 and four get 1, each plus the scale of its place.
    const float ownScale = itemViewTemplate->Owner()->Scale().x + (count <= Few ? fewItemsScale : 0);
    for (std::size_t i = 0; i < count; ++i) {
        Object* view = _allRewards[i].view->Owner();
        view->SetLocalPosition(places[i].position);
        view->SetScale(ownScale + places[i].scale);
    }

    // Larger rewards are drawn over smaller ones.
    std::vector<Shown> bySize = _allRewards;
    // A copy is sorted, because _allRewards has to keep the order of the arc.
    std::ranges::stable_sort(bySize, {}, [](const Shown& shown) { return shown.view->Owner()->Scale().x; });
    for (const Shown& shown : bySize) shown.view->Owner()->SetLast();
}

void RewardAbstractWindow::SetupOneReward(const ItemCount& reward) {
    oneItemView->SetItemCount(reward);
    _allRewards = {{reward, oneItemView}};
}

void RewardAbstractWindow::ShowRewards(const Rewards& rewards) {
    // An empty list takes this way too and starts an empty animation.
    if (rewards.size() != 1) {
        SetupRewards(rewards);
        return AnimItemsFlight();
    }
    SetupOneReward(rewards.front());
    Object* view = oneItemView->Owner();
    view->SetActive(true);
    _appearing = TweenSequence(this);
    _appearing.AppendPause(RewardAnimations::PER_ITEM_DELAY)
        .AppendCall(this, [this] { RewardAnimations::OpenRays(_needEndAnim ? oneItemAnim.Get() : nullptr); })
        .Append(ScaleTween(view, view->Scale(), ONE_ITEM_SCALE_TIME).From(Vector3()).Ease(Easing::OutBack));
}

void RewardAbstractWindow::SetTitle(const std::string& text) {
    // A title that is visible already only grows a little.
    const float from = title->ActiveSelf() ? 0.9f : 0.5f;
    titleText->Set(text);
    // This comes after the choice of `from`, which depends on whether the title was visible
    // before.
    title->SetActive(!text.empty());
    ScaleTween(title, 1, SCALE_TIME).From(Vector3(from, from, 1)).Ease(Easing::OutBack);
}

void RewardAbstractWindow::SetLine(Text* line, const std::string& text) {
    line->Set(text);
    line->Owner()->SetActive(!text.empty());
}

void RewardAbstractWindow::GoToMainTab() {
    if (Game::HUD && Game::HUD->Content) Game::HUD->Content->MenuPanel->SelectTab(MenuSlider::TAB_MAIN);
}

// --- Steps of the window's coroutine ---

void RewardAbstractWindow::AnimItemsFlight() {
    _appearing = TweenSequence(this);
    float start = 0;
    for (const auto& [reward, view] : _allRewards) {
        Object* object = view->Owner();
        const int count = reward.Count;
        if (count > 1) view->SetCount(0);
        object->SetActive(true);
        // The curve ends at the view's present position, so PlaceRewards must have run before.
        // Flight and growth start together, and the count and the wiggle begin on landing.
        _appearing
            .Insert(start, TweenUtils::Bezier2Tween(object, itemsStartPos->LocalPosition(),
                                                    itemsControl->LocalPosition(), object->LocalPosition(),
                                                    itemsFlyTime, false, Easing::Linear))
            .Insert(start,
                    ScaleTween(object, object->Scale(), itemsFlyTime).From(Vector3()).Ease(Easing::OutBack))
            .InsertCall(start + itemsFlyTime, this, [view, count] {
                if (count > 1) view->SetCountAnimation(0, count, CountTime);
                RewardAnimations::StartWiggle(view->Owner());
            });
        start += RewardAnimations::PER_ITEM_DELAY;
    }
    // Pause counts unscaled time, and the animation has to keep pace with it.
    _appearing.Unscaled();
}

float RewardAbstractWindow::AppearTime() const {
    return static_cast<float>(_allRewards.size()) * RewardAnimations::PER_ITEM_DELAY + 0.5f;
}

Promise<> RewardAbstractWindow::Pause(float seconds) {
    return DelayedCall::UnscaledWait(seconds, this);
}

Promise<> RewardAbstractWindow::Tap() {
    // Each call replaces the promise, so a press no longer resolves an earlier one that is still
    // pending.
    return _tap = Promise<>::Pending();
}

void RewardAbstractWindow::OnPress() {
    // The field is emptied before the promise is resolved, because the coroutine may continue at
    // once and call Tap again. If it were emptied afterwards, the new promise would be lost.
    if (!_adInProcess) std::exchange(_tap, nullptr).ResolveOnce();
}

void RewardAbstractWindow::EnableTapText(bool enabled) {
    // Two fades running at once would both write the alpha.
    _textFadeTween.Kill();
    _textFadeTween = FadeTween(textCanvas.Get(), enabled ? 1 : 0, TextFadeTime);
}

void RewardAbstractWindow::Invite() {
    const bool offersAdvert = !_adReward.empty() && IsAdvertReady();
    EnableTapText(!offersAdvert);
    buttonsContainer->SetActive(offersAdvert);
    if (offersAdvert) ScaleTween(buttonsContainer, 1, SCALE_TIME).From(Vector3()).Ease(Easing::OutBack);
}

Promise<> RewardAbstractWindow::Collect() {
    // With cards the player taps twice: the tap before this call brings the cards out of their
    // box, and the one below sends everything to the HUD.
    if (cards->Count() > 0) {
        co_await AnimStepCards();
        co_await Tap();
    }
    co_await AnimStepLast();
}

void RewardAbstractWindow::FadeItems(float from, float to) {
    for (const Shown& shown : _allRewards) {
        if (!shown.view) continue;
        shown.view->Owner()->SetActive(true);
        Utils::DOFade(shown.view->Owner(), to, HIDE_ITEMS_FOR_CARDS_TIME, from);
    }
}

void RewardAbstractWindow::CloseGap() {
    const Rewards order = arc.MakeHardCenter(ShownRewards());
    std::vector<Shown> left = std::exchange(_allRewards, {});
    for (const ItemCount& reward : order) {
        // Each match is removed from `left`, so two rewards of the same item with the same count
        // get different views. The search relies on MakeHardCenter only reordering what it was
        // given.
        const auto next = std::ranges::find_if(left, [&](const Shown& shown) {
            return shown.reward.Item() == reward.Item() && shown.reward.Count == reward.Count;
        });
        RewardAnimations::StopWiggle(next->view->Owner());
        _allRewards.push_back(*next);
        left.erase(next);
    }
    PlaceRewards();
}

Promise<> RewardAbstractWindow::AnimStepCards() {
    // The rewards must contain a box whenever `cards` isn't empty, since the result is used
    // without a check.
    const auto box = std::ranges::find_if(
        _allRewards, [](const Shown& shown) { return shown.reward.Item()->IsCardCollectionBox(); });
    const Ref<Object> boxView = box->view->Owner();
    _allRewards.erase(box);

    const LockHold lock = Locker::Hold("ANIM_STEP_CARD");
    // Jumps to the end of the appearing animation, so that it doesn't work against the fades
    // below.
    _appearing.Complete();
    _adReward.clear();
    CanClose = false;
    EnableTapText(false);
    ScaleTween(buttonsContainer, 0, fadeTime);
    RewardAnimations::FoldRays(oneItemAnim);
    OnCardStep();

    // The box has left the list, so it stays visible while the others fade.
    FadeItems(1, 0);
    if (!_allRewards.empty()) co_await Pause(HIDE_ITEMS_FOR_CARDS_TIME);
    // The rewards move while they are invisible. They return in AnimStepLast, after the cards have
    // flown.
    CloseGap();
    co_await cards->ComeOutOf(boxView);
    SetLine(hintText, "");
    SetTitle(Game::Localize("your_cards"));
    EnableTapText(true);
}

Promise<> RewardAbstractWindow::AnimStepLast() {
    LockHold lock = Locker::Hold(oneItemView && oneItemView->GetItem() ? "ANIM_ONE_ITEM" : "ANIM_STEP_LAST");
    _appearing.Complete();
    _adReward.clear();
    EnableTapText(false);
    FadeTween(back.Get(), 0, fadeTime);
    FadeTween(heading.Get(), 0, fadeTime);
    ScaleTween(buttonsContainer, 0, fadeTime);
    RewardAnimations::FoldRays(oneItemAnim);
    OnLastStep();

    // The cards fly first. With the default fade time, cards and other rewards together take 0.25
    // + 0.5 + 0.25 seconds plus two flights.
    if (cards->Count() > 0) {
        co_await Pause(fadeTime);
        _held.LetFly([this] { cards->DropCardsFinal(); });
        co_await Pause(RewardAnimations::FLY_OUT_TIME);
        FadeItems(0, 1);
        co_await Pause(HIDE_ITEMS_FOR_CARDS_TIME);
    }
    if (!_allRewards.empty()) {
        co_await Pause(fadeTime);
        _held.LetFly([this] {
            // The list is emptied before the flights start, so ShownRewards no longer reports
            // these rewards.
            for (const auto& [reward, view] : std::exchange(_allRewards, {}))
                RewardAnimations::FlyOut(reward, view ? view->Owner().Get() : nullptr, 1);
        });
        co_await Pause(RewardAnimations::FLY_OUT_TIME);
    }
    // The input is unlocked before Close, because the code that waits for this window continues there.
    lock.Release();
    CanClose = true;
    Close();
}
