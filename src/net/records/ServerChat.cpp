/*
 * Binds a chat line and the records derived from it to JSON keys, and builds the line that the
 * player sends. The derived tables start from the table of ServerChatMessage and add their own
 * members.
 */
#include "net/records/ServerChat.h"

#include "net/records/Rows.h"
#include "net/records/ServerUser.h"

// The last two entries have no stored member: their values come from the methods, that is, from
// Type and SenderId.
RECORD_FIELDS(ServerChatMessage, IF_SET("tm", Time), IF_SET("src", SenderId), IF_SET("txt", Text),
              IF_SET("type", Type), IF_SET("uid", Uid1), IF_SET("uid2", Uid2), IF_SET("role", Role1),
              IF_SET("role2", Role2), COMPUTED("IsSystemMessage", IsSystemMessage),
              COMPUTED("IsUserMessage", IsUserMessage));
RECORD_FIELDS_FROM(ServerChatMessageInvite, ServerChatMessage, IF_SET("cid", CommunityId),
                   IF_SET("ttl", InviteTTL));
RECORD_FIELDS_FROM(ServerChatMessageNotice, ServerChatMessage, IF_SET("user", User), FIELD(cmmnt));
RECORD_FIELDS_FROM(ServerChatMessageNotification, ServerChatMessage, IF_SET("d", Data), IF_SET("f", Friends),
                   IF_SET("i", Item), IF_SET("ttl", Ttl), IF_SET("idx", Index));
// The map of givers has the key "data" here, while "d" in a notification is a list of strings.
RECORD_FIELDS_FROM(ServerChatMessageRequest, ServerChatMessage, FIELD(requestId), FIELD(stm), FIELD(etm),
                   FIELD(item), FIELD(cnt), FIELD(end), IF_SET("data", Data));
RECORD_FIELDS_FROM(ServerCommunityGiftData, ServerChatMessage, IF_SET("etm", EndGiftTime),
                   IF_SET("data", Data));

ServerChatMessage ServerChatMessage::CreateUserMessage(std::string text, std::int64_t time) {
    // Type stays 0, so the line does not count as a system message.
    return {.Time = time, .SenderId = CurrentUid(), .Text = std::move(text)};
}
