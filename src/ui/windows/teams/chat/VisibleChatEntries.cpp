/*
 * Merges the chat's five lists into one, leaves out what needs no drawing, and sorts the rest from
 * top to bottom. Active entry views also ask IsMessageNeedDraw() every second, so an entry that
 * expires or fills up fades out even if the lists don't change.
 */
#include "ui/windows/teams/chat/VisibleChatEntries.h"

#include "config/Settings.h"
#include "core/Game.h"
#include "foundation/GameTime.h"
#include "profile/UserData.h"
#include "profile/UserSettings.h"
#include "social/teams/UserCommunity.h"

/// True if the player's role allows to answer requests to join the team. Other members don't see these
/// requests.
static bool ShowsApplicants() {
    const GlobalCommunity* team = UserCommunity::OwnTeam();
    return team && team->GetMe() && team->GetMe()->CanAnswerInvites();
}

bool VisibleChatEntries::IsMessageNeedDraw(const UserChatMessage* message) {
    if (auto* request = dynamic_cast<const CommunityItemRequestBase*>(message))
        return request->IsActive() && !request->IsFull();
    if (dynamic_cast<const CommunityRequest*>(message)) return ShowsApplicants();
    if (auto* treat = dynamic_cast<const UserChat::Treat*>(message)) return treat->IsActive();
    if (auto* line = dynamic_cast<const SystemChatMessage*>(message))
        return !line->Text().empty(); // empty for news that this version of the program doesn't know
    if (auto* gift = dynamic_cast<const CommunityGift*>(message)) return gift->EndTime >= GameTime::Now();
    // Null fails each cast above and gives false here, before the settings are read. The player's
    // chat switch hides only messages that reach this line.
    return message && Game::User->Settings->IsChatOn;
}

VisibleChatEntries::Entry VisibleChatEntries::EntryOf(UserChatMessage* message) {
    const auto* request = dynamic_cast<const CommunityItemRequestBase*>(message);
    const bool isLast = Game::Settings->SORT_ITEM_REQ_BOTTOM && request && request->CanAddToRequest();
    // The rank outweighs the time: {2, 100} stands below {0, 500}. So requests that the player can
    // add to come last, after the gifts, if the setting is on.
    return {message, {isLast ? 2 : dynamic_cast<const CommunityGift*>(message) ? 1 : 0, message->Time()}};
}

void VisibleChatEntries::Load(const UserChat& chat) {
    _entries.clear();
    const auto take = [this](const auto& messages) {
        for (UserChatMessage* message : messages)
            if (IsMessageNeedDraw(message)) _entries.push_back(EntryOf(message));
    };
    take(chat.AllMessages);
    take(chat.ItemRequests);
    take(chat.PlayerRequests);
    take(chat.AllNotification);
    take(chat.AllGifts);
    // Entries of equal rank and time keep the order in which the lists were taken.
    std::ranges::stable_sort(_entries, {}, &Entry::order);
}
