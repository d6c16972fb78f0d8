/*
 * Draws one card with an owned or a missing look. Init stores the card, resets the chosen mark and
 * the button, and ends in ShowAs, which every later change of look also uses. Because Init turns
 * touch off, SetInteractable must follow it, and must be called again after each new Init.
 */
#include "ui/windows/menu/cards/CardCollectionView.h"

#include "config/collections/StaticCardCollection.h"
#include "config/collections/StaticCardCollectionItem.h"
#include "core/Game.h"
#include "core/Utils.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/framework/controls/buttons/BasicButton.h"
#include "ui/framework/controls/items/IconPlacer.h"

COMPONENT_FIELDS(CardCollectionView, FIELD(_nameBack), FIELD(_nameText), FIELD(_ownedImage),
                 FIELD(_missingImage), FIELD(_stars), FIELD(_newBalloon), FIELD(_newText), FIELD(_button),
                 FIELD(_chosenMark));

CardCollectionView* CardCollectionView::Init(StaticCardCollectionItem* card, std::optional<bool> needActive,
                                             bool needNew) {
    _card = card;
    _needNew = needNew;
    _nameText->Set(card->Name());
    _newText->Set(Game::Localize("new"));
    _button->SetTouchable(false);
    SetChoosed(false);
    SetStars();
    // An explicit false still counts as a value and forces the missing look; only an empty
    // optional asks for the player's cards.
    ShowAs(needActive.value_or(card->UserHasCard()));
    return this;
}

StaticCardCollectionItem* CardCollectionView::CardCollectionItem() const {
    return _card;
}

StaticCardCollection* CardCollectionView::CardCollection() const {
    // Null before Init.
    return _card ? _card->Collection() : nullptr;
}

void CardCollectionView::SetStars() {
    // An odd number puts one star in the middle and the rest at the sides: 5 stars give a middle
    // one and 4 around it, and 4 stars give 4 around and no middle.
    const bool hasMiddle = _card->Stars > 1 && _card->Stars % 2;
    int around = _card->Stars - hasMiddle;
    for (Object* star : _stars) star->SetActive(around-- > 0);
    // The loop also runs over the middle star, so its state has to be set afterwards.
    _stars.back()->SetActive(hasMiddle);
}

void CardCollectionView::ShowAs(bool owned) {
    _isActive = owned;
    _ownedImage->Owner()->SetActive(owned);
    _missingImage->SetActive(!owned);
    if (owned) IconPlacer::LoadItemImage(_ownedImage, _card);
    const StaticCardCollection* collection = CardCollection();
    // A card without an album has no colour of its own and gets the inactive one, even if owned.
    _nameBack->color = owned && collection ? collection->Color() : StaticCardCollection::DEACTIVE_COLOR;
    for (Object* star : _stars) Utils::SetEnabled(star, owned, false, true);
    _newBalloon->SetActive(owned && _needNew && _card->IsUnseen());
}

CardCollectionView* CardCollectionView::SetInteractable(Callback<void(CardCollectionView*)> onCardClick) {
    _button->SetTouchable(true);
    _button->SetOnClick(this, [this, onCardClick] { onCardClick(this); });
    // While the chosen mark is shown, further taps are ignored, so the same card can't be chosen
    // twice in a row.
    _button->AnswersOnlyWhile([this] { return !_chosenMark->ActiveSelf(); });
    return this;
}
