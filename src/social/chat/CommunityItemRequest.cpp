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
#include "social/chat/TakenGifts.h"

namespace {
constexpr std::int64_t RetrySeconds = 10;
constexpr int RewardIsDue = 0, RewardIsPaid = 1;

int PiecesIn(const BaseApiResponse& answer) {
    int pieces = 0;
    if (const ServerServer* own = answer.GetServerForUserOrDefault())
        for (const ServerDrop& drop : own->Drop)
            for (const ItemCount& each : drop.Items) pieces += each.Count;
    return pieces;
}

/// As if the answer to this kind of operation had brought them.
void Credit(const OperationKind& kind, std::vector<ItemCount> items, bool isShown) {
    Game::User->OnServerDrop({ServerDrop{kind.Action, std::move(items), !isShown, true}});
}
} // namespace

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
    // The same number is used again for the next request, which begins with no gifts. It is allowed only when
    // the earlier ones were collected, even if no answer has said so.
    const std::int64_t start = record.stm ? *record.stm : record.etm ? *record.etm - DefaultTime() : 0;
    const bool isNext = record.etm && record.etm != EndTime && start >= EndTime;
    if (isNext) {
        for (auto& [giver, count] : GaveCount) count = 0;
        CreditWhatIsDue();
        GaveCount.Clear();
    }
    // What was credited is noted by the start: a record that names only the end must not move it.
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

std::string CommunityItemRequestBase::Key(const char* what) const {
    return Format("{}:{}:{}:{}", what, Uid(), TokenRequestId, StartTime());
}

/// Not before the game has loaded: until then gifts wait in a file of their own, apart from the notes.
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
    const std::string key = Key("helped");
    _isGiving = true;
    TakenGifts::Note(key, RewardIsDue, EndTime);
    const auto giving = TellRefusal(Game::ServiceProvider->RequestPromise(
        CommunityRequestItemsAddOperation(Uid(), TokenRequestId), false));
    try {
        const auto answer = co_await giving;
        const SavedTogether rewardAndNote;
        if (TakenGifts::Count(key) == RewardIsPaid)
            answer->Server = nullptr; // since the game has loaded anew
        ApplyOrThrow(*answer);
        TakenGifts::Note(key, RewardIsPaid, EndTime);
        if (!GaveCount.Has(CurrentUid())) GaveCount[CurrentUid()] = 1;
    } catch (...) {
        // Any other failure may have lost the answer only: then the reward stays due until the gift is seen.
        if (IsRefusal(Failure::Current())) TakenGifts::Note(key, RewardIsPaid, EndTime);
    }
    _isGiving = false;
    CreditWhatIsDue();
    co_return giving.IsResolved();
}

void CommunityItemRequestBase::CreditHelpReward() const {
    const std::string key = Key("helped");
    if (_isGiving || !GaveCount.Has(CurrentUid()) || TakenGifts::Count(key) != RewardIsDue) return;
    const SavedTogether rewardAndNote;
    TakenGifts::Note(key, RewardIsPaid, EndTime);
    Credit(CommunityRequestItemsAddOperation::Kind, HelpReward(), true);
}

// --- Who has asked collects ---

Promise<> CommunityItemRequestBase::CollectItemRequests(bool withoutPause) {
    if (!AuthorSelf()) co_return LogError("Trying to collect item request for another user: " + Uid());
    // A longer pause was set by a clock that has been put back since.
    const std::int64_t pause = _retryTime - GameTime::Now();
    if (!CanCollectAnything() || (!withoutPause && pause > 0 && pause <= RetrySeconds)) co_return;
    const std::string key = Key("got");
    if (!TakenGifts::Count(key)) TakenGifts::Note(key, static_cast<int>(CollectedFrom().size()), EndTime);
    const std::optional<int> credited = TakenGifts::Count(key);
    const OrderedMap<std::string, int> asked = GaveCount;
    _isRequestSended = true;
    try {
        const auto answer = co_await Game::ServiceProvider->RequestPromise(
            CommunityRequestItemsGetOperation(TokenRequestId), false);
        const SavedTogether itemsAndNote;
        if (TakenGifts::Count(key) != credited) answer->Server = nullptr; // since the game has loaded anew
        ApplyOrThrow(*answer);
        if (ComesWithAnswer())
            TakenGifts::Note(key, TakenGifts::Count(key).value_or(0) + PiecesIn(*answer), EndTime);
        for (const auto& [giver, count] : asked)
            if (int* left = GaveCount.Find(giver)) *left = 0;
    } catch (...) {
        _retryTime = GameTime::Now() + RetrySeconds;
    }
    _isRequestSended = false;
    CreditWhatIsDue();
}

/// The record names the item and the number, so neither is believed beyond what can be asked for.
std::vector<std::string> CommunityItemRequestBase::CollectedFrom() const {
    std::vector<std::string> names;
    for (const auto& [giver, count] : GaveCount)
        if (count < 1 && std::ssize(names) < Wish().Count) names.push_back(GetNameByUid(giver));
    return names;
}

void CommunityItemRequestBase::CreditCollected() const {
    if (!AuthorSelf() || (_isRequestSended && ComesWithAnswer())) return;
    const std::optional<int> credited = TakenGifts::Count(Key("got"));
    if (!credited) return;
    const std::vector<std::string> names = CollectedFrom();
    const int due = static_cast<int>(names.size()) - *credited;
    if (due < 1) return;
    const SavedTogether itemsAndNote;
    TakenGifts::Note(Key("got"), *credited + due, EndTime);
    Credit(CommunityRequestItemsGetOperation::Kind, {ItemCount(Wish().ItemId, due)}, ComesWithAnswer());
    OnCredited({names.end() - due, names.end()});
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
