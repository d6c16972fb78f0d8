#include "social/chat/CommunityItemRequest.h"

#include "config/items/Item.h"
#include "core/Settings.h"
#include "foundation/Format.h"
#include "foundation/GameTime.h"
#include "net/operations/ChatOperations.h"
#include "net/operations/ItemOperations.h"
#include "net/operations/LocalSaveOperations.h"
#include "profile/SendAndApply.h"
#include "social/chat/TakenGifts.h"

static constexpr std::int64_t RetrySeconds = 10;

Keep<CommunityItemRequestBase> CommunityItemRequestBase::Of(const std::string& uid, int tokenRequestId,
                                                            const ServerChatMessageRequest& record) {
    const auto isFor = [&](const ItemCount* kind) { return kind && kind->ItemId == record.item; };
    Keep<CommunityItemRequestBase> request;
    if (isFor(Game::Settings->COMMUNITY_REQUEST_ITEM_LIVE()))
        request = Make<CommunityItemRequestLive>(uid, tokenRequestId);
    else if (isFor(Game::Settings->COMMUNITY_REQUEST_ITEM_COLLECTION()))
        request = Make<CommunityItemRequestCollection>(uid, tokenRequestId);
    if (request) request->Update(record);
    return request;
}

CommunityItemRequestBase::CommunityItemRequestBase(const std::string& uid, int tokenRequestId)
    : UserChatCommonMessage({.SenderId = uid})
    , TokenRequestId(std::max(tokenRequestId, 0)) {
    if (tokenRequestId < 0)
        LogError("Пришел tokenRequestId < 0, а договаривались, что будет 0 для базового запроса предметов в "
                 "соседстве.");
}

void CommunityItemRequestBase::Update(const ServerChatMessageRequest& record) {
    // The same number is used again for the next request, which begins with no gifts.
    if (record.etm && record.etm != EndTime && record.stm >= EndTime) GaveCount.Clear();
    if (record.stm || record.etm) _record.Time = record.stm ? *record.stm : *record.etm - DefaultTime();
    EndTime = record.etm.value_or(EndTime);
    TakeTime = record.end.value_or(0);
    if (record.item && record.cnt) NeedItemCount = ItemCount(*record.item, *record.cnt);
    if (NeedItemCount && NeedCount() == 0) LogError("В запросе заказали 0 предметов");
    if (record.Data) GaveCount = record.Data;
    OnCountsChanged();
    OnUpdate.Raise();
}

std::int64_t CommunityItemRequestBase::TimeLeftToEnd() const {
    return GameTime::Until(EndTime);
}

bool CommunityItemRequestBase::CanAddToRequest() const {
    return IsActive() && !AuthorSelf() && !IsFull() && !IsGiving && !GaveCount.Has(CurrentUid());
}

bool CommunityItemRequestBase::CanCollectAnything() const {
    return !IsTaken() && !_isRequestSended &&
           std::ranges::any_of(GaveCount, [](const auto& gift) { return gift.second > 0; });
}

float CommunityItemRequestBase::Progress() const {
    return IsFull() ? 1 : static_cast<float>(CollectedCount()) / static_cast<float>(NeedCount());
}

std::string CommunityItemRequestBase::ProgressText() const {
    return Format("{}/{}", CollectedCount(), NeedCount());
}

std::string CommunityItemRequestBase::Text() const {
    if (!IsTaken()) return AskingKey();
    const Item* item = NeedItemCount ? NeedItemCount->Item() : nullptr;
    return Game::Localize("chat_message_take_item", {SenderName(), item ? item->Name() : ""});
}

Promise<> CommunityItemRequestBase::CollectItemRequests() {
    if (!AuthorSelf()) co_return LogError("Trying to collect item request for another user: " + Uid());
    if (!CanCollectAnything() || GameTime::Now() < _retryTime) co_return;
    BeforeCollecting();
    const OrderedMap<std::string, int> asked = GaveCount;
    _isRequestSended = true;
    try {
        co_await SendAndApply(CommunityRequestItemsGetOperation(TokenRequestId), false);
        for (const auto& [giver, count] : asked)
            if (int* left = GaveCount.Find(giver)) *left = 0;
        OnCountsChanged();
    } catch (...) {
        _retryTime = GameTime::Now() + RetrySeconds;
    }
    _isRequestSended = false;
}

// --- Lives ---

const std::vector<ItemCount>& CommunityItemRequestLive::HelpReward() const {
    return Game::Settings->REQUEST_HELP_REWARD;
}

std::int64_t CommunityItemRequestLive::DefaultTime() const {
    return Game::Settings->COMMUNITY_REQUEST_ITEM_LIVE_TIMER();
}

std::string CommunityItemRequestLive::Key() const {
    return Format("lives:{}:{}", TokenRequestId, StartTime());
}

std::vector<std::string> CommunityItemRequestLive::CollectedFrom() const {
    const int most = Game::Settings->COMMUNITY_REQUEST_ITEM_LIVE()->Count;
    std::vector<std::string> names;
    for (const auto& [giver, count] : GaveCount)
        if (count < 1 && std::ssize(names) < most) names.push_back(GetNameByUid(giver));
    return names;
}

void CommunityItemRequestLive::BeforeCollecting() {
    if (!TakenGifts::Count(Key())) TakenGifts::Note(Key(), static_cast<int>(CollectedFrom().size()), EndTime);
}

void CommunityItemRequestLive::OnCountsChanged() {
    const std::optional<int> credited = AuthorSelf() ? TakenGifts::Count(Key()) : std::nullopt;
    if (!credited) return;
    const std::vector<std::string> names = CollectedFrom();
    const int due = static_cast<int>(names.size()) - *credited;
    if (due < 1) return;
    TakenGifts::Note(Key(), *credited + due, EndTime);
    const ItemCount lives(Game::Settings->COMMUNITY_REQUEST_ITEM_LIVE()->ItemId, due);
    SendAndApply(AddServerDropOperation(ServerDrop{
        .Action = CommunityRequestItemsGetOperation::Kind.Action, .Items = {lives}, .IsHidden = true}));
    SendAndApply(LocalSaveLifeHelpNamesOperation(std::vector(names.end() - due, names.end())));
}

// --- Pieces of a collection ---

const std::vector<ItemCount>& CommunityItemRequestCollection::HelpReward() const {
    return Game::Settings->REQUEST_HELP_COLL_REWARD;
}

std::int64_t CommunityItemRequestCollection::DefaultTime() const {
    return Game::Settings->COMMUNITY_REQUEST_ITEM_COLLECTION_TIMER();
}

std::string CommunityItemRequestCollection::Subtitle() const {
    return Game::Localize("help_received");
}
