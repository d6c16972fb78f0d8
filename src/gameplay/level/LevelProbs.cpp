/*
 * Ties the fields of LevelProb to the keys of its stored form, and finds the item that its advert
 * booster id names.
 */
#include "gameplay/level/LevelProbs.h"

#include "config/StaticData.h"
#include "config/items/Items.h"

// `diff` is the only key here without a rule for leaving it out. The members of MinWinRate and
// MinWinRate2 become flat keys, told apart by their prefix.
RECORD_FIELDS_FROM(
    LevelProb, StaticCollectionItem, KEY("weight", LeagueWeight).OmitNull(), KEY("diff", Difficulty),
    KEY("hard", Hard).OmitDefault(), KEY("bonus", Bonus).OmitDefault(), KEY("tutor", IsTutor).OmitDefault(),
    KEY("advert_money", AdvertMoney).OmitDefault(), KEY("advert_boost", AdvertBoostId).OmitNull(),
    KEY("show_rate_us", ShowRateUs).OmitDefault(), KEY("mb_use", UseMBComplication).OmitDefault(),
    KEY("min_wr", MinWinRate.Default).OmitDefault(), KEY("min_wr_pay", MinWinRate.Pay).OmitDefault(),
    KEY("min_wr_upay", MinWinRate.UPay).OmitNull(), KEY("min_wr_ad", MinWinRate.Ad).OmitNull(),
    KEY("min_wr_state", MinWinRate.State).OmitNull(), KEY("min_wr2", MinWinRate2.Default).OmitDefault(),
    KEY("min_wr2_pay", MinWinRate2.Pay).OmitDefault(), KEY("min_wr2_upay", MinWinRate2.UPay).OmitNull(),
    KEY("min_wr2_ad", MinWinRate2.Ad).OmitNull(), KEY("min_wr2_state", MinWinRate2.State).OmitNull());

Item* LevelProb::AdvertBoost() const {
    // Null if the record has no booster id.
    return AdvertBoostId ? StaticData::Find(&StaticData::Items, *AdvertBoostId) : nullptr;
}
