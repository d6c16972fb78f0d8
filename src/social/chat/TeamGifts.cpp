/*
 * Lets the player take gifts from team offers and passes. `GetReward` checks `CanGetReward`, sets
 * `_forceGet` against a second request, and starts `Take`, which asks the server and saves the
 * items with a note under `Key`. `WhileMarked` clears the mark when that has ended. The note
 * outlasts the chat's objects, so an outdated record from the server doesn't offer the gift again.
 */
#include "social/chat/TeamGifts.h"

#include "config/StaticData.h"
#include "config/items/Items.h"
#include "foundation/Format.h"
#include "foundation/GameTime.h"
#include "net/operations/OfferOperations.h"
#include "net/operations/PassOperations.h"
#include "profile/SendAndApply.h"
#include "profile/UserData.h"
#include "profile/UserItems.h"
#include "service/local/LocalServiceProvider.h"
#include "social/chat/TakenGifts.h"
#include "social/chat/UserChat.h"
#include "social/teams/UserCommunity.h"

namespace {
template <class Op>
Promise<> Take(Op operation, std::string key, std::int64_t endTime, Vector3 from) {
    const auto answer = co_await Game::ServiceProvider->RequestPromise(std::move(operation));
    {
        // If `ApplyOrThrow` throws, the note is skipped too, and the gift can still be taken
        // later.
        const SavedTogether giftAndNote;
        ApplyOrThrow(*answer);
        TakenGifts::Note(key, 1, endTime);
    }
    for (const auto& [uid, news] : answer->Server)
        for (const ServerDrop& drop : news.Drop) UserItems::DropItems(drop.Items, from, true);
}

/// Resets `mark` when the request to take the gift has ended.
template <class Gift>
Promise<> WhileMarked(Keep<Gift> gift, bool& mark, Promise<> taking) {
    // `mark` must be a field of `gift`, because it is written after the caller has returned. It is
    // reset before the events, so that listeners see the final state, and also after a failure, so
    // that the player can try again.
    taking.Finally(gift, [gift = gift.Get(), &mark] {
        mark = false;
        Game::User->Community->Chat->NotifyStateUpdate(true, true, true);
        gift->OnUpdate.Raise();
    });
    return taking;
}

// Runs before the base constructor, so that `AuthorSelf`, `Key` and the operation all refer to the
// member in `Uid1`.
ServerChatMessageNotification FromBuyer(ServerChatMessageNotification record) {
    record.SenderId = record.Uid1;
    return record;
}
} // namespace

CommunityNotification::CommunityNotification(const ServerChatMessageNotification& record)
    : UserChatCommonMessage(record) {
    Update(record);
}

// Item, end time and index keep their values if the record lacks them. The other fields are
// replaced.
void CommunityNotification::Update(const ServerChatMessageNotification& record) {
    Data = record.Data;
    Friends = record.Friends;
    Type = record.Type;
    ItemId = record.Item.value_or(ItemId);
    TimeEnd = record.Ttl.value_or(TimeEnd);
    Index = record.Index.value_or(Index);
    OnUpdate.Raise();
}

std::int64_t CommunityNotification::TimeLeft() const {
    return GameTime::Until(TimeEnd);
}

Item* CommunityNotification::Item() const {
    return StaticData::Find(&StaticData::Items, ItemId);
}

// --- A team offer ---

CommunityOfferTeamRewardNotification::CommunityOfferTeamRewardNotification(
    const ServerChatMessageNotification& record)
    : CommunityNotification(FromBuyer(record)) {}

std::string CommunityOfferTeamRewardNotification::Key() const {
    return Format("offer:{}:{}:{}", SenderId(), Index, Time());
}

// `Friends` lists those who have the gift according to the server. The note covers a record that
// doesn't show this yet.
bool CommunityOfferTeamRewardNotification::CanGetReward() const {
    return !AuthorSelf() && !_forceGet && IsActive() && Item() && Item()->HasTimeItem() &&
           !std::ranges::count(Friends, CurrentUid()) && !TakenGifts::Has(Key());
}

Promise<> CommunityOfferTeamRewardNotification::GetReward() {
    if (!CanGetReward()) return Promise<>::Rejected();
    _forceGet = true;
    OnUpdate.Raise();
    // `Take` gets copies of the key and the end time, so an `Update` during the wait can't change
    // which note is written.
    return WhileMarked(
        Keep(this), _forceGet,
        Take(LocalOfferTeamCmmntRewardOperation(SenderId(), Index, ItemId), Key(), TimeEnd, {}));
}

// --- A pass ---

CommunityGift::CommunityGift(const std::string& senderId, std::string passType,
                             const ServerCommunityGiftData& record)
    : UserChatCommonMessage(record)
    , PassType(std::move(passType))
    , EndTime(record.EndGiftTime.value_or(0)) {
    // Must come before `Update`, which looks for the note by a key that contains the sender.
    if (!senderId.empty()) _record.SenderId = senderId;
    Update(record);
}

void CommunityGift::Update(const ServerCommunityGiftData& record) {
    // A state of 0 is final: if 0 is stored and a late record says 1, it stays 0. A member who
    // isn't stored yet counts as 1, so the record's state is accepted.
    for (const auto& [uid, state] : record.Data)
        if (ParticipantsGiftData.Get(uid, 1) > 0) ParticipantsGiftData[uid] = state;
    if (TakenGifts::Has(Key())) ParticipantsGiftData[CurrentUid()] = 0;
    OnUpdate.Raise();
}

std::string CommunityGift::Key() const {
    return Format("pass:{}:{}:{}", SenderId(), PassType, EndTime);
}

bool CommunityGift::CanGetReward() const {
    return !_forceGet && GetStateByUid(CurrentUid()) > 0 && EndTime >= GameTime::Now();
}

Promise<> CommunityGift::GetReward(Vector3 fromWorldPoint) {
    if (!CanGetReward()) return Promise<>::Rejected();
    _forceGet = true;
    OnUpdate.Raise();
    const Promise<> taking =
        Take(LocalPassCmmntGiftOperation(SenderId(), PassType), Key(), EndTime, fromWorldPoint);
    // The state becomes 0 before `WhileMarked` resets the mark. In the other order, `CanGetReward`
    // could be true for a moment after the gift was taken. If the request fails, this step is
    // skipped and the gift stays available.
    return WhileMarked(Keep(this), _forceGet,
                       taking.Then(this, [this] { ParticipantsGiftData[CurrentUid()] = 0; }));
}
