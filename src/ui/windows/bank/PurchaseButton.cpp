/*
 * Gives a button a price that stays up to date and a single tap handler, and locks buttons during
 * a purchase. `MakeBuyButton` follows the result of `PriceOf`, so "…" gives way to the label once
 * the store is ready.
 */
#include "ui/windows/bank/PurchaseButton.h"

#include "core/Game.h"
#include "engine/ui/Image.h"
#include "offers/bank/UserBankItem.h"
#include "offers/store/AbstractStorePurchases.h"
#include "platform/PlatformMobile.h"
#include "ui/framework/controls/buttons/ButtonTextIcon.h"
#include "ui/framework/windows/OpenWindowUpdates.h"

void PurchaseButton::MakeBuyButton(ButtonText* button, const UserBankItem* position, Callback<> onClick) {
    if (!button || !position) return;
    if (const auto* withIcon = dynamic_cast<ButtonTextIcon*>(button); withIcon && withIcon->Icon())
        withIcon->Icon()->Owner()->SetActive(false); // the price already has a currency sign
    OpenWindowUpdates::Follow(
        button, [position = Ref(position)] { return PriceOf(*position); },
        [button](const std::string& price) { button->SetText(price); });
    // A handler left here from earlier use would run beside `onClick`.
    button->OnDownCallback.RemoveAll();
    button->SetOnClick(button, [onClick] { onClick(); });
}

std::string PurchaseButton::PriceOf(const UserBankItem& position) {
    const AbstractStorePurchases* store = AbstractStorePurchases::Current();
    // With no store at all, or with `SocialPurchase`, there is nothing to wait for and the label
    // is shown at once.
    const bool isStarting = store && !store->IsInited() && !Game::Mobile->SocialPurchase;
    return isStarting ? "…" : position.Label();
}

void PurchaseButton::LockUntil(BasicButton* button, const Promise<>& purchase) {
    button->SetLock(true);
    purchase.Finally(button, [button] {
        // The purchase can outlast the button's window.
        if (button->Exists()) button->SetLock(false);
    });
}
