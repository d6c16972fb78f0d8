// What developers and the makers of levels do with their tools.

#include "config/StaticData.h"
#include "config/levels/LevelsData.h"
#include "core/BuildSettings.h"
#include "core/Game.h"
#include "core/GameLocalization.h"
#include "devtools/DebugPanel.h"
#include "engine/device/Console.h"
#include "engine/ui/Keyboard.h"
#include "engine/ui/Slider.h"
#include "flow/level/LevelRoad.h"
#include "gameplay/board/GridView.h"
#include "gameplay/bot/GameBotNeural.h"
#include "gameplay/chips/ChipBaseView.h"
#include "gameplay/chips/ChipLook.h"
#include "gameplay/level/GameStats.h"
#include "gameplay/level/PlayfieldView.h"
#include "profile/UserData.h"
#include "stories/StoryTest.h"
#include "ui/windows/level/win/WinLevelScreen.h"

// Exercises the developers' tools: the debug panel, the bots, the console commands and the report
// of waiting flows. Tests start from a player at level 12 in the menu. Those that need the debug
// panel switch the server type to Test before they enter a level, and the destructor sets Release
// again, so that the next test starts without the panel. Games played through the tools run on the
// same profile, which is why several tests end by checking that the player's level is still 12.
class ToolStory : public StoryTest {
protected:
    ToolStory() {
        hand.StartAt(12);
        Hand::ReachMenu();
    }
    ~ToolStory() override { BuildSettings::Instance().serverType = ServerTypeEnum::Release; }
};

TEST_F(ToolStory, PlayersHaveNoDebugPanel) {
    Hand::EnterLevel();
    EXPECT_FALSE(Hand::Sees("BtnDebug"));
    EXPECT_FALSE(Hand::Sees("BtnWin"));
}

TEST_F(ToolStory, TheDebugPanelTriesLevelsForNothing) {
    BuildSettings::Instance().serverType = ServerTypeEnum::Test;
    Hand::EnterLevel();
    Hand::Tap("BtnDebug");
    // A number without a level only brings up a message. Then 12 is entered by the Enter key, and
    // BtnRight goes one further, to 13.
    Hand::Type("LevelText", "9999");
    Hand::Tap("DebugPanel/BtnLeft");
    EXPECT_TRUE(Hand::SeesText("Нет такого уровня"));
    Hand::Type("LevelText", "12");
    Keyboard::Press(Key::Enter);
    Hand::Wait(0.1);
    ASSERT_EQ(Game::CurrentLevelReactive->Id, 12);
    Hand::Tap("DebugPanel/BtnRight");
    ASSERT_EQ(Game::CurrentLevelReactive->Id, 13);
    Hand::FollowLesson();

    // Held here because the result is read again after the game has returned to the menu.
    const Keep<GameStats> stats = Game::PlayField->Stats();
    const int spent = stats->MovesSpent();
    Hand::Tap("BtnBotMove");
    Hand::FollowLesson();
    EXPECT_EQ(stats->MovesSpent(), spent + 1);
    Hand::Tap("LevelText");
    DebugPanel::WinLevel();
    Hand::WaitUntil("the menu", [] { return Game::IsInMenu(); }, 120);
    EXPECT_EQ(stats->Result, GameResult::WIN);
    // Level 13 was won through the panel, yet the player stays at 12: such a win doesn't count as
    // progress.
    EXPECT_EQ(Game::User->Level(), 12);
}

TEST_F(ToolStory, TheBotAtFullSpeedAndThePlayerTakeTurnsOnABoardThatIsSeen) {
    BuildSettings::Instance().serverType = ServerTypeEnum::Test;
    Hand::EnterLevel();
    Hand::Tap("BtnDebug");
    // The panel is opened just to find the slider. The loop then works it through this pointer,
    // without opening the panel again.
    auto* speed = Hand::FindAll("TimeScaleSlider").at(0)->Get<Slider>();
    Hand::Tap("BtnDebug");
    for (const int id : {50, 59, 90}) { // scrolling, hamsters, sections
        speed->SetValue(speed->Max());
        LevelRoad::PlayLevelTest(*Game::Static->Levels->Get(id), 200);
        Hand::FollowLesson();
        const Keep<GameStats> stats = Game::PlayField->Stats();
        for (int turn = 0; turn < 12 && stats->Result == GameResult::UNDEFINED; ++turn) {
            // Taken before the bot's move, so that it covers the whole turn. With 20 moves left,
            // the bot takes one and the player one, and 18 must remain.
            const int moves = stats->Moves;
            speed->SetValue(speed->Max());
            const Promise<> move = GameBot::CreateBot(Game::PlayField)->UserMove();
            Hand::WaitUntil("the bot's move", [&] { return !move.IsPending(); }, 1000);
            speed->SetValue(speed->Min());
            // The bot may have ended the level with its move. The player then has no move to make,
            // and the count of two moves a turn wouldn't hold.
            if (stats->Result != GameResult::UNDEFINED) break;
            // After a move at full speed, a cell may be without a chip, but a chip may not be
            // without its look.
            for (const auto& cell : Game::PlayField->Grid()->Cells())
                ASSERT_TRUE(!cell->Chip() || cell->Chip()->Get<ChipLook>()) << cell->ToString();
            Hand::Move();
            ASSERT_EQ(stats->Moves, moves - 2) << "level " << id << ", turn " << turn;
        }
    }
}

