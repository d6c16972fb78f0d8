#include "foundation/CurrencyCodeMapper.h"

#include "engine/data/Regex.h"
#include "engine/data/Unicode.h"

#include <stdexcept>

namespace {
struct RegionalSign {
    const char* sign;
    const char* code;
};
/// Currency signs, and the codes that replace them in prices.
constexpr RegionalSign RegionalSigns[] = {
    {"د.إ.\u200f", "AED"}, {"د.إ.", "AED"},       {"؋", "AFN"},          {"֏", "AMD"},
    {"դր.", "AMD"},        {"₼", "AZN"},          {"৳", "BDT"},          {"د.ب.\u200f", "BHD"},
    {"د.ب.", "BHD"},       {"₡", "CRC"},          {"د.ج.\u200f", "DZD"}, {"د.ج.", "DZD"},
    {"ج.م.\u200f", "EGP"}, {"ج.م.", "EGP"},       {"ብር", "ETB"},         {"₾", "GEL"},
    {"₵", "GHS"},          {"₪", "ILS"},          {"د.ع.\u200f", "IQD"}, {"د.ع.", "IQD"},
    {"ریال", "IRR"},       {"د.أ.\u200f", "JOD"}, {"د.أ.", "JOD"},       {"៛", "KHR"},
    {"₩", "KRW"},          {"د.ك.\u200f", "KWD"}, {"د.ك.", "KWD"},       {"₸", "KZT"},
    {"₭", "LAK"},          {"ل.ل.\u200f", "LBP"}, {"ل.ل.", "LBP"},       {"රු.", "LKR"},
    {"د.ل.\u200f", "LYD"}, {"د.ل.", "LYD"},       {"د.م.\u200f", "MAD"}, {"د.م.", "MAD"},
    {"₮", "MNT"},          {"ރ.", "MVR"},         {"₦", "NGN"},          {"रु", "NPR"},
    {"ر.ع.\u200f", "OMR"}, {"ر.ع.", "OMR"},       {"₱", "PHP"},          {"₨", "PKR"},
    {"₲", "PYG"},          {"ر.ق.\u200f", "QAR"}, {"ر.ق.", "QAR"},       {"ر.س.\u200f", "SAR"},
    {"ر.س.", "SAR"},       {"ل.س.\u200f", "SYP"}, {"ل.س.", "SYP"},       {"฿", "THB"},
    {"د.ت.\u200f", "TND"}, {"د.ت.", "TND"},       {"₺", "TRY"},          {"₫", "VND"},
    {"ر.ي.\u200f", "YER"}, {"ر.ي.", "YER"},
};
} // namespace

bool CurrencyCodeMapper::IsNormalSymbol(char32_t c) {
    // Currency signs and letters that needn't be replaced.
    static const std::string SymbolsInAtlas = "$€č￥ł₽ë₴₹¥£";
    static const Regex normal("^[A-Za-z\\x{410}-\\x{44F}\\p{Nd}\\p{P}\\p{Z}\\s" + SymbolsInAtlas + "]$");
    std::string letter;
    AppendLetter(letter, c);
    return normal.Matches(letter);
}

const OrderedMap<std::string, std::string>& CurrencyCodeMapper::StringBySymbol() {
    static const auto map = [] {
        OrderedMap<std::string, std::string> result;
        for (const auto& [sign, code] : RegionalSigns) {
            bool drawable = true;
            for (std::string_view rest = sign; !rest.empty();) drawable &= IsNormalSymbol(TakeLetter(rest));
            if (!drawable && !result.Has(sign)) result[sign] = code;
        }
        // "грн." is replaced before "грн", or else its dot would remain.
        for (const char* sign : {"грн.", "грн"}) result[sign] = "₴";
        return result;
    }();
    return map;
}

std::string CurrencyCodeMapper::CheckCurrencies(std::string_view inputString) {
    std::string text(inputString);
    for (const auto& [sign, replacement] : StringBySymbol())
        for (std::size_t at = 0; (at = text.find(sign, at)) != std::string::npos; at += replacement.size())
            text.replace(at, sign.size(), replacement);
    return text;
}

const std::string& CurrencyCodeMapper::GetSymbol(const std::string& sign) {
    if (const std::string* replacement = StringBySymbol().Find(sign)) return *replacement;
    throw std::out_of_range("No currency has the sign " + sign);
}
