/*
 * Checks how win rates are measured, stored as curves over the number of moves, and turned back
 * into a number of moves or a simplification. A curve's index is its number of moves. Later tests
 * cover the limits chosen for a player and the corrections from recent wins and luck. Many results
 * depend on the shared settings or the profile, so a test sets those before it asks.
 */
#include "config/ConfigTest.h"
#include "config/PlayerTraits.h"
#include "config/Settings.h"
#include "config/levels/LevelProbs.h"
#include "config/levels/LevelsData.h"
#include "config/levels/WinRateSections.h"
#include "gameplay/level/GameStats.h"
#include "net/records/BaseApiResponse.h"

namespace {
using enum LevelCurveDifficulty;

// Pointwise also demands equal length, so a missing or extra entry fails too.
auto Near(const std::vector<float>& values) {
    return testing::Pointwise(testing::FloatNear(0.001f), values);
}
} // namespace

class WinRates : public ConfigTest {
protected:
    WinRates() { LoadSmall(); }

    BaseApiResponse profile;
};

TEST_F(WinRates, TheClosestNumberOfMovesIsChosen) {
    // For 0.6 the rate 0.5 at index 3 is nearer than 0.8, and a tie, as in the third case, goes to
    // fewer moves. Zeros are passed over, so 0.9 is taken for 0.1. Limits change the moves but not
    // the rate: with at most 2 moves, reached is still 0.5.
    const struct {
        std::vector<float> curve;
        float target;
        int least, most, moves;
        float reached;
    } cases[] = {
        {{0, 0, 0.1f, 0.5f, 0.8f, 0.9f}, 0.6f, 2, 30, 3, 0.5f},
        {{0, 0, 0.1f, 0.5f, 0.8f, 0.9f}, 0.6f, 2, 2, 2, 0.5f},
        {{0, 0.25f, 0.75f}, 0.5f, 1, 30, 1, 0.25f},
        {{0, 0, 0, 0.9f}, 0.1f, 1, 30, 3, 0.9f},
        {{0, 0.1f, 0.2f}, 0.5f, 5, 30, 5, 0.2f},
        {{0.5f, 0, 0}, 0.5f, 1, 30, 1, 0},
    };
    for (const auto& each : cases) {
        float reached = -1;
        const LevelWinRateCurve curve{.WinRatesByMoves = each.curve};
        EXPECT_EQ(curve.GetMovesByWinRate(each.target, reached, each.least, each.most), each.moves)
            << &each - cases;
        EXPECT_EQ(reached, each.reached) << &each - cases;
    }
}

TEST_F(WinRates, AreReadBetweenCurvesOfTheNearestBonus) {
    // Simplification 1.25 lies a quarter of the way from 0.4 to 0.8, which gives 0.5. Nine moves
    // exceed the one-entry curves, so the last entry counts. Bonus 3 falls back to the curve for
    // 2, and EASY, which has none of its own, to the plain one.
    auto model = ReadJson<LevelWinRates>(R"({"wr":[{"s":1,"m":[0.4]},{"s":2,"m":[0.8]}],
        "wr_ms":[{"s":1,"dif":2,"m":[0.1]},{"s":1,"ms":2,"m":[0.6]}]})");
    EXPECT_FLOAT_EQ(model.GetWinRate(1.25f, 9, 0, MEDIUM), 0.5f);
    EXPECT_FLOAT_EQ(model.GetWinRate(1, 9, 3, MEDIUM), 0.6f);
    EXPECT_FLOAT_EQ(model.GetWinRate(1, 9, 0, HARD), 0.1f);
    EXPECT_FLOAT_EQ(model.GetWinRate(1, 9, 0, EASY), 0.4f);
    float reached = 0;
    EXPECT_FLOAT_EQ(model.GetSimplificationByMoves(0.5f, 9, 0, MEDIUM, reached), 1.25f);
    // No curve reaches 0.9, so the answer stops at the last simplification and reached tells the
    // real rate.
    EXPECT_FLOAT_EQ(model.GetSimplificationByMoves(0.9f, 9, 0, MEDIUM, reached), 2);
    EXPECT_FLOAT_EQ(reached, 0.8f);
    EXPECT_THROW(model.GetSimplificationByMoves(0.5f, 9, 2, HARD, reached), std::runtime_error);
}

