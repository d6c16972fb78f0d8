/*
 * Lets the player choose one chest, collects the reward and then opens all the chests, the others
 * with rewards the player didn't get. Control runs from `OnChestClick` through `OpenChest` to
 * `ShowCloseVariants`, and from there to `CollectAndClose`, directly or after `Multiply`.
 * `_reward` lists what the chosen chest shows, and `_held` covers the same items until they fly or
 * the window closes.
 */
#include "ui/windows/offers/marathon/MarathonChestsWindow.h"

#include "config/SoundManager.h"
#include "core/Game.h"
#include "core/Locker.h"
#include "engine/time/ObjectTweens.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "foundation/UtilsCollections.h"
#include "platform/adverts/RewardedAdvert.h"
#include "profile/UserData.h"
#include "profile/rewards/UserMarathonChests.h"
#include "ui/framework/controls/buttons/BasicButton.h"
#include "ui/framework/controls/texts/FloatingText.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/hud/level/TapToContinue.h"
#include "ui/windows/offers/marathon/MarathonChestView.h"

COMPONENT_FIELDS(MarathonChestsWindow, FIELD(_title), FIELD(_chests), FIELD(_shadow), FIELD(_buttons),
                 FIELD(_btnGet), FIELD(_btnDouble));

namespace {
const bool KNOWN = UserMarathonChests::ShowWindow.Answer(
    [] { return AbstractWindow::WhenClosed(MarathonChestsWindow::Of()); });

UserMarathonChests& Marathon() {
    return *Game::User->MarathonChests.Get();
}

/// The reason why there aren't enough rewards for this number of chests; empty if there are.
std::string FaultOf(const UserMarathonChests& marathon, std::size_t chests) {
    const std::size_t others = marathon.OtherRewards.size();
    if (others == 0) return "Marathon OtherRewards is null";
    if (!marathon.UserReward) return "Marathon no user reward";
    // The chosen chest shows the player's own reward, so three chests need two others. With one
    // other, 1 + 1 < 3 is a fault.
    return others + 1 < chests ? "Marathon other chests count " + std::to_string(others) : "";
}

std::vector<ItemCount> Repeated(const std::vector<ItemCount>& source, int times) {
    std::vector<ItemCount> all;
    for (int i = 0; i < times; ++i) all.insert(all.end(), source.begin(), source.end());
    return all;
}
} // namespace

MarathonChestsWindow* MarathonChestsWindow::Of() {
    return Game::Windows->ScreenChange<MarathonChestsWindow>(OtherWindows::Close,
                                                             [](auto* window) { window->Init(); });
}

void MarathonChestsWindow::Init() {
    // The player can't leave by the usual ways; the window is closed by `ForceClose` below.
    CanClose = false;
    CanCloseByBackButton = false;
    _title->Set(Game::Localize("three_chests_title"));
    float delay = 0;
    for (MarathonChestView* chest : _chests) {
        chest->Button->SetOnClick(this, [this, chest] { OnChestClick(chest); });
        // `std::exchange` returns the old delay and stores the next, so the chests appear after 0,
        // 0.1 and 0.2 s.
        DelayedCall::Tied(chest, std::exchange(delay, delay + 0.1f), [chest] { chest->Show(); });
    }
    _btnGet->SetOnClick(this, [this] { CollectAndClose(); });
    _btnDouble->SetOnClick(this, [this] { OnAdBtnClick(); });
}

void MarathonChestsWindow::OnChestClick(MarathonChestView* chosen) {
    // The choice is final: `_selected` isn't cleared again, so a tap on a second chest does
    // nothing, even while the first is still waiting for its reward.
    if (_selected) return;
    _selected = chosen;
    // This must come before `OpenChest`, which reads `UserReward` without a test and takes one
    // other reward for each chest that wasn't chosen.
    if (const std::string fault = FaultOf(Marathon(), _chests.size()); !fault.empty()) {
        LogError(fault);
        return ForceClose();
    }
    OpenChest(chosen).Then(
        this, [this] { ShowCloseVariants(); },
        [this](const Failure&) {
            if (Exists()) ForceClose();
        });
}

Promise<> MarathonChestsWindow::OpenChest(MarathonChestView* chosen) {
    const LockHold lock = Locker::Hold("marathon_chest_click");
    // Both rewards are copied before the wait, so the chests don't depend on what `GetReward`
    // leaves in the profile. Random elements are then taken from the copy.
    auto others = Marathon().OtherRewards;
    _reward = *Marathon().UserReward;
    co_await Marathon().GetReward();
    _held = HiddenRewards::Of(_reward);

    _title->Set(Game::Localize("complete_congrats"));
    Game::Sound->PlaySoundOpenChest();
    // The order matters: the shadow goes above the other chests, and then the chosen chest goes
    // above the shadow.
    _shadow->Owner()->SetLast();
    chosen->Owner()->SetLast();
    FadeTween(_shadow.Get(), 0.5f, 0.3f);
    std::vector<Promise<>> opened;
    for (MarathonChestView* chest : _chests) {
        chest->Button->SetTouchable(false);
        chest->SetReward(chest == chosen ? _reward : UtilsCollections::TakeRandomElement(others));
        opened.push_back(chest->Open(chest == chosen));
    }
    co_await All(opened);
}

void MarathonChestsWindow::ShowCloseVariants() {
    if (!Exists() || IsClosing()) return;
    if (Marathon().Multiplier <= 1 || !RewardedAdvert::IsOffered(Marathon().AdType)) {
        _prompt =
            TapToContinue::Show(Game::Localize("tap_to_continue"), {this, [this] { CollectAndClose(); }});
        return;
    }
    _buttons->SetActive(true);
    ScaleTween(_buttons, 1.f, 0.3f).From(Vector3()).Ease(Easing::OutBack);
}

void MarathonChestsWindow::OnAdBtnClick() {
    // The advert was on offer when the buttons appeared, but it may have gone since then.
    if (!RewardedAdvert::IsOffered(Marathon().AdType)) {
        FloatingText::SpawnFloatingText(_btnDouble->Owner()->Position(), Game::Localize("ad_not_loaded"));
        return;
    }
    _btnDouble->SetLock(true);
    // `Finally` also runs after a failure, so the player still collects the plain reward if the
    // advert fails.
    Multiply().Finally(this, [this] { CollectAndClose(); });
}

Promise<> MarathonChestsWindow::Multiply() {
    // With a multiplier of 3, a reward of two items gives four extra ones, and `_reward` grows to
    // six.
    const std::vector<ItemCount> extra = Repeated(_reward, Marathon().Multiplier - 1);
    co_await RewardedAdvert::Watch(Marathon().AdType, extra);
    if (!Exists() || IsClosing()) co_return;
    for (const ItemCount& entry : extra) _held.Add(_reward.emplace_back(entry));
    _selected->SetReward(_reward);
    _buttons->SetActive(false);
    co_await DelayedCall::Wait(0.8f, this);
}

void MarathonChestsWindow::CollectAndClose() {
    if (!Exists() || IsClosing()) return;
    _held.LetFly([this] { _selected->DropItems(_reward); });
    ForceClose();
}

void MarathonChestsWindow::OnClose() {
    if (_prompt) _prompt->Dispose();
    // This also covers a window that closes without passing through `CollectAndClose`.
    _held.Release();
}
