#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Promise.h"

class BasicButton;
class ButtonText;
class UserBankItem;

/// Functions for buttons that sell something for money.
class PurchaseButton {
public:
    /// Shows the shop item's price on the button, and makes `onClick` the button's only listener.
    static void MakeBuyButton(ButtonText* button, const UserBankItem* position, Callback<> onClick);
    /// The shop item's price. Mostly "…" while the store is starting, because only the store knows the price.
    static std::string PriceOf(const UserBankItem& position);
    /// Locks the button until the purchase has succeeded or failed.
    static void LockUntil(BasicButton* button, const Promise<>& purchase);
};
