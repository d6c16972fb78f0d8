#pragma once

#include "engine/data/Template.h"
#include "engine/scene/Component.h"
#include "ui/windows/teams/chat/VisibleChatEntries.h"

#include <deque>

class ScrollRect;
class UserChatEntryView;

/// The scrolling chat. Views are made for the newest entries, and for older ones page by page when the player
/// gets to the top. It stacks them by itself, from the bottom, and only those in sight are active: a long
/// chat scrolls like a short one. When the chat changes, a player who reads further up keeps their place, and
/// nothing moves under a finger.
class ChatView : public Component {
    COMPONENT(ChatView, Component)
public:
    static constexpr int PAGE_SIZE = 20;

    /// The views follow before the next frame is drawn. While the player presses something, they wait, unless
    /// the chat has just come into sight.
    void BuildChatStart() { _isOutdated = true; }
    void LoadNextPage();
    void ScrollToBottom();
    int ShownCount() const { return static_cast<int>(_shown.size()); }
    /// For developers: two pages of old lines.
    void DebugAddFakeHistory();

    void OnEnabled() override;
    void OnDisabled() override;
    void OnLateUpdate() override;

private:
    void Listen(UserChat& chat);
    /// Entries that stay keep their views.
    void ShowHistory();
    const Template& TemplateOf(const UserChatMessage* message) const;
    UserChatEntryView* SpawnTemplate(UserChatMessage* message);
    /// The entry given stays where the player sees it.
    void RebuildChatLayout(const Object* still = nullptr);
    void ShowThoseInSight();
    /// The place in the history of the oldest that has a view; all after it have one too.
    int FirstShown() const { return _history.Count() - ShownCount(); }

    Ref<ScrollRect> chatScroll;
    Template messageOther, messageSelf, messageSystem, itemRequestOther, itemRequestSelf, playerRequest,
        offerTeam, passRewardView;
    float spacing = 10;

    VisibleChatEntries _history;
    std::deque<Ref<UserChatEntryView>> _shown;
    std::vector<Subscription> _listening;
    bool _isOutdated = false; ///< the chat has changed since its views were made
    bool _isNew = true;       ///< it has shown nothing since it came into sight
    double _nextLoad = 0;
};
