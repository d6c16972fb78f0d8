/*
 * Merges the server's records about a team into lists of chat entries and works out whether the
 * chat deserves a look. On a reload, `OnSoftGameReload` first drops outdated entries, then
 * `Update` adds or changes the rest. Both find known entries by their identifying fields, so that
 * an entry keeps its object and isn't doubled. New lines, requests and the timer lead to
 * `NotifyStateUpdate`, which compares the newest time stamps with the time at which the player
 * last closed the chat. The player's own actions go to the server as operations.
 */
#include "social/chat/UserChat.h"

#include "config/StaticData.h"
#include "config/items/Items.h"
#include "events/GlobalData.h"
#include "foundation/GameTime.h"
#include "net/operations/ChatOperations.h"
#include "profile/SendAndApply.h"
#include "profile/TellRefusal.h"
#include "profile/UserData.h"
#include "profile/UserSettings.h"
#include "service/local/LocalServiceProvider.h"
#include "social/teams/GlobalCommunities.h"
#include "social/teams/UserCommunity.h"

#include <set>

namespace {
// The result is a plain pointer that doesn't own the entry. A caller that removes the entry from
// its list and still needs it must hold a `Keep`, as `RemoveRequest` does.
template <class T, class Test>
T* FirstOf(const std::vector<Keep<T>>& list, Test test) {
    const auto found = std::ranges::find_if(list, test);
    return found == list.end() ? nullptr : found->Get();
}

// `count_if` calls the test through `std::invoke`, so a pointer to a member function such as
// `&Treat::CanGetReward` works as well as a lambda.
template <class T, class Test>
int CountOf(const std::vector<Keep<T>>& list, Test test) {
    return static_cast<int>(std::ranges::count_if(list, test));
}

template <class T>
std::int64_t Newest(const std::vector<Keep<T>>& list) {
    // An empty list gives 0, which can't win against a real time stamp in the `std::max` of
    // `NotifyStateUpdate`.
    std::int64_t time = 0;
    for (const T* each : list) time = std::max(time, each->Time());
    return time;
}

// Finds the player's own request of one kind. A request that is still running wins at once,
// wherever it stands in the list. Otherwise the first finished one with something to collect is
// taken, which is the oldest, because `UpdateRequests` sorts by start time. With a finished,
// uncollected request A and a running request B, the result is B.
template <class Kind>
CommunityItemRequestBase* OwnRequest(const UserChat::ItemRequestList& requests) {
    CommunityItemRequestBase* toCollect = nullptr;
    for (CommunityItemRequestBase* each : requests) {
        if (!dynamic_cast<Kind*>(each) || !each->AuthorSelf()) continue;
        if (each->TimeLeftToEnd() > 0) return each;
        if (!toCollect && each->CanCollectAnything()) toCollect = each;
    }
    return toCollect;
}

UserChatMessage* FindLine(const UserChat& chat, const ServerChatMessage& record) {
    return FirstOf(chat.AllMessages, [&](const UserChatMessage* each) { return each->IsSameAs(record); });
}

// The time is part of the match, so two purchases of the same pack by one member stay two entries.
// `GetOfferTeamNotificationBySenderId` ignores the time and picks the newest instead.
UserChat::Treat* FindTreat(const UserChat& chat, const ServerChatMessageNotification& record) {
    return FirstOf(chat.AllNotification, [&](const UserChat::Treat* each) {
        return each->SenderId() == record.Uid1 && each->Index == record.Index && each->Time() == record.Time;
    });
}

/// The time stamp at which the player has last closed the chat. A stamp in the future, from a clock that was
/// ahead, counts as now.
std::int64_t ChatCloseTime() {
    // For example, a stored stamp of 500 counts as 400 if the clock now says 400. Otherwise
    // messages that arrive between 400 and 500 would not count as new.
    return std::min<std::int64_t>(Game::User->Settings->ChatCloseTime, GameTime::Now());
}
} // namespace

UserChat::UserChat(UserData* user)
    : _user(user) {
    // Only the current player's chat gets a timer and reacts to new lines. For another player both
    // subscriptions stay empty.
    if (!user->IsCurrent()) return;
    _timer = GameTime::EverySecond(this, [this] { OnTimer(); });
    _newestLine = LastChatMessage.SubscribeChanges(
        this, [this](std::int64_t) { NotifyStateUpdate(false, false, true); });
}

