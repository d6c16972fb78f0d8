#pragma once

#include "ui/framework/controls/buttons/TabPages.h"
#include "ui/hud/menu/MenuScreen.h"

class ChatCommunityPanel;

/// The menu's tab of teams: the chat for a member, the list and the form for anybody else, or why there is
/// neither.
class TeamsScreen : public MenuScreen {
    COMPONENT(TeamsScreen, MenuScreen)
public:
    void CheckCommunityStatus(bool onShow);

    void OnStart() override;
    void OnShow() override;
    void OnHide() override;

private:
    Ref<Object> _header, _joinPanel, _lowLevel, _noConnection;
    Ref<ChatCommunityPanel> _chatPanel;
    bool _wasOpened = false; ///< and not just passed: what the chat says was read
};

/// Two pages: the teams that there are, and the form for a new one.
class JoinCommunityPanel : public Component {
    COMPONENT(JoinCommunityPanel, Component)
public:
    void OnStart() override;

private:
    static void OnTabSelect(BasicButton* button, bool isSelected, int index);

    TabPages _pages;
};
