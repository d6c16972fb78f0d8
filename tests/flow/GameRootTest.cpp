/*
 * Opens the whole game through its root and checks how it starts, loads, reports errors and quits.
 * Open only begins the start, so those tests have to run frames before they look at the game,
 * whereas OpenLoaded is followed by checks at once. Much of the state is static in Game, and
 * listeners are tied to an object of the fixture.
 */
#include "flow/GameRoot.h"
#include "EngineTest.h"
#include "config/StaticData.h"
#include "core/BuildSettings.h"
#include "core/Game.h"
#include "core/GameLocalization.h"
#include "core/GameLogger.h"
#include "engine/core/LogRecorder.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "engine/data/OtherAssets.h"
#include "engine/data/TemporaryFolder.h"
#include "engine/scene/Scene.h"
#include "profile/UserRegisterData.h"
#include "ui/framework/windows/WindowsController.h"

#include <gmock/gmock.h>

#include <filesystem>
#include <thread>

class GameRootTest : public EngineTest {
protected:
    // The screen's size is static, and a test here changes it.
    ~GameRootTest() override { Screen::Reset(); }
    struct Listener : Counted {};

    TemporaryFolder _folder;
    Keep<Counted> _listener = Make<Listener>();
};

TEST_F(GameRootTest, RunsAndQuitsCleanly) {
    // Has to exist before the game opens, or the errors of the start would escape the count at the
    // end.
    const auto log = Make<LogRecorder>();
    int resized = 0, quit = 0;
    Game::OnScreenResize.Add(_listener, [&] { ++resized; });
    Game::ApplicationQuit.Add(_listener, [&] { ++quit; });
    GameRoot::Open();
    EXPECT_FALSE(Game::Alive);
    Engine::RunFrames(300);
    EXPECT_TRUE(Game::Alive);
    // The start itself tells the size once, before anything has changed it.
    EXPECT_EQ(resized, 1);
    EXPECT_TRUE(log->Has("GameStarted\r\nTime: "));
    Screen::SetSize(1280, 720);
    Scene::Clear(); // the root outlives every scene
    Engine::RunFrames(300);
    EXPECT_EQ(resized, 2);

    Game::Quit();
    EXPECT_TRUE(Engine::Quitting());
    Scene::ApplicationQuit();
    EXPECT_FALSE(Game::Alive);
    EXPECT_EQ(quit, 1);
    EXPECT_EQ(Files::List(_folder / "Logs").size(), 1u);
    EXPECT_EQ(log->Count(LogKind::Error) + log->Count(LogKind::Exception), 0);
}

/// In a process of its own: everywhere else a reset has gone before, which the program never makes.
TEST(FreshProcessDeathTest, ToolsLoadTheContentAlone) {
    // This style starts the test program anew for the death test, where a plain fork would inherit
    // the state of this process.
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    const auto load = [] {
        {
            const TemporaryFolder folder;
            GameRoot::OpenLoaded();
        }
        std::filesystem::remove_all(Folders::Persistent()); // main() won't end here, and nobody else will
        // _Exit runs no destructors, so the folder needs the inner block to be removed. The exit
        // code carries the result to the parent.
        std::_Exit(Game::IsLoaded ? 0 : 1);
    };
    EXPECT_EXIT(load(), testing::ExitedWithCode(0), "");
}

TEST_F(GameRootTest, LoadsInThePlayersLanguage) {
    UserRegisterData::SaveLocale("en");
    GameRoot::OpenLoaded();
    EXPECT_TRUE(Game::IsLoaded);
    EXPECT_EQ(Game::Localize("yes"), "Yes");
    UserRegisterData::SaveLocale("ru");
    Engine::Reset(); // the next run
    GameRoot::OpenLoaded();
    EXPECT_EQ(Game::Localize("yes"), "Да");
}

TEST_F(GameRootTest, WithoutTextsTheGameDoesNotBegin) {
    BuildSettings::Instance(); // it is read once in a process
    // Must come after the settings are read, as they could not be found in a folder that doesn't
    // exist.
    const OtherAssets none(_folder / "nothing");
    GameRoot::OpenLoaded();
    EXPECT_TRUE(Game::GameLoadingPromise.IsRejected());
    EXPECT_FALSE(Game::IsLoaded);
}

TEST_F(GameRootTest, WorkOfOtherThreadsComesInItsOrder) {
    GameRoot::Open();
    std::string done;
    Game::ExecuteOnMainThread([&] { done += "0"; });
    EXPECT_EQ(done, "0");
    // Calls from another thread wait for a frame, while the one above ran at once. The join makes
    // sure that both are queued before the check.
    std::thread([&] {
        Game::ExecuteOnMainThread([&] { done += "1"; });
        Game::ExecuteOnMainThread([&] { done += "2"; });
    }).join();
    EXPECT_EQ(done, "0");
    Engine::RunFrames(2);
    EXPECT_EQ(done, "012");
}

TEST_F(GameRootTest, ASecondCopyEndsTheGame) {
    GameRoot::Open();
    Engine::Frame();
    ASSERT_TRUE(Game::DataLoader);
    // Before loading is over this error is ignored.
    Game::OnSskError();
    EXPECT_FALSE(Game::IsSskError());
    while (!Game::IsLoaded) Engine::Frame();
    Game::OnSskError();
    EXPECT_TRUE(Game::IsSskError());
    EXPECT_FALSE(Engine::Quitting()) << "the player is told first";
    Engine::Frame();
    // Closing the message is what lets the game quit.
    Game::Windows->CurrentScreen.Get()->Close();
    Engine::RunSeconds(1);
    EXPECT_TRUE(Engine::Quitting());
}

TEST_F(GameRootTest, AnOldGameAsksForItsUpdateWhenNoLevelRuns) {
    int asked = 0, copies = 0;
    Game::UpdateNeeded.Add(_listener, [&] { ++asked; });
    Game::SecondCopyFound.Add(_listener, [&] { ++copies; });
    GameRoot::Open();
    Engine::Frame();
    // Set by hand, to spare the test the real loading.
    Game::IsLoaded = true;
    Game::OnVersionError();
    Game::OnVersionError();
    // Neither a repeated version error nor a second copy is reported once the update has been
    // asked for.
    Game::OnSskError();
    EXPECT_EQ(asked, 1);
    EXPECT_EQ(copies, 0);
}
