/*
 * Joins the chat to the player's team, the request buttons and two ways of typing a message.
 * OnStart connects the buttons and subscribes UpdateVisual to changes of the chat and of the
 * communities. ShowKeyboard chooses between the device's keyboard, which TypeOnScreen polls frame
 * by frame, and the input field, which EndEdit reads. Both ways leave the text in _messageText and
 * end in Send. A text that fails to go out is kept in _unsentText until ShowKeyboard offers it
 * again.
 */
#include "ui/windows/teams/chat/ChatCommunityPanel.h"

#include "config/Settings.h"
#include "core/Game.h"
#include "core/Utils.h"
#include "engine/data/Unicode.h"
#include "engine/device/OutsideServices.h"
#include "engine/device/ScreenKeyboard.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Keyboard.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/Text.h"
#include "events/GlobalData.h"
#include "foundation/ObservableUtils.h"
#include "profile/GameChecks.h"
#include "profile/UserData.h"
#include "profile/UserSettings.h"
#include "social/chat/UserChat.h"
#include "social/teams/GlobalCommunities.h"
#include "social/teams/UserCommunity.h"
#include "ui/framework/controls/buttons/SetUpButton.h"
#include "ui/framework/windows/InfoWindow.h"
#include "ui/windows/teams/chat/ChatItemRequestBtn.h"
#include "ui/windows/teams/chat/ChatView.h"
#include "ui/windows/teams/team/CommunityInfoWindow.h"
#include "ui/windows/teams/team/CommunityView.h"

COMPONENT_FIELDS(ChatCommunityPanel, FIELD(_summary), FIELD(_btnInfo), FIELD(_btnMessage),
                 FIELD(_btnRequestLives), FIELD(_btnRequestCollection), FIELD(_messageInputContainer),
                 FIELD(_messageInput), FIELD(_messageSubmit), FIELD(_chatView));

void ChatCommunityPanel::OnStart() {
    SetUpButton(_btnInfo, "cmnt_info", [] { CommunityInfoWindow::Of(Game::User->Community->Id()); });
    SetUpButton(_btnMessage, "message", this, [this] { ShowKeyboard(); });
    _btnRequestLives->Init(Game::Localize("request"), Game::Settings->COMMUNITY_REQUEST_ITEM_LIVE());
    _btnRequestCollection->Init(Game::Localize("request"),
                                Game::Settings->COMMUNITY_REQUEST_ITEM_COLLECTION());

    _messageInput->SetPlaceholder(Game::Localize("message_placeholder"));
    _messageInput->SetLimit(MESSAGE_LIMIT);
    _messageInput->Submitted.Add(this, [this](const std::string&) { EndEdit(); });
    // Losing the focus closes the box only with the Back key. A tap on the submit button may also
    // take the focus, and the button must still be there to receive the click.
    _messageInput->WasDeselected.Add(this, [this] {
        if (Keyboard::Pressed(Key::Back)) _messageInputContainer->SetActive(false);
    });
    _messageSubmit->SetOnClick(this, [this] { EndEdit(); });
    // The message button counts as inside. Otherwise a tap on it would hide the box as well as
    // open it.
    ObservableUtils::DoWhenClickedOutside({_messageInputContainer, _btnMessage->Owner()}, this,
                                          [this] { _messageInputContainer->SetActive(false); });

    Game::User->Community->Chat->Updated.Add(this, [this] { UpdateVisual(); });
    Game::Global->Communities->Updated.Add(this, [this] { UpdateVisual(); });
    UpdateVisual();
}

void ChatCommunityPanel::OnShow() {
    Game::User->Community->Chat->OnChatShow();
    RefreshButtons();
}

void ChatCommunityPanel::OnHide() {
    Game::User->Community->Chat->OnChatClose();
}

