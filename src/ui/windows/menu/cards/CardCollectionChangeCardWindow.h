#pragma once

#include "engine/core/Callback.h"
#include "ui/framework/windows/AbstractWindow.h"

class AlbumProgress;
class ButtonText;
class CardCollectionView;
class Image;
class StaticCardCollection;
class Text;

/// The missing cards of one album, to choose from.
class CardCollectionChangeContainerView final : public Component {
    COMPONENT(CardCollectionChangeContainerView, Component)

public:
    void Init(const StaticCardCollection& collection,
              const Callback<void(CardCollectionView*)>& onCardChoosed);

private:
    Ref<Text> _name;
    Ref<Image> _tape;
    Ref<AlbumProgress> _progress;
    Ref<CardCollectionView> _cardTemplate;
    Ref<Object> _completeSet; ///< this card is the last one
};

/// Which card a golden one is to become; the albums that are nearest to their reward come first. Where there
/// is nothing to give or to get, it only explains that.
class CardCollectionChangeCardWindow final : public AbstractWindow {
    COMPONENT(CardCollectionChangeCardWindow, AbstractWindow)

public:
    static CardCollectionChangeCardWindow* Of();

private:
    void Init();
    void SetTutor();
    void SetCollections(std::vector<StaticCardCollection*> collections);
    void OnCardChoosed(CardCollectionView* view);
    void ChangeCard();

    Ref<Text> _title;
    Ref<Object> _tutorPanel, _choicePanel;
    std::vector<Ref<CardCollectionView>> _tutorCards;
    Ref<CardCollectionChangeContainerView> _blockTemplate;
    Ref<ButtonText> _useButton;

    Ref<CardCollectionView> _choosedCard;
};
