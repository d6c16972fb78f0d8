/*
 * Shows a chest reward in a coroutine with two entrances. Present puts the hidden rewards on the
 * arc first, lets the chest fly in, and waits for a tap unless the reward opens by itself.
 * PresentBonusChest lets the chest fly in and offers an advert; the arc is filled in the button's
 * handler, after the advert has paid out. Both ways meet in Unpack, which expects SetupRewards to
 * have run and ends with Collect, which closes the window.
 */
#include "ui/windows/reward/ChestRewardWindow.h"

#include "core/Game.h"
#include "core/Locker.h"
#include "engine/time/ObjectTweens.h"
#include "engine/ui/Text.h"
#include "foundation/TweenUtils.h"
#include "ui/framework/controls/buttons/ButtonText.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/hud/icons/OfferIconBase.h"
#include "ui/hud/icons/OffersController.h"
#include "ui/windows/reward/ChestView.h"
#include "ui/windows/reward/RewardAnimations.h"
#include "ui/windows/reward/RewardCards.h"
#include "ui/windows/reward/RewardList.h"

COMPONENT_FIELDS(ChestRewardWindow, FIELD(chest), FIELD(control), FIELD(rat), FIELD(CloseButton),
                 FIELD(chestAnimMoveTime), FIELD(chestAnimMoveOtskokTime));

namespace {
/// The chest's scale at the start of a flight from a given position, as a share of the full scale.
constexpr float StartScale = 0.35f;

const bool KNOWN[] = {
    RewardScreens::ShowChest.Answer(
        [](const ChestReward& reward) { return AbstractWindow::WhenClosed(ChestRewardWindow::Of(reward)); }),
    RewardScreens::ShowBonusChest.Answer([](RewardScreens::Items items, int look, int advertPoint) {
        return AbstractWindow::WhenClosed(ChestRewardWindow::OfBonusChest(items, look, advertPoint));
    }),
};

// A chest that has both a template and an offer starts at the offer's icon, even if a position is
// given as well. If that icon isn't found, the result is empty, and the chest flies from where it
// stands, without growing.
std::optional<Vector3> StartOf(const ChestReward& reward) {
    if (reward.ChestTemplateId <= 0 || !reward.OfferData) return reward.ChestPosition;
    const OfferIconBase* icon = OffersController::GetOfferIcon(reward.OfferData);
    return icon ? std::optional(icon->GetPositionGlobal()) : std::nullopt;
}
} // namespace

ChestRewardWindow* ChestRewardWindow::Of(const ChestReward& reward) {
    if (!Game::Windows) return nullptr;
    return Game::Windows->ScreenChange<ChestRewardWindow>(
        reward.Others, [&](ChestRewardWindow* window) { window->Present(reward); });
}

ChestRewardWindow* ChestRewardWindow::OfBonusChest(const Rewards& rewards, int chestTemplateId,
                                                   int advertPoint) {
    if (!Game::Windows) return nullptr;
    return Game::Windows->ScreenChange<ChestRewardWindow>(
        OtherWindows::Close, [&](ChestRewardWindow* window) {
            window->_advertPoint = advertPoint;
            if (advertPoint == 0)
                window->Close();
            else
                window->PresentBonusChest(rewards, chestTemplateId);
        });
}

Promise<> ChestRewardWindow::Present(ChestReward reward) {
    Begin();
    HoldBack(reward.Items);
    InitAdReward(reward.Items, reward.DoubledAt);
    SetupRewards(FixRewards(reward.Items));

    co_await Arrive(reward.ChestTemplateId, StartOf(reward));
    if (!reward.AutoOpen) {
        EnableTapText(true);
        co_await Tap();
    }
    co_await Unpack(reward.Title.empty() ? Game::Localize(GOT_TEXT) : reward.Title);
}

Promise<> ChestRewardWindow::Arrive(int look, std::optional<Vector3> from) {
    GoToMainTab();
    const LockHold lock = Locker::Hold("ANIM_1");
    Object* object = chest->Owner();
    chest->SetLook(look);
    if (from) {
        object->SetPosition(*from);
        // Target and start both come from the scale that the chest has now: a scale of 1 grows
        // from 0.35 to 1.
        ScaleTween(object, object->Scale(), chestAnimMoveTime).From(object->Scale() * StartScale);
    }
    TweenUtils::Bezier2Tween(object, control->Position(), itemsCircleAnchor->Position(), chestAnimMoveTime,
                             true, Easing::InCubic)
        .Unscaled();
    co_await Pause(chestAnimMoveTime);
    chest->Jump();
    co_await Pause(chestAnimMoveOtskokTime);
}

Promise<> ChestRewardWindow::Unpack(std::string titleText) {
    LockHold lock = Locker::Hold("ANIM_2");
    EnableTapText(false);
    co_await chest->Open();
    // The window can be destroyed while the lid opens, and the steps below need its views.
    if (!Exists()) co_return;
    AnimItemsFlight();
    ScaleTween(rat, 0, SCALE_TIME).Ease(Easing::InBack);
    // With three rewards, the last one starts after two delays, so this wait ends one delay after
    // its landing.
    co_await Pause(itemsFlyTime + RewardAnimations::PER_ITEM_DELAY * static_cast<float>(_allRewards.size()));
    SetLine(hintText, "");
    SetTitle(titleText);
    Invite();
    // The lock would otherwise live as long as the coroutine and block the input during the wait
    // for a tap.
    lock.Release();

    co_await Tap();
    co_await Collect();
}

void ChestRewardWindow::OnCardStep() {
    chest->Disappear();
}

// If cards came out before this, OnCardStep has sent the chest away already, and Disappear returns
// early once the figure is inactive.
void ChestRewardWindow::OnLastStep() {
    chest->Disappear();
}

// --- The bonus chest ---

Promise<> ChestRewardWindow::PresentBonusChest(Rewards rewards, int chestTemplateId) {
    Begin();
    // Begin has just set this to false, but the player may decline this offer.
    CanClose = true;
    CloseButton->SetActive(true);
    SetTitle(Game::Localize("chest_prize"));
    SetLine(hintText, Game::Localize("chest_prize_watch"));
    btnGet->Owner()->SetActive(false);
    btnDouble->SetText(Game::Localize("unlock"));
    // The handler keeps its own copy of the rewards, since a click can come after this coroutine
    // has ended.
    btnDouble->SetOnClick(this, [this, rewards] { OnBonusChestAdBtnClick(rewards); });

    co_await Arrive(chestTemplateId, std::nullopt);
    rat->SetActive(true);
    buttonsContainer->SetActive(true);
    ScaleTween(buttonsContainer, 1, SCALE_TIME).From(Vector3()).Ease(Easing::OutBack);
}

Promise<> ChestRewardWindow::OnBonusChestAdBtnClick(Rewards rewards) {
    if (!MayStartAdvert()) co_return;
    CloseButton->SetActive(false);
    if (!co_await WatchAdvert(rewards)) {
        CanClose = true;
        if (Exists()) Close();
        co_return;
    }
    // The player has got the cards in `cards` instead of those in `rewards`.
    Rewards shown = RewardList::ItemsOf(rewards);
    // Collect runs the card step whenever there are cards, and that step needs a box among the
    // rewards.
    if (cards->Count() > 0) shown.push_back(RewardList::BoxOf(cards->Count()));
    SetupRewards(shown);
    co_await Unpack(Game::Localize(GOT_TEXT));
}
