#pragma once

#include "engine/scene/Object.h"

class Text;
class UserBankItem;

/// A former price, which is crossed out.
class SalePriceView final : public Component {
    COMPONENT(SalePriceView, Component)
public:
    void SetPriceText(const std::string& text);
    /// Shows the bank position's former price, or hides the view if there is none.
    void ShowFor(const UserBankItem* position);

private:
    Ref<Text> _priceText;
};
