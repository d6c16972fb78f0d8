/*
 * Turns server records into chat entries and gives each its sender's name and its text. `OfLine`
 * chooses the class for a line of the chat; notices and invitations are built by their own
 * constructors. System lines, notices and invitations make their text from localization keys when
 * it is asked for, with names looked up in the player's own team or taken from the entry itself.
 */
#include "social/chat/UserChatMessage.h"

#include "core/Game.h"
#include "events/GlobalData.h"
#include "events/GlobalUsers.h"
#include "net/records/ServerUser.h"
#include "social/teams/GlobalCommunities.h"
#include "social/teams/UserCommunity.h"

// A line that is marked neither as system nor as user message also becomes a `SystemChatMessage`.
// If it has no text and a type that `Key` doesn't know, its text is empty.
Keep<UserChatMessage> UserChatMessage::OfLine(const ServerChatMessage& record) {
    if (record.IsSystemMessage() || !record.IsUserMessage()) return Make<SystemChatMessage>(record);
    return Make<UserChatCommonMessage>(record);
}

bool UserChatMessage::AuthorSelf() const {
    return SenderId() == CurrentUid();
}

bool UserChatMessage::IsSameAs(const ServerChatMessage& record) const {
    // Lines are compared by all these fields together. The lambda takes the line by reference
    // because `std::tie` only refers to the fields; with a copy, the references would dangle.
    constexpr auto all = [](const ServerChatMessage& line) {
        return std::tie(line.Time, line.Type, line.SenderId, line.Text, line.Uid1, line.Uid2, line.Role1,
                        line.Role2);
    };
    return all(_record) == all(record);
}

// Null without a team or for an empty uid, so callers such as `GetNameByUid` must test the result.
UserData* UserChatMessage::GetUserData(const std::string& uid) {
    const GlobalCommunity* team = UserCommunity::OwnTeam();
    return team && !uid.empty() ? team->GetUserData(uid) : nullptr;
}

std::string UserChatMessage::GetNameByUid(const std::string& uid) {
    const UserData* user = GetUserData(uid);
    return user ? user->Name() : "";
}

// --- A player's ---

const CommunityParticipant* UserChatCommonMessage::Sender() const {
    return Game::User->Community->GetParticipantByUid(SenderId());
}

std::string UserChatCommonMessage::SenderName() const {
    // The player's own name needs no look-up in the team. For a sender who can't be found, the
    // name is made from the id, such as "Player42" for the id 42.
    if (AuthorSelf()) return Game::User->Name();
    const UserData* sender = UserDataSender();
    return sender ? sender->Name() : "Player" + SenderId();
}

// --- About the team ---

std::string SystemChatMessage::SenderName() const {
    return Game::Localize("chat_sender_system");
}

std::string SystemChatMessage::Key() const {
    // A text in the record comes before the type, and `Text` uses it as a localization key.
    if (!_record.Text.empty()) return _record.Text;
    switch (_record.Type) {
    case ComeIn:
        return "chat_system_messages_comein";
    case ComeOut:
        return "chat_system_messages_comeout";
    case InvitedBy:
        return "chat_system_messages_invited_by";
    case AdoptedBy:
        return "chat_system_messages_adopted_by";
    case RoleChanged:
        // Removal is tested before the comparison of roles, or it would be reported as a change of
        // rank. A smaller number is a higher rank: a change from 3 to 2 gives the key for a rise.
        if (_record.Role2 == static_cast<int>(CommunityParticipant::Roles::REMOVED))
            return "chat_system_messages_excluded";
        return _record.Role2 < _record.Role1 ? "chat_system_messages_rang_up"
                                             : "chat_system_messages_rang_down";
    default:
        return "";
    }
}

std::string SystemChatMessage::Text() const {
    const std::string key = Key();
    return key.empty() ? "" : Game::Localize(key, {Participant1Name(), Participant2Name()});
}

// --- Notices and invitations ---

/// Creates the player whom a notice is about. If that is the current player, returns `Game::User`, which a
/// notice must not change.
static Keep<UserData> UserOfNotice(const ServerUser* record) {
    // The result shares ownership of the player's `UserData`, which is why `UserChat::Dispose`
    // clears the notices.
    if (record && record->Info && record->Info->Uid == CurrentUid())
        return static_cast<UserData*>(Game::User);
    return Game::Global->Users->CreateUser(record, false, true);
}

CommunityNotice::CommunityNotice(const ServerChatMessageNotice& record)
    : UserChatCommonMessage(record)
    , Community(record.cmmnt)
    , User(UserOfNotice(record.User.Get()))
    , Type(static_cast<ChatNoticeType>(record.Type)) {}

std::string CommunityNotice::SenderName() const {
    return User ? User->Name() : UserChatCommonMessage::SenderName();
}

std::string CommunityNotice::Text() const {
    switch (Type) {
    case ChatNoticeType::Exclude:
        return Game::Localize("chat_notify_desc_excluded", {SenderName()});
    case ChatNoticeType::Deny:
        return Game::Localize("chat_notify_desc_denied", {SenderName()});
    case ChatNoticeType::Invite:
        return Game::Localize("chat_notify_desc_invited", {SenderName()});
    }
    // A type outside the three cases, which the cast in the constructor lets through, falls back
    // to the text of the record.
    return _record.Text;
}

CommunityInvite::CommunityInvite(const ServerChatMessageInvite& record)
    : UserChatCommonMessage(record) {
    Update(record);
}

// Also called by the constructor, so new and known invitations are filled in the same way. In
// `_record` only the time is replaced; the sender stays that of the first record.
void CommunityInvite::Update(const ServerChatMessageInvite& record) {
    CommunityId = record.CommunityId;
    InviteTTL = record.InviteTTL;
    _record.Time = record.Time;
}

std::string CommunityInvite::Text() const {
    // A team already found by search comes first, then one known through friends. If neither is
    // there, the message is shown with an empty name.
    const auto team =
        CommunityBySearch ? CommunityBySearch : Game::Global->Communities->GetFriendCommunity(CommunityId);
    return Game::Localize("community_invite_message", {team ? team->Name : ""});
}
