#include "config/SettingsRecords.h"

#include "config/StaticData.h"
#include "config/bank/ShopItem.h"
#include "config/items/Drops.h"
#include "core/Game.h"
#include "foundation/GameTime.h"
#include "platform/adverts/AdvertisingController.h"
#include "profile/UserData.h"
#include "profile/UserSettings.h"
#include "profile/adverts/UserAds.h"

RECORD_FIELDS(BonusChestSettings, KEY("type", Type), KEY("ad", AdPoint), KEY("drop", dropId),
              KEY("tm", refreshTime));
RECORD_FIELDS(BoostAdProbabilityElement, KEY("id", ItemId), KEY("prob", Probability));
RECORD_FIELDS(AddMovesSetting, KEY("shop_item", _shopItemId), KEY("drop", _dropId),
              KEY("ad", NeedAdvertOption));
RECORD_FIELDS(AddMovesAdvertSetting, KEY("shop_item", ShopItemId));
RECORD_FIELDS(LevelDifficultyFactors, KEY("money", Money), KEY("x", X), KEY("k", MaxWinRate),
              KEY("item", _itemId), KEY("item_count", _itemCount));
RECORD_FIELDS(StateOptionSettings, KEY("int_interval", InterstitialInterval));

namespace {
std::int64_t LastShowing() {
    return Game::User && Game::User->Settings ? Game::User->Settings->LastBonusChestShowTime.Get() : 0;
}
} // namespace

const std::vector<ItemCount>& BonusChestSettings::Reward() const {
    const Drop* drop = StaticData::Find(&StaticData::Drops, dropId);
    if (drop && _rolledAfter != LastShowing()) {
        _reward = drop->GenerateForUser(Game::User ? Game::User->Level() : 1);
        _rolledAfter = LastShowing();
    }
    return _reward;
}
bool BonusChestSettings::IsAvailbleByTime() const {
    // A wrong clock may have noted a time to come.
    return refreshTime < std::abs(GameTime::Now() - LastShowing());
}
bool BonusChestSettings::IsAdAvailable() const {
    return Game::AdvertisingController && Game::AdvertisingController->IsRewardAvailable(AdPoint) &&
           Game::User && Game::User->Ads && Game::User->Ads->IsRewardAdAvailable(AdPoint, true);
}

std::vector<Item*> AddMovesSetting::AdditionalBoosts() const {
    const Drop* drop = StaticData::Find(&StaticData::Drops, _dropId);
    return drop ? drop->GetAllItems() : std::vector<Item*>();
}
ShopItem* AddMovesSetting::ShopItem() const {
    return StaticData::Find(&StaticData::Shop, _shopItemId);
}

std::optional<ItemCount> LevelDifficultyFactors::AddItem() const {
    if (_itemId < 1) return {};
    return ItemCount(_itemId, _itemCount);
}