TEST_F(ToolStory, ARunOfTheBotAtAnyOtherSpeedIsShownAndLeadsBackToTheMenu) {
    const float usual = std::exchange(GameBot::timeScale, 4);
    const auto run = GameBot::Play(Game::Static->Levels->Get(3), LevelStart());
    // Put back before the first ASSERT, which would leave the test and keep the scale of 4 for the
    // tests after it.
    GameBot::timeScale = usual;
    ASSERT_TRUE(Game::IsInGame());
    EXPECT_TRUE(Game::PlayField->Look());
    Hand::WaitUntil("the end of the run", [&] { return !run.IsPending(); }, 120);
    EXPECT_NE(run.Get()->Result, GameResult::UNDEFINED);
    Hand::ReachMenu();
    EXPECT_EQ(Game::User->Level(), 12);
    EXPECT_TRUE(IsAtRest());
}

TEST_F(ToolStory, TheDebugPanelMakesRoomForTheErrorOfABot) {
    BuildSettings::Instance().serverType = ServerTypeEnum::Test;
    const int port = std::exchange(GameBotNeural::CurrentNeuralPort, 1); // nobody listens there
    Hand::EnterLevel();
    Hand::Tap("BtnDebug");
    Hand::Tap("BtnBotNeural");
    Hand::WaitUntil("the error", [] { return Hand::SeesText("no internet connection"); });
    GameBotNeural::CurrentNeuralPort = port;
    EXPECT_FALSE(Hand::Sees("BtnBotNeural"));
}

TEST_F(ToolStory, NoFlowWaitsAtRestAndTheWinWindowSaysWhereTheyDo) {
    const char* const none = "No flow waits";
    EXPECT_EQ(PromiseState::WhereFlowsWait(), none);
    Hand::EnterLevel();
    // Gives the flows that open the level time to end, since one still under way would be
    // reported.
    Hand::Wait(5);
    EXPECT_EQ(PromiseState::WhereFlowsWait(), none);

    Hand::WinLevel();
    Hand::WaitFor<WinLevelScreen>();
    Hand::Wait(5);
    Console::Run("waits");
    EXPECT_TRUE(log->Has("Flows wait at\n  src/flow/level/LevelRoad.cpp:"));
    // The condition can't come true, so the wait gives up after a second. The message of its error
    // must end with the same report that the console gives.
    try {
        Hand::WaitUntil("the menu", [] { return false; }, 1);
    } catch (const HandError& stop) {
        EXPECT_THAT(stop.what(), testing::EndsWith(PromiseState::WhereFlowsWait()));
    }
}

TEST_F(ToolStory, TheConsoleLetsTheBotPlayLevelsInARow) {
    EXPECT_FALSE(Console::Run("bot_levels 99998 99999 1"));
    Expect("There is nothing to play");
    // Hides the fixture's log, so that only what is written from here on counts.
    const auto log = Make<LogRecorder>();
    EXPECT_TRUE(Console::Run("bot_levels 1 3 2"));
    // The levels are played in order, so the summary of level 3 comes last and that of level 1
    // must be there by then.
    Hand::WaitUntil("the last", [&] { return log->Has("Bot Test 3. WinRate"); }, 1000);
    EXPECT_TRUE(log->Has("Bot Test 1. WinRate"));
    Hand::ReachMenu();
    EXPECT_TRUE(IsAtRest());
}

TEST_F(ToolStory, TheConsoleChangesLevelAndLanguage) {
    for (const char* line :
         {"set_level 0", "set_level 99999", "set_level many", "lang xx", "pass_active maybe"})
        EXPECT_FALSE(Console::Run(line)) << line;
    Expect("There is no l");
    EXPECT_EQ(Game::User->Level(), 12);
    EXPECT_TRUE(Console::Run("set_level 27"));
    EXPECT_EQ(Game::User->Level(), 27);
    EXPECT_TRUE(Hand::SeesText("Level 27"));

    EXPECT_TRUE(Console::Run("lang ru"));
    // The old game is still loaded right after the command. Waiting for it to go first keeps the
    // next wait from being met by it.
    Hand::WaitUntil("the reload", [] { return !Game::IsLoaded; });
    hand.WaitUntilEntered();
    EXPECT_TRUE(GameLocalization::IsLocaleRU());
    // This is static and would outlast the Kill, so it is cleared before the game starts again.
    GameLocalization::DEBUG_LOCALE_KEY.clear();
    hand.Kill();
    hand.Start();
    EXPECT_EQ(Game::User->Level(), 27);
}
