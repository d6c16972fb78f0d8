#pragma once

#include "net/records/BaseApiResponse.h"

#include <span>

class Drop;

/// Adds rewards to the player's profile. Boxes are opened, and some kinds of items follow rules of their own,
/// such as lives.
///
/// With `needInfo`, the new counts of ordinary items are copied into the answer.
class DropEngine {
public:
    using List = std::span<const ItemCount>;

    DropEngine(BaseApiResponse& profile, BaseApiResponse& response, std::string action)
        : profile(profile)
        , response(response)
        , _action(std::move(action)) {}

    BaseApiResponse& profile;
    BaseApiResponse& response;

    /// Adds an item to the profile. Does nothing if `item` is null.
    void AddItem(const Item* item, int count, bool needInfo);
    void AddItem(const ItemCount& itemCount, bool needInfo);
    void AddItems(List items, bool needInfo);

    /// Adds the rewards to the profile, and lists them in the answer.
    void DropItems(List items, bool needInfo = false);
    void DropItems(const Drop& drop, bool needInfo = false);
    /// Lists the rewards in the answer, and adds nothing to the profile. AddServerDropOperation adds them
    /// later.
    void DropItemsServerAdd(List items, bool isHidden = true, bool needAddToUserItems = true);

    /// Copies an item's count into the answer.
    void InfoItem(int itemId) { response.GetItems().InfoItem(profile.GetItems(), itemId); }

private:
    /// Calls `take` with the contents of boxes, or with the item if the entry isn't a box.
    template <class F>
    void Open(const ItemCount& entry, F&& take);
    void AddPlain(const Item* item, int count, bool needInfo);
    void AddCard(const Item& card, int count, bool needInfo);
    void AddPicks(int count);
    void CheckCollectionDouble(bool needInfo);

    /// The most boxes and other rewards that Open() may handle in one operation. With more, the operation
    /// fails.
    static constexpr int MostOpened = 100'000;

    std::string _action;
    int _opened = 0;
};