void UserChat::Dispose() {
    _timer.End();
    _newestLine.End();
    // A notice about the player refers to this player's `UserData`, and would keep it in memory.
    AllNotice.clear();
}

// Clears what belongs to one team, on joining and also on leaving, since `OnExitCommunity` calls
// this too. `AllInvites` and `AllNotice` stay, because they come from other teams or outlast the
// membership. The lists must be empty before the events, whose subscribers may read them.
void UserChat::OnEnterCommunity() {
    AllMessages.clear();
    ItemRequests.clear();
    PlayerRequests.clear();
    AllNotification.clear();
    AllGifts.clear();
    PinnedChatMessage = nullptr;
    Updated.Raise();
    NotifyStateUpdate(true, true, true);
}

void UserChat::OnSoftGameReload(const ServerCommunity& whole, std::int64_t sentAt) {
    // Collects the entries that the record still has. A look-up that finds nothing puts a null
    // into the set, which is harmless, because the lists are only searched for their own objects.
    std::set<const UserChatMessage*> again;
    for (const ServerChatMessage& line : whole.Chat) again.insert(FindLine(*this, line));
    for (const auto& [uid, records] : whole.Requests)
        for (const auto& [token, record] : records)
            again.insert(GetItemRequestByUid(uid, std::max(token, 0)));
    for (const ServerChatMessageNotification& treat : whole.Notifications)
        again.insert(FindTreat(*this, treat));
    for (const auto& [passType, gifts] : whole.Gifts)
        for (const auto& [sender, gift] : gifts)
            again.insert(GetGiftByTypeSenderAndTime(sender, passType, gift.EndGiftTime.value_or(0)));

    // A newer entry stays: its push has overtaken the record, which may have waited for a level's end. If the
    // entry's time stamp is more than a minute ahead, the clock was set back meanwhile, and the record may
    // have the same entry with a corrected time.
    constexpr std::int64_t OvertakingSeconds = 60;
    GameTime::MarkNotActual(); // the answer with the record may have just set the clock back
    const std::int64_t now = std::max(sentAt, GameTime::Now());
    // An entry goes if the record lacks it and its time doesn't lie between `sentAt` and a minute
    // after `newest`. With `sentAt` 1000 and `newest` 1010, a missing entry from 1005 stays, one
    // from 990 goes, and so does one from 1080, because the limit is 1070.
    const auto isGoneSince = [&](const UserChatMessage* each, std::int64_t newest) {
        const bool mayHaveOvertaken = each->Time() >= sentAt && each->Time() <= newest + OvertakingSeconds;
        return !mayHaveOvertaken && !again.contains(each);
    };
    const auto isGone = [&](const UserChatMessage* each) { return isGoneSince(each, now); };
    // The server gives each line a later time than the one before, which a wrong clock may have put ahead.
    const std::int64_t newestLine = whole.Chat.empty() ? now : std::max(now, whole.Chat.back().Time);
    std::erase_if(AllMessages, [&](const UserChatMessage* each) { return isGoneSince(each, newestLine); });
    // Keeps objects that wait for the server's answer: a new object for the same request could ask the server
    // a second time.
    std::erase_if(ItemRequests, [&](const CommunityItemRequestBase* each) {
        return isGone(each) && !each->AwaitsAnswer();
    });
    std::erase_if(AllNotification, isGone);
    std::erase_if(AllGifts, isGone);
    PinnedChatMessage = nullptr;
    Updated.Raise();
}

void UserChat::OnTimer() {
    if (!_user || !_user->Community->HasCommunity()) return;
    const UserCommunity* membership = _user->Community;
    const std::int64_t next =
        std::max(membership->TimeStampNextRequestLives(), membership->TimeStampNextRequestColl());
    // `std::exchange` stores the new time and returns the old one, so the state is worked out
    // again when the time of the next request has moved, not on each tick.
    if (std::exchange(_lastReqTm, next) != next) NotifyStateUpdate(true, true, true);
    // Collects no gifts while the player leaves the team, because the server then sends the uncollected ones
    // anyway.
    if (Game::IsInMenu() && !Game::Global->Communities->IsLeaving()) TryCollectRequestItems();
}

