#pragma once

#include "ui/framework/controls/lists/PrototypeList.h"
#include "ui/windows/menu/cards/CardCollectionIconView.h"

class ItemCountView;
class ScrollRect;
class ShopItem;
class TweenSliderFloat;

/// The list of albums, under the player's golden cards and the bar of badges. Badges become golden cards by
/// themselves as soon as the player sees the bar full.
class CardCollectionsMainView final : public Component {
    COMPONENT(CardCollectionsMainView, Component)

public:
    static constexpr float SCROLL_DURATION = 1;
    static constexpr const char* TUTOR_LOCK = "CARD_COLLECTION_TUTOR";

    void Init();
    void OnHide() { _isHidden = true; }
    void OnSwipeToComplete();

    /// Null if it has none.
    CardCollectionIconView* RowOf(const StaticCardCollection* collection) const;
    /// A row that is about in view stays where it is.
    Promise<> ScrollTo(const CardCollectionIconView* row);

    Ref<BasicButton> GoldenCardButton;
    Ref<ItemCountView> GoldenCardView;
    Ref<BasicButton> TokenAnimation; ///< where badges land

private:
    void SetupSlider();
    int Tokens() const;
    void MoveSlider(bool instant);
    Promise<> StartSliderAnim();
    /// Badges of an earlier visit become golden cards before the player sees the bar.
    void ExchangeBadgesUnseen();
    /// A full bar empties before the player's eyes, and the golden cards are shown.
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
