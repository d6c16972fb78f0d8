/*
 * Pays each reward or gift by comparing it with a note in the player's profile and moving that
 * note along with the items. There are two ways to be paid: `ApplyReward` and `ApplyGifts` use the
 * server's answer, `PayReward` and `PayGifts` make up for a lost one. Whichever runs first changes
 * the note, and the other then finds nothing due.
 */
#include "social/chat/RequestCredits.h"

#include "foundation/Format.h"
#include "net/operations/ChatOperations.h"
#include "profile/SendAndApply.h"
#include "profile/UserData.h"
#include "service/local/LocalServiceProvider.h"
#include "social/chat/TakenGifts.h"

namespace {
// The start time tells apart two requests with the same id: "got:5:0:1000" and "got:5:0:2000" are
// separate notes.
std::string Key(const char* what, const std::string& asker, int requestId, std::int64_t startTime) {
    return Format("{}:{}:{}:{}", what, asker, requestId, startTime);
}

// Adds up item counts, not drops: a drop with counts 2 and 1 gives 3.
int PiecesIn(const BaseApiResponse& answer) {
    int pieces = 0;
    if (const ServerServer* own = answer.GetServerForUserOrDefault())
        for (const ServerDrop& drop : own->Drop)
            for (const ItemCount& each : drop.Items) pieces += each.Count;
    return pieces;
}

/// Gives the player these items, as if the answer to an operation of this kind had contained them.
void Credit(const OperationKind& kind, std::vector<ItemCount> items, bool isShown) {
    Game::User->OnServerDrop({ServerDrop{kind.Action, std::move(items), !isShown, true}});
}
} // namespace

RequestCredits::RequestCredits(const std::string& asker, int requestId, std::int64_t startTime,
                               std::int64_t endTime)
    : _rewardKey(Key("helped", asker, requestId, startTime))
    , _giftsKey(Key("got", asker, requestId, startTime))
    , _endTime(endTime) {}

// --- Who gives is rewarded ---

bool RequestCredits::Is(Reward reward) const {
    // A missing note is an empty optional, which equals no number, not even the 0 of `Due`.
    return TakenGifts::Count(_rewardKey) == static_cast<int>(reward);
}

void RequestCredits::Note(Reward reward) const {
    TakenGifts::Note(_rewardKey, static_cast<int>(reward), _endTime);
}

void RequestCredits::ApplyReward(BaseApiResponse& answer) const {
    const SavedTogether rewardAndNote;
    // Removes the reward from the answer if it was already paid.
    if (Is(Reward::Settled)) answer.Server = nullptr;
    // If this throws, the note is left as it was, and `Give` decides what becomes of it.
    ApplyOrThrow(answer);
    Note(Reward::Settled);
}

void RequestCredits::PayReward(const std::vector<ItemCount>& reward) const {
    if (!Is(Reward::Due)) return;
    const SavedTogether rewardAndNote;
    Note(Reward::Settled);
    Credit(CommunityRequestItemsAddOperation::Kind, reward, true);
}

// --- Who has asked collects ---

int RequestCredits::BeginCollecting(int collected) const {
    // A retry must get the first number. Say 0 was noted, the server then marked 3 gifts as
    // collected, but its answer was lost. The retry passes 3 and still gets 0, so `PayGifts` can
    // credit the 3.
    if (const std::optional<int> credited = TakenGifts::Count(_giftsKey)) return *credited;
    TakenGifts::Note(_giftsKey, collected, _endTime);
    return collected;
}

void RequestCredits::ApplyGifts(BaseApiResponse& answer, int credited, bool bringsThem) const {
    const SavedTogether itemsAndNote;
    // Removes the gifts from the answer if they were credited meanwhile.
    if (TakenGifts::Count(_giftsKey) != credited) answer.Server = nullptr;
    ApplyOrThrow(answer);
    // The note stays unchanged here, so that `PayGifts` still sees these gifts as due.
    if (!bringsThem) return;
    const int before = TakenGifts::Count(_giftsKey).value_or(0);
    TakenGifts::Note(_giftsKey, before + PiecesIn(answer), _endTime);
}

int RequestCredits::PayGifts(int collected, int itemId, bool isShown) const {
    const std::optional<int> credited = TakenGifts::Count(_giftsKey);
    // With 3 credited and 5 collected, 2 are due and the note becomes 5. A second call with 5 then
    // pays nothing.
    if (!credited || collected <= *credited) return 0;
    const int due = collected - *credited;
    const SavedTogether itemsAndNote;
    TakenGifts::Note(_giftsKey, collected, _endTime);
    Credit(CommunityRequestItemsGetOperation::Kind, {ItemCount(itemId, due)}, isShown);
    return due;
}
