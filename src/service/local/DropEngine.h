#pragma once

#include "net/records/BaseApiResponse.h"

#include <span>

class Drop;

/// Every reward goes into the profile through here. Items that hold a table of drops and boxes of cards are
/// opened; lives, picks, second copies of cards and of avatars follow their own rules.
///
/// `needInfo` also copies the new counts into the answer's own table of items. Lives and picks are no items,
/// and are always reported.
class DropEngine {
public:
    using List = std::span<const ItemCount>;

    DropEngine(BaseApiResponse& profile, BaseApiResponse& response, std::string action)
        : profile(profile)
        , response(response)
        , _action(std::move(action)) {}

    BaseApiResponse& profile;
    BaseApiResponse& response;

    /// Null adds nothing.
    void AddItem(const Item* item, int count, bool needInfo);
    void AddItem(const ItemCount& itemCount, bool needInfo);
    void AddItems(List items, bool needInfo);

    /// Adds, and lists what came out as a hidden drop of the answer.
    void DropItems(List items, bool needInfo = false);
    void DropItems(const Drop& drop, bool needInfo = false);
    /// Adds nothing yet: the game hands the drop back when it is ready to show it.
    void DropItemsServerAdd(List items, bool isHidden = true, bool needAddToUserItems = true);

    /// Copies an item's count into the answer.
    void InfoItem(int itemId) { response.GetItems().InfoItem(profile.GetItems(), itemId); }

private:
    /// Hands over what the entry holds, one level deep; the entry itself if it is nothing to open. Of several
    /// equal ones each is opened after the last was taken, whose cards are no longer new.
    template <class F>
    void Open(const ItemCount& entry, F&& take);
    void AddPlain(const Item* item, int count, bool needInfo);
    void AddCard(const Item& card, int count, bool needInfo);
    void AddPicks(int count);
    void CheckCollectionDouble(bool needInfo);

    /// The most boxes that one operation may open: a faulty table then costs its reward and not the program.
    static constexpr int MostOpened = 100'000;

    std::string _action;
    int _opened = 0;
};
