/*
 * Binds the settings records to the keys they are read by, and holds the methods that need the
 * game's tables or clock.
 */
#include "config/SettingsRecords.h"

#include "config/StaticData.h"
#include "config/items/Drops.h"
#include "core/CurrentPlayer.h"
#include "foundation/GameTime.h"

RECORD_FIELDS(BonusChestSettings, KEY("type", Type), KEY("ad", AdPoint), KEY("drop", dropId),
              KEY("tm", refreshTime));
RECORD_FIELDS(BoostAdProbabilityElement, KEY("id", ItemId), KEY("prob", Probability));
RECORD_FIELDS(LevelDifficultyFactors, KEY("money", Money), KEY("x", X), KEY("k", MaxWinRate),
              KEY("item", _itemId), KEY("item_count", _itemCount));
RECORD_FIELDS(StateOptionSettings, KEY("int_interval", InterstitialInterval));

// An unset `_rolledAfter` differs from any time, even 0, so the first call draws. If the drop
// isn't found, the previous reward stays.
const std::vector<ItemCount>& BonusChestSettings::Reward() const {
    const Drop* drop = StaticData::Find(&StaticData::Drops, dropId);
    if (drop && _rolledAfter != LastShowing()) {
        _reward = drop->GenerateForUser(CurrentLevel());
        _rolledAfter = LastShowing();
    }
    return _reward;
}
// The comparison is strict: with `refreshTime` 600, a gap of 600 seconds is too short and 601 is
// enough.
bool BonusChestSettings::IsAvailbleByTime() const {
    // LastShowing() lies in the future if the clock was wrong when it was saved.
    return refreshTime < std::abs(GameTime::Now() - LastShowing());
}

std::optional<ItemCount> LevelDifficultyFactors::AddItem() const {
    // Ids start at 1, so the default 0 means no item.
    if (_itemId < 1) return {};
    return ItemCount(_itemId, _itemCount);
}
