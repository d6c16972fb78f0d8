#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Promise.h"

class BasicButton;
class ButtonText;
class UserBankItem;

/// Functions for buttons that sell something for money.
class PurchaseButton {
public:
    /// Shows the bank position's price on the button, and makes `onClick` the button's only listener.
    static void MakeBuyButton(ButtonText* button, const UserBankItem* position, Callback<> onClick);
    /// The bank position's price as text. "…" means that the store hasn't told the price yet.
    static std::string PriceOf(const UserBankItem& position);
    /// Locks the button until `purchase` is resolved or rejected.
    static void LockUntil(BasicButton* button, const Promise<>& purchase);
};
