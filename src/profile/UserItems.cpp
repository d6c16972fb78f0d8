/*
 * Keeps two numbers for an item, what the player owns and what the HUD shows, and derives the
 * second from the first. Changes made by `Add` run through `OnChanged`, `Set` and `Update` to
 * `Show`, which subtracts the amounts in `_flying` and `_waiting`. `OnDropStart` moves a reward
 * from waiting to flying and `OnDropFinish` takes it out, so the counter rises when the reward
 * lands. Code that changes those amounts must call `Show` afterwards, or the counter keeps its old
 * number. Lives are passed on to `UserLivesInfo` instead.
 */
#include "profile/UserItems.h"

#include "config/Settings.h"
#include "config/StaticData.h"
#include "config/items/ItemOwner.h"
#include "config/items/Items.h"
#include "engine/time/Streams.h"
#include "foundation/GameTime.h"
#include "gameplay/level/boosts/StartBoostsCreator.h"
#include "net/operations/ItemOperations.h"
#include "net/operations/LevelOperations.h"
#include "net/records/ServerItems.h"
#include "profile/SendAndApply.h"
#include "profile/UserData.h"
#include "profile/UserLivesInfo.h"

// Null while the static data isn't loaded; the readers below then count 0.
static const Item* ByCode(std::string_view code) {
    return Game::Static && Game::Static->Items ? Game::Static->Items->Get(code) : nullptr;
}

/// Returns the id and the amount of the entry's item. For an item that prolongs a timed item, these are the
/// timed item's id and the added seconds.
static std::pair<int, int> CountedAs(const ItemCount& entry) {
    const Item* item = entry.Item();
    if (!item) return {entry.ItemId, entry.Count};
    ServerItems counts;
    counts.AddItem(item, entry.Count);
    return *counts.TakeChanges().begin();
}

UserItems::UserItems(UserData* user)
    : _user(user) {}

// --- Reading ---

static const bool KNOWN[] = {
    ItemOwner::Amount.Answer(
        [](const Item* item) { return Game::User && Game::User->Items ? (*Game::User->Items)[item] : 0; }),
    ItemOwner::Reactive.Answer([](const Item* item) { return Game::User->Items->GetReactiveProperty(item); }),
    StartBoostsCreator::Book.Answer([](int levelId, int itemId, bool isFree) {
        return SendAndApply(LevelStartUseBoostOperation(levelId, itemId, isFree)).WithoutValue();
    }),
};

std::int64_t UserItems::operator[](int itemId) const {
    return GetCount(itemId, false);
}
std::int64_t UserItems::operator[](const Item* item) const {
    return GetCount(item, false);
}
std::int64_t UserItems::operator[](std::string_view code) const {
    return GetCount(ByCode(code), false);
}
int UserItems::Money1() const {
    return static_cast<int>((*this)[Item::MONEY1]);
}
int UserItems::Stars() const {
    return static_cast<int>((*this)[Item::STAR]);
}

Observable<std::int64_t>* UserItems::GetReactiveProperty(const Item* item) {
    // Creates an entry of 0 for an item that the player never had, so that observers can wait for
    // it. A `std::map` doesn't move its entries when it grows; erasing one would break the
    // pointers given out.
    return item ? &_items[item->Id].shown : nullptr;
}
Observable<std::int64_t>* UserItems::ReactiveMoney1() {
    return GetReactiveProperty(ByCode(Item::MONEY1));
}
Observable<std::int64_t>* UserItems::ReactiveStars() {
    return GetReactiveProperty(ByCode(Item::STAR));
}

std::int64_t UserItems::GetCount(int itemId, bool real) const {
    // A lookup by `find` adds no entry for an unknown item.
    const auto found = _items.find(itemId);
    if (found == _items.end()) return 0;
    return real ? found->second.owned : found->second.shown.Get();
}
std::int64_t UserItems::GetCount(const Item* item, bool real) const {
    return item ? GetCount(item->Id, real) : 0;
}

// With 5 flying and two holds of 10 and 20, the result is 35.
int UserItems::GetDropedCount(int itemId) const {
    int count = _flying.Get(itemId);
    for (const auto& [number, held] : _waiting) count += held.Get(itemId);
    return count;
}
int UserItems::GetDropedCount(const Item* item) const {
    return item ? GetDropedCount(item->Id) : 0;
}

// Compares the shown end time, so seconds that are still hidden from the HUD don't count yet.
bool UserItems::HasActiveUnlimitedLevelBoosts() const {
    return std::ranges::any_of(Game::Settings->LevelBoosts, [this](const ItemCount& boost) {
        const Item* item = boost.Item();
        return item && _user->Level() >= item->NeedLevel &&
               (*this)[item->CorrespondingEternalBoost()] > GameTime::Now();
    });
}

Promise<> UserItems::ItemUse(const Item* item, int count) {
    return SendAndApply(ItemUseOperation(item, count)).WithoutValue();
}

// --- What the player owns ---

void UserItems::Set(int itemId, std::int64_t value) {
    Update({{itemId, value}});
}

