/*
 * Makes texts from game data and numbers from version texts. Translation, hashing and escaping go
 * straight to `Game` and the engine, and `LocalizeNumber` and `GetURL` build on them. The two
 * version functions share `Parts` and `Number`, but differ in scale and in how they treat a bad
 * part. Nothing is stored here between calls, though some results depend on the loaded texts, the
 * clock or the free disk space.
 */
#include "core/UtilsText.h"

#include "core/FreeSpace.h"
#include "core/Game.h"
#include "engine/core/Log.h"
#include "engine/data/Digest.h"
#include "engine/data/Encoding.h"
#include "engine/data/Files.h"
#include "engine/data/NumberText.h"
#include "engine/time/Clock.h"

#include <charconv>
#include <iterator>
#include <stdexcept>

namespace {
// The codes of languages by `Device::LanguageNumber`. The numbers 40 to 42, which are Chinese and unknown
// languages, count as English.
constexpr const char* LanguageCodes[] = {
    "AF", "AR", "EU", "BY", "BG", "CA", "ZH", "CS", "DA", "NL", "EN", "ET", "FO", "FI", "FR",
    "DE", "EL", "IW", "HU", "IS", "IN", "IT", "JA", "KO", "LV", "LT", "NO", "PL", "PT", "RO",
    "RU", "SH", "SK", "SL", "ES", "SV", "TH", "TR", "UK", "VI", "EN", "EN", "EN", "HI",
};

// An empty version gives one empty part, and "1." gives "1" and an empty part. The views point
// into the text of `version`, which must outlive them.
std::vector<std::string_view> Parts(std::string_view version) {
    std::vector<std::string_view> parts;
    for (std::size_t begin = 0;;) {
        const std::size_t end = version.find('.', begin);
        // For the last part `end` is npos, and `substr` cuts the far too large length at the end
        // of the text.
        parts.push_back(version.substr(begin, end - begin));
        if (end == std::string_view::npos) return parts;
        begin = end + 1;
    }
}

std::uint64_t Number(std::string_view part) {
    std::int32_t number = 0;
    const auto [end, error] = std::from_chars(part.data(), part.data() + part.size(), number);
    // An empty part, letters or a number too large for 32 bits set `error`. Text after the digits,
    // as in "2b", shows in `end`, which then stops short.
    if (error != std::errc() || end != part.data() + part.size())
        throw std::invalid_argument("\"" + std::string(part) + "\" is no part of a version");
    return static_cast<std::uint64_t>(number);
}
} // namespace

const std::string& UtilsText::Localize(std::string_view key) {
    return Game::Localize(key);
}
std::string UtilsText::LocalizeWith(std::string_view key, const std::vector<std::string>& parameters) {
    return Game::Localize(key, parameters);
}

std::string UtilsText::LocalizeNumber(int number) {
    std::string text;
    for (const char sign : GroupedNumber(number))
        sign == ',' ? text += Localize("thousands_sign") : text += sign;
    return text;
}

std::string UtilsText::To2LetterISOCode(int language) {
    return language >= 0 && language < static_cast<int>(std::size(LanguageCodes)) ? LanguageCodes[language]
                                                                                  : "EN";
}

std::string UtilsText::Hash(std::string_view text) {
    return Md5Text(text);
}
std::string UtilsText::Escape(std::string_view text) {
    return EscapeAddress(text);
}
std::string UtilsText::GetURL(std::string_view address,
                              const OrderedMap<std::string, std::string>& parameters) {
    std::string url(address);
    // The first joint is "?", so the address must not have a query yet. "a" with x=1 and y=2 gives
    // "a?x=1&y=2", and without parameters "a?".
    char joint = '?';
    for (const auto& [name, value] : parameters) {
        url += joint;
        url += name + "=" + Escape(value);
        joint = '&';
    }
    return parameters.Empty() ? url + "?" : url;
}

int UtilsText::ConvertVersion(std::string_view version) {
    if (version.empty()) {
        LogError("[Utlis] Version Error Is Null");
        return 0;
    }
    const auto parts = Parts(version);
    if (parts.size() > 3) LogWarning("[Utlis] Version Format Too Long");
    std::uint64_t weight = 1000000;
    for (std::size_t more = parts.size(); more > 3; --more) weight *= 1000;
    std::uint64_t sum = 0;
    try {
        for (std::size_t i = 0; i < parts.size() && i < 3; ++i, weight /= 1000)
            sum += Number(parts[i]) * weight;
    } catch (const std::invalid_argument& error) {
        // The parts before the bad one stay in the sum, so "1.x" gives 1000000.
        LogError(std::string("[Utlis] Version Error Format: ") + error.what());
    }
    return static_cast<int>(sum);
}

int UtilsText::GetIntVersion(std::string_view version) {
    std::uint64_t sum = 0;
    // The number of parts sets the scale here: "1.2" gives 1002, but "1.2.0" gives 1002000.
    // Results can be compared if the versions have equally many parts. An empty version throws,
    // because its one part is empty.
    for (const std::string_view part : Parts(version)) sum = sum * 1000 + Number(part);
    return static_cast<int>(sum);
}

std::string UtilsText::LocalTimeText(std::string_view pattern) {
    const std::int64_t utc = Clock::Utc();
    const auto local = static_cast<std::time_t>(utc + Clock::ZoneOffsetMinutes(utc) * 60);
    std::tm date{};
    // The seconds are already shifted to local time, so they are split as if they were UTC.
    // `localtime_r` would apply a zone a second time.
    gmtime_r(&local, &date);
    return DateText(date, pattern);
}

bool UtilsText::CheckAvailableSpace(std::string_view text, bool showWindow) {
    return CheckAvailableSpace(static_cast<std::int64_t>(text.size()), showWindow);
}
bool UtilsText::CheckAvailableSpace(std::int64_t bytes, bool showWindow) {
    constexpr std::int64_t mebibyte = 1 << 20;
    if (!ChecksFreeSpace()) return true;
    // Rounds up to whole mebibytes and demands more than that: 1 byte counts as 1, so `FreeSpace`
    // must report at least 2.
    if ((bytes + mebibyte - 1) / mebibyte < Files::FreeSpace()) return true;
    LogMessage("No available disk space to save logs");
    if (showWindow && Game::IsLoaded) Game::TellNoFreeSpace();
    return false;
}