// --- Records ---

void UserChat::Update(const ServerCommunity& record) {
    // The lines come before `NewMessage`. If a record has the same message in both, `OnNewMessage`
    // then finds it and doesn't add it again. `Updated` waits until the end, so that its
    // subscribers see the gifts and requests of this record too.
    const bool hasNewLines = UpdateChat(record.Chat);
    if (record.Requests) UpdateRequests(record.Requests);
    if (record.NewMessage) OnNewMessage(*record.NewMessage);
    if (record.UpdateNotification) UpdateNotification(*record.UpdateNotification);
    for (const auto& [passType, gifts] : record.Gifts)
        for (const auto& [sender, gift] : gifts) UpdateGiftData(passType, sender, gift);
    if (hasNewLines) Updated.Raise();
}

bool UserChat::UpdateChat(const std::vector<ServerChatMessage>& lines) {
    // Each line is compared only with the messages held before this call. Two identical lines
    // within one record are therefore both kept, while a repeated record adds nothing. `begin()`
    // is fetched anew for each line, because `push_back` can move the list's storage.
    const auto held = std::ssize(AllMessages);
    for (const ServerChatMessage& line : lines) {
        const auto isSame = [&](const UserChatMessage* each) { return each->IsSameAs(line); };
        if (std::any_of(AllMessages.begin(), AllMessages.begin() + held, isSame)) continue;
        AllMessages.push_back(UserChatMessage::OfLine(line));
        OnChatMessageNotifUpdate(line.Time, line.IsSystemMessage());
    }
    return std::ssize(AllMessages) > held;
}

void UserChat::OnNewMessage(const ServerChatMessage& line) {
    if (FindLine(*this, line)) return;
    // Holds the message by its own `Keep` rather than by a reference into the list. The next call
    // can reach subscribers, and a change to `AllMessages` there would leave such a reference
    // dangling.
    const Keep<UserChatMessage> message = AllMessages.emplace_back(UserChatMessage::OfLine(line));
    OnChatMessageNotifUpdate(line.Time, false);
    OnNewMessageReceived.Raise(message);
}

// A system line counts as news even if the player has switched the chat off, other lines only
// while it is on. Setting `LastChatMessage` leads to `NotifyStateUpdate` through the subscription
// made in the constructor.
void UserChat::OnChatMessageNotifUpdate(std::int64_t time, bool system) {
    if (system || Game::User->Settings->IsChatOn) LastChatMessage = time;
}

// A null message, or one that is neither a system nor a user message, removes the pin. The event
// is raised in that case too, with null.
void UserChat::UpdatePinnedMessage(const ServerChatMessage* message) {
    const bool isPinned = message && (message->IsSystemMessage() || message->IsUserMessage());
    PinnedChatMessage = isPinned ? UserChatMessage::OfLine(*message) : nullptr;
    OnNewPinnedMessage.Raise(PinnedChatMessage);
}

void UserChat::AddNotice(const ServerChatMessageNotice& notice) {
    if (FirstOf(AllNotice, [&](const CommunityNotice* each) { return each->IsSameAs(notice); })) return;
    const Keep<CommunityNotice> added = AllNotice.emplace_back(Make<CommunityNotice>(notice));
    if (_user->IsCurrent()) ShowNotice(*added);
}

void UserChat::UpdateInvites(const std::vector<ServerChatMessageInvite>& invites) {
    for (const ServerChatMessageInvite& record : invites) {
        // A time of 0 marks an invitation as withdrawn. It is tested first, so that such a record
        // neither updates an entry nor adds one.
        if (record.Time == 0)
            RemoveInvite(record.CommunityId);
        else if (CommunityInvite* known = GetInviteByCommunityId(record.CommunityId))
            known->Update(record);
        else
            OnNewCommunityInvite.Raise(AllInvites.emplace_back(Make<CommunityInvite>(record)));
    }
}

void UserChat::RemoveInvite(int cid) {
    std::erase_if(AllInvites, [&](const CommunityInvite* each) { return each->CommunityId == cid; });
}

