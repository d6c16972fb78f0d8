#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

/// Times, prices and counted things as the player reads them.
class TextFormatting {
public:
    /// In words: "1d 4h". The first `groupCount` parts of days, hours, minutes and seconds, or all for -1.
    static std::string GetCharNumericTime(std::int64_t time, bool needSeconds, int groupCount = -1,
                                          bool needZeroSeconds = false,
                                          bool needSecondsIfLessThanHour = false);
    /// As on a clock: "01:05:09". "∞" for the time that stands for no end.
    static std::string GetNumericTime(std::int64_t time, bool needHours, bool needSeconds);
    /// As on a clock below the threshold (100 hours), in words from there on.
    static std::string GetSmartCharNumericTime(std::int64_t time, bool needSeconds, bool needHours,
                                               int groupCount, bool needZeroSeconds,
                                               bool needSecondsIfLessThanHour,
                                               std::optional<std::int64_t> timeShowAsTextThreshold = {});

    static std::string GetCurrencyText(float val, std::string_view currency, float userCurrencyExchange,
                                       bool needFract, bool needCurrencySymbol);
    static float GetCurrencyExchanged(float val, float userCurrencyExchange) {
        return val * userCurrencyExchange;
    }
    /// "12.5%" for 0.125.
    static std::string Percent(double share);
    /// Replaces "&#36;" and its like by the letter of that number.
    static std::string AsciiToUnicode(std::string_view inputString);

    /// "21 day" or "day", in the form that the language has for this number.
    static std::string CountText(const std::string& key, int count, bool showCount);
};
