#pragma once

#include "offers/kinds/UserOfferPack.h"
#include "ui/windows/offers/OfferWindow.h"

class ButtonText;
class ItemCountView;
class SalePriceView;

/// The base class of windows that sell one pack. After a purchase, OfferPackMetaPayment closes the window.
class PackOfferWindow : public OfferWindow {
    COMPONENT(PackOfferWindow, OfferWindow)

protected:
    using Items = std::vector<ItemCount>;

    void Init(UserOfferPack* offer);
    /// Shows one item in the best position, and passes all others to `ShowOtherItems`.
    void ShowItems();
    /// True for the item that is shown in the best position: by default, the coins. If a pack has no such
    /// item, its first item is shown there.
    virtual bool IsFinest(const Item& item) const;
    /// Shows these items in the template's other positions. Items for which there is no position are left
    /// out.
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
