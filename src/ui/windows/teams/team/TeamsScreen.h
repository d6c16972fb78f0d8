#pragma once

#include "ui/framework/controls/buttons/TabPages.h"
#include "ui/hud/menu/MenuScreen.h"

class ChatCommunityPanel;

/// The menu's tab of teams. A member sees the team's chat, any other player the list of teams and the form
/// for a new one. Without a connection, or below the level for teams, the tab says so instead.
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
    bool _wasOpened = false; ///< the player has selected this tab, so OnHide marks the chat as read
};

/// The part of the teams' tab for a player without a team: a page with the list of teams, and one with the
/// form for a new team.
class JoinCommunityPanel : public Component {
    COMPONENT(JoinCommunityPanel, Component)
public:
    void OnStart() override;

private:
    static void OnTabSelect(BasicButton* button, bool isSelected, int index);

    TabPages _pages;
};
