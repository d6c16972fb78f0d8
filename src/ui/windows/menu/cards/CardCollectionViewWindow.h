#pragma once

#include "ui/framework/windows/AbstractWindow.h"

class AlbumProgress;
class CardCollectionView;
class Image;
class StaticCardCollection;
class StaticCardCollectionItem;
class Text;

/// The page of one album. A missing card offers to take a golden one in its place.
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
    Ref<Image> _page; ///< in the album's colour
    Ref<CardCollectionView> _cardTemplate;
    Ref<AlbumProgress> _progress;
    Ref<Object> _fullSetText;
};
