#pragma once

#include "engine/core/Counted.h"
#include "net/records/ServerChat.h"

class UserData;
struct CommunityParticipant;

// Entries of a team's chat. Names and texts in them may come from other players, so show them as plain text,
// without markup.

/// The base class of all entries in a team's chat.
class UserChatMessage : public Counted {
public:
    explicit UserChatMessage(const ServerChatMessage& record)
        : _record(record) {}
    /// Creates the entry for a message that a player or the server has written.
    static Keep<UserChatMessage> OfLine(const ServerChatMessage& record);

    std::int64_t Time() const { return _record.Time; }
    const std::string& SenderId() const { return _record.SenderId; }
    bool AuthorSelf() const;
    virtual std::string SenderName() const { return SenderId(); }
    virtual std::string Text() const { return _record.Text; }
    /// True if the record is this message. Messages have no ids, so all their values are compared.
    bool IsSameAs(const ServerChatMessage& record) const;

    /// The player with this uid. Null if the current player's team doesn't know them.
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

/// A message that a player has written, and the base class of most other entries.
class UserChatCommonMessage : public UserChatMessage {
public:
    using UserChatMessage::UserChatMessage;

    const CommunityParticipant* Sender() const;
    std::string SenderName() const override;
};

/// A message of the server, for example about a new member.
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

/// A notice to the player, for example that a team has removed them.
class CommunityNotice : public UserChatCommonMessage {
public:
    explicit CommunityNotice(const ServerChatMessageNotice& record);

    const Maybe<ServerCommunityBySearch> Community;
    const Keep<UserData> User;
    const ChatNoticeType Type;

    std::string SenderName() const override;
    std::string Text() const override;
};

/// An invitation to a team. It stays in `UserChat::AllInvites` until the server tells the device to remove
/// it.
class CommunityInvite : public UserChatCommonMessage {
public:
    explicit CommunityInvite(const ServerChatMessageInvite& record);
    void Update(const ServerChatMessageInvite& record);

    int CommunityId = 0;
    std::int64_t InviteTTL = 0;
    /// Nothing sets this member, so `Text` takes the team's name from `GetFriendCommunity`.
    Maybe<ServerCommunityBySearch> CommunityBySearch;

    std::string Text() const override;
};

/// The request of a player who wants to join the current player's team.
class CommunityRequest : public UserChatCommonMessage {
public:
    CommunityRequest(const std::string& uid, std::int64_t time)
        : UserChatCommonMessage({.Time = time, .SenderId = uid}) {}

    const std::string& Uid() const { return SenderId(); }
    void SetTime(std::int64_t time) { _record.Time = time; }
    /// The key of a text with a placeholder for the player's name.
    std::string Text() const override { return "cmnt_request_message"; }
};
