/*
 * Fills Settings from the configuration, converts its raw tables and answers lookups in them. The
 * field table copies values by key, with the underscored members as a first stop for tables that
 * need converting. AfterRead then builds the typed tables from most of these and ends by forcing
 * numbers into their limits. The getters therefore work on finished data and only have to deal
 * with entries that are absent, for which they fall back to a lower key, a default, zero or null.
 */
#include "config/Settings.h"

#include "config/StaticData.h"
#include "config/bank/ShopItem.h"
#include "core/FreeSpace.h"
#include "core/Game.h"
#include "core/GameLogger.h"
#include "foundation/MathUtils.h"

// Most keys write straight into a member. "max_local_logs" goes through a getter and a setter
// instead, because its value is kept in GameLogger.
RECORD_FIELDS(
    Settings, KEY("log_delay", LogDelay), KEY("log_save_delay", LogSaveDelay),
    KEY("check_free_space", CheckFreeSpace), KEY("log_moves_efficiency", LOG_MOVES_EFFICIENCY),
    KEY("start_user_items", StartItems), KEY("gdpr_term1", GDPR_TERM1_HREF),
    KEY("gdpr_term2", GDPR_TERM2_HREF), KEY("show_gdpr_default", GDPRDefaultValue),
    KEY("can_delete_progress", CAN_DELETE_PROGRESS),
    KEY("need_show_save_progress_in_preloader", NEED_SHOW_SAVE_PROGRESS_IN_PRELOADER),
    KEY("need_show_save_progress_in_preloader_reg", NEED_SHOW_SAVE_PROGRESS_IN_PRELOADER_REG),
    KEY("one_link_landing", ONE_LINK_LANDING), KEY("grp", Group), KEY("inactive_time", INACTIVE_TIME),
    KEY("inactive_reload_menu", INACTIVE_RELOAD_MENU), KEY("inactive_reload_game", INACTIVE_RELOAD_GAME),
    KEY("max_lives", MaxLives), KEY("live_time", LiveTime), KEY("lvl_rwrd", LevelStarsReward),
    KEY("superboom_one_move_money", SuperboomOneMoveMoney), KEY("mouse_bonus_level", MOUSE_BONUS_LEVEL),
    KEY("level_mouse_bonus_not_available", LEVEL_MOUSE_BONUS_NOT_AVAILABLE),
    KEY("money_ad_bonus", LevelMoneyBonusPercent), KEY("bonus_chest", BonusChestOptions),
    KEY("auto_completion_location", AUTO_COMPLETION_LOCATION),
    KEY("profile_notif_level", ProfileNotificationLevel), KEY("level_need_community", LEVEL_NEED_COMMUNITY),
    KEY("level_need_collections", LEVEL_NEED_COLLECTIONS),
    KEY("level_need_card_collections", LEVEL_NEED_CARD_COLLECTIONS),
    KEY("level_need_leaderboard", LEVEL_NEED_LEADERBOARD), KEY("min_lvl_wheel", LevelNeedWheel),
    KEY("cmmnt_request_item", COMMUNITY_REQUEST_ITEMS),
    KEY("cmmnt_request_own_limit_idx", COMMUNITY_REQUEST_MAX_ITEMS),
    KEY("cmmnt_request_timer_idx", COMMUNITY_REQUEST_ITEM_TIMERS),
    KEY("cmmnt_max_users", COMMUNITY_MAX_USERS), KEY("cmmnt_init_price", COMMUNITY_INIT_PRICE),
    KEY("request_help_reward", REQUEST_HELP_REWARD),
    KEY("request_help_coll_reward", REQUEST_HELP_COLL_REWARD),
    KEY("cmmnt_sort_item_req_bottom", SORT_ITEM_REQ_BOTTOM), KEY("need_community_tutor", NeedCommunityTutor),
    KEY("join_community_rwrd", JoinCommunityReward), KEY("level_boosts", LevelBoosts),
    KEY("game_boosts", GameBoosts), KEY("boost_five_moves", AddMovesSettings),
    KEY("boost_advert_moves_2", AddMovesAdvertSettings),
    KEY("buy_moves_new_logic_time", BUY_MOVES_NEW_LOGIC_TIME),
    KEY("buy_moves_new_logic_ad_time", BUY_MOVES_NEW_LOGIC_AD_TIME),
    KEY("buy_moves_new_logic_try_count", BUY_MOVES_NEW_LOGIC_TRY_COUNT),
    KEY("buy_moves_new_logic_max_level", BUY_MOVES_NEW_LOGIC_MAX_LEVEL),
    KEY("buy_moves_turn_off_ad_level", BUY_MOVES_TURN_OFF_AD_LEVEL),
    KEY("buy_moves_set_max_ad_level", BUY_MOVES_SET_MAX_AD_LEVEL),
    KEY("buy_moves_turn_off_ad_count", BUY_MOVES_TURN_OFF_AD_COUNT),
    KEY("try_again_advert_payment_turn", TRY_AGAIN_ADVERT_PAYMENT_TURN),
    KEY("min_moves_by_level", MIN_MOVES_BY_LEVEL), KEY("max_moves_by_level", MAX_MOVES_BY_LEVEL),
    KEY("win_rate_koef", WIN_RATE_KOEF), KEY("win_rate_koef_2", WIN_RATE_KOEF_2),
    KEY("levels_for_win_rate", LEVELS_FOR_WIN_RATE), KEY("levels_for_calc_koef", LEVELS_FOR_CALC_KOEF),
    KEY("min_wr_2_wins_count", MIN_WR_2_WINS_COUNT),
    KEY("min_wr_2_reset_loose_count", MIN_WR_2_RESET_LOOSE_COUNT), KEY("level_diff", LevelDifficultyFactors),
    KEY("new_sections", UseNewSections), KEY("no_sections", NoSections),
    KEY("no_sections_league", NoSectionsLeague), KEY("add_attempts", AddAttempts),
    KEY("notify_start_time", NotifyStart), KEY("notify_end_time", NotifyEnd),
    KEY("notify_min_sec", NotifyMinSeconds), KEY("notify_start_time_separate", NotifyStartSeparate),
    KEY("rew_int_time", RewardedInterstitialWaitTime), KEY("ad_banner_type", BannerType),
    KEY("banner_reload_delay", BannerReloadDelay), KEY("states_options", StateOptions),
    KEY("bank_count_for_more", BankCountForMore), KEY("bank_time", BankLoadWaitTime),
    KEY("iap_prefix", IAPPrefix), KEY("iap_prefix_old", IAPPrefixOld),
    KEY("cashbox_collect_near_money", CASHBOX_COLLECT_NEAR_MONEY),
    KEY("cashbox_collect_mult", CASHBOX_COLLECT_MULT), KEY("wheel_tm", WheelRefreshTime),
    KEY("wheel_steps", WheelLevels), KEY("pay_wheel_weight", PayWheelWeight),
    KEY("use_multi_offers_updater", USE_MULTI_OFFERS_UPDATER),
    KEY("need_show_loader_when_query_locks_screen", NEED_SHOW_LOADER_WHEN_QUERY_LOCKS_SCREEN),
    KEY("max_col_items_1", MAX_COLLECTIONS_ITEMS_ROW_1), KEY("place_hint_dur", PlaceHintDuration),
    KEY("leaderboard_pause_time", LeaderboardPauseTime),
    PROPERTY("max_local_logs", MaxLocalLogs, SetMaxLocalLogs), KEY("cmmnt_langs", _communityLangs),
    KEY("delete_confirm_langs", _deleteConfirmLangs), KEY("cashbox_count_koef", _cashboxCountKoef),
    KEY("winrate_curves_steps", _winrateCurvesSteps), KEY("boost_add_moves_on_lose", _boostAddMovesOnLose),
    KEY("add_win_rate_by_boosts_count", _addWinRateByBoostsCount),
    KEY("rate_us_location_start", RATE_US_LOCATION_START), KEY("rate_us_min_level", RATE_US_MIN_LEVEL),
    KEY("boost_ad_prob", BoostAdProbability), KEY("pass_rwrd_wnd_interval", PassRewardInterval));

