#pragma once

#include <cstddef>
#include <string>
#include <string_view>

/// All texts of the game are UTF-8. Servers and saved limits count in UTF-16 units, in which a letter beyond
/// the common ones counts twice.
std::size_t Utf16Length(std::string_view text);
/// The number of bytes at the beginning of the text that hold so many units. A letter of two units is never
/// cut: it stays out when only one of them fits.
std::size_t BytesOfUtf16(std::string_view text, std::size_t units);

/// Letter by letter in any alphabet; the length in letters stays the same ("ß" has no capital of its own).
std::string ToUpper(std::string_view text);
std::string ToLower(std::string_view text);

/// Takes the first letter off the text. A byte that belongs to no letter gives U+FFFD.
char32_t TakeLetter(std::string_view& text);
void AppendLetter(std::string& text, char32_t letter);
/// True for the letters of most texts, which simply follow each other from the left: Latin, Greek, Cyrillic,
/// Chinese, Japanese and Korean, and the usual signs.
constexpr bool IsPlain(char32_t letter) {
    return letter < 0x300 || (letter >= 0x370 && letter < 0x483) || (letter >= 0x1E00 && letter < 0x2000) ||
           (letter >= 0x2010 && letter < 0x2028) || (letter >= 0x202F && letter < 0x2060) ||
           (letter >= 0x20A0 && letter < 0x20D0) || (letter >= 0x2190 && letter < 0x2300) ||
           (letter >= 0x3000 && letter < 0xD7FF && letter != 0x3099 && letter != 0x309A &&
            !(letter >= 0x302A && letter < 0x3030) && !(letter >= 0xA000 && letter < 0xAC00)) ||
           (letter >= 0xFF01 && letter < 0xFF9E);
}
/// Takes off what a person sees as one letter: with its accents, or an emoji that is made of several. Accents
/// beyond those of any language go as well, and are left out of it. The text must not be empty.
std::string_view TakeSign(std::string_view& text);
/// True when there is nothing to be seen in it: neither in spaces, nor in letters without any width.
bool IsBlank(std::string_view text);
