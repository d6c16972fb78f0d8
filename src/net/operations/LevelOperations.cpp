/*
 * Gives the level operations their action names, JSON tables and the constructors that need more
 * than plain copying. An attempt begins with a LevelStartOperation and ends with a
 * LevelEndOperation, which has two names: "lvlend" when it is sent directly and "lvlend_rest" when
 * a stored request is sent after a reload. Code that looks for level ends by name has to go
 * through IsActionOf to find both. The smaller operations report boosters and advert rewards in
 * between or afterwards.
 */
#include "net/operations/LevelOperations.h"

#include "config/items/Item.h"
#include "net/operations/ActionOf.h"

// Each source of extra moves has a pair of keys, one for the position and one for the moves.
// Members with default values are left out, so an offer that was used in one way only writes
// little more than that pair.
RECORD_FIELDS(TryAgainParams, KEY("reg_pos", RegularBuyPos).OmitDefault(),
              KEY("reg_moves", RegularBuyMoves).OmitDefault(), KEY("ad_pos", AdvertBuyPos).OmitDefault(),
              KEY("ad_moves", AdvertBuyMoves).OmitDefault(), KEY("fa_pos", FirstAidPos).OmitDefault(),
              KEY("fa_moves", FirstAidMoves).OmitDefault(), KEY("cafe_pos", CafePassPos).OmitDefault(),
              KEY("cafe_moves", CafePassMoves).OmitDefault(), KEY("bought_pos", BoughtPos).OmitDefault(),
              KEY("bought_moves", BoughtMoves).OmitDefault(),
              KEY("win_user_state", WindowUserState).OmitDefault());

OPERATION_KIND(LevelStartOperation, "lvlstart");
// The difficulty goes out twice, as the device's value and as the server's number for it. No row
// here is optional, so a false "compl" or an empty "boosts" is written too.
REQUEST_FIELDS(LevelStartOperation::Request, KEY("lvl", Level), KEY("mouse", MouseBonus),
               KEY("curve_dif_local", CurveDifficulty), KEY("curve_dif_server", CurveDifficultyServer),
               KEY("boosts", Boosts), KEY("compl", NeedComplication));
// The keys of the FIELD rows are the member names themselves, so renaming `chs` or `lvl_ver` would
// change the JSON. The optional numbers use OmitNull, which keeps a rate of 0 apart from a missing
// one. The OmitDefault rows can't make that difference: a "lwcnt" of 0 isn't written.
RESPONSE_FIELDS(LevelStartOperation::Response, FIELD(chs).OmitNull(), FIELD(lvl_ver), FIELD(rs), FIELD(t),
                KEY("out_wr", OutWinRate).OmitNull(), KEY("need_wr", NeedWinRate).OmitNull(),
                KEY("koef_wr", WinRateKoef).OmitNull(), KEY("need_wr_k", NeedWinRateMultKoef).OmitNull(),
                KEY("iq_koef", IqWinRateKoef).OmitNull(), KEY("min_try", MinTry).OmitNull(),
                KEY("max_try", MaxTry).OmitNull(), KEY("levels_left", LevelsLeft).OmitNull(),
                KEY("attempts", Attempts).OmitNull(), KEY("added_attempts", AddAttempts).OmitNull(),
                KEY("min_wr", MinWinRate).OmitNull(), KEY("max_wr", MaxWinRate).OmitNull(),
                KEY("max_wr_by_levels", MaxWinRateByLevels).OmitNull(), KEY("sec_id", SectionId).OmitNull(),
                KEY("round", LeagueRound).OmitNull(), KEY("type", Type).OmitDefault(),
                KEY("lwcnt", LevelsWinInCurrentSession).OmitDefault(),
                KEY("try_again_bought_times", TryAgainBoughtTimes).OmitDefault(),
                KEY("try_again_bought_need_ad_off", TryAgainNeedAdOff).OmitDefault(),
                KEY("try_again_bought_stop_checking_level", TryAgainBoughtStopCheckingLevel).OmitDefault(),
                KEY("level_probs_min_winrate", LevelProbsMinWinrate).OmitDefault(),
                KEY("level_sections_min_winrate", LevelSectionsMinWinrate).OmitDefault(),
                KEY("level_sections_max_winrate", LevelSectionsMaxWinrate).OmitDefault(),
                KEY("result_dif", ResultLevelDifficulty));

// Derives the server's number from the same `difficulty`, so that callers can't pass two values
// that disagree.
LevelStartOperation::LevelStartOperation(int level, int mouseBonus, LevelCurveDifficulty difficulty,
                                         std::vector<int> boosts, bool needComplication)
    : LevelStartOperation(
          Request{.Level = level,
                  .MouseBonus = mouseBonus,
                  .CurveDifficulty = difficulty,
                  .CurveDifficultyServer = ServerUserState::LocalDifficultyToServer(difficulty),
                  .Boosts = std::move(boosts),
                  .NeedComplication = needComplication}) {}

