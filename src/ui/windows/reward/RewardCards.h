#pragma once

#include "engine/core/Promise.h"
#include "engine/scene/Object.h"
#include "ui/windows/reward/RewardLayout.h"

class CardCollectionView;
class StaticCardCollectionItem;
class TokenDoubleItemCountView;

/// The album cards in a reward window. They fly out of a box into a grid, duplicates turn into badges, and at
/// the end all fly to the HUD.
class RewardCards final : public Component {
    COMPONENT(RewardCards, Component)

public:
    /// Adds cards to the box, and returns the badges that the player got in place of duplicates. Must be
    /// called while HiddenRewards hides the new cards, because they would otherwise count as duplicates.
    std::vector<ItemCount> Add(const std::vector<StaticCardCollectionItem*>& cards);
    int Count() const { return static_cast<int>(_cards.size()); }

    /// Lets the cards fly out of the box into the grid, and destroys the box.
    Promise<> ComeOutOf(Ref<Object> box);
    void DropCardsFinal();

private:
    struct Card {
        StaticCardCollectionItem* item;
        bool isDuplicate;
        Ref<Object> view; ///< shows the card, or the badges that replace it

        ItemCount Reward() const;
    };

    void Deal(Card& card, const RewardPlace& place, float delay);
    void Flip(Card& card);

    Ref<Object> _cardsBottomPos;
    Ref<Object> _cardsExitPos;
    Ref<Object> _cardsControlPos;
    Ref<Object> _cardsCenterPos;
    Ref<CardCollectionView> _cardTemplate;
    Ref<TokenDoubleItemCountView> _tokenTemplate;
    CardGrid _grid;

    std::vector<Card> _cards;
};