void ChatCommunityPanel::UpdateVisual() {
    const GlobalCommunity* team = UserCommunity::OwnTeam();
    // Updates that arrive while the panel is inactive are skipped. OnEnabled calls this method
    // again and so catches up.
    if (!team || !Owner()->Active()) return;
    _summary->Init(team->Summary());
    RefreshButtons();
}

void ChatCommunityPanel::RefreshButtons() {
    _btnMessage->Owner()->SetActive(Game::User->Settings->IsChatOn);
    _btnRequestCollection->Owner()->SetActive(Game::Checks->IsCollectionsAvailable() &&
                                              Game::Settings->COMMUNITY_REQUEST_ITEM_COLLECTION());
    _btnRequestLives->Refresh();
    _btnRequestCollection->Refresh();
}

// --- Writing a message ---

void ChatCommunityPanel::ShowKeyboard() {
    const int team = Game::User->Community->Id();
    // The exchange stores the new id and returns the old one. If the last text was for team 7 and
    // the player is now in team 9, it returns 7, and the drafts are cleared.
    if (std::exchange(_writtenTo, team) != team) { // a text that was begun for another team is dropped
        _messageText.clear();
        _unsentText.clear();
        _messageInput->Set("");
    }
    if (OutsideServices::All().keyboard->Exists()) {
        _messageText = AndUnsent(_messageText);
        return void(TypeOnScreen());
    }
    // A second tap could hit the button that appears now and sends the text.
    Pointer::IgnoreSecondTap();
    _messageInputContainer->SetActive(true);
    _messageInput->Set(AndUnsent(_messageInput->Get()));
    _messageInput->Select();
}

Promise<> ChatCommunityPanel::TypeOnScreen() {
    using State = ScreenKeyboard::State;
    const Keep<ScreenKeyboard> keyboard = OutsideServices::All().keyboard;
    keyboard->Open(_messageText, Game::Localize("message_placeholder"), MESSAGE_LIMIT);
    while (keyboard->GetState() == State::Open) {
        // The draft is copied in every frame, so it survives when the panel is hidden during
        // typing, and the next ShowKeyboard starts with it.
        _messageText = keyboard->Text();
        co_await Utils::NextFrame();
        // The player may have been removed from the team.
        if (!Exists() || !Owner()->Active()) co_return keyboard->Close();
    }
    // Only cancelling throws the draft away. If the keyboard ends in a state other than Cancelled
    // or Done, the text stays for the next time.
    if (keyboard->GetState() == State::Cancelled) _messageText.clear();
    if (keyboard->GetState() != State::Done) co_return;
    _messageText = keyboard->Text();
    // After a second tap on the button, this function runs twice. Closing the keyboard keeps the other run
    // from sending the text again.
    keyboard->Close();
    Send();
}

void ChatCommunityPanel::EndEdit() {
    Pointer::IgnoreSecondTap();
    _messageText = _messageInput->Get();
    // Send empties the input field, so if EndEdit runs twice for one message, the second run finds
    // a blank text and sends nothing.
    Send();
    _messageInputContainer->SetActive(false);
}

void ChatCommunityPanel::Send() {
    if (IsBlank(_messageText)) return;
    _chatView->ScrollToBottom();
    // The text is taken out before sending, so it can't go out twice. The failure handler has its
    // own copy, because the player may be typing something new by then.
    const std::string line = std::exchange(_messageText, "");
    _messageInput->Set("");
    // AndUnsent puts earlier failures first. If "Hi" fails and then "Anyone?", _unsentText becomes
    // "Hi Anyone?".
    Game::User->Community->Chat->SendMessage(line).Catch(
        this, [this, line](const Failure&) { _unsentText = AndUnsent(line); });
}

std::string ChatCommunityPanel::AndUnsent(const std::string& written) {
    // Taking the text clears the store, so it is offered once and isn't added again at the next
    // call.
    const std::string unsent = std::exchange(_unsentText, "");
    return unsent + (unsent.empty() || written.empty() ? "" : " ") + written;
}
