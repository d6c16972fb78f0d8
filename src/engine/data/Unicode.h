#pragma once

#include <cstddef>
#include <string>
#include <string_view>

/// The length of a UTF-8 text in UTF-16 units, in which servers count. Many emoji count as two.
std::size_t Utf16Length(std::string_view text);
/// The length in bytes of the longest beginning of a text that has at most `units` UTF-16 units. No code
/// point is cut in two.
std::size_t BytesOfUtf16(std::string_view text, std::size_t units);

/// Changes each letter by itself, so the number of letters stays the same.
std::string ToUpper(std::string_view text);
std::string ToLower(std::string_view text);

/// Removes the first code point from a text, and returns it. An invalid byte gives U+FFFD. The text must not
/// be empty.
char32_t TakeLetter(std::string_view& text);
void AppendLetter(std::string& text, char32_t letter);
/// True for common letters that are drawn one by one from the left, such as Latin, Cyrillic and Chinese ones.
constexpr bool IsPlain(char32_t letter) {
    return letter < 0x300 || (letter >= 0x370 && letter < 0x483) || (letter >= 0x1E00 && letter < 0x2000) ||
           (letter >= 0x2010 && letter < 0x2028) || (letter >= 0x202F && letter < 0x2060) ||
           (letter >= 0x20A0 && letter < 0x20D0) || (letter >= 0x2190 && letter < 0x2300) ||
           (letter >= 0x3000 && letter < 0xD7FF && letter != 0x3099 && letter != 0x309A &&
            !(letter >= 0x302A && letter < 0x3030) && !(letter >= 0xA000 && letter < 0xAC00)) ||
           (letter >= 0xFF01 && letter < 0xFF9E);
}
/// Removes the first grapheme cluster from a text, and returns it: mostly one letter with its accents, or one
/// emoji. Accents beyond the ninth are removed, but not returned. The text must not be empty.
std::string_view TakeSign(std::string_view& text);
/// True if a text has no visible character.
bool IsBlank(std::string_view text);
