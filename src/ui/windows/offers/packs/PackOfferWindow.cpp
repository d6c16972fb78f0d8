/*
 * Shows a pack's sale text, price and items, and starts its purchase. Init hides the item views
 * and follows the offer, so that ShowTerms redraws the terms when it changes. The items wait until
 * a derived class calls ShowItems, which fills the best position and hands the rest to
 * ShowOtherItems. From then on, ShowTerms refreshes the items too.
 */
#include "ui/windows/offers/packs/PackOfferWindow.h"

#include "config/items/Item.h"
#include "core/Game.h"
#include "engine/time/ObjectTweens.h"
#include "engine/ui/Text.h"
#include "offers/bank/UserBankItem.h"
#include "ui/framework/controls/buttons/ButtonText.h"
#include "ui/framework/controls/items/ItemCountView.h"
#include "ui/framework/windows/OpenWindowUpdates.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/windows/bank/PurchaseButton.h"
#include "ui/windows/bank/SalePriceView.h"

COMPONENT_FIELDS(PackOfferWindow, FIELD(_sale), FIELD(_btnBuy), FIELD(_salePriceView), FIELD(_finest),
                 FIELD(_places).Optional());

static void PopUp(ItemCountView* view, const ItemCount& item, std::size_t turn) {
    Object* object = view->Owner();
    const bool isSeen = object->ActiveSelf();
    object->SetActive(true);
    view->SetItemCount(item);
    if (isSeen) return; // a view that was visible before doesn't pop up again
    // The view grows from zero to its own scale. Later turns start later: turn 0 waits 0.15
    // seconds, turn 3 waits 0.15 + 3 * 0.06 = 0.33.
    ScaleTween(object, object->Scale(), 0.3f)
        .From(Vector3())
        .Ease(Easing::OutBack)
        .Delay(0.15f + 0.06f * static_cast<float>(turn));
}

void PackOfferWindow::Init(UserOfferPack* offer) {
    SetOffer(_pack = offer);
    _btnBuy->SetOnClick(this, [this] { OnButtonBuyClick(); });
    // While this view is hidden, ShowTerms takes it that the items haven't been shown yet. If it
    // stayed active, the items would appear too early and without popping up.
    _finest->Owner()->SetActive(false);
    for (ItemCountView* place : _places) place->Owner()->SetActive(false);
    // The items are compared as JSON text, so a change inside the list counts as a change of the
    // offer. The callback ignores the value and reads the pack again.
    OpenWindowUpdates::Follow(
        this, [offer] { return std::tuple(offer->Sale, offer->BankItem.Get(), WriteJson(offer->Items)); },
        [this](const auto&) { ShowTerms(); });
}

void PackOfferWindow::ShowTerms() {
    _sale->Set(_pack->Sale);
    _sale->Owner()->Parent()->SetActive(!_pack->Sale.empty());
    _salePriceView->ShowFor(_pack->BankItem);
    if (_pack->BankItem) _btnBuy->SetText(_pack->BankItem->Label());
    // The offer has changed while its items are visible.
    if (_finest->Owner()->ActiveSelf()) ShowItems();
}

void PackOfferWindow::ShowItems() {
    // Works on a copy, because entries are erased below and the offer's own list must stay whole.
    Items items = _pack->Items;
    std::erase_if(items, [](const ItemCount& entry) { return !entry.Item(); });
    // With nothing to show, the views stay as they are, and the best position isn't activated.
    if (items.empty()) return;
    auto finest = std::ranges::find_if(items, [this](const auto& entry) { return IsFinest(*entry.Item()); });
    if (finest == items.end()) finest = items.begin();
    PopUp(_finest, *finest, 0);
    items.erase(finest);
    ShowOtherItems(items);
}

bool PackOfferWindow::IsFinest(const Item& item) const {
    return item.IsMoney1();
}

void PackOfferWindow::ShowOtherItems(const Items& items) {
    if (items.size() > _places.size()) LogWarning("[" + ClassName() + "]: not enough places to place items");
    // Turn 0 belongs to the best position, so these start at turn 1.
    for (std::size_t i = 0; i < std::min(items.size(), _places.size()); ++i)
        PopUp(_places[i], items[i], i + 1);
    // An offer that has changed may have fewer items than before. Places left over from the
    // earlier list are hidden.
    for (std::size_t i = items.size(); i < _places.size(); ++i) _places[i]->Owner()->SetActive(false);
}

void PackOfferWindow::OnButtonBuyClick() {
    if (!_pack->BankItem) return LogWarning("OnButtonBuyClick " + ClassName() + " BankItem is null");
    Game::Windows->DispatchSomeWindowAction(this);
    // The button is locked for as long as the purchase runs, so a second click can't start another
    // one.
    PurchaseButton::LockUntil(_btnBuy, _pack->Buy());
}
