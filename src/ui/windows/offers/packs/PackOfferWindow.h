#pragma once

#include "offers/kinds/UserOfferPack.h"
#include "ui/windows/offers/OfferWindow.h"

class ButtonText;
class ItemCountView;
class SalePriceView;

/// The base of the windows that sell one pack: the sale's badge, the price, and places for coins and items.
/// After a purchase it is closed by that purchase's context.
class PackOfferWindow : public OfferWindow {
    COMPONENT(PackOfferWindow, OfferWindow)

protected:
    using Items = std::vector<ItemCount>;

    void Init(UserOfferPack* offer);
    /// One kind of thing goes to the finest place, the rest to ShowOtherItems.
    void ShowItems();
    /// As a rule the coins. In a pack without any it is what the pack names first.
    virtual bool IsFinest(const Item& item) const;
    /// Into the places of the template, as far as they go.
    virtual void ShowOtherItems(const Items& items);

private:
    void ShowTerms();
    void OnButtonBuyClick();

    Ref<Text> _sale;
    Ref<ButtonText> _btnBuy;
    Ref<SalePriceView> _salePriceView;
    Ref<ItemCountView> _finest;
    std::vector<Ref<ItemCountView>> _places;
    Keep<UserOfferPack> _pack;
};