OPERATION_KIND(LevelEndOperation, "lvlend");
// Rows without an Omit call are written even when zero or false: an ordinary level still sends
// "bonus" as false. "force_win", in contrast, appears only when it is true. "time_start" is
// missing from a request that wasn't stored.
REQUEST_FIELDS(LevelEndOperation::Request, KEY("chs", Hash), KEY("lvl_ver", LevelVersion), KEY("lvl", Level),
               KEY("rs", Result), KEY("money", Money), KEY("additionalReward", AdditionalReward),
               KEY("collectedForOffer", CollectedForOffer), KEY("x", X), KEY("diff", Difficulty),
               KEY("bonus", IsBonus), KEY("goals", Goals), KEY("shcnt", ShuffleCount), KEY("moves", Moves),
               KEY("time_start", TimeStart).OmitNull(), KEY("multy", Multiplier).OmitNull(),
               KEY("mb_start", MouseBonusStart).OmitNull(), KEY("mv_rep", MovesReport).OmitDefault(),
               KEY("mv_rep_neu", MovesReportNeural).OmitDefault(), KEY("force_win", ForceWin).OmitDefault(),
               KEY("try_again", TryAgain).OmitDefault(), KEY("ads_watched", AdsWatched).OmitDefault(),
               KEY("was_try_again_seen", WasTryAgainSeen).OmitDefault(),
               KEY("try_again_seen", TryAgainSeen).OmitDefault(),
               KEY("tm_start_stats", TimeStartStats).OmitNull(),
               KEY("items_reward_m1", ItemsRewardPrice).OmitNull(), KEY("m_left", MovesLeft),
               KEY("in_boost", InBoosts), KEY("lv_boost", LevelBoosts), KEY("m_buy", MovesBought),
               KEY("ch_left", ChipsCollected));
RESPONSE_FIELDS(LevelEndOperation::Response, FIELD(rs), KEY("mb_new_ttl_p", MouseBonusNewTtlPayer).OmitNull(),
                KEY("mb_new_ttl", MouseBonusNewTtl).OmitNull(), KEY("attempts", Attempts).OmitNull(),
                KEY("hunger_log", HungerLog).OmitDefault());

// Tells whether an action name found in a request belongs to `kind`. The second test is needed
// because SetAsRestart changes the request's Action but not the kind's. With
// LevelEndOperation::Kind, both "lvlend" and "lvlend_rest" give true; with
// LevelStartOperation::Kind, "lvlend_rest" gives false.
bool IsActionOf(const OperationKind& kind, std::string_view action) {
    // The kind is recognised by its address, so callers have to pass the Kind object itself; a
    // copy would match "lvlend" but not "lvlend_rest".
    return action == kind.Action ||
           (&kind == &LevelEndOperation::Kind && action == LevelEndOperation::AfterRestart);
}

// A request stored at 500 gives 500 however late it is sent. Without a TimeStart the answer moves
// on with the clock, so a caller that needs one fixed time should call this once and keep the
// result.
std::int64_t LevelEndOperation::Request::PlayedAt() const {
    return TimeStart.value_or(GameTime::Now());
}

OPERATION_KIND(LevelStartUseBoostOperation, "start_boost_use");
REQUEST_FIELDS(LevelStartUseBoostOperation::Request, KEY("lvl", Level), KEY("boost", BoostId),
               KEY("free", IsFree));

OPERATION_KIND(LevelGetAdvertBoostOperation, "lvlgetadboost");
// BoostId has no row, so the request's JSON carries the booster only as the item's entry.
REQUEST_FIELDS(LevelGetAdvertBoostOperation::Request, KEY("boost", Boost));

// `boost` may be null: both uses test it, and BoostId is then 0. The advert's options are added
// last, once the request exists.
LevelGetAdvertBoostOperation::LevelGetAdvertBoostOperation(const AdOptions* adOptions, const Item* boost)
    : LevelGetAdvertBoostOperation(
          Request{.Boost = {boost ? WriteJson(*boost) : ""}, .BoostId = boost ? boost->Id : 0}) {
    RequestObject().UpdateByAdOptions(adOptions);
}

OPERATION_KIND(LevelBonusAdOperation, "lvl_money_ad");
// Coins and bonus are sent as two separate values; no total is worked out here.
REQUEST_FIELDS(LevelBonusAdOperation::Request, KEY("rwrd_money", Money), KEY("bonus", Bonus));

OPERATION_KIND(ClearLevelSectionsOperation, "clear_sections", Unlogged);
OPERATION_KIND(LocalResetMovesOperation, "reset_moves");
