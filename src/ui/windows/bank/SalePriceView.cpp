/*
 * Shows a former price or hides it: the bank position fills in the text, and its answer decides
 * whether the view is visible.
 */
#include "ui/windows/bank/SalePriceView.h"

#include "engine/ui/Text.h"
#include "offers/bank/UserBankItem.h"

COMPONENT_FIELDS(SalePriceView, FIELD(_priceText));

void SalePriceView::SetPriceText(const std::string& text) {
    _priceText->Set(text);
}

void SalePriceView::ShowFor(const UserBankItem* position) {
    std::string price;
    Owner()->SetActive(position && position->TryGetOldBankItemPriceString(price));
    // Without a position this clears the text, since `price` is still empty.
    SetPriceText(price);
}
