#pragma once

#include "config/items/ItemCount.h"

#include <span>
#include <vector>

class Item;
struct BaseApiResponse;

/// Turns boxes into cards of the collections that are open. A box promises a few cards that the player lacks,
/// and gives no card twice while there are others.
class CardBoxes {
public:
    /// The profile tells which cards are new; without one all are.
    explicit CardBoxes(const BaseApiResponse* profile)
        : _profile(profile) {}

    std::vector<ItemCount> GenerateCards(const Item& box, int count,
                                         std::span<const Item* const> excludeCards = {}) const;
    /// The boxes go, and their cards come at the end.
    void TryGenerateCardsInList(std::vector<ItemCount>& items) const;

    /// How many of the entry's cards have so many stars on average, as a share of all.
    double ChanceOf(int stars, const ItemCount& boxes) const;
    /// Null unless the entry is a box of cards.
    static const Item* BoxOf(const ItemCount& entry);

private:
    bool IsNew(const Item* card) const;

    const BaseApiResponse* _profile;
};
