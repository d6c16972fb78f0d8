/*
 * Decodes and encodes UTF-8, and measures, cuts and changes texts by it. TakeLetter is the base of
 * the loops here: it shortens the caller's view by at least one byte, so they end even on invalid
 * input. TakeSign builds on it to split off what a reader sees as one character, and calls a
 * regular expression only where the next letter isn't plain.
 */
#include "engine/data/Unicode.h"

#include "engine/data/Regex.h"

#include <cwctype>
#include <locale.h>

namespace {
constexpr char32_t Unknown = 0xFFFD;

/// The C library's tables of small and capital letters, which don't depend on the system's language.
locale_t Tables() {
    static const locale_t tables = newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr);
    return tables;
}

template <class Change>
std::string Changed(std::string_view text, Change change) {
    std::string changed;
    changed.reserve(text.size());
    while (!text.empty()) {
        const std::string_view before = text;
        const char32_t letter = TakeLetter(text);
        // Copies the bytes that were consumed, so an invalid byte stays as it was instead of
        // turning into U+FFFD.
        if (letter == Unknown)
            changed += before.substr(0, before.size() - text.size());
        else
            AppendLetter(changed, static_cast<char32_t>(change(static_cast<wint_t>(letter), Tables())));
    }
    return changed;
}
} // namespace

char32_t TakeLetter(std::string_view& text) {
    const auto first = static_cast<unsigned char>(text[0]);
    const std::size_t length = first < 0x80   ? 1
                               : first < 0xC2 ? 0
                               : first < 0xE0 ? 2
                               : first < 0xF0 ? 3
                               : first < 0xF5 ? 4
                                              : 0;
    // Keeps the payload bits of the first byte. For E2 82 AC the length is 3 and the mask 0x0F,
    // which leaves 2; the loop then makes 0x82 and finally 0x20AC.
    char32_t letter = length == 1 ? first : first & (0x7F >> length);
    bool sound = length && length <= text.size();
    for (std::size_t i = 1; sound && i < length; ++i) {
        sound = (text[i] & 0xC0) == 0x80;
        letter = letter << 6 | (text[i] & 0x3F);
    }
    static constexpr char32_t Least[] = {0, 0, 0x80, 0x800, 0x10000};
    // Refuses forms longer than needed, such as E0 80 80, whose value 0 is below 0x800, and also
    // surrogates.
    sound = sound && letter >= Least[length] && letter <= 0x10FFFF && (letter < 0xD800 || letter > 0xDFFF);
    // After a fault one byte is dropped, so reading resumes at the next: a text cut off after E2
    // 82 gives U+FFFD twice.
    text.remove_prefix(sound ? length : 1);
    return sound ? letter : Unknown;
}

void AppendLetter(std::string& text, char32_t letter) {
    if (letter > 0x10FFFF || (letter >= 0xD800 && letter <= 0xDFFF)) letter = Unknown;
    const auto tail = [&](int shift) { text += static_cast<char>(0x80 | (letter >> shift & 0x3F)); };
    if (letter < 0x80) {
        text += static_cast<char>(letter);
    } else if (letter < 0x800) {
        text += static_cast<char>(0xC0 | letter >> 6);
        tail(0);
    } else if (letter < 0x10000) {
        text += static_cast<char>(0xE0 | letter >> 12);
        tail(6), tail(0);
    } else {
        text += static_cast<char>(0xF0 | letter >> 18);
        tail(12), tail(6), tail(0);
    }
}

std::string_view TakeSign(std::string_view& text) {
    // Matches a flag, or a letter with its accents and the emoji or consonants that are joined to it. The
    // last group has the accents beyond nine.
    static const Regex sign(
        R"((?s)^(?:[\x{1F1E6}-\x{1F1FF}]{2}|.([\p{M}\x{1F3FB}-\x{1F3FF}\x{E0020}-\x{E007F}]{0,9})(?:(?:\x{200D}\p{ExtPict}|)"
        R"((?<=[\x{94D}\x{9CD}\x{A4D}\x{ACD}\x{B4D}\x{C4D}\x{CCD}\x{D4D}])\x{200D}?\p{L})(?1)){0,6})(\p{M}*))");
    static const Regex accents(R"(^\p{M}++)");
    const std::string_view whole = text;
    TakeLetter(text);
    std::string_view rest = text;
    if (rest.empty() || IsPlain(TakeLetter(rest))) return whole.substr(0, whole.size() - text.size());
    // Limits the expression to 25 code points, counting the two already taken, however long the
    // text is.
    for (int most = 24; most > 1 && !rest.empty(); --most) TakeLetter(rest);
    const auto match = sign.First(whole.substr(0, whole.size() - rest.size()));
    if (!match) return whole.substr(0, whole.size() - text.size());
    text = whole.substr(match->Text().size());
    // The surplus accents are part of the match, so `text` is already past them, but the result
    // excludes them. For a letter with 30 accents the window holds 24: 9 are returned, 15 are in
    // this group, and `accents` removes the last 6.
    const std::size_t tooMuch = match->groups[2].size();
    if (tooMuch > 0)
        if (const auto more = accents.First(text)) text.remove_prefix(more->Text().size());
    return whole.substr(0, match->Text().size() - tooMuch);
}

bool IsBlank(std::string_view text) {
    static const Regex blank(R"(^[\s\p{Z}\p{Cc}\p{Cf}\p{DI}\x{2800}]*$)");
    return blank.Matches(text);
}

std::size_t Utf16Length(std::string_view text) {
    std::size_t units = 0;
    while (!text.empty()) units += TakeLetter(text) > 0xFFFF ? 2 : 1;
    return units;
}

std::size_t BytesOfUtf16(std::string_view text, std::size_t units) {
    std::string_view rest = text;
    while (!rest.empty() && units) {
        const std::string_view before = rest;
        const std::size_t needed = TakeLetter(rest) > 0xFFFF ? 2 : 1;
        // Stops before a code point that doesn't fit: with 2 units, "a" and an emoji of two units
        // give 1 byte.
        if (needed > units) return text.size() - before.size();
        units -= needed;
    }
    return text.size() - rest.size();
}

std::string ToUpper(std::string_view text) {
    return Changed(text, towupper_l);
}
std::string ToLower(std::string_view text) {
    return Changed(text, towlower_l);
}
