#pragma once

#include "engine/core/Promise.h"
#include "engine/scene/Component.h"

class BasicButton;
class ButtonText;
class ChatItemRequestBtn;
class ChatView;
class CommunityView;
class InputField;

/// The part of the teams' tab around the chat: the player's team above it, and the buttons to write and to
/// ask for items below it.
class ChatCommunityPanel : public Component {
    COMPONENT(ChatCommunityPanel, Component)
public:
    static constexpr int MESSAGE_LIMIT = 200;

    void OnShow();
    void OnHide();

    void OnStart() override;
    void OnEnabled() override { UpdateVisual(); }

private:
    void UpdateVisual();
    void RefreshButtons();
    void ShowKeyboard();
    Promise<> TypeOnScreen();
    void EndEdit();
    void Send();

    Ref<CommunityView> _summary;
    Ref<ButtonText> _btnInfo, _btnMessage;
    Ref<ChatItemRequestBtn> _btnRequestLives, _btnRequestCollection;
    Ref<Object> _messageInputContainer;
    Ref<InputField> _messageInput;
    Ref<BasicButton> _messageSubmit;
    Ref<ChatView> _chatView;

    /// Returns the text that couldn't be sent, followed by `written`, and clears `_unsentText`.
    std::string AndUnsent(const std::string& written);

    int _writtenTo = 0;       ///< the id of the team for which the text was typed
    std::string _messageText; ///< text that is typed but not sent yet
    std::string _unsentText;  ///< text that couldn't be sent, for another try
};
