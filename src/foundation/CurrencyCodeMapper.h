#pragma once

#include "engine/core/OrderedMap.h"

#include <string>
#include <string_view>

/// Changes currency signs in the prices that the app store writes. A sign that the game's font lacks is
/// replaced by the currency's code, and "грн" by "₴".
class CurrencyCodeMapper {
public:
    static std::string CheckCurrencies(std::string_view inputString);
    /// True for characters that the font surely has, such as English and Russian letters, digits, punctuation
    /// marks and some currency signs.
    static bool IsNormalSymbol(char32_t c);
    /// The text that replaces this currency sign. Throws std::out_of_range if the sign isn't replaced.
    static const std::string& GetSymbol(const std::string& sign);

private:
    static const OrderedMap<std::string, std::string>& StringBySymbol();
};