TEST_F(WinRates, AreMadeOfGamesAndTables) {
    std::vector<Keep<GameStats>> games;
    for (const GameResult result : {GameResult::WIN, GameResult::LOSE}) {
        games.push_back(Make<GameStats>(Game::Static->Levels->Get(5)->Clone()));
        games.back()->Moves = 3;
        games.back()->Result = result;
    }
    const auto measured = LevelWinRateCurve::FromBotStats(games);
    EXPECT_EQ(measured.PlayCount, 1);
    // One win in two games gives the 0.5 at the end, and the entries before it climb to it in
    // equal steps.
    EXPECT_THAT(measured.WinRatesByMoves, Near({0.1f, 0.2f, 0.3f, 0.4f, 0.5f}));

    LevelWinRates model;
    model.AddCurve(measured);
    model.UpdateByExternalData(0, 1, 1, 2,
                               {.Values = {{0.1f, 0.3f, 0.5f, 0.7f, 0.9f}, {0.5f, 0.6f, 1, 1, 1}, {0.2f}}});
    ASSERT_EQ(model.Curves.size(), 2u);
    EXPECT_EQ(model.MouseDifficultyCurves.size(), 1u);
    Game::Settings->WINRATE_CURVES_STEPS = {0.3f, 0.75f};
    model.TrimCurves();
    // The values sit one place further on, behind an entry for zero moves. Step 0.3 keeps index 2
    // and 0.75 keeps the 0.7 at index 4; the last entry stays as well, and the rest become 0.
    EXPECT_THAT(model.Curves[0].WinRatesByMoves, Near({0, 0, 0.3f, 0, 0.7f, 0.9f}));
    EXPECT_THAT(model.Curves[1].WinRatesByMoves, Near({0, 0, 0.6f, 1, 1, 1}));
}

TEST_F(WinRates, StepsThatLieCloseTogetherKeepMovesOfTheirOwn) {
    LevelWinRates model;
    model.AddCurve({.Simplification = 1, .WinRatesByMoves = {0, 0.2f, 0.4f, 0.6f, 0.8f}});
    Game::Settings->WINRATE_CURVES_STEPS = {0.4f, 0.45f, 0.8f};
    model.TrimCurves();
    // 0.4 is nearest to both of the first two steps, so 0.45 moves on to 0.6 and only 0.2 is
    // dropped.
    EXPECT_THAT(model.Curves[0].WinRatesByMoves, Near({0, 0, 0.4f, 0.6f, 0.8f}));
}

TEST_F(WinRates, TheMostSpecialEntryFitsAPlayer) {
    const auto section = ReadJson<Keep<WinRateSectionData>>(
        R"({"min":1,"min_pay":{"1":5,"3":8},"min_upay":{"1":3},"min_ad":{"3":2},"min_state":{"fan":9}})");
    const auto level =
        ReadJson<Keep<LevelProb>>(R"({"min_wr":10,"min_wr_pay":50,"min_wr_upay":{"1":40,"5":60},
        "min_wr_ad":{"3":55},"min_wr_state":{"fan":90},"min_wr2":5})");
    // A known state goes before payments, those before bought tries, and adverts come last. Within
    // a table the highest key not above the player's count is used: 2 payments read entry 1, not
    // 3. A win streak overrides the floor but not the tries.
    const std::tuple<PlayerTraits, const char*, const char*> cases[] = {
        {{.state = "fan", .isPayer = true, .payCount = 7}, "min_state[fan]:9", "min_wr_state[fan]:90"},
        {{.state = "new", .isPayer = true, .payCount = 2, .triesBought = 2}, "min_pay[1]:5", "min_wr_pay:50"},
        {{.triesBought = 7, .advertsWatched = 4}, "min_upay[1]:3", "min_wr_upay[5]:60"},
        {{.triesBought = -1, .advertsWatched = 4}, "min_ad[3]:2", "min_wr_ad[3]:55"},
        {{.state = "fan", .isOnWinStreak = true}, "min_state[fan]:9", "min_wr2:5"},
        {{}, "min:1", "min_wr:10"},
    };
    for (const auto& [player, tries, floor] : cases) {
        std::string said;
        section->GetMinTry(player, false, said);
        EXPECT_EQ(said, tries);
        level->GetMinWinRate(player, said);
        EXPECT_EQ(said, floor);
    }
}