void UserChat::SetRequests(const OrderedMap<std::string, int>& applicants) {
    // Loops over a copy of the list, because `RemoveRequest` erases from `PlayerRequests` and
    // would invalidate the iterators. Applicants who remain keep their objects, and only their
    // time is set below.
    for (const Keep<CommunityRequest>& request : std::vector(PlayerRequests))
        if (!applicants.Has(request->Uid())) RemoveRequest(request->Uid());
    for (const auto& [uid, time] : applicants) SetNewRequest(uid, time);
}

// For a known applicant only the time changes, and no event is raised here. A new one is in the
// list before the state is worked out and the event is sent.
void UserChat::SetNewRequest(const std::string& uid, int time) {
    if (CommunityRequest* known =
            FirstOf(PlayerRequests, [&](const auto& each) { return each->Uid() == uid; }))
        return known->SetTime(time);
    const Keep<CommunityRequest> request = PlayerRequests.emplace_back(Make<CommunityRequest>(uid, time));
    NotifyStateUpdate(false, true, true);
    OnNewCommunityRequest.Raise(request);
}

void UserChat::RemoveRequest(const std::string& uid) {
    // This `Keep` holds the request after it has left the list, so that the event can still pass
    // it on. For an unknown uid it is null: nothing is erased and no removal is reported.
    const Keep<CommunityRequest> request =
        FirstOf(PlayerRequests, [&](const auto& each) { return each->Uid() == uid; });
    std::erase(PlayerRequests, request);
    if (request) OnCommunityRequestRemove.Raise(request);
    NotifyStateUpdate(false, true, true);
}

void UserChat::UpdateRequests(
    const OrderedMap<std::string, OrderedMap<int, ServerChatMessageRequest>>& requests) {
    // Sorts the records into two groups for the two events. A changed end time means that the
    // member has asked anew, so the request goes to `added`. With the same end time it goes to
    // `changed`, but only while it is active.
    ItemRequestList added, changed;
    for (const auto& [uid, records] : requests)
        for (const auto& [token, record] : records) {
            // A negative token is looked up as 0, the same number under which
            // `GetMyFreeItemRequest` searches. `OnSoftGameReload` must map tokens in the same way,
            // or it would drop requests that the record still has.
            const Keep<CommunityItemRequestBase> known = GetItemRequestByUid(uid, std::max(token, 0));
            if (!known) {
                if (const auto request = CommunityItemRequestBase::Of(uid, token, record))
                    added.push_back(ItemRequests.emplace_back(request));
                continue;
            }
            // Both values must be read before `Update` overwrites them. If the player's own
            // request goes from 2 collected items to 3, someone has given one, and the flag is
            // set.
            const std::int64_t endBefore = known->EndTime;
            const int countBefore = known->CollectedCount();
            known->Update(record);
            if (known->EndTime != endBefore) {
                added.push_back(known);
            } else if (known->IsActive()) {
                if (known->AuthorSelf() && known->CollectedCount() > countBefore)
                    SomeonePutToMyItemRequest = true;
                changed.push_back(known);
            }
        }
    // Sorted before the events, so that subscribers and `OwnRequest` see the oldest first. The
    // sort is stable, so requests with equal start times keep their order.
    std::ranges::stable_sort(ItemRequests, {}, &CommunityItemRequestBase::StartTime);
    OnCommunityItemRequestsUpdated.Raise(changed);
    NotifyStateUpdate(true, false, true);
    if (!added.empty()) OnNewCommunityItemRequest.Raise(added);
}

bool UserChat::IsSinceEntering(const ServerChatMessage& record) const {
    // An `EnterTime` of 0 means that the time of joining isn't known, and then no gift is
    // accepted. A record from the very second of joining still counts.
    return _user->Community->EnterTime != 0 && record.Time >= _user->Community->EnterTime;
}

bool UserChat::IsTreat(const ServerChatMessageNotification& record) const {
    return CommunityNotification::IsOfferTeam(record.Type) && IsSinceEntering(record);
}

void UserChat::AddNotifications(const std::vector<ServerChatMessageNotification>& notifications) {
    for (const ServerChatMessageNotification& record : notifications) {
        if (!IsTreat(record)) continue;
        if (Treat* known = FindTreat(*this, record))
            known->Update(record);
        else
            OnNewNotificationReceived.Raise(AllNotification.emplace_back(Make<Treat>(record)));
    }
}

