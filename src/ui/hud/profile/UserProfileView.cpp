/*
 * Shows a player's avatar and links it to the profile. A tap first opens a hint at the button, and
 * the hint gets the callback that opens the profile window.
 */
#include "ui/hud/profile/UserProfileView.h"

#include "profile/UserData.h"
#include "ui/framework/controls/buttons/BasicButton.h"
#include "ui/framework/windows/ButtonHint.h"
#include "ui/hud/profile/UserAvatarView.h"
#include "ui/windows/menu/profile/UserProfileWindow.h"

COMPONENT_FIELDS(UserProfileView, FIELD(_avatarView), FIELD(_button));

void UserProfileView::SetUser(UserData* user) {
    _avatarView->SetUser(user);
    const Callback<> openProfile{user, [user] { UserProfileWindow::Of(user); }};
    _button->SetOnClick(this,
                        [this, openProfile] { ButtonHint::OfUserProfile(_button->Owner(), openProfile); });
}
