#pragma once

#include "engine/core/OrderedMap.h"

#include <concepts>
#include <string>
#include <string_view>
#include <vector>

/// The part of Utils that makes and reads texts: the player's language, digests, addresses, versions.
class UtilsText {
public:
    /// The text of this key in the player's language, with @1, @2, … replaced by the parameters. Without any
    /// it costs no copy, and is good until the game loads again.
    static const std::string& Localize(std::string_view key);
    template <std::convertible_to<std::string>... Args>
        requires(sizeof...(Args) > 0)
    static std::string Localize(std::string_view key, Args&&... parameters) {
        return LocalizeWith(key, {std::string(std::forward<Args>(parameters))...});
    }
    static std::string LocalizeWith(std::string_view key, const std::vector<std::string>& parameters);

    /// A large prize, easy to read: "1,000" or "1.000", as the player's language writes it.
    static std::string LocalizeNumber(int number);

    /// The code of a language by its number in the order that devices report it; "EN" for any other number.
    static std::string To2LetterISOCode(int language);

    /// MD5 of the text, in small letters.
    static std::string Hash(std::string_view text);
    static std::string Escape(std::string_view text);
    /// Names are taken as they are, values are escaped.
    static std::string GetURL(std::string_view address,
                              const OrderedMap<std::string, std::string>& parameters);

    /// The first three parts from the left: "1.2" is 1002000. What is wrong is logged and counts as missing.
    static int ConvertVersion(std::string_view version);
    /// All parts from the right: "1.2" is 1002. A bad part throws std::invalid_argument. Its numbers must not
    /// be compared with those of ConvertVersion.
    static int GetIntVersion(std::string_view version);

    /// The device's date and time, such as "yyyy-MM-dd HH:mm:ss".
    static std::string LocalTimeText(std::string_view pattern);

    /// Whether so much may be written. When not, the player hears of it once in a run.
    static bool CheckAvailableSpace(std::string_view text, bool showWindow = true);
    static bool CheckAvailableSpace(std::int64_t bytes, bool showWindow = true);
};
