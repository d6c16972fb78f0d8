/*
 * Turns numbers into texts for the player: durations, prices, percentages and counted words. A
 * duration is first cut into days, hours, minutes and seconds, and then written as a clock or with
 * localized units; a threshold chooses between the two. A price is multiplied by the exchange
 * rate, shortened and joined with its currency sign. Character references are replaced last, so a
 * sign that is written as one still comes out as a character.
 */
#include "core/TextFormatting.h"

#include "core/UtilsText.h"
#include "engine/data/NumberText.h"
#include "engine/data/Regex.h"
#include "engine/data/Unicode.h"
#include "foundation/Currencies.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace {
/// The default threshold of `GetSmartCharNumericTime`, in seconds.
constexpr std::int64_t LongestClockTime = 100 * 3600;

struct Split {
    std::int64_t days, hours, minutes, seconds;

    /// Splits a number of seconds into units. A negative number counts as 0.
    explicit Split(std::int64_t time) {
        // Without this, a time that has already run out would give negative remainders. As an
        // example of the split, 90061 seconds give 1 day, 1 hour, 1 minute and 1 second.
        time = std::max<std::int64_t>(time, 0);
        days = time / 86400;
        hours = time / 3600 % 24;
        minutes = time / 60 % 60;
        seconds = time % 60;
    }
};

std::string TwoDigits(std::int64_t number) {
    return (number < 10 ? "0" : "") + std::to_string(number);
}

/// Shortens a price to at most two decimals.
std::string WithFraction(const std::string& amount) {
    const std::size_t point = amount.find('.');
    if (amount.size() <= 3 || point == std::string::npos) return amount;
    // The rest is cut off here, not rounded: "12.349" gives "12.34".
    if (point <= 2) return amount.substr(0, point + 3);
    // From three digits before the point on, the fraction is rounded away: "123.45" gives "123".
    // Only a three-digit price that ends in exactly ".99" keeps it.
    if (point == 3 && amount.substr(point) == ".99") return amount;
    return FixedNumber(std::nearbyint(std::stod(amount)), 0);
}
} // namespace

std::string TextFormatting::GetCharNumericTime(std::int64_t time, bool needSeconds, int groupCount,
                                               bool needZeroSeconds, bool needSecondsIfLessThanHour) {
    const Split split(time);
    std::string text;
    int groups = 0;
    const auto add = [&](const char* unit, std::int64_t number, bool needed) {
        // Only units that are really written count towards the limit, so zero units in between use
        // up nothing. A limit of -1 is never reached, because the count starts at 0 and grows.
        if (!needed || groups == groupCount) return;
        if (groups++ > 0) text += ' ';
        text += UtilsText::Localize(unit, std::to_string(number));
    };
    add("d", split.days, split.days > 0);
    add("h", split.hours, split.hours > 0);
    add("m", split.minutes, split.minutes > 0);
    // Seconds can appear for three independent reasons. With `needSecondsIfLessThanHour` they are
    // written below one hour even if they are 0 and `needSeconds` is false.
    add("s", split.seconds,
        (needZeroSeconds && !needSecondsIfLessThanHour) || (needSeconds && split.seconds > 0) ||
            (needSecondsIfLessThanHour && split.days < 1 && split.hours < 1));
    // If every unit was left out, a zero or a small rest still needs a text: 45 seconds without
    // `needSeconds` give 0 minutes.
    if (!text.empty()) return text;
    return needSeconds ? UtilsText::Localize("s", std::to_string(split.seconds))
                       : UtilsText::Localize("m", std::to_string(split.minutes));
}

std::string TextFormatting::GetNumericTime(std::int64_t time, bool needHours, bool needSeconds) {
    if (time == std::numeric_limits<std::int32_t>::max()) return "∞";
    Split split(time);
    // Days are folded into the hours, so the clock doesn't wrap: 100000 seconds give "27:46:40".
    const std::int64_t hours = split.days * 24 + split.hours;
    // A rest of 1 to 59 seconds shows as one minute, so that the clock doesn't read zero before
    // the time is over.
    if (hours == 0 && split.minutes == 0 && !needSeconds && split.seconds > 0) split.minutes = 1;
    std::string text = TwoDigits(split.minutes);
    if (hours > 0 || needHours) text = TwoDigits(hours) + ":" + text;
    return needSeconds ? text + ":" + TwoDigits(split.seconds) : text;
}

std::string TextFormatting::GetSmartCharNumericTime(std::int64_t time, bool needSeconds, bool needHours,
                                                    int groupCount, bool needZeroSeconds,
                                                    bool needSecondsIfLessThanHour,
                                                    std::optional<std::int64_t> timeShowAsTextThreshold) {
    // The threshold itself already belongs to the units: by default 359999 gives "99:59:59", and
    // 360000 gives 4 days and 4 hours. `needSeconds` and `needHours` only affect the clock,
    // `groupCount` only the units.
    if (time < timeShowAsTextThreshold.value_or(LongestClockTime))
        return GetNumericTime(time, needHours, needSeconds);
    return GetCharNumericTime(time, needZeroSeconds, groupCount, false, needSecondsIfLessThanHour);
}

std::string TextFormatting::GetCurrencyText(float val, std::string_view currency, float userCurrencyExchange,
                                            bool needFract, bool needCurrencySymbol) {
    std::string text;
    // A price of 0 has no number, only the sign if one is wanted.
    if (val != 0) {
        const std::string amount = ShortNumber(GetCurrencyExchanged(val, userCurrencyExchange));
        text = needFract ? WithFraction(amount) : amount.substr(0, amount.find('.'));
    }
    if (needCurrencySymbol) {
        const std::string code = ToUpper(currency);
        // A known sign stands on the side that its entry names. An unknown currency is written as
        // its code after a space.
        if (const Currencies::Sign* sign = Currencies::Info().Find(code))
            text = sign->before ? sign->text + text : text + sign->text;
        else
            text += " " + code;
    }
    return AsciiToUnicode(text);
}

std::string TextFormatting::Percent(double share) {
    // Rounding happens in tenths of a percent: 0.1234 becomes 123 tenths, and so 12.3.
    return UtilsText::Localize("percent", ShortNumber(std::round(share * 1000) / 10));
}

std::string TextFormatting::AsciiToUnicode(std::string_view inputString) {
    static const Regex reference("&#([0-9]{1,5});");
    return reference.Replace(inputString, [](const Regex::Match& match) {
        std::string letter;
        // Five digits at most can't overflow `std::stoi`. The mask keeps the lowest 16 bits.
        AppendLetter(letter, static_cast<char32_t>(std::stoi(match.groups[1]) & 0xffff));
        return letter;
    });
}

std::string TextFormatting::CountText(const std::string& key, int count, bool showCount) {
    const int last = count % 10;
    // The tens digit 1 overrides the last digit: 12 and 112 take "_many", but 22 takes "_four".
    const bool teen = std::abs(count) / 10 % 10 == 1;
    const char* form = teen ? "_many" : last == 1 ? "_one" : last >= 2 && last <= 4 ? "_four" : "_many";
    const std::string& word = UtilsText::Localize(key + form);
    return showCount ? std::to_string(count) + " " + word : word;
}
