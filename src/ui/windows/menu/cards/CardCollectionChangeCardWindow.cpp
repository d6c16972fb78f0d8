/*
 * Lets the player swap a golden card for a missing card. Init shows either the tutorial or the
 * choice, which has one block for each album and in it one view for each missing card. The blocks
 * share one callback, so `_choosedCard` holds a single choice for the whole window. The choice
 * unlocks the button, and ChangeCard closes the window before it hands the card over.
 */
#include "ui/windows/menu/cards/CardCollectionChangeCardWindow.h"

#include "config/StaticData.h"
#include "config/items/Items.h"
#include "core/Game.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "profile/UserData.h"
#include "profile/collections/UserCardCollections.h"
#include "ui/framework/controls/buttons/SetUpButton.h"
#include "ui/framework/controls/lists/PrototypeList.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/windows/menu/cards/AlbumProgress.h"
#include "ui/windows/menu/cards/Albums.h"
#include "ui/windows/menu/cards/CardCollectionView.h"

COMPONENT_FIELDS(CardCollectionChangeContainerView, FIELD(_name), FIELD(_tape), FIELD(_progress),
                 FIELD(_cardTemplate), FIELD(_completeSet));
COMPONENT_FIELDS(CardCollectionChangeCardWindow, FIELD(_title), FIELD(_tutorPanel), FIELD(_choicePanel),
                 FIELD(_tutorCards), FIELD(_blockTemplate), FIELD(_useButton));

// Copies the card template once for each missing card. The cards are drawn with the owned look,
// although the player lacks them, so that their pictures can be seen.
void CardCollectionChangeContainerView::Init(const StaticCardCollection& collection,
                                             const Callback<void(CardCollectionView*)>& onCardChoosed) {
    _name->Set(collection.Name());
    _tape->color = collection.Color();
    _progress->Show(collection);
    for (StaticCardCollectionItem* card : collection.AllCards())
        if (!card->UserHasCard())
            CopyOfPrototype(_cardTemplate.Get())
                ->Init(card, true, false)
                ->SetInteractable(onCardChoosed)
                ->Owner()
                ->SetName(card->ModelId);
    // With 8 of 9 cards held, 1 is missing and the mark is shown; with 7 held it stays hidden.
    _completeSet->SetActive(Albums::MissingCount(collection) == 1);
}

CardCollectionChangeCardWindow* CardCollectionChangeCardWindow::Of() {
    return Game::Windows->ScreenChange<CardCollectionChangeCardWindow>(
        OtherWindows::Stay, [](CardCollectionChangeCardWindow* window) { window->Init(); });
}

void CardCollectionChangeCardWindow::Init() {
    const Item* wildCard = Game::Static->Items->WildCard();
    _title->Set(wildCard->Name());
    std::vector<StaticCardCollection*> collections = Game::Static->StaticCardCollections->GetAllNeedCards();
    // Choosing needs both a golden card and an album that still lacks cards. Without the second,
    // the choice panel would be empty and its button would stay locked.
    const bool canChoose = wildCard->UserAmount() > 0 && !collections.empty();
    _choicePanel->SetActive(canChoose);
    _tutorPanel->SetActive(!canChoose);
    if (canChoose)
        SetCollections(std::move(collections));
    else
        SetTutor();
}

void CardCollectionChangeCardWindow::SetTutor() {
    // `index` moves on only when a card is found, so an unknown code leaves no gap between the
    // cards shown. `at` throws if there are fewer views than found cards.
    for (std::size_t index = 0;
         const char* code : {Item::CARD_COLL_1_9, Item::CARD_COLL_1_4, Item::CARD_COLL_1_8})
        if (StaticCardCollectionItem* card = Albums::Card(code))
            _tutorCards.at(index++)->Init(card, true, false);
    SetUpButton(_useButton, "ok", this, [this] { Close(); });
}

void CardCollectionChangeCardWindow::SetCollections(std::vector<StaticCardCollection*> collections) {
    // Albums closest to completion come first: those that lack 3, 1 and 2 cards are listed as 1,
    // 2, 3. Equal ones keep the order they came in.
    std::ranges::stable_sort(collections, {},
                             [](const StaticCardCollection* album) { return Albums::MissingCount(*album); });
    for (const StaticCardCollection* collection : collections)
        CopyOfPrototype(_blockTemplate.Get())->Init(*collection, {this, [this](CardCollectionView* view) {
                                                                      OnCardChoosed(view);
                                                                  }});
    SetUpButton(_useButton, "use", this, [this] { ChangeCard(); });
    // Stays locked until OnCardChoosed has a card to use.
    _useButton->SetLock(true);
}

void CardCollectionChangeCardWindow::OnCardChoosed(CardCollectionView* view) {
    // Clearing the former mark also makes that card answer taps again, because a marked card
    // ignores them.
    if (_choosedCard) _choosedCard->SetChoosed(false);
    _choosedCard = view;
    view->SetChoosed(true);
    _useButton->SetLock(false);
}

void CardCollectionChangeCardWindow::ChangeCard() {
    // The closing check keeps a second tap from asking for another exchange.
    if (!_choosedCard || IsClosing()) return;
    // Read before closing, while the chosen view is still there.
    StaticCardCollectionItem* card = _choosedCard->CardCollectionItem();
    Close();
    // The views don't follow the player's cards, so the chosen one may no longer be missing. In
    // that case nothing is exchanged, and the window is opened again with a fresh list.
    if (card->UserHasCard())
        Of(); // the player has got this card meanwhile
    else
        Game::User->CardCollections->ChangeCard(card);
}