namespace {
// The result points into the list, so it is valid only while the list stays unchanged.
template <class T>
const T* At(const std::vector<T>& list, std::size_t i) {
    return i < list.size() ? &list[i] : nullptr;
}
// An index past the end gives a zero count, so a short table needs no check by the caller.
template <class T>
T CountAt(const std::vector<ObjectCnt<T>>& list, std::size_t i) {
    return i < list.size() ? list[i].Count : T();
}

/// Finds the entry with the largest key that is above 0 and at most `limit`. Null if there is none.
template <class T>
const T* Reached(const OrderedMap<int, T>& map, int limit) {
    const std::pair<int, T>* best = nullptr;
    // Comparing with the best key so far makes the result independent of the map's order. With the
    // keys 1, 3 and 10 and a limit of 5, the entry for 3 is returned. Key 0 is skipped, so a
    // caller that gives it a meaning has to look it up itself.
    for (const auto& entry : map)
        if (entry.first > 0 && entry.first <= limit && (!best || entry.first > best->first)) best = &entry;
    return best ? &best->second : nullptr;
}

/// Limits for the value of a setting, against typing errors in the file. A value outside is replaced by the
/// nearest limit.
template <class T>
struct Range {
    // A pointer to a member lets one loop handle many settings, with one row of a table for each.
    T Settings::* member;
    T least, most;
};

// Too large for a 32-bit int, so the settings limited by it are 64 bits wide.
constexpr std::int64_t LongestTime = 10'000'000'000; // seconds
constexpr int Minute = 60, Hour = 60 * Minute, Day = 24 * Hour, Fortune = 1'000'000;

// The rows are split into three tables by the type of the member, because a Range holds a single
// type. A new setting belongs in the table that matches its declaration in Settings.
constexpr Range<int> WholeRanges[] = {
    {&Settings::LogDelay, 0, 5 * Minute},
    {&Settings::LogSaveDelay, 0, Minute},
    {&Settings::MaxLives, 0, 1000},
    {&Settings::LiveTime, 0, 30 * Day},
    {&Settings::LevelStarsReward, 0, 1000},
    {&Settings::MIN_MOVES_BY_LEVEL, 1, 500},
    {&Settings::MAX_MOVES_BY_LEVEL, 1, 500},
    {&Settings::NotifyStart, 0, 23},
    {&Settings::NotifyEnd, 0, 24},
    {&Settings::NotifyMinSeconds, 0, 30 * Day},
    {&Settings::BannerReloadDelay, 5, Day},
    {&Settings::BankCountForMore, 1, 1000},
    {&Settings::CASHBOX_COLLECT_NEAR_MONEY, 0, Fortune},
    {&Settings::MAX_COLLECTIONS_ITEMS_ROW_1, 1, Fortune},
};
constexpr Range<float> PartRanges[] = {
    {&Settings::SuperboomOneMoveMoney, 0, 10'000},
    {&Settings::LevelMoneyBonusPercent, 0, 1000},
    {&Settings::WIN_RATE_KOEF, 0, 100},
    {&Settings::WIN_RATE_KOEF_2, 0, 100},
    {&Settings::LEVELS_FOR_WIN_RATE, 0, Fortune},
    {&Settings::LEVELS_FOR_CALC_KOEF, 0, Fortune},
    {&Settings::RewardedInterstitialWaitTime, 0, Minute},
    {&Settings::BankLoadWaitTime, 0, Minute},
    {&Settings::CASHBOX_COLLECT_MULT, 0, 100},
    {&Settings::PlaceHintDuration, 0, Minute},
    {&Settings::PassRewardInterval, 0, Minute},
};
constexpr Range<std::int64_t> TimeRanges[] = {
    {&Settings::BUY_MOVES_NEW_LOGIC_TIME, -1, LongestTime}, // a value below 0 means no time limit
    {&Settings::BUY_MOVES_NEW_LOGIC_AD_TIME, 0, LongestTime},
    {&Settings::LeaderboardPauseTime, 0, Day},
};

// The array is taken by reference so that its length N is deduced, and rows can be added without
// changing a count.
template <class T, std::size_t N>
void Bound(Settings& settings, const Range<T> (&ranges)[N]) {
    for (const auto& [member, least, most] : ranges)
        settings.*member = std::clamp(settings.*member, least, most);
}

// The type comes from `value` alone, because type_identity_t keeps the limits out of the
// deduction. This lets plain whole numbers such as 0 and 1000 limit a float or a 64-bit value.
template <class T>
void Bound(T& value, std::type_identity_t<T> least, std::type_identity_t<T> most) {
    value = std::clamp(value, least, most);
}

// Works on the converted tables as well as on plain members, so the conversion must be finished
// first. The reload times are limited only if they are above 0: a value of 0 keeps its meaning of
// "never", while 5 seconds becomes 60.
void KeepInRange(Settings& settings) {
    Bound(settings, WholeRanges);
    Bound(settings, PartRanges);
    Bound(settings, TimeRanges);
    // Must follow the pass over WholeRanges, which brings the minimum down to 500 at most;
    // std::clamp needs a lower limit that isn't above the upper one. A minimum of 30 with a
    // maximum of 20 ends as 30 for both.
    Bound(settings.MAX_MOVES_BY_LEVEL, settings.MIN_MOVES_BY_LEVEL, 500);
    // A short stay in the background, such as for an advert, must not cause a reload.
    for (int* absence : {&settings.INACTIVE_RELOAD_MENU, &settings.INACTIVE_RELOAD_GAME})
        if (*absence > 0) Bound(*absence, Minute, 365 * Day);
    // The loops from here on take entries by reference, since a copy would leave the stored value
    // unlimited.
    for (auto& most : settings.COMMUNITY_REQUEST_MAX_ITEMS) Bound(most.Count, 0, Fortune);
    for (auto& wait : settings.COMMUNITY_REQUEST_ITEM_TIMERS) Bound(wait.Count, 0, LongestTime);
    for (auto& [state, options] : settings.StateOptions) Bound(options.InterstitialInterval, 0, LongestTime);
    for (auto& [purchases, factor] : settings.CashboxCountKoef) Bound(factor, 0, 1000);
    for (auto& [losses, moves] : settings.BoostAddMovesOnLose)
        for (auto& [difficulty, count] : moves) Bound(count, 0, 500);
    for (LevelDifficultyFactors& factors : settings.LevelDifficultyFactors) {
        Bound(factors.Money, 0, Fortune);
        Bound(factors.X, 0, 1000);
    }
}
} // namespace

// Initializing this constant registers the answer at start-up. The function reads the setting only
// when it is asked, so no settings have to exist yet; until they do, the answer is false.
static const bool spaceKnown =
    ChecksFreeSpace.Answer([] { return Game::Settings && Game::Settings->CheckFreeSpace; });

// Must run only once for an object, after its fields are read: the lists are appended to, so a
// second run would double their entries.
void Settings::AfterRead() {
    // Only a value of exactly 1 enables a language.
    for (const auto& [code, language] : _communityLangs)
        if (language["enable"].Integer() == 1) COMMUNITY_LANGS.push_back(code);
    // A language without a word is left out rather than stored as empty, so that the lookup can
    // fall back to English.
    for (const auto& [code, language] : _deleteConfirmLangs)
        if (language.Has("confirm")) DeleteConfirmLangs[code] = language["confirm"].Text();
    // An entry without "koef" is skipped. Its number of purchases then uses the factor of a lower
    // key, not a factor of 0.
    for (const auto& [purchases, entry] : _cashboxCountKoef)
        if (entry.Has("koef")) CashboxCountKoef[purchases] = static_cast<float>(entry["koef"].Real());
    // Only the counts are kept, in the file's order.
    for (const auto& step : _winrateCurvesSteps) WINRATE_CURVES_STEPS.push_back(step.Count);
    // Turns the keys "count_0" to "count_2" into the difficulties 0 to 2. An entry for 3 losses
    // with "count_1" of 5 becomes BoostAddMovesOnLose[3][1] = 5. A row is created only when one of
    // these keys is present, so an empty entry doesn't hide the row of a lower loss count.
    for (const auto& [losses, entry] : _boostAddMovesOnLose)
        for (int difficulty = 0; difficulty < 3; ++difficulty)
            if (const std::string key = "count_" + std::to_string(difficulty); entry.Has(key))
                BoostAddMovesOnLose[losses][difficulty] = static_cast<int>(entry[key].Integer());
    // Comes last because it also limits the tables filled above.
    KeepInRange(*this);
}

// An offer that the shop lacks keeps its place as null, so positions match those in
// AddMovesAdvertSettings. Callers must check each entry.
std::vector<ShopItem*> Settings::AddMovesAdvert() const {
    std::vector<ShopItem*> items;
    for (const AddMovesAdvertSetting& offer : AddMovesAdvertSettings)
        items.push_back(StaticData::Find(&StaticData::Shop, offer.ShopItemId));
    return items;
}

// The limit is one static value in GameLogger, so it isn't separate for each Settings object.
int Settings::MaxLocalLogs() const {
    return GameLogger::MaxLogs;
}
// Limited here because the range tables reach only members of Settings. A count of -1 becomes 0,
// and 500 becomes 100.
void Settings::SetMaxLocalLogs(int count) {
    GameLogger::MaxLogs = std::clamp(count, 0, 100);
}

// This getter and the five after it rely on the order of the three request tables: index 0 is for
// lives and index 1 for collections. The tables are read separately, so one may be shorter than
// another.
const ItemCount* Settings::COMMUNITY_REQUEST_ITEM_LIVE() const {
    return At(COMMUNITY_REQUEST_ITEMS, 0);
}
const ItemCount* Settings::COMMUNITY_REQUEST_ITEM_COLLECTION() const {
    return At(COMMUNITY_REQUEST_ITEMS, 1);
}
// Gives 0 if the table has no entry for lives.
int Settings::COMMUNITY_REQUEST_MAX_ITEMS_LIVES() const {
    return CountAt(COMMUNITY_REQUEST_MAX_ITEMS, 0);
}
int Settings::COMMUNITY_REQUEST_MAX_ITEMS_COLLECTION() const {
    return CountAt(COMMUNITY_REQUEST_MAX_ITEMS, 1);
}
// A missing timer reads as 0 seconds.
std::int64_t Settings::COMMUNITY_REQUEST_ITEM_LIVE_TIMER() const {
    return CountAt(COMMUNITY_REQUEST_ITEM_TIMERS, 0);
}
std::int64_t Settings::COMMUNITY_REQUEST_ITEM_COLLECTION_TIMER() const {
    return CountAt(COMMUNITY_REQUEST_ITEM_TIMERS, 1);
}

// Tries the given language, then English, and ends with "OK" if the file has neither, so the
// result is never missing.
std::string Settings::GetDeleteConfirmStringForLang(const std::string& lang) const {
    const std::string* word = DeleteConfirmLangs.Find(lang);
    if (!word) word = DeleteConfirmLangs.Find("en");
    return word ? *word : "OK";
}

float Settings::AddWinRateByBoostsCount(int boostsCount) const {
    // Without this check, the last index would be -1 and the lookup below would leave the list.
    if (_addWinRateByBoostsCount.empty()) return 0;
    const int last = static_cast<int>(_addWinRateByBoostsCount.size()) - 1;
    // The count serves as an index, and one beyond the list uses the last entry. With the
    // percentages 0, 5 and 10, a count of 7 gives index 2 and so 0.1.
    const auto i = static_cast<std::size_t>(MathUtils::Clamp(boostsCount, 0, last));
    return static_cast<float>(_addWinRateByBoostsCount[i].Count) / 100;
}

// An exact key wins, then the nearest lower key above 0. With factors of 0.5 for 0, 1.5 for 2 and
// 2 for 5 purchases, a player with 4 purchases gets 1.5.
float Settings::GetCashboxCountKoefForPayCount(int payCount) const {
    if (const float* exact = CashboxCountKoef.Find(payCount)) return *exact;
    if (const float* reached = Reached(CashboxCountKoef, payCount)) return *reached;
    // Reached passes over key 0, so the factor for players below the first step is fetched here;
    // without one it is 1, which leaves the coins unchanged.
    return CashboxCountKoef.Get(0, 1);
}

// Uses the row for this loss count or the nearest lower one. With rows for 2 and 4, a count of 3
// uses row 2, a count of 9 uses row 4, and a count of 1 gives 0.
int Settings::GetBoostAddMovesOnLose(int loseCount, int difficulty) const {
    const auto* moves = BoostAddMovesOnLose.Find(loseCount);
    if (!moves) moves = Reached(BoostAddMovesOnLose, loseCount);
    // Once a row is chosen, a difficulty that it lacks isn't searched for in lower rows.
    return moves ? moves->Get(difficulty) : 0;
}
