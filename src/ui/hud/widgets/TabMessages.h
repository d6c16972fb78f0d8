#pragma once

#include "engine/scene/Component.h"

class BasicButton;
class Text;

// Messages that a tab shows instead of its content.

class NoticePanel : public Component {
    COMPONENT(NoticePanel, Component)
protected:
    Ref<Text> _text;
};

class NoConnectionPanel : public NoticePanel {
    COMPONENT(NoConnectionPanel, NoticePanel)
public:
    void OnStart() override;
};

/// Asks the player to sign in to the social network.
class FBConnectPanel : public NoticePanel {
    COMPONENT(FBConnectPanel, NoticePanel)
public:
    void OnStart() override;
};

/// Tells the player which level unlocks teams.
class TeamLowLevelPanel : public NoticePanel {
    COMPONENT(TeamLowLevelPanel, NoticePanel)
public:
    void OnStart() override;
};

/// A button, and the text that labels it.
class ButtonWithTextLabel : public Component {
    COMPONENT(ButtonWithTextLabel, Component)
public:
    Ref<BasicButton> btn;
    Ref<Text> text;
};
