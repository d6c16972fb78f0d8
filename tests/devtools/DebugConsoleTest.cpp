/*
 * Plays through the debug console inside a loaded game, with simulated keys and typed text, and
 * reads the result from the log, the console object and a registered command. Setting
 * Game::IsDebugConsole is what brings the console object into being; the Console key then opens
 * it. The second test follows one line of input from completion through execution to recall from
 * the history.
 */
#include "devtools/DebugConsole.h"
#include "EngineTest.h"
#include "core/Game.h"
#include "engine/core/LogRecorder.h"
#include "engine/data/TemporaryFolder.h"
#include "engine/device/Console.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Keyboard.h"
#include "engine/ui/Text.h"
#include "flow/GameRoot.h"
#include "flow/start/GameEntry.h"

#include <gmock/gmock.h>

class DebugConsoleTest : public EngineTest {
protected:
    static void Press(Key key) {
        Keyboard::Press(key);
        Engine::RunFrames(2);
    }
    static void Type(const char* text) {
        Keyboard::Type(text);
        Engine::Frame();
    }

    TemporaryFolder _folder;
};

TEST_F(DebugConsoleTest, OpensOnlyForThoseWhoMay) {
    const auto log = Make<LogRecorder>();
    GameRoot::OpenLoaded();
    // Pressed before the permission is given, the key must leave neither an object nor a line in
    // the log.
    Press(Key::Console);
    Game::IsDebugConsole = false;
    EXPECT_FALSE(Game::DebugConsole);
    EXPECT_FALSE(log->Has("DebugConsole updated"));

    Game::IsDebugConsole = true;
    EXPECT_TRUE(log->Has("DebugConsole updated False dc = DebugConsole"));
    // Stays usable after the reload below, which switches the object off but does not destroy it.
    auto* console = Game::DebugConsole->Get<DebugConsole>();
    EXPECT_FALSE(console->IsOpen());
    Press(Key::Console);
    EXPECT_TRUE(console->IsOpen());

    GameEntry::OnStartReload();
    EXPECT_FALSE(Game::DebugConsole->Active());
    Game::IsDebugConsole = true; // the server says so again
    EXPECT_TRUE(Game::DebugConsole->Active());
    EXPECT_FALSE(console->IsOpen());
}

TEST_F(DebugConsoleTest, TakesLineAfterLine) {
    GameRoot::OpenLoaded();
    int cups = 0;
    Console::Add({"pour"}, Game::Instance, [&](int more) { cups += more; });
    Game::IsDebugConsole = true;
    Engine::Frame();
    Press(Key::Console);
    Type("po");
    // Completes "po" to "pour" and a space, so the "2" typed next arrives as the argument.
    Press(Key::Tab);
    Type("2");
    Press(Key::Enter);
    EXPECT_EQ(cups, 2);
    Type("<b>");
    Press(Key::Enter);
    EXPECT_THAT(Game::DebugConsole->FindBelow("Lines")->Get<Text>()->Get(),
                testing::HasSubstr("Unknown command"));
    // The first step back gives "<b>", since unknown lines are remembered too; the second gives
    // "pour 2", which raises cups from 2 to 4.
    Press(Key::Up);
    Press(Key::Up);
    EXPECT_EQ(Game::DebugConsole->FindBelow("Input")->Get<InputField>()->Get(), "pour 2");
    Press(Key::Enter);
    EXPECT_EQ(cups, 4);
    Press(Key::Back);
    EXPECT_FALSE(Game::DebugConsole->Get<DebugConsole>()->IsOpen());
    Type("pour 1");
    Press(Key::Enter);
    EXPECT_EQ(cups, 4) << "closed, it hears nothing";
}
