#pragma once

#include "ui/windows/offers/packs/PackOfferWindow.h"

/// Sells the starter set, a pack for new players.
class OfferStarterKitWindow final : public PackOfferWindow {
    COMPONENT(OfferStarterKitWindow, PackOfferWindow)
public:
    /// Opens the window when the set's price is known.
    static Promise<> Of(Keep<UserOfferStarterKit> offer);

private:
    void Init(UserOfferStarterKit* offer);

    Ref<Text> _titleRest; ///< the title without its first word, which has a line of its own
};
