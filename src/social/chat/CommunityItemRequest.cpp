#include "social/chat/CommunityItemRequest.h"

#include "config/Settings.h"
#include "config/items/Item.h"
#include "foundation/Format.h"
#include "foundation/GameTime.h"
#include "net/operations/ChatOperations.h"
#include "net/operations/ItemOperations.h"
#include "net/operations/LocalSaveOperations.h"
#include "profile/SendAndApply.h"
#include "profile/TellRefusal.h"
#include "profile/UserData.h"
#include "service/local/LocalServiceProvider.h"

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
    // The record may be about the member's next request. Then the gifts for the former one count as
    // collected. `CreditWhatIsDue` credits them if the server's answer to the collecting was lost.
    const std::int64_t start = record.stm ? *record.stm : record.etm ? *record.etm - DefaultTime() : 0;
    const bool isNext = record.etm && record.etm != EndTime && start >= EndTime;
    if (isNext) {
        for (auto& [giver, count] : GaveCount) count = 0;
        CreditWhatIsDue();
        GaveCount.Clear();
    }
    // The notes about credited gifts are found by the start time, so it stays the same during a request.
    if (record.stm || isNext) _record.Time = start;
    EndTime = record.etm.value_or(EndTime);
    TakeTime = record.end.value_or(0);
    if (record.item && record.cnt) NeedItemCount = ItemCount(*record.item, *record.cnt);
    if (NeedItemCount && NeedCount() == 0) LogError("В запросе заказали 0 предметов");
    if (record.Data) GaveCount = record.Data;
    CreditWhatIsDue();
    OnUpdate.Raise();
}

std::int64_t CommunityItemRequestBase::TimeLeftToEnd() const {
    return GameTime::Until(EndTime);
}

bool CommunityItemRequestBase::CanAddToRequest() const {
    return IsActive() && !AuthorSelf() && !IsFull() && !_isGiving && !GaveCount.Has(CurrentUid());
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

// --- What it brings this player ---

RequestCredits CommunityItemRequestBase::Credits() const {
    return {Uid(), TokenRequestId, StartTime(), EndTime};
}

/// Gives the player the items from this request that weren't credited yet. Waits until the game has loaded,
/// because only then can the items be saved together with the notes about them.
void CommunityItemRequestBase::CreditWhatIsDue() {
    if (!Game::IsLoaded) {
        Game::GameLoadingPromise.Then(this, [this] { CreditWhatIsDue(); });
        return;
    }
    CreditHelpReward();
    CreditCollected();
}

// --- Who gives is rewarded ---

Promise<bool> CommunityItemRequestBase::Give() {
    // Read now, because this object may change to the member's next request during the wait.
    const RequestCredits credits = Credits();
    _isGiving = true;
    // The server may have the player's gift already, if its answer to an earlier attempt was lost.
    const bool wasDue = credits.Is(RequestCredits::Reward::Due);
    credits.Note(RequestCredits::Reward::Due);
    const auto giving = TellRefusal(Game::ServiceProvider->RequestPromise(
        CommunityRequestItemsAddOperation(Uid(), TokenRequestId), false));
    try {
        credits.ApplyReward(*co_await giving);
        if (!GaveCount.Has(CurrentUid())) GaveCount[CurrentUid()] = 1;
    } catch (...) {
        // After a failure that isn't a refusal, the server may still have accepted the gift. So the reward
        // stays due.
        if (IsRefusal(Failure::Current()) && !wasDue) credits.Note(RequestCredits::Reward::Settled);
    }
    _isGiving = false;
    CreditWhatIsDue();
    co_return giving.IsResolved();
}

void CommunityItemRequestBase::CreditHelpReward() const {
    if (!_isGiving && GaveCount.Has(CurrentUid())) Credits().PayReward(HelpReward());
}

// --- Who has asked collects ---

Promise<> CommunityItemRequestBase::CollectItemRequests(bool withoutPause) {
    if (!AuthorSelf()) co_return LogError("Trying to collect item request for another user: " + Uid());
    // Ignores a pause that is longer than `RetrySeconds`: the clock was put back after the failure.
    const std::int64_t pause = _retryTime - GameTime::Now();
    if (!CanCollectAnything() || (!withoutPause && pause > 0 && pause <= RetrySeconds)) co_return;
    const RequestCredits credits = Credits();
    const int credited = credits.BeginCollecting(static_cast<int>(CollectedFrom().size()));
    const OrderedMap<std::string, int> asked = GaveCount;
    _isRequestSended = true;
    try {
        const auto answer = co_await Game::ServiceProvider->RequestPromise(
            Quietly(CommunityRequestItemsGetOperation(TokenRequestId)), false);
        credits.ApplyGifts(*answer, credited, ComesWithAnswer());
        for (const auto& [giver, count] : asked)
            if (int* left = GaveCount.Find(giver)) *left = 0;
    } catch (...) {
        LogWarning("The items that team mates gave can't be collected yet: " + Failure::Current().Text());
        _retryTime = GameTime::Now() + RetrySeconds;
    }
    _isRequestSended = false;
    CreditWhatIsDue();
}

/// The names of the members whose gifts are marked as collected. Stops at the number of items that a request
/// may ask for, because the record could be forged.
std::vector<std::string> CommunityItemRequestBase::CollectedFrom() const {
    std::vector<std::string> names;
    for (const auto& [giver, count] : GaveCount)
        if (count < 1 && std::ssize(names) < Wish().Count) names.push_back(GetNameByUid(giver));
    return names;
}

void CommunityItemRequestBase::CreditCollected() const {
    if (!AuthorSelf() || (_isRequestSended && ComesWithAnswer())) return;
    const std::vector<std::string> givers = CollectedFrom();
    const SavedTogether itemsAndNames;
    const int paid = Credits().PayGifts(static_cast<int>(givers.size()), Wish().ItemId, ComesWithAnswer());
    if (paid > 0) OnCredited({givers.end() - paid, givers.end()});
}

// --- Lives ---

const ItemCount& CommunityItemRequestLive::Wish() const {
    return *Game::Settings->COMMUNITY_REQUEST_ITEM_LIVE();
}

const std::vector<ItemCount>& CommunityItemRequestLive::HelpReward() const {
    return Game::Settings->REQUEST_HELP_REWARD;
}

std::int64_t CommunityItemRequestLive::DefaultTime() const {
    return Game::Settings->COMMUNITY_REQUEST_ITEM_LIVE_TIMER();
}

void CommunityItemRequestLive::OnCredited(const std::vector<std::string>& givers) const {
    SendAndApply(LocalSaveLifeHelpNamesOperation(givers));
}

// --- Pieces of a collection ---

const ItemCount& CommunityItemRequestCollection::Wish() const {
    return *Game::Settings->COMMUNITY_REQUEST_ITEM_COLLECTION();
}

const std::vector<ItemCount>& CommunityItemRequestCollection::HelpReward() const {
    return Game::Settings->REQUEST_HELP_COLL_REWARD;
}

std::int64_t CommunityItemRequestCollection::DefaultTime() const {
    return Game::Settings->COMMUNITY_REQUEST_ITEM_COLLECTION_TIMER();
}

std::string CommunityItemRequestCollection::Subtitle() const {
    return Game::Localize("help_received");
}
