/*
 * Opens the starter kit's window on request. Of waits for the store, then Init fills in the pack's
 * terms and the two-line title before it shows the items.
 */
#include "ui/windows/offers/packs/OfferStarterKitWindow.h"

#include "core/Game.h"
#include "engine/ui/Text.h"
#include "offers/store/AbstractStorePurchases.h"
#include "ui/framework/windows/WindowsController.h"

COMPONENT_FIELDS(OfferStarterKitWindow, FIELD(_titleRest));

static const bool KNOWN = UserOfferStarterKit::ShowWindow.Answer(
    [](UserOfferStarterKit* offer) { OfferStarterKitWindow::Of(offer); });

// The coroutine holds the offer as a Keep in its own frame, because it is used again after the
// wait.
Promise<> OfferStarterKitWindow::Of(Keep<UserOfferStarterKit> offer) {
    co_await AbstractStorePurchases::Current()->ShowLoaderAndWaitForInitAndRefresh();
    Game::Windows->ScreenChange<OfferStarterKitWindow>(OtherWindows::Minimize,
                                                       [&](auto* window) { window->Init(offer); });
}

void OfferStarterKitWindow::Init(UserOfferStarterKit* offer) {
    PackOfferWindow::Init(offer);
    const std::string title = offer->Title();
    const std::size_t space = title.find(' ');
    // Splits at the first space: "Big Starter Kit" becomes "Big" and "Starter Kit". Without a
    // space, `space + 1` wraps to 0 and the second line gets the whole title as well, so its block
    // is hidden below.
    _title->Set(title.substr(0, space));
    _titleRest->Set(title.substr(space + 1));
    _titleRest->Owner()->Parent()->SetActive(space != std::string::npos);
    ShowItems();
    CloseWithOffer();
}
