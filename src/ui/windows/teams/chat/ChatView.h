#pragma once

#include "engine/data/Template.h"
#include "engine/scene/Component.h"
#include "ui/windows/teams/chat/VisibleChatEntries.h"

#include <deque>

class ScrollRect;
class UserChatEntryView;

/// The scrolling list of the chat's entries. It creates views for the newest entries, and for older ones page
/// by page when the player scrolls to the top. Only the views in sight are active.
class ChatView : public Component {
    COMPONENT(ChatView, Component)
public:
    static constexpr int PAGE_SIZE = 20;

    /// Marks the list as outdated, so that OnLateUpdate() updates it.
    void BuildChatStart() { _isOutdated = true; }
    void LoadNextPage();
    void ScrollToBottom();
    int ShownCount() const { return static_cast<int>(_shown.size()); }
    /// Adds two pages of invented old entries.
    void DebugAddFakeHistory();

    void OnEnabled() override;
    void OnDisabled() override;
    void OnLateUpdate() override;

private:
    void Listen(UserChat& chat);
    /// Creates views for new entries, and destroys those of entries that are gone.
    void ShowHistory();
    const Template& TemplateOf(const UserChatMessage* message) const;
    UserChatEntryView* SpawnTemplate(UserChatMessage* message);
    /// Stacks the views from the bottom up. `still` is the entry that must not move on the screen.
    void RebuildChatLayout(const Object* still = nullptr);
    void ShowThoseInSight();
    /// The index of the first entry that has a view. All entries after it have one, too.
    int FirstShown() const { return _history.Count() - ShownCount(); }

    Ref<ScrollRect> chatScroll;
    Template messageOther, messageSelf, messageSystem, itemRequestOther, itemRequestSelf, playerRequest,
        offerTeam, passRewardView;
    float spacing = 10;

    VisibleChatEntries _history;
    std::deque<Ref<UserChatEntryView>> _shown;
    std::vector<Subscription> _listening;
    bool _isOutdated = false; ///< ShowHistory() is due
    bool _isNew = true;       ///< true if ShowHistory() doesn't wait for the end of a touch
    double _nextLoad = 0;
};
