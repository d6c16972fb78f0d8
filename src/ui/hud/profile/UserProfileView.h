#pragma once

#include "engine/scene/Object.h"

class BasicButton;
class UserAvatarView;
class UserData;

/// A player's picture, for example in the row of a ranking. A tap offers to open the player's profile.
class UserProfileView : public Component {
    COMPONENT(UserProfileView, Component)
public:
    void SetUser(UserData* user);

private:
    Ref<UserAvatarView> _avatarView;
    Ref<BasicButton> _button;
};
