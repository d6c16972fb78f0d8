/*
 * Checks how Settings are read from JSON: what is left out, how tables become lookups, and how
 * numbers out of range are limited. Most tests pass a short text to Read and question the object
 * that comes back. Reading also changes GameLogger::MaxLogs, which outlives the settings object.
 * The last test goes the other way too and writes the settings, so that the stored value can be
 * compared by its key.
 */
#include "config/Settings.h"
#include "core/GameLogger.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "engine/data/Records.h"

#include <gmock/gmock.h>

namespace {
// A failed reading marks the test as failed but still returns the settings, so the checks that
// follow run as well.
Keep<Settings> Read(std::string_view json) {
    auto settings = Make<Settings>();
    std::string error;
    EXPECT_TRUE(ReadJson(json, *settings, error)) << error;
    return settings;
}
} // namespace

TEST(Settings, WhatTheFileLeavesOutKeepsItsValue) {
    // The limit belongs to GameLogger and not to the settings, so it is noted here and put back at
    // the end for the tests that follow.
    const int files = GameLogger::MaxLogs;
    const auto settings = Read(R"({"inactive_reload_game":0,"max_local_logs":7})");
    // A written 0 is a value of its own and is not taken for a missing one.
    EXPECT_EQ(settings->INACTIVE_RELOAD_GAME, 0);
    EXPECT_EQ(settings->INACTIVE_RELOAD_MENU, 900);
    EXPECT_EQ(settings->IAPPrefix, "kx_");
    EXPECT_EQ(GameLogger::MaxLogs, 7);
    GameLogger::MaxLogs = files;
}

TEST(Settings, TablesAreMadeFromTheFile) {
    const auto settings = Read(R"({
        "cmmnt_langs": {"ru": {"enable": 1}, "en": {"enable": 0}, "de": {}},
        "delete_confirm_langs": {"en": {"confirm": "DELETE"}, "ru": {}},
        "winrate_curves_steps": [{"cnt": 0.5}, {"cnt": 1}],
        "cmmnt_request_item": [{"id": 3, "cnt": 1}],
        "cmmnt_request_timer_idx": [{"cnt": 1}, {"cnt": 5000000000}]})");
    // A language needs enable 1: "en" says 0 and "de" says nothing, so both stay out.
    EXPECT_THAT(settings->COMMUNITY_LANGS, testing::ElementsAre("ru"));
    EXPECT_THAT(settings->WINRATE_CURVES_STEPS, testing::ElementsAre(0.5f, 1));
    // The entry for "ru" has no word, so the one for "en" is used. Without a table the answer is
    // "OK".
    EXPECT_EQ(settings->GetDeleteConfirmStringForLang("ru"), "DELETE");
    EXPECT_EQ(Make<Settings>()->GetDeleteConfirmStringForLang("ru"), "OK");
    EXPECT_EQ(settings->COMMUNITY_REQUEST_ITEM_LIVE()->ItemId, 3);
    // The place in the list decides: the first entry is for lives, the second for the collection.
    // A list of one entry therefore gives no item here.
    EXPECT_EQ(settings->COMMUNITY_REQUEST_ITEM_COLLECTION(), nullptr);
    // Five billion does not fit into 32 bits, so the timer has to be kept in a wider type.
    EXPECT_EQ(settings->COMMUNITY_REQUEST_ITEM_COLLECTION_TIMER(), 5000000000);
}

