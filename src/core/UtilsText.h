#pragma once

#include "engine/core/OrderedMap.h"

#include <concepts>
#include <string>
#include <string_view>
#include <vector>

/// The functions of `Utils` for texts, such as translations, hashes, URLs and version numbers.
class UtilsText {
public:
    /// The text with this key in the player's language. The reference is valid until the texts are loaded
    /// again.
    static const std::string& Localize(std::string_view key);
    /// The text with this key in the player's language, in which the parameters replace @1, @2, ….
    template <std::convertible_to<std::string>... Args>
        requires(sizeof...(Args) > 0)
    static std::string Localize(std::string_view key, Args&&... parameters) {
        return LocalizeWith(key, {std::string(std::forward<Args>(parameters))...});
    }
    static std::string LocalizeWith(std::string_view key, const std::vector<std::string>& parameters);

    /// Writes the number with the thousands separator of the player's language, such as "1,000" or "1.000".
    static std::string LocalizeNumber(int number);

    /// Converts the number by which the device reports a language to a code such as "RU".
    static std::string To2LetterISOCode(int language);

    /// The MD5 hash of the text, as 32 lower-case hexadecimal digits.
    static std::string Hash(std::string_view text);
    static std::string Escape(std::string_view text);
    /// Appends the parameters to the address as a URL query. Escapes their values, but not their names.
    static std::string GetURL(std::string_view address,
                              const OrderedMap<std::string, std::string>& parameters);

    /// Converts a version of up to three parts to a number that can be compared: "1.2" gives 1002000. Logs an
    /// error if a part isn't a number.
    static int ConvertVersion(std::string_view version);
    /// Converts a version to a number with three digits for each part: "1.2" gives 1002. Throws
    /// std::invalid_argument if a part isn't a number.
    static int GetIntVersion(std::string_view version);

    /// The device's local date and time in this pattern, such as "yyyy-MM-dd HH:mm:ss".
    static std::string LocalTimeText(std::string_view pattern);

    /// True if the disk has room for the text, or if the settings don't require this check. With
    /// `showWindow`, a window may tell the player that there is no room.
    static bool CheckAvailableSpace(std::string_view text, bool showWindow = true);
    static bool CheckAvailableSpace(std::int64_t bytes, bool showWindow = true);
};
