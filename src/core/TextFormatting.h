#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

/// Writes times, prices, percentages and counted things as texts for the player.
class TextFormatting {
public:
    /// Writes a number of seconds with units, such as "1d 4h". Shows at most the `groupCount` largest units;
    /// -1 sets no limit.
    static std::string GetCharNumericTime(std::int64_t time, bool needSeconds, int groupCount = -1,
                                          bool needZeroSeconds = false,
                                          bool needSecondsIfLessThanHour = false);
    /// Writes a number of seconds as "01:05:09". The largest signed 32-bit number means "without end", and
    /// gives "∞".
    static std::string GetNumericTime(std::int64_t time, bool needHours, bool needSeconds);
    /// Writes a number of seconds as "01:05:09" if it is below the threshold (by default 100 hours), and else
    /// with units, such as "5d 4h".
    static std::string GetSmartCharNumericTime(std::int64_t time, bool needSeconds, bool needHours,
                                               int groupCount, bool needZeroSeconds,
                                               bool needSecondsIfLessThanHour,
                                               std::optional<std::int64_t> timeShowAsTextThreshold = {});

    static std::string GetCurrencyText(float val, std::string_view currency, float userCurrencyExchange,
                                       bool needFract, bool needCurrencySymbol);
    static float GetCurrencyExchanged(float val, float userCurrencyExchange) {
        return val * userCurrencyExchange;
    }
    /// Writes a share as a percentage with at most one decimal: 0.125 gives "12.5%".
    static std::string Percent(double share);
    /// Replaces decimal HTML character references, such as "&#36;", by their characters.
    static std::string AsciiToUnicode(std::string_view inputString);

    /// Chooses the text for a counted thing by the Russian plural rule: `key` + "_one" for 21, "_four" for 3,
    /// "_many" for 5. With `showCount`, the number stands before it.
    static std::string CountText(const std::string& key, int count, bool showCount);
};