TEST(Settings, ThresholdsCountFromWhereTheyAreReached) {
    const auto settings = Read(R"({
        "cashbox_count_koef": {"0": {"koef": 1}, "3": {"koef": 1.5}, "10": {"koef": 2}, "11": {}},
        "boost_add_moves_on_lose": {"2": {"count_0": 3}, "5": {"count_0": 5, "count_1": 4}, "6": {}},
        "add_win_rate_by_boosts_count": [{"cnt": 0}, {"cnt": 5}, {"cnt": 10}]})");
    struct {
        int purchases;
        float factor;
    } const factors[] = {{0, 1}, {2, 1}, {5, 1.5f}, {10, 2}, {25, 2}};
    // The highest threshold reached decides: 2 purchases stay at factor 1, 5 get 1.5 from
    // threshold 3, and exactly 10 get 2. Threshold 11 names no factor, so 25 purchases keep the 2.
    for (const auto& [purchases, factor] : factors)
        EXPECT_EQ(settings->GetCashboxCountKoefForPayCount(purchases), factor) << purchases;
    EXPECT_EQ(Make<Settings>()->GetCashboxCountKoefForPayCount(5), 1);

    struct {
        int losses, difficulty, moves;
    } const moves[] = {{1, 0, 0}, {2, 0, 3}, {4, 1, 0}, {7, 1, 4}};
    // Four losses at difficulty 1 find threshold 2, which has no count_1, and give 0. Seven losses
    // pass over the empty threshold 6 and take 4 from threshold 5.
    for (const auto& [losses, difficulty, more] : moves)
        EXPECT_EQ(settings->GetBoostAddMovesOnLose(losses, difficulty), more) << losses;

    // The count is the place in the list and the entry is a percentage: place 1 holds 5, which
    // gives 0.05. Counts past the end use the last entry, so 9 gives 0.1.
    EXPECT_FLOAT_EQ(settings->AddWinRateByBoostsCount(1), 0.05f);
    EXPECT_FLOAT_EQ(settings->AddWinRateByBoostsCount(9), 0.1f);
    EXPECT_FLOAT_EQ(settings->AddWinRateByBoostsCount(-1), 0);
}

TEST(Settings, ThePackagedFilesAreReadWhole) {
    for (const char* group : {"grp_1", "grp_2"}) {
        const std::string path = Folders::Assets() + "/Static/" + group + "/sett.json";
        auto settings = Make<Settings>();
        std::string error;
        // The packaged files are read with the strict option, which Read leaves unset for the
        // short texts.
        EXPECT_TRUE(ReadJson(Files::ReadText(path), *settings, error, {.file = path, .strict = true}))
            << error;
        EXPECT_GT(settings->MaxLives, 0);
    }
}

TEST(Settings, NumbersWithWhichNobodyCouldPlayAreNotTaken) {
    const struct {
        const char* key;
        // The last three cases lie within their limits and must come back unchanged. A value such
        // as 1e30 is beyond a 64-bit integer, and converting it to one before limiting it would be
        // undefined behaviour in C++.
        double written, read;
    } cases[] = {
        {"log_delay", 1e9, 300},
        {"log_delay", -5, 0},
        {"log_save_delay", 1e9, 60},
        {"max_lives", 2e9, 1000},
        {"live_time", -1, 0},
        {"live_time", 2e9, 2'592'000},
        {"lvl_rwrd", -1, 0},
        {"superboom_one_move_money", 1e30, 10'000},
        {"money_ad_bonus", -1e30, 0},
        {"min_moves_by_level", -5, 1},
        {"max_moves_by_level", 5, 10},
        {"max_moves_by_level", 2e9, 500}, // never below the fewest
        {"notify_start_time", 25, 23},
        {"notify_end_time", -2, 0},
        {"notify_min_sec", -600, 0},
        {"rew_int_time", 1e9, 60},
        {"banner_reload_delay", 0, 5},
        {"bank_count_for_more", 0, 1},
        {"bank_time", 1e9, 60},
        {"cashbox_collect_mult", 1e30, 100},
        {"place_hint_dur", 1e9, 60},
        {"leaderboard_pause_time", 1e15, 86'400},
        {"inactive_reload_menu", 1, 60},  // an advert alone takes longer
        {"inactive_reload_game", -1, -1}, // never
        {"max_col_items_1", 0, 1},
        {"buy_moves_new_logic_time", 9e18, 1e10},
        {"max_lives", 5, 5},
        {"live_time", 1800, 1800},
        {"inactive_reload_game", 3600, 3600},
    };
    for (const auto& [key, written, read] : cases) {
        // Each case sets a single key, so the other fields keep their defaults. Writing the
        // settings back lets one loop check fields of different types by their key.
        const auto settings = Read(Json(Json::Map{{key, written}}).Print());
        EXPECT_EQ(Json::Parse(WriteJson(*settings))[key].Real(), read) << key << " " << written;
    }
}
