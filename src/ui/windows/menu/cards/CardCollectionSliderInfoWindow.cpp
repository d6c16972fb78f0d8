/*
 * Explains badges with two example cards and a slider that compares the player's badges with the
 * price of a golden card. Init fills the examples once, while the slider goes on following the
 * badge count through a subscription. If a card or the shop entry isn't found, its part keeps the
 * content it has in the template.
 */
#include "ui/windows/menu/cards/CardCollectionSliderInfoWindow.h"

#include "config/StaticData.h"
#include "config/items/Items.h"
#include "core/Game.h"
#include "core/Utils.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "foundation/Format.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/windows/menu/cards/Albums.h"
#include "ui/windows/menu/cards/CardCollectionView.h"

COMPONENT_FIELDS(CardCollectionSliderInfoWindow, FIELD(_title), FIELD(_card5), FIELD(_card1), FIELD(_step1),
                 FIELD(_step2), FIELD(_slider), FIELD(_sliderText));

/// Shows a card, and how many badges the player gets for a second copy of it: one for each of its stars.
static void ShowExample(const char* code, CardCollectionView* view, Text* worth) {
    StaticCardCollectionItem* card = Albums::Card(code);
    if (!card) return;
    view->Init(card, true, false);
    worth->Set(Utils::Localize("card_collections_tokens_step", std::to_string(card->Stars)));
}

CardCollectionSliderInfoWindow* CardCollectionSliderInfoWindow::Of() {
    return Game::Windows->ScreenChange<CardCollectionSliderInfoWindow>(
        OtherWindows::Stay, [](CardCollectionSliderInfoWindow* window) { window->Init(); });
}

void CardCollectionSliderInfoWindow::Init() {
    if (const Item* token = Game::Static->Items->CardToken()) _title->Set(token->Name());
    ShowExample(Item::CARD_COLL_1_9, _card5, _step1);
    ShowExample(Item::CARD_COLL_1_4, _card1, _step2);
    SetupSlider();
}

void CardCollectionSliderInfoWindow::SetupSlider() {
    const ShopItem* entry = Albums::WildCardOnSale();
    if (!entry) return;
    // WildCardOnSale has already ruled out a null item and a price of 0. The price is copied, so
    // the slider keeps comparing with the price at opening.
    entry->Price().Item()->UserReactive().Subscribe(this, [this, price = entry->Price().Count](int count) {
        // With 50 badges and a price of 200 the value is 0.25; dividing the integers would give 0.
        // The ratio isn't capped here: 250 badges give 1.25 and the label 250/200.
        _slider->SetValue(static_cast<float>(count) / static_cast<float>(price));
        _sliderText->Set(Format("{}/{}", count, price));
    });
}
