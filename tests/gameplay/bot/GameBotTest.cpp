/*
 * Lets the bot play packaged levels and checks how the runs end, how play styles differ and what
 * is reported on the way. A run is a promise: the tests drive engine frames up to a limit, by
 * PlayLevel or a loop of their own, and read the statistics once it is resolved. Time scale, play
 * style and report settings are static, so what one test sets holds for later runs until it is set
 * again.
 */
#include "gameplay/bot/GameBot.h"

#include "config/levels/LevelsData.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "gameplay/BoardTest.h"
#include "gameplay/bot/BotPlayfieldView.h"

#include <filesystem>

class GameBotTest : public BoardTest {
protected:
    // Read from disk at the first call and kept for the tests that follow in the same process.
    static LevelsData& Levels() {
        static LevelsData levels(
            LevelsData::ReadLines(Files::ReadText(Folders::Packaged() + "/Static/grp_1/levels_split.json")));
        return levels;
    }
    // Gives null when the run has not been resolved within MaxFrames.
    static Keep<GameStats> PlayLevel(int id, LevelStart start = {}) {
        const auto run = GameBot::Play(Levels().Get(id), start);
        for (int frame = 0; frame < MaxFrames && run.IsPending(); ++frame) Engine::Frame();
        EXPECT_TRUE(run.IsResolved()) << "level " << id;
        return run.IsResolved() ? run.Get() : nullptr;
    }
    // 36000 frames, ten minutes at 60 a second.
    static constexpr int MaxFrames = 60 * 60 * 10;
};

TEST_F(GameBotTest, PlaysThePackagedLevelsToTheirEnd) {
    int wins = 0;
    for (int id = 1; id <= 30; ++id)
        for (int run = 0; run < 10; ++run) {
            const auto stats = PlayLevel(id);
            ASSERT_TRUE(stats);
            ASSERT_NE(stats->Result, GameResult::UNDEFINED) << "level " << id;
            wins += stats->Result == GameResult::WIN;
        }
    // Bounds and not an exact number: 30 levels with ten runs each make 300, of which more than
    // two thirds must be won and at least one must not.
    EXPECT_GT(wins, 200) << "of 300: these levels are easy";
    EXPECT_LT(wins, 300);
}

TEST_F(GameBotTest, PlaysLikePeopleWhoCareMoreOrLess) {
    constexpr int levelWithHoney = 24;
    std::vector<int> wins;
    for (const char* player : {"careless", "casual", "sharp"}) {
        ASSERT_TRUE(GameBot::PlayLike(player));
        // The reference is used up before the next emplace_back, which may move the vector's
        // memory.
        int& won = wins.emplace_back(0);
        for (int run = 0; run < 30; ++run) won += PlayLevel(levelWithHoney)->Result == GameResult::WIN;
    }
    // An unknown name is refused. The style set after it is the one that stays for later runs.
    EXPECT_FALSE(GameBot::PlayLike("nobody"));
    EXPECT_TRUE(GameBot::PlayLike("good"));
    EXPECT_LT(wins[0], wins[1]);
    EXPECT_LT(wins[1], wins[2]);
}

TEST_F(GameBotTest, PlaysThemFrameByFrameToo) {
    GameBot::timeScale = 1;
    for (int id = 1; id <= 30; ++id) {
        const auto stats = PlayLevel(id);
        ASSERT_TRUE(stats);
        EXPECT_NE(stats->Result, GameResult::UNDEFINED) << "level " << id;
    }
    GameBot::timeScale = 100;
}

TEST_F(GameBotTest, WritesReportsOfChosenLevels) {
    BotPlayfieldView::NeedSaveBotData = true;
    // The chosen chip decides which levels get a report: level 16 does, level 1 does not.
    BotPlayfieldView::NeedSaveBotDataChips = {ChipType::COOKIE};
    const auto folder = std::filesystem::current_path();
    // Reports go to a path relative to the working directory, so that is moved for the runs. It is
    // put back before ASSERT_TRUE, which would leave the test early.
    std::filesystem::current_path(Folders::Persistent());
    PlayLevel(16);
    PlayLevel(16);
    PlayLevel(1);
    BotPlayfieldView::NeedSaveBotData = false;
    const auto text = Files::TryReadBytes("doc/BotNeural/_/16.json");
    EXPECT_FALSE(Files::Exists("doc/BotNeural/_/1.json"));
    std::filesystem::current_path(folder);
    ASSERT_TRUE(text);
    EXPECT_EQ(std::count(text->begin(), text->end(), '\n'), 2) << "a line for each run";
    EXPECT_EQ(text->substr(0, 11), R"({"1":{"f":[)");
}

TEST_F(GameBotTest, PlaysManyLevelsAndTellsHowFarItIs) {
    std::vector<float> shares;
    std::vector<int> tested;
    const auto all = GameBot::Play(
        std::vector{Levels().Get(1), Levels().Get(2)}, 2, false,
        [&](float share) { shares.push_back(share); },
        [&](const BotGameStats& runs) { tested.push_back(runs.Level->Id); });
    for (int frame = 0; frame < MaxFrames && all.IsPending(); ++frame) Engine::Frame();
    ASSERT_TRUE(all.IsResolved());
    // Two levels with two runs each make four runs, so the share grows by a quarter each time.
    // Quarters are exact in binary, which allows comparing floats for equality. The other callback
    // comes once per level, not once per run.
    EXPECT_EQ(shares, (std::vector{0.25f, 0.5f, 0.75f, 1.f}));
    EXPECT_EQ(tested, (std::vector{1, 2}));
    EXPECT_EQ(all.Get()[1].Stats.size(), 2u);
}

TEST_F(GameBotTest, TellsEveryMoveWhereAsked) {
    std::vector<int> spent;
    const auto run = GameBot::PlayForMovesSave(
        Levels().Get(1), [&](const LevelData&, int moves) { spent.push_back(moves); }, LevelStart());
    for (int frame = 0; frame < MaxFrames && run.IsPending(); ++frame) Engine::Frame();
    ASSERT_TRUE(run.IsResolved());
    ASSERT_GT(spent.size(), 3u);
    EXPECT_EQ(spent.front(), 1);
    // Equal numbers in a row pass as well; the count just must not go back.
    EXPECT_TRUE(std::is_sorted(spent.begin(), spent.end()));
}
