#pragma once

#include "ui/windows/offers/packs/PackOfferWindow.h"

class ItemCountList;

/// Sells pickaxes for the island party. The window shows the pickaxes large, and the pack's other items in a
/// row below.
class CaribbeanPartyOfferWindow final : public PackOfferWindow {
    COMPONENT(CaribbeanPartyOfferWindow, PackOfferWindow)
public:
    /// Waits until the store is ready, and then opens the window.
    static Promise<> Of(Keep<UserOfferCaribbean> offer);

protected:
    bool IsFinest(const Item& item) const override;
    void ShowOtherItems(const Items& items) override;

private:
    void Init(UserOfferCaribbean* offer);

    Ref<ItemCountList> _others;
};
