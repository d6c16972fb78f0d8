#pragma once

#include "ui/framework/windows/AbstractWindow.h"

class AlbumProgress;
class CardCollectionView;
class Image;
class StaticCardCollection;
class StaticCardCollectionItem;
class Text;

/// Shows all cards of one album. A tap on a missing card offers to turn a golden card into it.
class CardCollectionViewWindow final : public AbstractWindow {
    COMPONENT(CardCollectionViewWindow, AbstractWindow)

public:
    static CardCollectionViewWindow* Of(const StaticCardCollection* collection);

private:
    void Init(const StaticCardCollection& collection);
    void ShowCard(CardCollectionView* view, StaticCardCollectionItem* card);
    void OfferWildCard(const CardCollectionView* view);
    void ShowProgress(const StaticCardCollection& collection);

    Ref<Text> _title;
    Ref<Image> _page; ///< the panel behind the cards, in the album's colour
    Ref<CardCollectionView> _cardTemplate;
    Ref<AlbumProgress> _progress;
    Ref<Object> _fullSetText;
};
