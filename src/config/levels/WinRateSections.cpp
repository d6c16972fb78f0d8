/*
 * Computes the win rate that a player should have in the next level. A section is found by level
 * or by league round, and its tables give the least and the greatest number of attempts for this
 * kind of player. `GetTarget` subtracts what the player has already used and turns the rest into a
 * range of win rates. The lookups of sections depend on the order in which the collection holds
 * them. Separate settings, chosen by level and payment, limit the win rate within a session.
 */
#include "config/levels/WinRateSections.h"

#include "config/PlayerTraits.h"
#include "config/Settings.h"
#include "core/Game.h"
#include "foundation/BoolConverter.h"
#include "foundation/Format.h"
#include "foundation/UtilsCollections.h"

/// The columns of the table that are read into one member of type `Tries`.
#define TRIES(key, member)                                                                                   \
    KEY(key, member.Default).OmitDefault(), KEY(key "_pay", member.Pay).OmitNull(),                          \
        KEY(key "_upay", member.UPay).OmitNull(), KEY(key "_ad", member.Ad).OmitNull(),                      \
        KEY(key "_state", member.State).OmitNull()

// `TRIES("min", MinTry)` stands for the columns "min", "min_pay", "min_upay", "min_ad" and
// "min_state". The key must be a string literal, because the macro joins the suffixes to it.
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

// An exact match of the state beats all thresholds, whatever the player has paid.
int WinRateSectionData::Tries::For(const PlayerTraits& player, const char* key, std::string& logData) const {
    if (const int* tries = player.state.empty() ? nullptr : State.Find(player.state)) {
        logData = Format("{}_state[{}]:{}", key, player.state, *tries);
        return *tries;
    }
    // The order of the rows is the priority: the first table with a fitting entry decides, even if
    // a later one fits too. With the key "min", an entry 1 with 12 attempts in `Pay` is logged as
    // "min_pay[1]:12".
    const std::tuple<const char*, const OrderedMap<int, int>&, int> thresholds[] = {
        {"pay", Pay, player.payCount}, {"upay", UPay, player.triesBought}, {"ad", Ad, player.advertsWatched}};
    for (const auto& [name, table, value] : thresholds)
        if (const auto* entry = UtilsCollections::TryGetDictionaryValueMoreOrEqual(table, value)) {
            logData = Format("{}_{}[{}]:{}", key, name, entry->first, entry->second);
            return entry->second;
        }
    logData = Format("{}:{}", key, Default);
    return Default;
}

int WinRateSectionData::GetMinTry(const PlayerTraits& player, bool hard, std::string& logData) const {
    return hard ? MinTryHard.For(player, "min_h", logData) : MinTry.For(player, "min", logData);
}

int WinRateSectionData::GetMaxTry(const PlayerTraits& player, bool hard, std::string& logData) const {
    return hard ? MaxTryHard.For(player, "max_h", logData) : MaxTry.For(player, "max", logData);
}

// `way` must count levels of the same kind as `hard` says, since its numbers are subtracted from
// that kind's totals.
WinRateSectionData::Target WinRateSectionData::GetTarget(const PlayerTraits& player, const Way& way,
                                                         bool hard) const {
    Target target;
    target.attempts = way.attempts;
    target.addAttempts = way.addAttempts;
    // At least 1, so that a section whose levels are all won still gives a valid target.
    target.levelsLeft = std::max(1, (hard ? HardLevelsCount : LevelsCount) - way.levels);
    target.maxTry = GetMaxTry(player, hard, target.maxLog);
    // Attempts saved earlier raise the minimum, but never above `maxTry`. This keeps `minWinRate`
    // from exceeding `maxWinRate`.
    target.minTry = std::min(GetMinTry(player, hard, target.minLog) + target.addAttempts, target.maxTry);

    // The lost attempts that the section still allows are spread over its remaining levels of the same kind,
    // easy or hard. If win rates are computed level by level, this level gets them all.
    const bool levelByLevel = Game::Settings->UseNewSections ||
                              (player.isPayer ? NewSectionForPaymentPlayer : NewSectionForFreePlayer);
    const auto wins = static_cast<float>(levelByLevel ? 1 : target.levelsLeft);
    // Each remaining level needs one attempt to win it; what is left beyond that may be lost. With
    // 20 tries, 5 attempts made and 5 levels left, 10 may be lost: the rate is 5 / (5 + 10) =
    // 0.33, or 1 / (1 + 10) = 0.09 level by level. If nothing may be lost, it is 1.
    const auto winRate = [&](int tries) {
        return wins / (wins + static_cast<float>(std::max(0, tries - target.attempts - target.levelsLeft)));
    };
    // More tries mean a lower win rate, so the greatest number of tries gives the minimum.
    target.minWinRate = winRate(target.maxTry);
    target.maxWinRate = winRate(target.minTry);
    return target;
}

// The last match wins, so sections must be stored by rising `StartLevel`. With starts at 1, 20 and
// 50, level 30 gets the section that starts at 20.
const WinRateSectionData* WinRateSectionsData::GetSectionByLevel(int levelId) const {
    const WinRateSectionData* found = nullptr;
    for (const auto& [id, section] : All)
        if (section->StartLevel && *section->StartLevel <= levelId) found = section;
    return found;
}

const WinRateSectionData* WinRateSectionsData::GetSectionByLeague(int round) const {
    if (All.Empty()) return nullptr;
    round = WrapLeagueRound(round);
    // The last section is the fallback for a round that lies before every `LeagueRound`.
    const WinRateSectionData* found = All.At(All.Count() - 1).second;
    for (const auto& [id, section] : All)
        if (section->LeagueRound && *section->LeagueRound <= round) found = section;
    return found;
}

// The last section with a `LeagueRound` decides, not the greatest sum. If no section has one, the
// result is the largest int, and `WrapLeagueRound` then leaves every round as it is.
int WinRateSectionsData::MaxLeagueRound() const {
    int max = std::numeric_limits<int>::max();
    for (const auto& [id, section] : All)
        if (section->LeagueRound) max = *section->LeagueRound + section->AllLevelsCount();
    return max;
}

int WinRateSectionsData::WrapLeagueRound(int round) const {
    const int last = MaxLeagueRound();
    if (round <= last) return round;
    int first = last;
    for (const auto& [id, section] : All) first = std::min(first, section->LeagueRound.value_or(last));
    // With `first` 1 and `last` 30, round 31 becomes 1 and round 35 becomes 5. As `first` is never
    // above `last`, the divisor is at least 1.
    return first + (round - first) % (last - first + 1);
}

// A player whose level is unknown counts as level 0, and one whose payments are unknown as a free
// player.
const LevelsWinRateSettings*
LevelsWinRateSettingsData::GetCurrentSettings(const BaseApiResponse& data) const {
    const PlayerOutline player = PlayerOutline::Of(data);
    const bool isPayer = player.isPayer.value_or(false);
    const int level = player.level.value_or(0);
    const LevelsWinRateSettings *nearest = nullptr, *highest = nullptr;
    for (const auto& [id, entry] : All) {
        if (entry->IsForPayer != isPayer) continue;
        // With entries for 10, 50 and 100, level 30 gets the one for 50, and level 200 falls back
        // to `highest`, the one for 100.
        if (entry->StartLevel >= level && (!nearest || entry->StartLevel < nearest->StartLevel))
            nearest = entry;
        if (!highest || entry->StartLevel >= highest->StartLevel) highest = entry;
    }
    return nearest ? nearest : highest;
}
