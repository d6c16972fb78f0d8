/*
 * Reads the per-level settings and picks from them the lowest win rate that suits a player.
 */
#include "config/levels/LevelProbs.h"

#include "config/PlayerTraits.h"
#include "config/StaticData.h"
#include "config/items/Items.h"
#include "foundation/Format.h"
#include "foundation/UtilsCollections.h"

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
    return AdvertBoostId ? StaticData::Find(&StaticData::Items, *AdvertBoostId) : nullptr;
}

// For a payer with a `Pay` of 35 the result is 0.35 and `logData` becomes "min_wr_pay:35", or
// "min_wr2_pay:35" during a win streak.
float LevelProb::GetMinWinRate(const PlayerTraits& player, std::string& logData) const {
    // The streak swaps the whole set. An entry absent from `MinWinRate2` isn't looked up in
    // `MinWinRate`; the search goes on within the same set.
    const MinWinRates& floors = player.isOnWinStreak ? MinWinRate2 : MinWinRate;
    const char* set = player.isOnWinStreak ? "2" : "";
    const auto use = [&](int percent, const char* name, const std::string& key) {
        LogMessage(Format("[LevelProb] Use _minWinRate{}{} = {}", set, name, percent));
        logData = Format("min_wr{}{}:{}", set, key, percent);
        return static_cast<float>(percent) * 0.01f;
    };

    // A state without an entry of its own falls through to the tests below.
    if (const int* percent = player.state.empty() ? nullptr : floors.State.Find(player.state))
        return use(*percent, "State", Format("_state[{}]", player.state));
    // Payers stop here even if `Pay` is 0, so the tables for bought tries and adverts concern only
    // non-payers.
    if (player.isPayer) return use(floors.Pay, "Pay", "_pay");
    // The log gets the key of the entry that was found, which may differ from the player's own
    // number.
    if (const auto* entry =
            UtilsCollections::TryGetDictionaryValueMoreOrEqual(floors.UPay, player.triesBought))
        return use(entry->second, "UPay", Format("_upay[{}]", entry->first));
    if (const auto* entry =
            UtilsCollections::TryGetDictionaryValueMoreOrEqual(floors.Ad, player.advertsWatched))
        return use(entry->second, "Ad", Format("_ad[{}]", entry->first));
    return use(floors.Default, "", "");
}
