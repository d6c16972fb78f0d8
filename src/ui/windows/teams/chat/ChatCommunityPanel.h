#pragma once

#include "engine/core/Promise.h"
#include "engine/scene/Component.h"

class BasicButton;
class ButtonText;
class ChatItemRequestBtn;
class ChatView;
class CommunityView;
class InputField;

/// What stands around the chat: the team above it, and below it the buttons to ask and to write.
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

    /// With the lines that came back since.
    std::string AndUnsent(const std::string& written);

    int _writtenTo = 0;       ///< the id of the team
    std::string _messageText; ///< typed and not sent yet
    std::string _unsentText;  ///< sent and refused; it waits for the next time that the player writes
};
