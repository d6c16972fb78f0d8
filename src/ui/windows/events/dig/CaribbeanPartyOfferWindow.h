#pragma once

#include "ui/windows/offers/packs/PackOfferWindow.h"

class ItemCountList;

/// Sells pickaxes, which stand large on the beach; what comes with them lies in a row below.
class CaribbeanPartyOfferWindow final : public PackOfferWindow {
    COMPONENT(CaribbeanPartyOfferWindow, PackOfferWindow)
public:
    /// Opens when the store is ready.
    static Promise<> Of(Keep<UserOfferCaribbean> offer);

protected:
    bool IsFinest(const Item& item) const override;
    void ShowOtherItems(const Items& items) override;

private:
    void Init(UserOfferCaribbean* offer);

    Ref<ItemCountList> _others;
};
