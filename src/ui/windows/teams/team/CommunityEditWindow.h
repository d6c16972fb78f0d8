#pragma once

#include "ui/framework/windows/AbstractWindow.h"

class ButtonText;
class CommunityEditView;
class GlobalCommunity;

/// The form for a leader or co-leader. It stays, with what was typed, until the server has taken it, or the
/// player may no longer edit the team.
class CommunityEditWindow : public AbstractWindow {
    COMPONENT(CommunityEditWindow, AbstractWindow)
public:
    static CommunityEditWindow* Of(const GlobalCommunity& community);

private:
    void CloseWithoutTheRight();

    Ref<CommunityEditView> _form;
    Ref<ButtonText> _btnCancel;
};
