#pragma once

#include "engine/scene/Object.h"

class Text;
class UserBankItem;

/// A former price, crossed out: Kit/SalePrice.
class SalePriceView final : public Component {
    COMPONENT(SalePriceView, Component)
public:
    void SetPriceText(const std::string& text);
    /// Shown only while the position has another, older price.
    void ShowFor(const UserBankItem* position);

private:
    Ref<Text> _priceText;
};
