/*
 * Turns numbers and dates into texts for display. GroupedNumber and FixedNumber round through
 * Decimals, while ShortNumber rounds to significant digits on its own. Zeros at the end are
 * dropped only after rounding.
 */
#include "engine/data/NumberText.h"

#include <cmath>
#include <cstdio>
#include <vector>

namespace {
std::string Printed(const char* format, int digits, double value) {
    // The largest double has 309 digits before its point, which leaves room for a sign and some
    // decimals. snprintf cuts off what doesn't fit.
    std::vector<char> space(400);
    std::snprintf(space.data(), space.size(), format, digits, value);
    return space.data();
}

void DropZeros(std::string& text) {
    // Without a point, the zeros belong to the number: "100" has to stay.
    if (text.find('.') == std::string::npos) return;
    text.erase(text.find_last_not_of('0') + 1);
    if (text.back() == '.') text.pop_back();
}

/// Writes a number with this many decimals. The decimal sign is a point, because the program runs in the "C"
/// locale.
std::string Decimals(double value, int decimals) {
    // Rounds to 15 digits first. Otherwise 1.005, which is stored as 1.00499999999999989…, would become 1.00
    // and not 1.01.
    const double step = std::pow(10.0, decimals);
    const double scaled = value * step;
    if (std::fabs(scaled) < 1e15) {
        // 1.005 with two decimals is scaled to about 100.49999999999999, printed as "100.5",
        // rounded to 101 and divided to 1.01.
        const double half = std::stod(Printed("%.*g", 15, scaled));
        value = std::round(half) / step;
    }
    std::string text = Printed("%.*f", decimals, value);
    // A small negative number such as -0.001 would otherwise give "-0.00".
    if (text.find_first_not_of("-0.") == std::string::npos && text[0] == '-') text.erase(0, 1);
    return text;
}
} // namespace

std::string GroupedNumber(double value) {
    std::string text = Decimals(value, 2);
    DropZeros(text);
    std::size_t end = text.find('.');
    if (end == std::string::npos) end = text.size();
    const std::size_t begin = text[0] == '-' ? 1 : 0;
    // Goes from right to left, so that an insertion doesn't move the places still to come:
    // "1234567" gets commas at 4 and then at 1.
    for (std::size_t i = end; i > begin + 3; i -= 3) text.insert(i - 3, 1, ',');
    return text;
}

std::string ShortNumber(double value) {
    if (value == 0 || !std::isfinite(value)) return Printed("%.*f", 0, std::fabs(value));
    const std::string rounded = Printed("%.*e", 6, value);
    // Taken after rounding, because that can raise it: 9.99999999 becomes "1.000000e+01", so 5
    // decimals are printed and not 6.
    const int exponent = std::stoi(rounded.substr(rounded.find('e') + 1));
    std::string text = Printed("%.*f", std::max(0, 6 - exponent), std::stod(rounded));
    DropZeros(text);
    return text;
}

std::string FixedNumber(double value, int decimals, std::string_view decimalSign) {
    std::string text = Decimals(value, decimals);
    if (const std::size_t point = text.find('.'); point != std::string::npos)
        text.replace(point, 1, decimalSign);
    return text;
}

std::string DateText(const std::tm& date, std::string_view pattern) {
    const int year = date.tm_year + 1900;
    const int hour = date.tm_hour % 12 ? date.tm_hour % 12 : 12;
    // The first match counts, so "yyyy" has to stand before "yy". Otherwise 2024 would give
    // "2424".
    const struct {
        std::string_view letters;
        int value;
    } fields[] = {{"yyyy", year},       {"yy", year % 100}, {"MM", date.tm_mon + 1}, {"dd", date.tm_mday},
                  {"HH", date.tm_hour}, {"hh", hour},       {"mm", date.tm_min},     {"ss", date.tm_sec}};
    std::string text;
    while (!pattern.empty()) {
        bool found = false;
        for (const auto& [letters, value] : fields) {
            if (!pattern.starts_with(letters)) continue;
            const std::string digits = std::to_string(value);
            // The minimum keeps the subtraction from wrapping around when a value has more digits
            // than its letters.
            text.append(letters.size() - std::min(letters.size(), digits.size()), '0').append(digits);
            pattern.remove_prefix(letters.size());
            found = true;
            break;
        }
        if (found) continue;
        text += pattern[0];
        pattern.remove_prefix(1);
    }
    return text;
}
