#pragma once

#include "ui/framework/windows/AbstractWindow.h"

class ButtonText;
class CommunityEditView;
class GlobalCommunity;

/// The window in which a leader or co-leader edits the team's settings. After "Save", the window closes when
/// the server has accepted the changes.
class CommunityEditWindow : public AbstractWindow {
    COMPONENT(CommunityEditWindow, AbstractWindow)
public:
    static CommunityEditWindow* Of(const GlobalCommunity& community);

private:
    void CloseWithoutTheRight();

    Ref<CommunityEditView> _form;
    Ref<ButtonText> _btnCancel;
};
