#pragma once

#include "engine/core/OrderedMap.h"

#include <string>
#include <string_view>

/// Replaces rarer currency signs in the app store's prices: "₪ 5" becomes "ILS 5".
class CurrencyCodeMapper {
public:
    static std::string CheckCurrencies(std::string_view inputString);
    /// True for characters that needn't be replaced, such as English letters, digits and the dollar sign.
    static bool IsNormalSymbol(char32_t c);
    /// The text that replaces this currency sign. Throws std::out_of_range if the sign isn't replaced.
    static const std::string& GetSymbol(const std::string& sign);

private:
    static const OrderedMap<std::string, std::string>& StringBySymbol();
};
