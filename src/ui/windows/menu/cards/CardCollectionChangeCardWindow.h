#pragma once

#include "engine/core/Callback.h"
#include "ui/framework/windows/AbstractWindow.h"

class AlbumProgress;
class ButtonText;
class CardCollectionView;
class Image;
class StaticCardCollection;
class Text;

/// Lists the cards that the player lacks in one album, so that the player can choose one.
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
    Ref<Object> _completeSet; ///< shown if the album lacks only one card
};

/// Lets the player choose the card that a golden card turns into. If the player can't choose one now, the
/// window only explains what golden cards are for.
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
