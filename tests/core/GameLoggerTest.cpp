/*
 * Drives the logger on a held clock and counts the letters that reach a test sender. Log calls go
 * into the logger's message list, errors may also become crash reports, and Save writes the list
 * to files under Logs. Reports are spaced in time and limited in number, so the tests move the
 * clock with Later when the spacing must not be what holds a report back.
 */
#include "core/GameLogger.h"
#include "GameTest.h"
#include "UnheardErrors.h"
#include "core/FreeSpace.h"
#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/data/TemporaryFolder.h"
#include "engine/device/Console.h"
#include "engine/time/Clock.h"

#include <gmock/gmock.h>

namespace {
struct Post : LogSender {
    struct Letter {
        LogType type;
        std::string text, name;
    };
    std::vector<Letter> letters;

    void SendLog(LogType type, const std::string& text, const std::string& name) override {
        // These calls run while a report is being sent and reach the logger again; the error must
        // not start another report, or sending would call itself without end.
        LogMessage("[QueryManager] Send Log"); // as the real one does
        LogError("The server can't be reached");
        letters.push_back({type, text, name});
    }
};
} // namespace

class GameLoggerTest : public GameTest {
protected:
    GameLoggerTest() {
        Clock::HoldUtc(1700000000);
        Game::Alive = true;
        _logger->Gateway = _post;
        _logger->StartLogging();
    }
    ~GameLoggerTest() override { _logger->StopLogging(); }

    void Later(int seconds) {
        Clock::HoldUtc(Clock::Utc() + seconds);
        GameTime::MarkNotActual();
    }
    void Crash(const std::string& place, const std::string& text = "broken") {
        WriteLog(LogKind::Error, text, place);
    }
    std::vector<std::string> Saved() const { return Files::List(_folder / "Logs"); }

    bool _reports = true;
    const decltype(GameLogger::SendsCrashes)::StandIn _player{GameLogger::SendsCrashes,
                                                              [this] { return _reports; }};
    TemporaryFolder _folder;
    Keep<GameLogger> _logger = Make<GameLogger>();
    Keep<Post> _post = Make<Post>();
};

TEST_F(GameLoggerTest, TheStartAndTheEndOfALongLogStay) {
    for (std::size_t i = 0; i < GameLogger::Capacity; ++i) LogMessage(std::to_string(i));
    const auto& messages = _logger->Messages();
    ASSERT_EQ(messages.size(), 3072u);
    // The first 2048 messages stay and 2048 to 3071 are dropped, so index 2048 holds "3072".
    EXPECT_EQ(messages[2047].Message, "2047");
    EXPECT_EQ(messages[2048].Message, "3072");
}

TEST_F(GameLoggerTest, ACrashIsReportedOnceAndNotTooOften) {
    LogWarning("only a warning");
    EXPECT_EQ(_post->letters.size(), 0u);
    Crash("a");
    ASSERT_EQ(_post->letters.size(), 1u);
    EXPECT_EQ(_post->letters[0].type, LogType::CRASH);
    Crash("b");
    Later(61);
    Crash("a");
    Crash("b"); // held back before, and handled all the same
    EXPECT_EQ(_post->letters.size(), 1u);
    // This text is not reported, and it does not use up the wait either, since d goes out at the
    // same moment.
    Crash("c", "FCM buffer verification failed");
    EXPECT_EQ(_post->letters.size(), 1u);
    Crash("d");
    EXPECT_EQ(_post->letters.size(), 2u);
    _logger->SendLogs(false, LogType::COMMON, true);
    EXPECT_EQ(_post->letters.size(), 3u);
    Game::Alive = false;
    _logger->SendLogs(false, LogType::COMMON, true);
    EXPECT_EQ(_post->letters.size(), 3u);
}

TEST_F(GameLoggerTest, ReportsEndAtTheServersLimit) {
    _logger->Init(3, _post);
    // Zero leaves the limit of 3 in place. Six crashes, each far enough from the last, then give
    // three letters, and the third says that the limit is reached.
    _logger->Init(0, _post); // an answer that names no limit
    for (int i = 0; i < 6; ++i) {
        Crash("place " + std::to_string(i));
        Later(61);
    }
    ASSERT_EQ(_post->letters.size(), 3u);
    EXPECT_THAT(_post->letters[2].text, testing::HasSubstr("CrashForSession = MaxCrashForSession"));
    EXPECT_THAT(_post->letters[1].text, testing::Not(testing::HasSubstr("MaxCrashForSession")));
}

TEST_F(GameLoggerTest, PlayersWhoDoNotReportAreLeftAlone) {
    _reports = false;
    Crash("a");
    EXPECT_EQ(_post->letters.size(), 0u);
    EXPECT_EQ(_logger->Messages().size(), 1u);
}

