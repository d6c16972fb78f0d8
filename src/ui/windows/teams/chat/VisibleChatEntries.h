#pragma once

#include "social/chat/UserChat.h"

/// What the chat shows, in its order: by time, then the gifts of passes, and last, where the settings say so,
/// the requests that the player can still help with.
class VisibleChatEntries {
public:
    static bool IsMessageNeedDraw(const UserChatMessage* message);

    /// Of one second, lines come first, then item requests, applicants and treats.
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
