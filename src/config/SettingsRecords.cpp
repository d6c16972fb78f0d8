#include "config/SettingsRecords.h"

RECORD_FIELDS(BonusChestSettings, KEY("type", Type), KEY("ad", AdPoint), KEY("drop", dropId),
              KEY("tm", refreshTime));
RECORD_FIELDS(BoostAdProbabilityElement, KEY("id", ItemId), KEY("prob", Probability));
RECORD_FIELDS(AddMovesSetting, KEY("shop_item", ShopItemId), KEY("drop", DropId),
              KEY("ad", NeedAdvertOption));
RECORD_FIELDS(AddMovesAdvertSetting, KEY("shop_item", ShopItemId));
RECORD_FIELDS(LevelDifficultyFactors, KEY("money", Money), KEY("x", X), KEY("k", MaxWinRate),
              KEY("item", ItemId), KEY("item_count", ItemCount));
RECORD_FIELDS(StateOptionSettings, KEY("int_interval", InterstitialInterval));
