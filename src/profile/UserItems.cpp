#include "profile/UserItems.h"

#include "config/StaticData.h"
#include "config/items/Items.h"
#include "core/Settings.h"
#include "engine/time/Streams.h"
#include "foundation/GameTime.h"
#include "net/operations/ItemOperations.h"
#include "profile/SendAndApply.h"
#include "profile/UserData.h"
#include "profile/UserLivesInfo.h"

static const Item* ByCode(std::string_view code) {
    return Game::Static && Game::Static->Items ? Game::Static->Items->Get(code) : nullptr;
}

static int Narrow(std::int64_t value) {
    using Limits = std::numeric_limits<int>;
    return static_cast<int>(std::clamp<std::int64_t>(value, Limits::min(), Limits::max()));
}

/// Under which item something is counted: a box of time as seconds of its timed item. Null for an unknown
/// item.
static std::pair<const Item*, std::int64_t> CountedAs(const ItemCount& itemCount) {
    const Item* item = itemCount.Item();
    const Item* timed = item ? item->TimeItem() : nullptr;
    if (timed && timed->IsTimeItem()) return {timed, itemCount.Count * item->ValueToTime()};
    return {item, itemCount.Count};
}

UserItems::UserItems(UserData* user)
    : _user(user) {}

// --- Reading ---

int UserItems::operator[](int itemId) const {
    return GetCount(itemId, false);
}
int UserItems::operator[](const Item* item) const {
    return GetCount(item, false);
}
int UserItems::operator[](std::string_view code) const {
    return GetCount(ByCode(code), false);
}
int UserItems::Money1() const {
    return (*this)[Item::MONEY1];
}
int UserItems::Stars() const {
    return (*this)[Item::STAR];
}

Observable<int>* UserItems::GetReactiveProperty(const Item* item) {
    return item ? &_items[item->Id].shown : nullptr;
}
Observable<int>* UserItems::ReactiveMoney1() {
    return GetReactiveProperty(ByCode(Item::MONEY1));
}
Observable<int>* UserItems::ReactiveStars() {
    return GetReactiveProperty(ByCode(Item::STAR));
}

int UserItems::GetCount(int itemId, bool real) const {
    const auto found = _items.find(itemId);
    if (found == _items.end()) return 0;
    return real ? found->second.owned : found->second.shown.Get();
}
int UserItems::GetCount(const Item* item, bool real) const {
    return item ? GetCount(item->Id, real) : 0;
}

int UserItems::GetDropedCount(int itemId) const {
    int count = _flying.Get(itemId);
    for (const auto& [number, held] : _waiting) count += held.Get(itemId);
    return count;
}
int UserItems::GetDropedCount(const Item* item) const {
    return item ? GetDropedCount(item->Id) : 0;
}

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

void UserItems::Set(int itemId, int value) {
    _items[itemId].owned = value;
    Show(itemId);
    Updated.Raise();
}

void UserItems::Update(const OrderedMap<int, int>& items) {
    for (const auto& [itemId, value] : items) Set(itemId, value);
}

void UserItems::OnChanged(int itemId, int change, int count) {
    if (change > 0 && count <= change)
        _firsts.insert(itemId);
    else
        _firsts.erase(itemId);
    Set(itemId, count);
}

void UserItems::AddItems(std::span<const ItemCount> items) {
    for (const ItemCount& itemCount : items) {
        const auto [item, count] = CountedAs(itemCount);
        if (!item) continue;
        if (item->IsLiveAdd()) {
            _user->Lives->Add(itemCount.Count);
            continue;
        }
        const std::int64_t owned = GetCount(item, true);
        const std::int64_t from = item->IsTimeItem() ? std::max(owned, GameTime::Now()) : owned;
        OnChanged(item->Id, Narrow(count), Narrow(from + count));
    }
}

void UserItems::RemoveItems(std::span<const ItemCount> items) {
    for (const ItemCount& itemCount : items) {
        const auto [item, count] = CountedAs(itemCount);
        if (item && item->IsLiveAdd())
            _user->Lives->Remove(itemCount.Count);
        else if (item)
            Set(item->Id, Narrow(GetCount(item, true) - count));
    }
}

// --- What the player sees ---

std::pair<int, int> UserItems::AmountToHide(const ItemCount& reward) const {
    const auto [item, count] = CountedAs(reward);
    if (!item) return {reward.ItemId, reward.Count};
    // Nobody has two of these: a second one is turned into something else, and the first stays.
    const bool isUnique = item->IsCardCollection() ||
                          (!item->IsTimeItem() && (item->IsProfileItem() || reward.AlternativeItemCount));
    return {item->Id, isUnique && !_firsts.contains(item->Id) ? 0 : Narrow(count)};
}

int UserItems::TakeOut(Amounts& from, int itemId, int amount) {
    const int there = from.Get(itemId);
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
    entry.shown = std::max(Narrow(std::int64_t(entry.owned) - hidden), std::min(entry.owned, 0));
}

void UserItems::OnDropStart(const ItemCount& flying) {
    auto [itemId, amount] = AmountToHide(flying);
    if (amount != 0) _flying[itemId] += amount;
    // Of several windows, the last one lies on top.
    for (auto held = _waiting.rbegin(); held != _waiting.rend(); ++held)
        amount -= TakeOut(held->second, itemId, amount);
    ++_flights;
    Show(itemId);
    OnDropStartEvent.Raise(flying);
}

void UserItems::OnDropFinish(const ItemCount& landed) {
    const auto [item, count] = CountedAs(landed);
    const int itemId = item ? item->Id : landed.ItemId;
    TakeOut(_flying, itemId, Narrow(count));
    _flights = std::max(_flights - 1, 0);
    _firsts.erase(itemId);
    Show(itemId);
    OnDropFinishEvent.Raise(landed);
    if (_flights == 0) OnAllDropFinishEvent.Raise();
}

Promise<> UserItems::WhenAllLanded() {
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
