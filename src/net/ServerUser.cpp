/*
 * Maps the player's saved data to short JSON keys, and derives the values that aren't stored as
 * such. Lives are worked out from the time passed since there were none, up to a maximum that
 * depends on the settings and on the player's items. Other methods correct stored numbers that
 * contradict each other.
 */
#include "net/ServerUser.h"

#include "config/StaticData.h"
#include "config/items/Items.h"
#include "core/Game.h"
#include "core/Settings.h"
#include "foundation/GameTime.h"

#include <algorithm>

RECORD_FIELDS(ServerLiveInfo, KEY("tmempty", TimeWhenEmpty).OmitDefault());
RECORD_FIELDS(ServerLevelData, KEY("level_id", LevelId).OmitDefault(),
              KEY("level_played", LevelPlayed).OmitDefault());
RECORD_FIELDS(ServerUserBank, KEY("b_weight", BuyWeight).OmitDefault(),
              KEY("b_weight_sum", BuyWeightSum).OmitDefault(), KEY("pay_count", PayCount).OmitDefault(),
              KEY("level_last_pay", LevelLastPay).OmitDefault());
RECORD_FIELDS(ServerUserAdvertSavedData, KEY("buy_moves", BuyMovesWatched).OmitNull());
RECORD_FIELDS(ServerMarathon, KEY("last_tm", LastReceiveTime));
RECORD_FIELDS(ServerUser, KEY("bank", Bank).OmitDefault(), KEY("items", Items).OmitDefault(),
              KEY("advert_data", AdvertsData).OmitDefault(), KEY("level_data", LevelData).OmitDefault(),
              KEY("sett", Settings).OmitDefault(), KEY("lives", LiveInfo).OmitDefault(),
              KEY("mrthn", Marathon).OmitDefault());

int ServerItems::GetCount(const Item* item) const {
    return item ? GetCount(item->Id) : 0;
}

int ServerLiveInfo::Max(const ServerItems& items) {
    int max = Game::Settings ? Game::Settings->MaxLives : 0;
    if (!Game::Static || !Game::Static->Items) return max;
    // The count of such an item is the second at which it runs out, so the upgrade still holds in
    // that very second. Upgrades don't add up: the highest `Value` wins, and it can't lower the
    // maximum from the settings.
    for (const Item* upgrade : Game::Static->Items->GetAllByType(ItemType::LIVES_UPGRADE))
        if (items.GetCount(upgrade) >= GameTime::Now()) max = std::max(max, upgrade->Value);
    return max;
}

int ServerLiveInfo::Count(const ServerItems& items) const {
    const int secondsPerLife = Game::Settings ? Game::Settings->LiveTime : 0;
    const int max = Max(items);
    // Without a positive time per life the division below is impossible, so the lives count as
    // full.
    if (secondsPerLife <= 0) return max;
    // With 1800 seconds per life and a maximum of 5, 4000 seconds give 2 lives, and 20000 give 5
    // instead of 11. The limit is applied before the value is narrowed to int.
    return static_cast<int>(std::min<std::int64_t>((GameTime::Now() - TimeWhenEmpty) / secondsPerLife, max));
}

std::int64_t ServerLevelData::LevelPlayedCorrected() const {
    return std::max<std::int64_t>(LevelPlayed, LevelId);
}

// A missing or non-positive count becomes 1 for a payer and 0 for others: `BuyWeight` 3 without
// `PayCount` gives 1.
int ServerUserBank::FixedPayCount() const {
    return PayCount.value_or(0) > 0 ? *PayCount : IsPayer();
}
// The sum can't be less than a single weight: 0 and 4 give 4.
int ServerUserBank::FixedBuyWeightSum() const {
    return std::max(BuyWeightSum.value_or(0), BuyWeight.value_or(0));
}
