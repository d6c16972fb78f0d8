/*
 * Copies one view for each reward into the row of the picture that matches the object's type,
 * scales both in together, and after one tap fades the picture while the base class sends the
 * rewards to the HUD. The rewards don't pass through FixRewards, so equal items stay separate and
 * no box of cards is made.
 */
#include "ui/windows/reward/ObjectRewardWindow.h"

#include "core/Game.h"
#include "core/Utils.h"
#include "engine/time/ObjectTweens.h"
#include "engine/ui/LayoutGroup.h"
#include "engine/ui/Text.h"
#include "profile/RewardScreens.h"
#include "ui/framework/controls/items/ItemCountViewWithTape.h"
#include "ui/framework/controls/lists/PrototypeList.h"
#include "ui/framework/windows/WindowsController.h"

using ObjectItem = ObjectRewardWindow::ObjectItem;
RECORD_FIELDS(ObjectItem, FIELD(type), FIELD(root), FIELD(rewardText), FIELD(rewardTemplate));
COMPONENT_FIELDS(ObjectRewardWindow, FIELD(objectViews));

static const bool KNOWN =
    RewardScreens::ShowCashbox.Answer([](RewardScreens::Items items, const std::string& title) {
        return AbstractWindow::WhenClosed(
            ObjectRewardWindow::Of(ObjectRewardWindow::ObjectType::Cashbox, items, title));
    });

ObjectRewardWindow* ObjectRewardWindow::Of(ObjectType type, const Rewards& rewards,
                                           const std::string& title) {
    if (!Game::Windows) return nullptr;
    return Game::Windows->ScreenChange<ObjectRewardWindow>(
        OtherWindows::Close, [&](ObjectRewardWindow* window) {
            window->SetTitle(title.empty() ? Game::Localize(GOT_TEXT) : title);
            window->Present(type, rewards);
        });
}

Promise<> ObjectRewardWindow::Present(ObjectType type, Rewards rewards) {
    // The search comes before HoldBack, so no reward is hidden from the counters for a type
    // without a picture.
    const auto current = std::ranges::find(objectViews, type, &ObjectItem::type);
    if (current == objectViews.end())
        throw std::logic_error("The reward window has no picture of this object");
    Begin();
    HoldBack(rewards);
    GoToMainTab();
    current->root->SetActive(true);
    current->rewardText->Set(Utils::Localize("with_colon", Game::Localize("reward")));
    for (const ItemCount& reward : rewards) {
        _allRewards.push_back({reward, CopyOfPrototype(current->rewardTemplate.Get())});
        _allRewards.back().view->SetItemCount(reward);
    }
    _appearing = TweenSequence(this);
    // The row is scaled as a whole through the prototype's parent, so the copies need no animation
    // of their own.
    for (Object* part : {current->root.Get(), current->rewardTemplate->Owner()->Parent()})
        _appearing.Insert(
            0, ScaleTween(part, part->Scale(), ONE_ITEM_SCALE_TIME).From(Vector3()).Ease(Easing::OutBack));
    Invite();

    co_await Tap();
    Utils::DOFade(current->root, 0, fadeTime);
    // This window adds no cards, so it goes straight to the last step instead of through Collect.
    co_await AnimStepLast();
}
