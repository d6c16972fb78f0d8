#pragma once

#include "ui/windows/offers/packs/PackOfferWindow.h"

/// The cook and the mouse at the stove, over what a newcomer gets.
class OfferStarterKitWindow final : public PackOfferWindow {
    COMPONENT(OfferStarterKitWindow, PackOfferWindow)
public:
    /// Opens when the store is ready.
    static Promise<> Of(Keep<UserOfferStarterKit> offer);

private:
    void Init(UserOfferStarterKit* offer);

    Ref<Text> _titleRest; ///< the title's first word stands in a line of its own
};
