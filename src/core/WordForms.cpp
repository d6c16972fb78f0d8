/*
 * Chooses plural forms by the locale that the caller passes, and converts case by the current
 * `GameLocalization::Locale`. `FormFor` relies on `Forms` to pick the rule, so a new language must
 * fit in both. The case functions first replace the letters that need special treatment, then
 * leave the rest to the engine's general conversion.
 */
#include "core/WordForms.h"

#include "core/GameLocalization.h"
#include "engine/data/Unicode.h"

#include <cstdlib>

std::size_t WordForms::Forms(std::string_view locale) {
    if (locale == LOCALE::JA || locale == LOCALE::TR) return 1;
    return locale == LOCALE::RU || locale == LOCALE::PL ? 3 : 2;
}

std::size_t WordForms::FormFor(long long number, std::string_view locale) {
    const unsigned long long count = std::llabs(number);
    if (Forms(locale) == 1) return 0;
    if (Forms(locale) == 2) {
        // In these languages 0 takes the singular form, so 0 gives form 0 in French but form 1 in
        // English.
        const bool isNoneLikeOne = locale == LOCALE::FR || locale == LOCALE::PT || locale == LOCALE::HI;
        return count == 1 || (count == 0 && isNoneLikeOne) ? 0 : 1;
    }
    const bool isTeen = count / 10 % 10 == 1; // 11 to 14 have the same form as 15
    // Polish has form 0 for 1 alone, Russian also for 21 or 101. So 21 gives 0 in Russian and 2 in
    // Polish, while 22 gives 1 in both, and 12 and 111 give 2 as teens.
    if (locale == LOCALE::PL ? count == 1 : count % 10 == 1 && !isTeen) return 0;
    return count % 10 >= 2 && count % 10 <= 4 && !isTeen ? 1 : 2;
}

std::string WordForms::ToUpper(std::string_view text) {
    std::string prepared;
    while (!text.empty()) {
        const char32_t letter = TakeLetter(text);
        const bool isDotted = letter == U'i' && GameLocalization::Locale == LOCALE::TR;
        AppendLetter(prepared, isDotted ? U'İ' : letter == U'ß' ? U'ẞ' : letter);
    }
    // Without the `::` this would call the member function itself, without end.
    return ::ToUpper(prepared);
}

std::string WordForms::ToLower(std::string_view text) {
    if (GameLocalization::Locale == LOCALE::DE) return std::string(text);
    std::string prepared;
    while (!text.empty()) {
        const char32_t letter = TakeLetter(text);
        const bool isTurkish = GameLocalization::Locale == LOCALE::TR;
        AppendLetter(prepared, !isTurkish ? letter : letter == U'I' ? U'ı' : letter == U'İ' ? U'i' : letter);
    }
    return ::ToLower(prepared);
}
