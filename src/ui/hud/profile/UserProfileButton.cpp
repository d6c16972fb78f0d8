/*
 * Connects the avatar button with the profile windows and keeps its two badges current. Refresh
 * runs when the player's data or the current screen changes, and reads everything anew. The static
 * methods need no button, so other code can open the profile or ask for unseen items, too.
 */
#include "ui/hud/profile/UserProfileButton.h"

#include "config/Settings.h"
#include "config/StaticData.h"
#include "config/items/Items.h"
#include "config/items/StaticProfileItem.h"
#include "core/Game.h"
#include "profile/UserData.h"
#include "profile/UserSettings.h"
#include "ui/framework/controls/buttons/BasicButton.h"
#include "ui/framework/controls/texts/TextHolder.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/hud/profile/UserAvatarView.h"
#include "ui/windows/menu/profile/ChangeProfileWindow.h"
#include "ui/windows/menu/profile/UserProfileWindow.h"

COMPONENT_FIELDS(UserProfileButton, FIELD(_userAvatarView), FIELD(_button), FIELD(_redNotification),
                 FIELD(_greenNotification));

Promise<> UserProfileButton::ShowProfile(bool forceChange) {
    std::vector<Promise<>> windows{UserProfileWindow::Of()};
    // The window for choosing opens with the type of the first unseen item, or with an empty type
    // if only forceChange asks for it.
    if (const auto unseen = UnseenItems(); forceChange || !unseen.empty())
        windows.push_back(
            AbstractWindow::WhenClosed(ChangeProfileWindow::Of(unseen.empty() ? "" : unseen.front()->Type)));
    // Set as soon as the windows are requested, not when they close, so the next Refresh already
    // hides the red dot.
    Game::User->Settings->IsProfileWasViewed = true;
    return All(windows);
}

std::vector<StaticProfileItem*> UserProfileButton::UnseenItems() {
    std::vector<StaticProfileItem*> items = Game::Static->Items->GetProfileItems();
    // Filters the copied list of pointers, and leaves the items themselves in place.
    std::erase_if(items, [](const StaticProfileItem* item) { return !item->IsUnseen(); });
    return items;
}

bool UserProfileButton::NeedShowRedNotification() {
    return Game::User && Game::Settings && Game::User->Level() >= Game::Settings->ProfileNotificationLevel &&
           !Game::User->Settings->IsProfileWasViewed;
}

void UserProfileButton::OnCreated() {
    _button->SetOnClick([] { ShowProfile(false); });
    Game::User->Updated.Add(this, &UserProfileButton::Refresh);
    Game::Windows->CurrentScreen.Subscribe(this, [this](const Ref<AbstractWindow>&) { Refresh(); });
}

void UserProfileButton::Refresh() {
    // Events may come while the game is still loading. They are ignored, and a later one brings
    // the button up to date.
    if (!Game::IsLoaded) return;
    const int unseen = UnseenItemsCount();
    _userAvatarView->SetUser(Game::User);
    _redNotification->SetActive(NeedShowRedNotification());
    _greenNotification->Owner()->SetActive(unseen > 0);
    _greenNotification->SetText(std::to_string(unseen));
}
