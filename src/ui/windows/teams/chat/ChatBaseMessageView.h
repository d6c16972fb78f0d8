#pragma once

#include "ui/windows/teams/chat/UserChatEntryView.h"

class UserAvatarView;

/// An entry of the chat with a text: what a player has written, or news about the team. It is as high as its
/// text needs.
class ChatBaseMessageView : public UserChatEntryView {
    COMPONENT(ChatBaseMessageView, UserChatEntryView)
public:
    /// Players count as online for this many seconds after the server has last heard of them.
    static constexpr int OFFLINE_INTERVAL = 300;

    static std::string GetElapsedTimeText(std::int64_t seconds);
    /// The text for a time that has passed: "just now" for up to a minute.
    static std::string GetElapsedTimeLocalized(std::int64_t seconds);
    static std::string GetElapsedTimeFromSendTimeLocalized(std::int64_t sendTime);
    static std::string GetOfflineText(std::int64_t seconds);
    static std::string GetLastSeenText(std::int64_t now, std::int64_t lastWasOnline);

private:
    void Redraw() override;
    void OnSecond() override;

    Ref<Text> userName, text, timeText;
    Ref<UserAvatarView> avatar;
};
