#pragma once

#include "ui/framework/controls/lists/PrototypeList.h"
#include "ui/windows/menu/cards/CardCollectionIconView.h"

class ItemCountView;
class ScrollRect;
class ShopItem;
class TweenSliderFloat;

/// The list of albums, with the player's golden cards and a bar of badges above it. The badges of a full bar
/// are exchanged for a golden card.
class CardCollectionsMainView final : public Component {
    COMPONENT(CardCollectionsMainView, Component)

public:
    static constexpr float SCROLL_DURATION = 1;
    static constexpr const char* TUTOR_LOCK = "CARD_COLLECTION_TUTOR";

    void Init();
    void OnHide() { _isHidden = true; }
    void OnSwipeToComplete();

    /// The row of this album, or null if there is none.
    CardCollectionIconView* RowOf(const StaticCardCollection* collection) const;
    /// Scrolls the list to this row. Does nothing if the list would move by at most half of its visible
    /// height.
    Promise<> ScrollTo(const CardCollectionIconView* row);

    Ref<BasicButton> GoldenCardButton;
    Ref<ItemCountView> GoldenCardView;
    Ref<BasicButton> TokenAnimation; ///< badges can fly to this button

private:
    void SetupSlider();
    int Tokens() const;
    void MoveSlider(bool instant);
    Promise<> StartSliderAnim();
    /// Exchanges badges for golden cards without an animation, before the player sees the bar.
    void ExchangeBadgesUnseen();
    /// Waits until the bar is full, exchanges badges for golden cards, and shows these cards.
    Promise<> ExchangeBadges();
    Promise<> CheckLock(Ref<CardCollectionIconView> row);
    Promise<> CheckTutor();

    Ref<CardCollectionIconView> _rowTemplate;
    Ref<ScrollRect> _scrollRect;
    Ref<BasicButton> _infoButton, _sliderButton;
    Ref<Object> _goldenCardAnim, _sliderGoldenCard;
    Ref<TweenSliderFloat> _slider;
    Ref<Text> _sliderText;

    PrototypeList<CardCollectionIconView> _cardCollectionViews;
    const ShopItem* _cardShopItem = nullptr;
    bool _isHidden = true;
    bool _isWaitingForSlider = false;
};
