#pragma once

#include "engine/core/FieldTable.h"
#include "engine/core/Maybe.h"

#include <optional>
#include <string>

struct ServerUser;

/// A summary of a team, such as for the results of a search.
struct ServerCommunityBySearch {
    int Id = 0;
    int Count = 0;          ///< the number of members
    std::optional<int> Img; ///< the number of the team's emblem
    std::string Name;
    int Type = 0;
    int Index = 0;

    RECORD(ServerCommunityBySearch);
    void AfterRead();
};

/// A line of a team's chat: what a member wrote, or what happened.
struct ServerChatMessage {
    std::int64_t Time = 0;
    std::string SenderId;
    std::string Text;
    int Type = 0;
    std::string Uid1, Uid2; ///< the players whom the message is about
    int Role1 = 0, Role2 = 0;

    bool IsSystemMessage() const { return Type != 0; }
    bool IsUserMessage() const { return !SenderId.empty(); }
    /// Makes a message that the player has written.
    static ServerChatMessage CreateUserMessage(std::string text, std::int64_t time);

    RECORD(ServerChatMessage);
};

struct ServerChatMessageInvite : ServerChatMessage {
    int CommunityId = 0;
    std::int64_t InviteTTL = 0; ///< the time at which the invitation expires

    RECORD(ServerChatMessageInvite);
};

struct ServerChatMessageNotice : ServerChatMessage {
    Maybe<ServerUser> User;
    Maybe<ServerCommunityBySearch> cmmnt;

    RECORD(ServerChatMessageNotice);
};

struct ServerChatMessageNotification : ServerChatMessage {
    MaybeList<std::string> Data;
    MaybeList<std::string> Friends;
    std::optional<int> Item;
    std::optional<std::int64_t> Ttl;
    std::optional<int> Index;

    RECORD(ServerChatMessageNotification);
};

/// A member's request to the team for an item.
struct ServerChatMessageRequest : ServerChatMessage {
    int requestId = 0;
    std::optional<std::int64_t> stm, etm;
    std::optional<int> item, cnt;
    std::optional<int> end;          ///< when the member has taken the last of the items
    MaybeMap<std::string, int> Data; ///< number of items by the giver's uid; 0 once they are taken

    RECORD(ServerChatMessageRequest);
};

struct ServerCommunityGiftData : ServerChatMessage {
    std::optional<std::int64_t> EndGiftTime;
    MaybeMap<std::string, int> Data;

    RECORD(ServerCommunityGiftData);
};
