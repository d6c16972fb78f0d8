#pragma once

#include "engine/scene/Object.h"

class BasicButton;
class UserAvatarView;
class UserData;

/// A player's picture in the row of a team, a rating or a race. A tap offers to open the profile.
class UserProfileView : public Component {
    COMPONENT(UserProfileView, Component)
public:
    void SetUser(UserData* user);

private:
    Ref<UserAvatarView> _avatarView;
    Ref<BasicButton> _button;
};
