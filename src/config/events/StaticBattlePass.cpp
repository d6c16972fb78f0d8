/*
 * Binds a pass's fields to their keys. The key "i" holds the last index rather than a count, so 29
 * means 30 rewards.
 */
#include "config/events/StaticBattlePass.h"

RECORD_FIELDS(StaticBattlePassCommunityData, KEY("gift", Rewards));
RECORD_FIELDS(StaticBattlePassData, KEY("i", MaxIndex), KEY("need", Thresholds), KEY("reward", RewardRegular),
              KEY("icon", IconsRegular), KEY("reward_prm", RewardPremium), KEY("icon_prm", IconsPremium),
              KEY("cashbox_need", CashboxThresholds), KEY("cashbox_reward", CashboxRewards),
              KEY("cmmnt", Community), KEY("autoopen_interval", OpenWindowInterval));
