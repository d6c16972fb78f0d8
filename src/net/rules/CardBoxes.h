#pragma once

#include "config/items/ItemCount.h"

#include <span>
#include <vector>

class Item;
struct BaseApiResponse;

/// Picks random cards from the unlocked albums, for boxes of cards.
class CardBoxes {
public:
    /// `profile` is the saved game with the player's cards. Null stands for a player without cards.
    explicit CardBoxes(const BaseApiResponse* profile)
        : _profile(profile) {}

    std::vector<ItemCount> GenerateCards(const Item& box, int count,
                                         std::span<const Item* const> excludeCards = {}) const;
    /// Removes each box from the list, and adds its cards at the end.
    void TryGenerateCardsInList(std::vector<ItemCount>& items) const;

    /// The average share, from 0 to 1, of cards with this number of stars among all cards in these boxes.
    double ChanceOf(int stars, const ItemCount& boxes) const;
    /// The entry's item if that is a box of cards, and else null.
    static const Item* BoxOf(const ItemCount& entry);

private:
    bool IsNew(const Item* card) const;

    const BaseApiResponse* _profile;
};
