#pragma once

#include "social/chat/UserChat.h"

/// The entries that the chat shows, from top to bottom. EntryOf() decides their order.
class VisibleChatEntries {
public:
    static bool IsMessageNeedDraw(const UserChatMessage* message);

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
