/*
 * Shows the cards of an album and keeps them up to date while the window is open. Init makes a
 * view for each card and subscribes to the card's count; a change redraws that view and the
 * progress. ShowCard makes missing cards tappable, and a tap leads through OfferWildCard to a hint
 * that offers the exchange. Drawing comes before ShowProgress, since that marks the cards as seen.
 */
#include "ui/windows/menu/cards/CardCollectionViewWindow.h"

#include "core/Game.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "profile/UserData.h"
#include "profile/collections/UserCardCollections.h"
#include "ui/framework/controls/lists/PrototypeList.h"
#include "ui/framework/windows/ButtonHint.h"
#include "ui/framework/windows/HintFactory.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/windows/menu/cards/AlbumProgress.h"
#include "ui/windows/menu/cards/Albums.h"
#include "ui/windows/menu/cards/CardCollectionView.h"

COMPONENT_FIELDS(CardCollectionViewWindow, FIELD(_title), FIELD(_page), FIELD(_cardTemplate),
                 FIELD(_progress), FIELD(_fullSetText));

CardCollectionViewWindow* CardCollectionViewWindow::Of(const StaticCardCollection* collection) {
    return Game::Windows->ScreenChange<CardCollectionViewWindow>(
        OtherWindows::Stay, [&](CardCollectionViewWindow* window) { window->Init(*collection); });
}

void CardCollectionViewWindow::Init(const StaticCardCollection& collection) {
    _title->Set(collection.Name());
    _page->color = collection.Color();
    for (StaticCardCollectionItem* card : collection.AllCards()) {
        CardCollectionView* view = CopyOfPrototype(_cardTemplate.Get());
        view->Owner()->SetName(card->ModelId);
        ShowCard(view, card);
        // The album is captured by reference and the card by pointer, so both must outlive this
        // subscription.
        card->UserReactive().SubscribeChanges(this, [this, view, card, &collection](int) {
            if (IsClosing()) return; // a new card must stay marked as new
            // The open hint can belong to this card.
            if (auto* hint = HintFactory::Create<ButtonHint>()) hint->Hide();
            // Also settles the taps again: Init turns touch off, and only a card that is still
            // missing gets it back.
            ShowCard(view, card);
            ShowProgress(collection);
        });
    }
    ShowProgress(collection);
}

void CardCollectionViewWindow::ShowCard(CardCollectionView* view, StaticCardCollectionItem* card) {
    // The empty value lets the player's cards decide the look, which IsActive then reports.
    view->Init(card, {}, true);
    if (!view->IsActive())
        view->SetInteractable({this, [this](CardCollectionView* tapped) { OfferWildCard(tapped); }});
}

void CardCollectionViewWindow::OfferWildCard(const CardCollectionView* view) {
    StaticCardCollectionItem* card = view->CardCollectionItem();
    // The action captures the card and not the view, so it doesn't depend on the view that was
    // tapped.
    ButtonHint::OfCard(view->Owner(), {card, [card] { Game::User->CardCollections->ChangeCard(card); }},
                       this);
}

void CardCollectionViewWindow::ShowProgress(const StaticCardCollection& collection) {
    // The views drawn before this call keep their new marks, because a view doesn't change by
    // itself. Called any earlier, it would leave no card marked as new.
    Albums::MarkSeen(collection);
    // The text for the full set takes the place of the bar, so just one of them is visible.
    _fullSetText->SetActive(collection.IsCompleted());
    _progress->Owner()->SetActive(!collection.IsCompleted());
    _progress->Show(collection);
}
