#pragma once

#include "ui/windows/offers/packs/PackOfferWindow.h"

/// Sells pickaxes, which stand large on the beach; boosters that come with them lie in a row below.
class CaribbeanPartyOfferWindow final : public PackOfferWindow {
    COMPONENT(CaribbeanPartyOfferWindow, PackOfferWindow)
public:
    /// Opens when the store is ready.
    static Promise<> Of(Keep<UserOfferCaribbean> offer);

protected:
    void ShowOtherItems(const Items& items) override;

private:
    void Init(UserOfferCaribbean* offer);

    Ref<ItemCountView> _mainItemCount;
};
