#include "config/events/MarathonFilters.h"

#include "config/StaticData.h"
#include "config/items/Items.h"
#include "core/Game.h"
#include "engine/device/Device.h"
#include "foundation/GameTime.h"
#include "net/records/BaseApiResponse.h"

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
    for (const int weight : {100000, 1000, 1}) {
        const std::size_t end = std::min(version.find('.'), version.size());
        std::int64_t part = 0;
        if (!ParseInteger(version.substr(0, end), part))
            throw std::invalid_argument("A version needs three numbers");
        sum += part * weight;
        version.remove_prefix(std::min(end + 1, version.size()));
    }
    return static_cast<int>(sum);
}

bool MarathonFilters::Check(BaseApiResponse& localData) const {
    const auto passes = [](const std::optional<IntFilter>& filter, auto value) {
        return !filter || filter->Has(value());
    };
    const auto last = [&] { return localData.GetMarathon().LastReceiveTime; };
    const auto day = [](std::int64_t time) { return time / GameTime::ONE_DAY_SECONDS; };

    const ServerItems& items = localData.GetItems();
    const Item* live = Game::Static && Game::Static->Items ? Game::Static->Items->Live() : nullptr;
    if (!passes(Life, [&] { return localData.GetLivesInfo().Count(items) + items.GetCount(live); }))
        return false;
    if (!passes(Level, [&] { return localData.GetLevelData().LevelId; })) return false;
    for (const auto& [item, filter] : Items)
        if (!filter.Has(items.GetCount(item))) return false;
    if (!passes(Weight, [&] { return localData.GetUserBank().BuyWeight.value_or(0); })) return false;
    if (!passes(Time, [&] { return GameTime::Now() - last(); })) return false;
    if (!passes(Days, [&] { return day(GameTime::Now()) - day(last()); })) return false;
    if (!Version) return true;
    const int current = GetStringVersionToInt(Device::About().version);
    return (!Version->Min || current >= GetStringVersionToInt(*Version->Min)) &&
           (!Version->Max || current <= GetStringVersionToInt(*Version->Max));
}
