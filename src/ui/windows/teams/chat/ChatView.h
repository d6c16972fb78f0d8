#pragma once

#include "engine/data/Template.h"
#include "engine/scene/Component.h"
#include "ui/windows/teams/chat/ChatHistory.h"

#include <deque>

class ScrollRect;
class UserChatEntryView;

/// The scrolling chat. Views are made for the newest entries, and for older ones page by page when the player
/// gets to the top. It stacks them by itself, from the bottom, and only those in sight are active: a long
/// chat scrolls like a short one.
class ChatView : public Component {
    COMPONENT(ChatView, Component)
public:
    static constexpr int PAGE_SIZE = 20;

    void BuildChatStart();
    void LoadNextPage();
    void InsertChatMessage(UserChatMessage* message);
    /// At once, without its way of going.
    void DestroyChatMsg(const UserChatMessage* message);
    void ScrollToBottom();
    int ShownCount() const { return static_cast<int>(_shown.size()); }
    /// For developers: two pages of old lines.
    void DebugAddFakeHistory();

    void OnEnabled() override;
    void OnDisabled() override;
    void OnUpdate() override;

private:
    void Listen(UserChat& chat);
    /// One page of it.
    void ShowNewest();
    const Template& TemplateOf(const UserChatMessage* message) const;
    UserChatEntryView* SpawnTemplate(UserChatMessage* message);
    void RebuildChatLayout();
    void ShowThoseInSight();
    /// The place in the history of the oldest that has a view; all after it have one too.
    int FirstShown() const { return _history.Count() - ShownCount(); }

    Ref<ScrollRect> chatScroll;
    Template messageOther, messageSelf, messageSystem, itemRequestOther, itemRequestSelf, playerRequest,
        offerTeam, passRewardView;
    float spacing = 10;

    ChatHistory _history;
    std::deque<Ref<UserChatEntryView>> _shown;
    std::vector<Subscription> _listening;
    int _arrived = 0; ///< of which views were made in this frame
    /// More have come in one frame than a page holds: the newest get their views in the next one.
    bool _isFlooded = false;
    bool _showsApplicants = false;
    double _nextLoad = 0;
};
