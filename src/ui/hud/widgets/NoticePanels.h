#pragma once

#include "engine/scene/Component.h"

class BasicButton;
class Text;

// What a tab says in place of its content.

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

/// Invites to sign in.
class FBConnectPanel : public NoticePanel {
    COMPONENT(FBConnectPanel, NoticePanel)
public:
    void OnStart() override;
};

/// From which level there are teams.
class TeamLowLevelPanel : public NoticePanel {
    COMPONENT(TeamLowLevelPanel, NoticePanel)
public:
    void OnStart() override;
};

/// A button with a label that stands apart from it.
class ButtonWithTextLabel : public Component {
    COMPONENT(ButtonWithTextLabel, Component)
public:
    Ref<BasicButton> btn;
    Ref<Text> text;
};
