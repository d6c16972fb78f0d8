/*
 * Shows the reward with pictures of the other winners, then lets the player collect it or take the
 * button for doubling. Init() holds the reward back and fills the window, and PlayAnimation()
 * makes the visible parts pop up in turn. Collecting runs DropReward(), which starts the flight of
 * the items, fades the window out and closes it. Whichever button is used, the window ends through
 * ForceClose().
 */
#include "ui/windows/events/hunger/FireHungerRewardWindow.h"

#include "config/items/Item.h"
#include "core/Locker.h"
#include "core/Utils.h"
#include "engine/time/DelayedCall.h"
#include "engine/time/ObjectTweens.h"
#include "engine/ui/CanvasGroup.h"
#include "events/hunger/UserHungerBase.h"
#include "foundation/AbstractAnimationController.h"
#include "platform/adverts/AdvertisingController.h"
#include "ui/framework/controls/buttons/SetUpButton.h"
#include "ui/framework/controls/items/ItemCountView.h"
#include "ui/framework/controls/lists/AbstractItemListWidget.h"
#include "ui/framework/controls/texts/TextHolder.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/hud/HUDController.h"
#include "ui/hud/counters/Money1Panel.h"
#include "ui/hud/drops/DropController.h"
#include "ui/hud/profile/UserAvatarView.h"

/// A list of players' pictures.
class UserAvatarsList : public AbstractItemListWidget<Keep<UserData>, UserAvatarView> {
    COMPONENT(UserAvatarsList, ItemListWidgetBase)
protected:
    void OnViewCreate(UserAvatarView* view, const Keep<UserData>& user) override { view->SetUser(user); }
};
COMPONENT_FIELDS(UserAvatarsList);

COMPONENT_FIELDS(FireHungerRewardWindow, FIELD(_title), FIELD(_oneItemAnim).Optional(), FIELD(_rewardView),
                 FIELD(_userAvatar), FIELD(_otherPlayers), FIELD(_btnGet), FIELD(_btnDouble),
                 FIELD(_moneyPanel));

// This constant exists for its initialiser, which registers the window as the answer to ShowReward
// when the program starts. The caller gets a promise that is tied to the closing of the window.
static const bool KNOWN =
    UserHungerBase::ShowReward.Answer([](const ItemCount& share, const UserHungerBase::Players& winners) {
        return AbstractWindow::WhenClosed(FireHungerRewardWindow::Of(share, winners));
    });

FireHungerRewardWindow* FireHungerRewardWindow::Of(const ItemCount& reward, const Players& otherPlayers,
                                                   UserAdType doubleAdPoint, Callback<> onDouble) {
    return Game::Windows->ScreenChange<FireHungerRewardWindow>(
        OtherWindows::Minimize,
        [&](FireHungerRewardWindow* window) { window->Init(reward, otherPlayers, doubleAdPoint, onDouble); });
}

void FireHungerRewardWindow::Init(const ItemCount& reward, Players otherPlayers, UserAdType doubleAdPoint,
                                  Callback<> onDouble) {
    _held = HiddenRewards::Of({reward});
    // The window is left through its buttons, whose handlers end in ForceClose().
    CanClose = false;
    _title->SetText(Game::Localize("complete_congrats"));
    _rewardView->SetItemCount(reward);
    _userAvatar->SetUser(Game::User.Get());

    // The caption is made before the list is cut, so it tells the full number. With 40 other
    // winners it says 40, above 6 pictures.
    const std::string caption = Game::Localize("reward_shared_n", {std::to_string(otherPlayers.size())});
    otherPlayers.resize(std::min(otherPlayers.size(), MAX_USERS_COUNT));
    _otherPlayers->Init(caption, otherPlayers);
    _otherPlayers->Owner()->SetActive(!otherPlayers.empty());

    SetUpButton(_btnGet, "get_items", this, [this, reward] { DropReward(reward); });
    SetUpButton(_btnDouble, "double", this, [this, onDouble] {
        onDouble();
        ForceClose();
    });
    // This has to come before PlayAnimation(), which leaves out inactive elements.
    _btnDouble->Owner()->SetActive(Game::AdvertisingController->IsRewardAvailable(doubleAdPoint));
    PlayAnimation();
}

Promise<> FireHungerRewardWindow::PlayAnimation() {
    constexpr float firstDelay = 0.23f, popTime = 0.2f;
    const LockHold lock = Locker::Hold("fh_rew_anim");
    float start = firstDelay;
    for (Object* element : {_title->Owner(), _rewardView->Owner(), _btnGet->Owner(), _btnDouble->Owner(),
                            _otherPlayers->Owner()}) {
        // A hidden element takes no time slot. With all five visible, the last starts at 1.03 s
        // and the wait ends at 1.23 s; with three, it ends at 0.83 s.
        if (!element->ActiveSelf()) continue;
        // The scale set in the layout is the goal of the tween, so it is read before the tween
        // starts from zero.
        const Vector3 scale = element->Scale();
        ScaleTween(element, scale, popTime).From(Vector3{}).Delay(start).Ease(Easing::OutBack);
        start += popTime;
    }
    co_await DelayedCall::Wait(start, this);
}

Promise<> FireHungerRewardWindow::DropReward(ItemCount reward) {
    constexpr float flightSeconds = 1.8f, fadeSeconds = 0.3f;
    // The hold lives as long as this coroutine, so it covers the flight and the fade.
    const LockHold lock = Locker::Hold("ANIM_ONE_ITEM");
    _moneyPanel->Owner()->SetActive(true);
    _moneyPanel->HideIcons();
    if (_oneItemAnim) _oneItemAnim->Play("collect");

    Object* view = _rewardView->Owner();
    // Money1 goes to the counter in this window, so its picture just fades. The picture of another
    // item moves to the top layer of the HUD and shrinks there.
    if (reward.Item() && reward.Item()->IsMoney1()) {
        Utils::DOFade(view, 0, 1);
    } else {
        view->MoveTo(Game::HUD->HudTopLayer());
        ScaleTween(view, 0.4f, 0.9f);
    }
    // Without a controller nothing flies, and the reward stays in _held until OnClose() releases
    // it.
    if (DropController* drops = DropController::Current()) // null while the game reloads
        _held.LetFly([&] { drops->DropItemsWithTransform(reward, view, view->Position()); });
    // Both waits and the fade use unscaled time, so a changed game speed does not alter the 2.1 s
    // until the window closes.
    co_await DelayedCall::UnscaledWait(flightSeconds, this);
    FadeTween(canvasGroup.Get(), 0, fadeSeconds).Unscaled();
    co_await DelayedCall::UnscaledWait(fadeSeconds, this);
    ForceClose();
}

IItemDropAnimated* FireHungerRewardWindow::DropTargetFor(const Item& item) {
    // Null means that this window has no counter of its own for the item.
    return item.IsMoney1() ? _moneyPanel.Get() : nullptr;
}
