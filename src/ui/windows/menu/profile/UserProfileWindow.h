#pragma once

#include "core/Service.h"
#include "engine/core/Color.h"
#include "ui/framework/windows/AbstractWindow.h"

class BasicButton;
class CaptionedTextHolder;
class IconTextHolder;
class Text;
class UserAvatarView;
class UserData;
class UserInfoStatsView;

/// Shows the name, picture, team and progress of a player. Players can change their own profile from here.
class UserProfileWindow : public AbstractWindow {
    COMPONENT(UserProfileWindow, AbstractWindow)
public:
    /// Opens the profile of this player, by default that of the player at this device. Resolved when the
    /// window has closed. The window doesn't open if the player's team can't be loaded.
    static Promise<> Of(UserData* userData = nullptr);

private:
    void Init(UserData* userData);
    void ShowRegistrationDate();
    void ShowTeam(const class GlobalCommunity* team);
    void ShowProgress();
    void UpdateVisual();

    Ref<Text> _title, _userName;
    Ref<UserAvatarView> _avatar;
    Ref<IconTextHolder> _community, _regDate;
    Ref<CaptionedTextHolder> _levelBig, _level, _league;
    Ref<UserInfoStatsView> _statsView;
    Ref<Object> _leagueStats;
    Ref<BasicButton> _communityButton, _editProfile;

    Service<UserData> _user;
    Color _nameColor; ///< colour of a name that isn't golden
};
