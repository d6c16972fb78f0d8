#pragma once

#include "social/chat/UserChat.h"

/// The entries that the chat shows, in the order of their time. EntryOf() puts some kinds after all others.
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