// Looks for the newest gift of the sender for this pack, without comparing the time as
// `AddNotifications` does. A record without `Index` is ignored, since the pack number is needed
// for the search.
void UserChat::UpdateNotification(const ServerChatMessageNotification& record) {
    if (!IsTreat(record) || !record.Index) return;
    Treat* known = GetOfferTeamNotificationBySenderId(record.Uid1, record.Type, *record.Index);
    if (!known) return AddNotifications({record});
    known->Update(record);
    OnCommunityNotificationUpdated.Raise(known);
}

void UserChat::UpdateGiftData(const std::string& passType, const std::string& sender,
                              const ServerCommunityGiftData& record) {
    // The end time tells apart two gifts of the same pass type from the same sender, so a record
    // without it can't be matched and is skipped.
    if (!IsSinceEntering(record) || !record.EndGiftTime) return;
    CommunityGift* known = GetGiftByTypeSenderAndTime(sender, passType, *record.EndGiftTime);
    if (!known)
        return OnNewGiftReceived.Raise(AllGifts.emplace_back(Make<CommunityGift>(sender, passType, record)));
    known->Update(record);
    OnCommunityGiftUpdated.Raise(known);
}

// --- What the player does ---

Promise<> UserChat::SendMessage(const std::string& text) const {
    return TellRefusal(Game::ServiceProvider->RequestPromise(
                           ChatSendMessageOperation(_user->Community->Id(), text), false))
        .WithoutValue();
}

Promise<> UserChat::SendItemRequest(int itemId, int count) {
    const Item* item = StaticData::Find(&StaticData::Items, itemId);
    // Each kind of item has its own flag, so a waiting request for lives doesn't block one for
    // collections. An id that the static data lacks counts as a collection item. `inProcess`
    // refers to a member of the chat and not to a local variable, which lets the callback below
    // reset it after this call has returned.
    bool& inProcess = item && item->IsLive() ? LiveRequestInProcess : CollectionsRequestInProcess;
    if (std::exchange(inProcess, true)) return Promise<>::Rejected();
    // The server refuses a new request as long as gifts for the last one are uncollected.
    TryCollectRequestItems(true);
    const Promise<> sent =
        SendAndApply(CommunityRequestItemSendOperation(itemId, count), false).WithoutValue();
    sent.Finally(this, [&inProcess] { inProcess = false; });
    return sent;
}

// A coroutine, so it takes the request as a `Keep` by value: the object must outlive the wait even
// if the chat drops it meanwhile. The event is raised once when the gift is on its way and again
// after the answer, so that subscribers can show both states.
Promise<bool> UserChat::GiveRequestItem(Keep<CommunityItemRequestBase> request) {
    if (!request->CanAddToRequest()) co_return false;
    const Promise<bool> given = request->Give();
    OnRequestsInProcessUpdate.Raise();
    const bool isGiven = co_await given;
    OnRequestsInProcessUpdate.Raise();
    co_return isGiven;
}

void UserChat::TryCollectRequestItems(bool withoutPause) {
    // Both requests are looked up before the first one is collected, and each is held by a `Keep`
    // while it is collected.
    for (const Keep<CommunityItemRequestBase> request : {LastUserRequestLives(), LastUserRequestCollection()})
        if (request) request->CollectItemRequests(withoutPause);
}

void UserChat::OnChatShow() {
    _isChatShowed = true;
    NotifyStateUpdate(true, true, true);
}

void UserChat::OnChatClose() {
    _isChatShowed = false;
    // The time must be stored before the state is worked out, because `NotifyStateUpdate` compares
    // with it.
    Game::User->Settings->ChatCloseTime = GameTime::Now();
    NotifyStateUpdate(true, true, true);
}

// --- What deserves a look ---

void UserChat::NotifyStateUpdate(bool checkItemRequests, bool checkInvites, bool checkMyRequest) {
    const UserCommunity* membership = _user->Community;
    if (!membership || !membership->HasCommunity()) return HasNotify.SetAndSend(false);
    std::int64_t newest = std::max<std::int64_t>(LastChatMessage, 0);
    if (checkItemRequests) newest = std::max(newest, Newest(GetAllItemRequests(true, true)));
    if (checkInvites) newest = std::max({newest, Newest(AllInvites), Newest(PlayerRequests)});
    // One kind of item that can be requested now, with less than a second left to wait, is enough.
    const bool mayAsk =
        membership->TimeUntilNextRequestLives() < 1 || membership->TimeUntilNextRequestColl() < 1;
    HasNotify.SetAndSend(newest >= ChatCloseTime() || (checkMyRequest && mayAsk));
}

