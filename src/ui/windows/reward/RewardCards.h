#pragma once

#include "engine/core/Promise.h"
#include "engine/scene/Object.h"
#include "ui/windows/reward/RewardLayout.h"

class CardCollectionView;
class StaticCardCollectionItem;
class TokenDoubleItemCountView;

/// The collection cards of a reward window. They come out of their box into a grid, those that the player had
/// already turn into badges, and in the end all fly to the HUD.
class RewardCards final : public Component {
    COMPONENT(RewardCards, Component)

public:
    /// Gives the badges that the player got in place of these cards. Call it while the cards are held back:
    /// what the player has then, they had before.
    std::vector<ItemCount> Add(const std::vector<StaticCardCollectionItem*>& cards);
    int Count() const { return static_cast<int>(_cards.size()); }

    /// The box is gone afterwards.
    Promise<> ComeOutOf(Ref<Object> box);
    void DropCardsFinal();

private:
    struct Card {
        StaticCardCollectionItem* item;
        bool isDuplicate;
        Ref<Object> view; ///< the card's, or that of its badges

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
