/*
 * Announces the reward for joining a first team and, when it has been earned, presents it. The
 * reward arrives through GlobalCommunities::ShowJoinReward: in the menu its window opens almost at
 * once, otherwise it waits in the queue of windows. A HiddenRewards object travels with the reward
 * by move, from the opener to the window and on to FlyHome(), which finally lets the items fly.
 */
#include "ui/windows/teams/team/CommunityJoinRewardWindows.h"

#include "config/Settings.h"
#include "core/Game.h"
#include "core/Utils.h"
#include "engine/time/DelayedCall.h"
#include "net/GameNetwork.h"
#include "profile/GameChecks.h"
#include "profile/UserData.h"
#include "profile/UserItems.h"
#include "profile/UserSettings.h"
#include "social/chat/UserChat.h"
#include "social/teams/GlobalCommunities.h"
#include "social/teams/UserCommunity.h"
#include "ui/framework/controls/buttons/SetUpButton.h"
#include "ui/framework/controls/items/ItemCountView.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/framework/windows/WindowsQueueController.h"
#include "ui/hud/HUDContent.h"
#include "ui/hud/HUDController.h"
#include "ui/hud/level/TapToContinue.h"
#include "ui/hud/menu/MenuSlider.h"
#include "ui/windows/teams/team/CommunityInfoWindow.h"

COMPONENT_FIELDS(CommunityJoinRewardWindow, FIELD(_btnJoin), FIELD(_reward));
COMPONENT_FIELDS(CommunityJoinRewardCompleteWindow, FIELD(_tap), FIELD(_whatNext), FIELD(_reward));

namespace {
using Rewards = std::vector<ItemCount>;

void ShowAfterLevel(const Rewards& reward) {
    // The reward is captured by value, because the queue may call this long after the caller's
    // reference has gone. HiddenRewards::Of() runs only when the window opens, not when the entry
    // is queued.
    const auto open = [reward]() -> const AbstractWindow* {
        return CommunityJoinRewardCompleteWindow::Of(reward, HiddenRewards::Of(reward));
    };
    Game::WindowsQueueController->AddToQueue(Callback<const AbstractWindow*()>(nullptr, open), "join_rwrd");
}

/// Shows the reward for joining a team. The window opens a frame later, so that it lies over the window of
/// the new team. While a level starts, the function waits, because the start closes all windows.
Promise<> ShowInMenu(Rewards reward) {
    // Taken before the first wait, so that the reward is already held back during the frames until
    // the window opens.
    HiddenRewards held = HiddenRewards::Of(reward);
    do {
        co_await Utils::NextFrame();
    } while (Game::LevelStartPromise.IsPending());
    if (!Game::IsLoaded) co_return;
    // A level may have started during the wait. Then the window goes to the queue, which makes its
    // own hold later, and this one ends with the function.
    if (Game::IsInGame()) co_return ShowAfterLevel(reward);
    CommunityJoinRewardCompleteWindow::Of(reward, std::move(held));
}

// Takes both arguments by value, because the window that passes them is closing and may be gone
// before the half second is over.
Promise<> FlyHome(Rewards reward, HiddenRewards held) {
    co_await DelayedCall::Wait(0.5f, Game::HUD->Content);
    held.LetFly([&] { UserItems::DropItems(reward, {}, true); });
}

// The cast to void drops the promise: the coroutine runs on, and nothing waits for it.
const bool KNOWN = GlobalCommunities::ShowJoinReward.Answer([](const Rewards& reward) {
    if (Game::IsLoaded && !Game::IsInGame()) return void(ShowInMenu(reward));
    ShowAfterLevel(reward);
});
} // namespace

void CommunityJoinRewardWindow::Of() {
    const UserSettings* settings = Game::User->Settings;
    if (settings->WasCommunityJoinRewardWindowShown || settings->WasCommunityJoinReward ||
        !Game::Checks->IsCommunityAvailable() || UserCommunity::OwnTeam())
        return;
    // The window is shown only once, and without a connection the player can't join a team.
    if (!Game::Network->IsOnline()) return;
    Game::Windows->ScreenChange<CommunityJoinRewardWindow>(
        OtherWindows::Minimize, [](CommunityJoinRewardWindow* window) { window->Init(); });
}

void CommunityJoinRewardWindow::Init() {
    // The button only closes this window and doesn't join a team itself.
    SetUpButton(_btnJoin, "community_enter", this, [this] { Close(); });
    if (const Rewards& reward = Game::Settings->JoinCommunityReward; !reward.empty())
        _reward->SetItemCount(reward.front());
    // Set here and not in Of(), so that a call that opens no window doesn't use up the only
    // showing.
    Game::User->Settings->WasCommunityJoinRewardWindowShown = true;
    Game::User->Community->Chat->HasNotify.SetAndSend(false); // updates the badge of the teams' tab
}

CommunityJoinRewardCompleteWindow* CommunityJoinRewardCompleteWindow::Of(const Rewards& reward,
                                                                         HiddenRewards held) {
    return Game::Windows->ScreenChange<CommunityJoinRewardCompleteWindow>(
        OtherWindows::Minimize, [&](CommunityJoinRewardCompleteWindow* window) {
            // The items must be in place before Init(), which reads them. The hold is moved only
            // if a window opens; otherwise it ends when Of() returns.
            window->_items = reward;
            window->_held = std::move(held);
            window->Init();
        });
}

void CommunityJoinRewardCompleteWindow::Init() {
    if (!_items.empty()) _reward->SetItemCount(_items.front());
    // A tap counts only after the opening animation, so that a hasty one can't skip the reward.
    _tap->Init(Game::Localize("tap_to_continue"), {this, [this] {
                                                       if (OpenAnimEndPromise.IsResolved()) Close();
                                                   }});
    const GlobalCommunity* team = UserCommunity::OwnTeam();
    // A single participant means that the player is alone in the team, as after founding it, and
    // gets the founder's text.
    const bool isAlone = team && team->Participants.size() == 1;
    _whatNext->Set(Game::Localize(isAlone ? "join_rwrd_founder_text" : "join_rwrd_community_text_2"));
}

// Clears the way before the flight starts: the team's window closes and the main tab is selected,
// so that the items have a visible place to land.
void CommunityJoinRewardCompleteWindow::OnClose() {
    if (auto* info = Game::Windows->GetOpenWindow<CommunityInfoWindow>()) info->CloseWhenCan();
    Game::HUD->Content->MenuPanel->SelectTab(MenuSlider::TAB_MAIN);
    FlyHome(_items, std::move(_held));
}