int UserChat::PlayerRequestsCount() const {
    const CommunityParticipant* me = _user->Community->GetParticipantByUid(CurrentUid());
    // A member who may not answer applicants sees none of them counted.
    if (!me || !me->CanAnswerInvites()) return 0;
    return CountOf(PlayerRequests,
                   [](const CommunityRequest* each) { return each->Time() >= ChatCloseTime(); });
}

int UserChat::OtherRequestsCount() const {
    return CountOf(ItemRequests, &CommunityItemRequestBase::CanAddToRequest);
}

int UserChat::OtherOfferTeamRewardCount() const {
    return CountOf(AllNotification, &Treat::CanGetReward);
}

int UserChat::GetCommunityGiftsCount() const {
    return CountOf(AllGifts, &CommunityGift::CanGetReward);
}

int UserChat::GetNewMessagesCount() const {
    return CountOf(AllMessages, [since = ChatCloseTime()](const UserChatMessage* each) {
        return each->Time() >= since && !each->AuthorSelf();
    });
}

// --- Look-ups ---

UserChat::ItemRequestList UserChat::GetAllItemRequests(bool activeOnly, bool noSelf) const {
    ItemRequestList list = ItemRequests;
    if (activeOnly)
        std::erase_if(list, [&](const CommunityItemRequestBase* each) {
            if (!each->NeedItemCount || each->NeedToDelete()) return true;
            return each->AuthorSelf() ? noSelf : !each->IsActive() || each->IsFull();
        });
    return list;
}

CommunityItemRequestBase* UserChat::GetItemRequestByUid(const std::string& uid, int tokenRequestId) const {
    return FirstOf(ItemRequests, [&](const auto& each) {
        return each->Uid() == uid && each->TokenRequestId == tokenRequestId;
    });
}

CommunityItemRequestBase* UserChat::GetMyFreeItemRequest() const {
    return GetItemRequestByUid(CurrentUid(), 0);
}

CommunityItemRequestBase* UserChat::LastUserRequestLives() const {
    return OwnRequest<CommunityItemRequestLive>(ItemRequests);
}

CommunityItemRequestBase* UserChat::LastUserRequestCollection() const {
    return OwnRequest<CommunityItemRequestCollection>(ItemRequests);
}

std::vector<Keep<UserChat::Treat>> UserChat::GetAllOfferTeamRewardNotifications(bool activeOnly,
                                                                                bool noSelf) const {
    std::vector<Keep<Treat>> list = AllNotification;
    if (activeOnly)
        std::erase_if(list,
                      [&](const Treat* each) { return !each->IsActive() || (noSelf && each->AuthorSelf()); });
    return list;
}

UserChat::Treat* UserChat::GetOfferTeamNotificationBySenderId(const std::string& senderId, int type,
                                                              int index) const {
    // Compares times instead of taking the last match, because the list is in order of arrival. Of
    // two gifts with equal times, the earlier entry wins.
    Treat* latest = nullptr;
    for (Treat* each : AllNotification) {
        if (each->SenderId() != senderId || each->Type != type || each->Index != index) continue;
        if (!latest || each->Time() > latest->Time()) latest = each;
    }
    return latest;
}

CommunityGift* UserChat::GetGiftByTypeSenderAndTime(const std::string& senderId, const std::string& passType,
                                                    std::int64_t endTime) const {
    return FirstOf(AllGifts, [&](const CommunityGift* each) {
        return each->SenderId() == senderId && each->PassType == passType && each->EndTime == endTime;
    });
}

CommunityInvite* UserChat::GetInviteByCommunityId(int communityId) const {
    return FirstOf(AllInvites, [&](const CommunityInvite* each) { return each->CommunityId == communityId; });
}

CommunityNotice* UserChat::GetNoticeByCommunityId(int communityId) const {
    return FirstOf(AllNotice, [&](const CommunityNotice* each) {
        // A notice may have no team, so `Community` is tested before its id is read.
        return each->Community && each->Community->Id == communityId;
    });
}