TEST_F(WinRates, SectionsSpreadTheAttemptsThatAreLeft) {
    const WinRateSectionsData& sections = *Game::Static->WinRateSections;
    const WinRateSectionData& section = *sections.GetSectionByLevel(7);
    EXPECT_NEAR(section.GetTarget({}, {.attempts = 15}, false).WinRate(), 0.8333, 0.001);
    // The switch changes how targets are worked out, so the first target has to be read before it.
    Game::Settings->UseNewSections = true;
    EXPECT_NEAR(section.GetTarget({}, {}, false).WinRate(), 0.0693, 0.001);
    for (const auto& [round, id] : {std::pair{5, 3}, {21, 4}, {22, 3}, {32, 4}, {43, 3}})
        EXPECT_EQ(sections.GetSectionByLeague(round)->Id, id) << round;
}

TEST_F(WinRates, WinsOfOneSittingNarrowTheWindow) {
    Game::Static->LevelsWinRateSettingsData =
        Make<LevelsWinRateSettingsData>(ReadJson<LevelsWinRateSettingsData::Map>(R"({
        "1":{"start_level":200,"wr":[{"level":1,"wr_max":0.2}]}, "2":{"start_level":50,"pay":"1"},
        "3":{"start_level":50,"reset_time":60,"wr":[{"level":3,"wr_max":0.9},{"level":6,"wr_max":0.95}]}})"));
    ServerLevelData& progress = profile.GetLevelData();
    // Levels 30 and 50 read entry 3, while 51 and 300 read entry 1. A limit holds while the wins
    // are below its level: 2 wins give 0.9, 3 give 0.95, and 9, past the last, stay there.
    for (const auto& [level, wins, most] :
         {std::tuple{51, 0, 0.2f}, {300, 0, 0.2f}, {30, 2, 0.9f}, {50, 3, 0.95f}, {50, 9, 0.95f}}) {
        progress.LevelId = level;
        progress.LevelsWinInCurrentSession = wins;
        EXPECT_EQ(progress.GetMaxWinRate(profile), most) << level << ", " << wins;
    }
    // The first check clears the 9 wins left by the loop, and the win then counts as 1. The second
    // check keeps it, because the new reset time still lies ahead. A reset time a whole day
    // further off than the 60 of the entry clears the count as well.
    progress.CheckTimeToResetLevelsWinCount(profile);
    progress.OnLevelWin(profile);
    progress.CheckTimeToResetLevelsWinCount(profile);
    EXPECT_EQ(progress.LevelsWinInCurrentSession, 1);
    progress.TimeToResetLevelsWinCount += GameTime::ONE_DAY_SECONDS; // the clock was set back
    progress.CheckTimeToResetLevelsWinCount(profile);
    EXPECT_EQ(progress.LevelsWinInCurrentSession, 0);
}

TEST_F(WinRates, LuckSoFarCorrectsTheTarget) {
    profile = ReadJson<BaseApiResponse>(R"({"user":{"level_data":{"delta":[[0.9],[0.5,-0.5],[0.3]]},
        "sett":{"levels_for_win_rate":3,"levels_for_calc_koef":2,"win_rate_koef":1,"win_rate_koef_2":0.8}}})");
    ServerLevelData& progress = profile.GetLevelData();
    // The last two levels hold 0.5, -0.5 and 0.3, which sum to 0.3, and a third of that taken from
    // 1 leaves 0.9. With the last list empty the other two cancel out, which gives 1.
    EXPECT_FLOAT_EQ(progress.GetWinRateKoef(profile), 0.9f);
    progress.DeltaWinRates.back().clear();
    EXPECT_FLOAT_EQ(progress.GetWinRateKoef(profile), 1);
}
