#pragma once

#include "engine/core/Counted.h"
#include "net/records/ServerChat.h"

class UserData;
struct CommunityParticipant;

// What stands in a team's chat and is only read. Names and texts come from other players and are plain text,
// never markup.

/// Anything in the chat.
class UserChatMessage : public Counted {
public:
    explicit UserChatMessage(const ServerChatMessage& record)
        : _record(record) {}
    /// A player's line, or one about the team.
    static Keep<UserChatMessage> OfLine(const ServerChatMessage& record);

    std::int64_t Time() const { return _record.Time; }
    const std::string& SenderId() const { return _record.SenderId; }
    bool AuthorSelf() const;
    virtual std::string SenderName() const { return SenderId(); }
    virtual std::string Text() const { return _record.Text; }
    /// Lines have no numbers: one that comes again is known by all that it says.
    bool IsSameAs(const ServerChatMessage& record) const;

    /// Null for somebody whom the player's team doesn't know.
    static UserData* GetUserData(const std::string& uid);
    static std::string GetNameByUid(const std::string& uid);
    UserData* UserDataSender() const { return GetUserData(SenderId()); }
    UserData* UserData1() const { return GetUserData(_record.Uid1); }
    UserData* UserData2() const { return GetUserData(_record.Uid2); }
    std::string Participant1Name() const { return GetNameByUid(_record.Uid1); }
    std::string Participant2Name() const { return GetNameByUid(_record.Uid2); }

protected:
    ServerChatMessage _record;
};

/// Sent by a player.
class UserChatCommonMessage : public UserChatMessage {
public:
    using UserChatMessage::UserChatMessage;

    const CommunityParticipant* Sender() const;
    std::string SenderName() const override;
};

/// Somebody has come, gone, or got another role.
class SystemChatMessage : public UserChatMessage {
public:
    enum Type { ComeIn = 1, ComeOut = 2, RoleChanged = 3, InvitedBy = 4, AdoptedBy = 5 };
    using UserChatMessage::UserChatMessage;

    std::string SenderName() const override;
    std::string Text() const override;

private:
    std::string Key() const;
};

enum class ChatNoticeType { Exclude = 1, Deny = 2, Invite = 3 };

/// To the player alone, about a team.
class CommunityNotice : public UserChatCommonMessage {
public:
    explicit CommunityNotice(const ServerChatMessageNotice& record);

    const Maybe<ServerCommunityBySearch> Community;
    const Keep<UserData> User;
    const ChatNoticeType Type;

    std::string SenderName() const override;
    std::string Text() const override;
};

/// To another team. It stays until the server takes it back.
class CommunityInvite : public UserChatCommonMessage {
public:
    explicit CommunityInvite(const ServerChatMessageInvite& record);
    void Update(const ServerChatMessageInvite& record);

    int CommunityId = 0;
    std::int64_t InviteTTL = 0;
    /// Without it the team is looked for among those of the player's friends.
    Maybe<ServerCommunityBySearch> CommunityBySearch;

    std::string Text() const override;
};

/// Somebody wants to join the player's team.
class CommunityRequest : public UserChatCommonMessage {
public:
    CommunityRequest(const std::string& uid, std::int64_t time)
        : UserChatCommonMessage({.Time = time, .SenderId = uid}) {}

    const std::string& Uid() const { return SenderId(); }
    void SetTime(std::int64_t time) { _record.Time = time; }
    /// The key of a text that takes the name.
    std::string Text() const override { return "cmnt_request_message"; }
};
