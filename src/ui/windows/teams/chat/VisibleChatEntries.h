#pragma once

#include "social/chat/UserChat.h"

/// The entries that the chat shows, in the order of their time. Gifts from the café pass come after them and,
/// if the settings say so, the requests that the player can still help with come last.
class VisibleChatEntries {
public:
    static bool IsMessageNeedDraw(const UserChatMessage* message);

    /// Loads the chat's entries. Those of the same second have this order: texts, requests for items, players
    /// who want to join, gifts from the team offer.
    void Load(const UserChat& chat);

    int Count() const { return static_cast<int>(_entries.size()); }
    UserChatMessage* At(int index) const { return _entries[static_cast<std::size_t>(index)].message; }

private:
    struct Entry {
        Keep<UserChatMessage> message;
        std::pair<int, std::int64_t> order;
    };
    static Entry EntryOf(UserChatMessage* message);

    std::vector<Entry> _entries;
};
