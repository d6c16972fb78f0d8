/*
 * Each object that hides something has its own number in the player's `UserItems`, and `_waiting`
 * keeps the hidden amounts by that number and the item's id. Every change of these amounts is
 * followed by `Show` for the item. An object without `_items` hides nothing, and its number has no
 * meaning.
 */
#include "profile/HiddenRewards.h"

#include "core/Game.h"
#include "profile/UserData.h"
#include "profile/UserItems.h"

HiddenRewards HiddenRewards::Of(const std::vector<ItemCount>& items) {
    HiddenRewards held;
    for (const ItemCount& reward : items) held.Add(reward);
    return held;
}

HiddenRewards::HiddenRewards(HiddenRewards&& other) noexcept
    : _items(std::exchange(other._items, nullptr))
    , _number(other._number) {}

HiddenRewards& HiddenRewards::operator=(HiddenRewards&& other) noexcept {
    if (this == &other) return *this;
    // The old amounts must go first: once the number is overwritten, this object could no longer
    // find them.
    Release();
    _items = std::exchange(other._items, nullptr);
    _number = other._number;
    return *this;
}

void HiddenRewards::Add(const ItemCount& reward) {
    if (!_items) {
        if (!Game::User || !Game::User->Items) return;
        _items = Game::User->Items.Get();
        _number = ++_items->_lastHold;
    }
    const auto [itemId, amount] = _items->AmountToHide(reward);
    // Nothing of this reward can be hidden, so its alternative is hidden instead.
    if (amount == 0 && reward.AlternativeItemCount) return Add(*reward.AlternativeItemCount);
    // Amounts of the same item add up: hiding 5 and then 3 hides 8.
    _items->_waiting[_number][itemId] += amount;
    _items->Show(itemId);
}

void HiddenRewards::LetFly(const std::function<void()>& start) {
    const Keep<UserItems> items = _items.Get();
    if (!items) return start();
    // The previous number is put back afterwards, so `LetFly` may be called inside another
    // object's `LetFly`.
    const int outer = std::exchange(items->_departing, _number);
    start();
    items->_departing = outer;
}

void HiddenRewards::Release(const ItemCount& reward) {
    if (!_items) return;
    const auto [itemId, amount] = _items->AmountToHide(reward);
    UserItems::TakeOut(_items->_waiting[_number], itemId, amount);
    _items->Show(itemId);
}

void HiddenRewards::Release() noexcept {
    const Keep<UserItems> items = std::exchange(_items, nullptr).Get();
    if (!items) return;
    // The entry is taken out before the loop, so that `Show` no longer finds these amounts.
    const auto held = items->_waiting.extract(_number);
    if (!held || !Game::User) return; // during a reload, no counter shows the player's items
    for (const auto& [itemId, amount] : held.mapped()) {
        try {
            items->Show(itemId);
        } catch (...) {
            // This function must not throw, because the destructor calls it.
            LogException("A counter of items", Failure::Current());
        }
    }
}
