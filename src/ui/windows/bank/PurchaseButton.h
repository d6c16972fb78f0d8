#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Promise.h"

class BasicButton;
class ButtonText;
class UserBankItem;

/// What all buttons have in common that sell for money.
class PurchaseButton {
public:
    /// The position's price becomes its label, and `onClick` all that it does. Nothing happens without the
    /// button or the position.
    static void MakeBuyButton(ButtonText* button, const UserBankItem* position, Callback<> onClick);
    /// "…" while the store is still starting: until then it has only a guess in dollars.
    static std::string PriceOf(const UserBankItem& position);
    /// Greys it until the purchase, see UserBank::Buy, has ended in any way.
    static void LockUntil(BasicButton* button, const Promise<>& purchase);
};
