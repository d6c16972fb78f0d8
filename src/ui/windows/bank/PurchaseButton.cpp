#include "ui/windows/bank/PurchaseButton.h"

#include "engine/ui/Image.h"
#include "offers/bank/UserBankItem.h"
#include "ui/framework/controls/buttons/ButtonTextIcon.h"

void PurchaseButton::MakeBuyButton(ButtonText* button, const UserBankItem* position, Callback<> onClick) {
    if (!button || !position) return;
    if (const auto* withIcon = dynamic_cast<ButtonTextIcon*>(button); withIcon && withIcon->Icon())
        withIcon->Icon()->Owner()->SetActive(false); // the price has its own sign
    button->SetText(position->Label());
    button->OnDownCallback.RemoveAll();
    button->SetOnClick(button, [onClick] { onClick(); });
}

void PurchaseButton::LockUntil(BasicButton* button, const Promise<>& purchase) {
    button->SetLock(true);
    purchase.Finally(button, [button] {
        if (button->Exists()) button->SetLock(false);
    });
}
