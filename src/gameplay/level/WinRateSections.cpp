/*
 * Ties the keys of the win rate tables to their members, and picks the settings that apply to a
 * player. The choice depends on two things read from the user in a server response: whether the
 * player pays, and the level.
 */
#include "gameplay/level/WinRateSections.h"

#include "foundation/BoolConverter.h"
#include "net/records/BaseApiResponse.h"

/// The rows of one set of tries.
#define TRIES(key, member)                                                                                   \
    KEY(key, member.Default).OmitDefault(), KEY(key "_pay", member.Pay).OmitNull(),                          \
        KEY(key "_upay", member.UPay).OmitNull(), KEY(key "_ad", member.Ad).OmitNull(),                      \
        KEY(key "_state", member.State).OmitNull()

// `TRIES` joins its suffixes to the key at compile time, so the key must be a string literal.
// "min_h", for example, also yields "min_h_pay", "min_h_upay", "min_h_ad" and "min_h_state".
RECORD_FIELDS_FROM(WinRateSectionData, StaticCollectionItem, KEY("start", StartLevel).OmitNull(),
                   KEY("league", LeagueRound).OmitNull(), KEY("cnt", LevelsCount),
                   KEY("hard_cnt", HardLevelsCount), TRIES("min", MinTry), TRIES("max", MaxTry),
                   TRIES("min_h", MinTryHard), TRIES("max_h", MaxTryHard), KEY("mb_min", MouseBonusMin),
                   KEY("mb_max", MouseBonusMax), KEY("pmb_min", PayMouseBonusMin),
                   KEY("pmb_max", PayMouseBonusMax), KEY("pay_ns", NewSectionForPaymentPlayer).OmitDefault(),
                   KEY("nopay_ns", NewSectionForFreePlayer).OmitDefault());
RECORD_FIELDS(LevelsWinRateSettings::WinRateData, KEY("level", LevelCount), KEY("wr_min", WinRateMin),
              KEY("wr_max", WinRateMax));
RECORD_FIELDS(LevelsWinRateSettings, KEY("id", Id), KEY("start_level", StartLevel),
              KEY("reset_time", ResetTime), KEY("pay", IsForPayer).As(BoolConverter), KEY("wr", WinRates));

const LevelsWinRateSettings*
LevelsWinRateSettingsData::GetCurrentSettings(const BaseApiResponse& data) const {
    // Missing data isn't an error: without a bank the player counts as one who doesn't pay, and
    // without level data the level is 0.
    const ServerUser* user = data.User.Get();
    const bool isPayer = user && user->Bank && user->Bank->IsPayer();
    const int level = user && user->LevelData ? user->LevelData->LevelId : 0;
    const LevelsWinRateSettings *nearest = nullptr, *highest = nullptr;
    // With entries that start at 10, 50 and 100, level 30 gets 50, level 50 also gets 50, and
    // level 120 gets 100 through `highest`.
    for (const auto& [id, entry] : All) {
        if (entry->IsForPayer != isPayer) continue;
        if (entry->StartLevel >= level && (!nearest || entry->StartLevel < nearest->StartLevel))
            nearest = entry;
        if (!highest || entry->StartLevel >= highest->StartLevel) highest = entry;
    }
    return nearest ? nearest : highest;
}
