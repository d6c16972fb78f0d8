/*
 * Decides whether a player may get a reward by testing facts about the player against ranges.
 * Check fetches the facts once through MarathonTraits::Of, then applies the filters in turn and
 * stops at the first that fails. Numbers go through IsBetween, and versions are first converted by
 * GetStringVersionToInt.
 */
#include "config/events/MarathonFilters.h"

#include "engine/device/Device.h"
#include "foundation/GameTime.h"

#include <stdexcept>

RECORD_FIELDS(IntFilter, KEY("s", Min).OmitNull(), KEY("e", Max).OmitNull());
RECORD_FIELDS(VersionFilter, KEY("s", Min).OmitNull(), KEY("e", Max).OmitNull());
RECORD_FIELDS(MarathonFilters, KEY("life", Life).OmitNull(), KEY("level", Level).OmitNull(),
              KEY("item", Items).OmitNull(), KEY("weight", Weight).OmitNull(), KEY("time", Time).OmitNull(),
              KEY("day", Days).OmitNull(), KEY("client_version", Version).OmitNull());

bool IntFilter::Has(std::int64_t value) const {
    return MarathonFilters::IsBetween(value, Min, Max);
}

bool MarathonFilters::IsBetween(std::int64_t current, std::optional<int> min, std::optional<int> max) {
    return (!min || current >= *min) && (!max || current <= *max);
}

int MarathonFilters::GetStringVersionToInt(std::string_view version) {
    if (version.empty()) return 0;
    std::int64_t sum = 0;
    // "2.5.14" gives 200000 + 5000 + 14 = 205014, and a fourth number would be ignored. The order
    // of versions holds only while the second number is below 100 and the third below 1000:
    // "1.100.0" equals "2.0.0".
    for (const int weight : {100000, 1000, 1}) {
        const std::size_t end = std::min(version.find('.'), version.size());
        std::int64_t part = 0;
        // After "2.5" is used up, the third piece is empty and fails to parse, which is how a
        // short version is caught.
        if (!ParseInteger(version.substr(0, end), part))
            throw std::invalid_argument("A version needs three numbers");
        sum += part * weight;
        version.remove_prefix(std::min(end + 1, version.size()));
    }
    return static_cast<int>(sum);
}

bool MarathonFilters::Check(BaseApiResponse& localData) const {
    const auto passes = [](const std::optional<IntFilter>& filter, auto value) {
        return !filter || filter->Has(value);
    };
    const auto day = [](std::int64_t time) { return time / GameTime::ONE_DAY_SECONDS; };

    const MarathonTraits player = MarathonTraits::Of(localData);
    if (!passes(Life, player.lives) || !passes(Level, player.level) || !passes(Weight, player.spent))
        return false;
    for (const auto& [item, filter] : Items)
        if (!filter.Has(player.countOf(item))) return false;
    if (!passes(Time, GameTime::Now() - player.lastReward)) return false;
    // Compares day numbers, not elapsed time. From 23:59:59 to 00:00:01 UTC the Time filter sees 2
    // seconds, but this one sees 1 day.
    if (!passes(Days, day(GameTime::Now()) - day(player.lastReward))) return false;
    // Without a version filter, the app's own version is never parsed, so it can't throw here.
    if (!Version) return true;
    const int current = GetStringVersionToInt(Device::About().version);
    return (!Version->Min || current >= GetStringVersionToInt(*Version->Min)) &&
           (!Version->Max || current <= GetStringVersionToInt(*Version->Max));
}
