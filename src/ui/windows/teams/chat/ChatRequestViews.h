#pragma once

#include "ui/windows/teams/chat/UserChatEntryView.h"

class ButtonText;
class Image;
class Slider;

/// Somebody asks for lives or for pieces of a collection. The player's own has no button.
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

/// Somebody wants to join.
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
