#pragma once

#include "ui/windows/teams/chat/UserChatEntryView.h"

class ButtonText;
class Image;
class Slider;

/// An entry of the chat in which a member asks for lives or for pieces of a collection. The others have a
/// button to help.
class ChatItemRequestView : public UserChatEntryView {
    COMPONENT(ChatItemRequestView, UserChatEntryView)
private:
    void OnInit() override;
    void Redraw() override;
    Promise<> OnBtnHelpClick();

    Ref<Text> header, subTitle, sliderText;
    Ref<ButtonText> btnHelp;
    Ref<Image> sliderIcon;
    Ref<Slider> slider;
};

/// An entry of the chat for a player who wants to join the team, with buttons to accept or refuse.
class ChatPlayerRequestView : public UserChatEntryView {
    COMPONENT(ChatPlayerRequestView, UserChatEntryView)
private:
    void OnInit() override;
    void Redraw() override;
    Promise<> SendRequest(bool isAccepted);

    Ref<Text> _header;
    Ref<ButtonText> _btnYes, _btnNo;
    Ref<class UserProfileView> _profileView;
};