void UserItems::Update(const OrderedMap<int, std::int64_t>& items) {
    for (const auto& [itemId, value] : items) {
        _items[itemId].owned = value;
        Show(itemId);
    }
    // Raised once after the whole batch, so listeners see all new numbers together.
    if (!items.Empty()) Updated.Raise();
}

void UserItems::OnChanged(int itemId, std::int64_t change, std::int64_t count) {
    // A count no larger than the change means that the player had none before. A change of 1 to a
    // count of 1 is a first; a change of 2 to a count of 5 isn't, as there were 3.
    if (change > 0 && count <= change)
        _firsts.insert(itemId);
    else
        _firsts.erase(itemId);
    Set(itemId, count);
}

void UserItems::AddItems(std::span<const ItemCount> items) {
    for (const ItemCount& entry : items) Add(entry.Item(), entry.Count);
}

void UserItems::RemoveItems(std::span<const ItemCount> items) {
    for (const ItemCount& entry : items) Add(entry.Item(), -entry.Count);
}

void UserItems::Add(const Item* item, int count) {
    if (!item) return;
    if (item->IsLiveAdd()) return count > 0 ? _user->Lives->Add(count) : _user->Lives->Remove(-count);
    ServerItems counts;
    // All owned numbers are copied, not just this item's, because adding one item can change
    // another, such as the timed item that it prolongs.
    for (const auto& [itemId, entry] : _items) counts[itemId] = entry.owned;
    counts.AddItem(item, count);
    for (const auto& [itemId, change] : counts.TakeChanges())
        OnChanged(itemId, change, counts.GetCount(itemId));
}

// --- What the player sees ---

std::pair<int, int> UserItems::AmountToHide(const ItemCount& reward) const {
    const auto [itemId, count] = CountedAs(reward);
    const Item* item = StaticData::Find(&StaticData::Items, itemId);
    // The player keeps only one of a unique item, such as a card. If a second one were hidden, the counter
    // would show 0.
    const bool isUnique =
        item && (item->IsCardCollection() ||
                 (!item->IsTimeItem() && (item->IsProfileItem() || reward.AlternativeItemCount)));
    // `_firsts` must be up to date here, so a reward has to be credited before its flight starts.
    return {itemId, isUnique && !_firsts.contains(itemId) ? 0 : count};
}

int UserItems::TakeOut(Amounts& from, int itemId, int amount) {
    const int there = from.Get(itemId);
    // Never takes more than is there, and never crosses zero. With 5 there, asking for 8 takes 5;
    // with -3 there, asking for -5 takes -3. An amount of the opposite sign takes 0.
    const int taken = std::clamp(amount, std::min(there, 0), std::max(there, 0));
    if (taken == there)
        from.Remove(itemId);
    else
        from[itemId] -= taken;
    return taken;
}

void UserItems::Show(int itemId) {
    const int hidden = GetDropedCount(itemId);
    const Item* item = StaticData::Find(&StaticData::Items, itemId);
    if (item && item->IsLiveAdd() && _user && _user->Lives) return _user->Lives->SetUnseen(hidden);
    Entry& entry = _items[itemId];
    // Hiding never pushes the counter below zero, but a negative number stays visible. Owned 10
    // with 4 hidden shows 6, owned 3 with 5 hidden shows 0, and owned -2 with 4 hidden shows -2.
    entry.shown = std::max(entry.owned - hidden, std::min<std::int64_t>(entry.owned, 0));
}

void UserItems::OnDropStart(const ItemCount& flying) {
    const auto [itemId, amount] = AmountToHide(flying);
    if (amount != 0) _flying[itemId] += amount;
    // Outside `LetFly`, `_departing` is 0 and no hold is found. Inside it, the amount leaves the
    // hold, or it would be subtracted twice.
    if (const auto held = _waiting.find(_departing); held != _waiting.end())
        TakeOut(held->second, itemId, amount);
    // Counted even if nothing is hidden, because `OnDropFinish` counts down for each landing.
    ++_flights;
    Show(itemId);
    OnDropStartEvent.Raise(flying);
}

void UserItems::OnDropFinish(const ItemCount& landed) {
    const auto [itemId, count] = CountedAs(landed);
    // Uses the full count, not `AmountToHide`, whose answer may have changed since the start.
    // `TakeOut` takes nothing if nothing was hidden.
    TakeOut(_flying, itemId, count);
    _flights = std::max(_flights - 1, 0);
    _firsts.erase(itemId);
    Show(itemId);
    OnDropFinishEvent.Raise(landed);
    // Checked after the event above, so a flight that a listener starts there delays this one.
    if (_flights == 0) OnAllDropFinishEvent.Raise();
}

Promise<> UserItems::WhenAllLanded() {
    // The loop asks this reference after each frame, not `this`, so the wait also ends once the
    // reference is empty.
    const Ref<UserItems> items = this;
    while (items && items->IsAnyDropInFlight()) co_await Streams::NextFrame();
}

void UserItems::LogAllForDebug() const {
    std::string entries;
    for (const auto& [itemId, amount] : _flying)
        entries +=
            (entries.empty() ? "item_" : ", item_") + std::to_string(itemId) + " = " + std::to_string(amount);
    LogMessage(entries.empty() ? "CurrentDrop is null" : "CurrentDrop = " + entries);
}
