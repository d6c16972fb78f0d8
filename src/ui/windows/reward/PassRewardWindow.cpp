/*
 * Presents the items of a pass one by one. SetupRewards gives each item its final place on the
 * arc; the loop in Present then shows it in the middle and moves it to that place. A tap or the
 * end of the interval, whichever comes first, leads to the next item. Both animation steps hold a
 * lock, so a tap can't cut them short. A single item is not moved aside.
 */
#include "ui/windows/reward/PassRewardWindow.h"

#include "config/Settings.h"
#include "config/items/Item.h"
#include "core/Game.h"
#include "core/Locker.h"
#include "engine/time/ObjectTweens.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "foundation/TweenUtils.h"
#include "profile/RewardScreens.h"
#include "ui/framework/controls/items/IconPlacer.h"
#include "ui/framework/controls/items/ItemCountViewWithTape.h"
#include "ui/framework/windows/WindowsController.h"

COMPONENT_FIELDS(PassRewardWindow, FIELD(_passTicket), FIELD(_ticketContainer), FIELD(_youActivatedText),
                 FIELD(_passNameText), FIELD(_itemDescriptionText), FIELD(_itemsScaleTime),
                 FIELD(_showItemTime));

namespace {
constexpr const char* ANIM_LOCK = "PassRewardAnim";
constexpr float ANIM_SCALE = 1.2f, MiddleScale = 1.6f, FirstItemDelay = 0.5f;

const bool KNOWN =
    RewardScreens::ShowPassReward.Answer([](const IOfferData* pass, RewardScreens::Items items) {
        return AbstractWindow::WhenClosed(PassRewardWindow::Of(pass, items, true));
    });
} // namespace

PassRewardWindow* PassRewardWindow::Of(const IOfferData* pass, const Rewards& rewards,
                                       bool useIntervalFromModel) {
    if (!Game::Windows) return nullptr;
    const auto init = [&](PassRewardWindow* window) {
        window->SetupText(pass->Type());
        window->Present(rewards,
                        useIntervalFromModel ? Game::Settings->PassRewardInterval : window->_showItemTime);
    };
    return Game::Windows->ScreenChange<PassRewardWindow>(OtherWindows::Stay, init);
}

void PassRewardWindow::SetupText(const std::string& passType) {
    SetTitle(Game::Localize(CONGRATS_TEXT));
    IconPlacer::LoadFromAssets(_passTicket.Get(), "img/passes/ticket_gold_" + passType);
    _youActivatedText->Set(Game::Localize("you_activated"));
    _passNameText->Set(Game::Localize("pass_" + passType + "_title"));
    ScaleTween(_ticketContainer, 1, fadeTime).From(Vector3()).Ease(Easing::OutBack);
}

Promise<> PassRewardWindow::Present(Rewards rewards, float interval) {
    Begin();
    HoldBack(rewards);
    // ShowInTheMiddle reads the item's description, so entries without an item have to go.
    std::erase_if(rewards, [](const ItemCount& reward) { return !reward.Item(); });
    SetupRewards(rewards);
    // The sort reads the positions that SetupRewards has just assigned.
    SortRewards();
    if (!rewards.empty()) textContinue->Set(Game::Localize("tap_to_skip"));
    EnableTapText(true);
    co_await Pause(FirstItemDelay);

    Promise<> next = Pause(interval); // the time from one item to the next, with the animations
    Promise<> tap;
    for (std::size_t i = 0; i < _allRewards.size(); ++i) {
        const Ref<Object> view = _allRewards[i].view->Owner();
        // Stored now, because ShowInTheMiddle overwrites the position.
        const Vector3 ownPlace = view->LocalPosition();
        if (i + 1 == _allRewards.size()) ChangeText(textContinue, Game::Localize("tap_to_continue"));
        co_await ShowInTheMiddle(_allRewards[i]);
        tap = Tap();
        if (_allRewards.size() == 1) break; // a single item stays in the middle
        co_await Race({tap, next});
        // Started before the move, so that the animations count as part of the interval. With 2
        // seconds and the default animation times, the first item rests for 1.7 seconds and later
        // ones for 1.3, as moving aside takes 0.4 and growing 0.3.
        next = Pause(interval);
        co_await MoveAside(view, ownPlace);
    }
    // If a tap ended the rest of the last item, `tap` is resolved and the window goes on at once.
    // Without items the loop never ran, so `tap` is empty and a new wait is needed.
    co_await (tap ? tap : Tap()); // the player may have tapped already
    co_await AnimStepLast();
}

void PassRewardWindow::SortRewards() {
    // Equal distances keep their order: 200, 0, 200 becomes 200, 200, 0, so an item in the center
    // comes last.
    std::ranges::stable_sort(_allRewards, std::greater(), [](const Shown& shown) {
        return shown.view->Owner()->LocalPosition().Length();
    });
}

Promise<> PassRewardWindow::ShowInTheMiddle(Shown shown) {
    const LockHold lock = Locker::Hold(ANIM_LOCK);
    Object* view = shown.view->Owner();
    view->SetLocalPosition(oneItemView->Owner()->LocalPosition());
    view->SetActive(true);
    view->SetLast();
    ScaleTween(view, MiddleScale, _itemsScaleTime).From(Vector3()).Ease(Easing::OutBack);
    ChangeText(_itemDescriptionText, shown.reward.Item()->Description());
    co_await Pause(_itemsScaleTime);
}

Promise<> PassRewardWindow::MoveAside(Ref<Object> view, Vector3 place) {
    const LockHold lock = Locker::Hold(ANIM_LOCK);
    TweenUtils::Bezier2Tween(view, itemsControl->LocalPosition(), place, itemsFlyTime, false, Easing::Linear);
    // The scale peaks halfway at 1.6 * 1.2 = 1.92 and is down to 1 on arrival.
    TweenSequence(view)
        .Append(ScaleTween(view, MiddleScale * ANIM_SCALE, itemsFlyTime / 2).Ease(Easing::OutCubic))
        .Append(ScaleTween(view, 1, itemsFlyTime / 2).Ease(Easing::InCubic));
    co_await Pause(itemsFlyTime);
}

// The text is exchanged at half time, when the line is invisible; with the default time that is
// after 0.15 seconds.
void PassRewardWindow::ChangeText(Text* line, const std::string& text) {
    TweenSequence(line)
        .Append(FadeTween(line, 0, _itemsScaleTime / 2))
        .AppendCall(line, [line, text] { line->Set(text); })
        .Append(FadeTween(line, 1, _itemsScaleTime / 2));
}

void PassRewardWindow::OnLastStep() {
    ScaleTween(_ticketContainer, 0, fadeTime);
    FadeTween(_itemDescriptionText.Get(), 0, fadeTime);
}