TEST_F(GameLoggerTest, AFewFilesAreKept) {
    Files::MakeFolder(_folder / "Logs");
    for (const char* name : {"1", "2", "3", "4", "5"})
        Files::WriteBytes(_folder / "Logs/" + std::string(name) + ".logzc", name);
    LogMessage("plain");
    LogWarning("placed");
    // Old files make room until MaxLogs, here 3, remain with the new one, which is listed first.
    _logger->Save();
    auto saved = Saved();
    ASSERT_EQ(saved.size(), 3u);
    EXPECT_EQ(saved[1], "4.logzc");
    const Json log = Json::Parse(Files::ReadBytes(_folder / "Logs/" + saved[0]));
    EXPECT_EQ(log[0]["m"].Text(), "plain");
    EXPECT_EQ(log[0]["Type"].Integer(), 3);
    EXPECT_TRUE(log[0].Has("s") && log[0]["s"].IsNull());
    EXPECT_THAT(log[1]["s"].Text(), testing::HasSubstr("GameLoggerTest.cpp"));

    _logger->SendGameLogs(true, "mine");
    EXPECT_EQ(_post->letters.back().name, "mine");
    EXPECT_THAT(_post->letters.back().text, testing::HasSubstr("4.logzc"));

    GameLogger::MaxLogs = 0;
    _logger->Save();
    EXPECT_EQ(Saved().size(), 0u);
    GameLogger::MaxLogs = 3;
}

TEST_F(GameLoggerTest, AFullDeviceGetsNoFile) {
    int told = 0;
    Game::NoFreeSpace.Add(_post, [&] { ++told; });
    const auto settings = ChecksFreeSpace.AnswerInstead([] { return true; });
    // With 100 megabytes free one is held in reserve: 99 << 20 bytes fit, one byte more does not.
    struct {
        std::int64_t bytes;
        bool fits;
    } const cases[] = {{99 << 20, true}, {(99 << 20) + 1, false}, {100 << 20, false}};
    Files::PretendFreeSpace(100);
    for (const auto& [bytes, fits] : cases) EXPECT_EQ(Utils::CheckAvailableSpace(bytes), fits) << bytes;
    EXPECT_EQ(told, 0);
    // The shortage is announced once the game is loaded, and the second refused Save does not
    // announce it again.
    Game::IsLoaded = true;
    Files::PretendFreeSpace(0);
    _logger->Save();
    _logger->Save();
    EXPECT_EQ(Saved().size(), 0u);
    EXPECT_EQ(told, 1);
    Files::PretendFreeSpace({});
}

TEST_F(GameLoggerTest, BrokenChainsAreHeardOf) {
    UnheardErrors::Expect("lost");
    Promise<>::Rejected(std::runtime_error("lost"));
    // A rejected promise that nobody handles is noticed when a frame passes, so one has to run
    // before the messages are read.
    Engine::Frame();
    EXPECT_THAT(_logger->GetMessagesAsString(), testing::HasSubstr("Promise Exception: lost"));
}

TEST_F(GameLoggerTest, TheConsoleSendsLogs) {
    Files::MakeFolder(_folder / "Logs");
    Files::WriteBytes(_folder / "Logs/1.logzc", "an old one");
    EXPECT_TRUE(Console::Run("sendlogs true"));
    ASSERT_EQ(_post->letters.size(), 1u);
    EXPECT_EQ(_post->letters[0].type, LogType::COMMON);
    EXPECT_THAT(_post->letters[0].text, testing::HasSubstr("an old one"));
    // Too soon after the first letter: nothing is sent and the log says so. After 61 seconds it
    // goes out, without the saved file, as false asks.
    Console::Run("sendlogs false");
    EXPECT_EQ(_post->letters.size(), 1u);
    EXPECT_THAT(_logger->GetMessagesAsString(), testing::HasSubstr("The log was not sent"));
    Later(61);
    Console::Run("sendlogs false");
    ASSERT_EQ(_post->letters.size(), 2u);
    EXPECT_THAT(_post->letters[1].text, testing::Not(testing::HasSubstr("an old one")));
    // Takes the console command away as well; the fixture stops the logger again afterwards, so a
    // second stop must do no harm.
    _logger->StopLogging();
    EXPECT_FALSE(Console::Run("sendlogs true"));
}

TEST_F(GameLoggerTest, CrashesThatAreCaughtInOnePlaceAreToldApartByTheirText) {
    Crash("frame", "no chip");
    Later(61);
    // Place and text together identify a crash, so the same place with another text is a new one.
    Crash("frame", "no cell");
    EXPECT_EQ(_post->letters.size(), 2u);
}
