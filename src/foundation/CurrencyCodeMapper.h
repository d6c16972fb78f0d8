#pragma once

#include "engine/core/OrderedMap.h"

#include <string>
#include <string_view>

/// Makes the store's price texts drawable: signs that the game's font lacks become the currency's code.
class CurrencyCodeMapper {
public:
    static std::string CheckCurrencies(std::string_view inputString);
    /// Letters, digits, punctuation, and the currency signs that the font has.
    static bool IsNormalSymbol(char32_t c);
    /// The replacement of a sign; an unknown one throws std::out_of_range.
    static const std::string& GetSymbol(const std::string& sign);

private:
    static const OrderedMap<std::string, std::string>& StringBySymbol();
};
