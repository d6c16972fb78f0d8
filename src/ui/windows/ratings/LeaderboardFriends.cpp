/*
 * Loads the player's friends and lists them with the player, highest level first. OnEnabled
 * chooses between list and sign-in button, and starts Load if the list is shown. Fill then builds
 * `_items`, from which the list asks for its cells through SetCell.
 */
#include "ui/windows/ratings/LeaderboardFriends.h"

#include "engine/time/Streams.h"
#include "net/ServerLogs.h"
#include "profile/GameChecks.h"
#include "profile/UserData.h"
#include "social/MobileSocialConnector.h"
#include "social/SocialNetwork.h"
#include "social/UserFriends.h"
#include "social/adapters/AbstractSocialAdapter.h"
#include "ui/framework/controls/buttons/SetUpButton.h"
#include "ui/framework/windows/Loader.h"
#include "ui/windows/ratings/RatingRows.h"

COMPONENT_FIELDS(LeaderboardFriends, FIELD(_mainContainer), FIELD(_socialConnect), FIELD(_loginButton),
                 FIELD(_list), FIELD(_loader));

void LeaderboardFriends::OnCreated() {
    _list->SetSource(this);
    SetUpButton(_loginButton, "rating_fb_login", [] { MobileSocialConnector::SignIn("fb"); });
}

void LeaderboardFriends::OnEnabled() {
    ServerLogs::SendRatingsTab("friends");
    // The containers are updated even while a load is running. The flag is set only when the list
    // is shown, and it stops a second load if the page is reopened before the first has ended.
    if (!UpdateContainers() || std::exchange(_isInProcess, true)) return;
    Load().Finally(this, [this] {
        _isInProcess = false;
        if (_loader) _loader->Hide();
    });
}

bool LeaderboardFriends::UpdateContainers() {
    const bool isLoggedIn = !Game::Checks->NeedFb() || Game::Social->Adapter->IsLoggedIn;
    _mainContainer->SetActive(isLoggedIn);
    _socialConnect->SetActive(!isLoggedIn);
    return isLoggedIn;
}

Promise<> LeaderboardFriends::Load() {
    co_await Streams::NextFrame(); // the list can't be filled before its own OnEnabled
    _loader->Show();
    co_await Game::User->Friends->Load(false, false);
    // The page may have been closed or the player signed out during the load, so all of this is
    // tested again.
    if (Exists() && ActiveAndEnabled() && UpdateContainers()) Fill();
}

void LeaderboardFriends::Fill() {
    _items = Game::User->Friends->GetRealServerData();
    _items.push_back(Game::User->ToServerUser());
    // Sorts downwards, and a user without level data counts as level 0. The sort is stable and the
    // player was added last, so friends on the same level stand above the player.
    std::ranges::stable_sort(_items, std::greater(), [](const ServerUser& user) {
        return user.LevelData ? user.LevelData->LevelId : 0;
    });
    // The list reads `_items` by index, so it must be reloaded once the new order is complete.
    _list->Reload();
}

void LeaderboardFriends::SetCell(Object* cell, int index) {
    cell->Get<LeaderboardPlayerItemView>()->InitFriend(index, _items[index]);
}
