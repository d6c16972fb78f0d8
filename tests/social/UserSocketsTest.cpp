/*
 * Feeds push messages into the player's sockets and checks what they may change, and when a
 * reopened line makes the game ask for the player's state. Listen subscribes to a pool over a
 * scripted transport; a test then raises the socket's events by hand and reads the outcome from
 * the coin counts and from refreshes, which counts the requests for user info. The last test talks
 * over TCP to a local server instead.
 */
#include "PlayerTest.h"

#include "config/Settings.h"
#include "engine/net/LocalServer.h"
#include "engine/time/Engine.h"
#include "events/GlobalUsers.h"
#include "foundation/Format.h"
#include "net/WireTest.h"
#include "profile/UserGoldenName.h"
#include "profile/UserSettings.h"
#include "social/push/UserSockets.h"
#include "social/teams/UserCommunity.h"

namespace {
class UserSocketsTest : public PlayerTest {
protected:
    UserSocketsTest() { Transport::Use(wire); }
    // Runs before wire is destroyed, so the sockets are disposed of while their transport still
    // exists.
    ~UserSocketsTest() override { User().Sockets->Dispose(); }

    // Returns the newest socket of the transport, so Subscribe must have opened one by the time it
    // returns. The reference belongs to wire.
    PushSocket& Listen(const std::string& pool, bool isEncrypted = true) {
        UserSockets::Init(isEncrypted ? WebSocketSettings{"host", 8, "push"}
                                      : WebSocketSettings{"127.0.0.1", 8, "push", true});
        User().Sockets->Subscribe(ServerSocketChannel{.Name = "of:" + pool, .Pool = pool});
        return *wire->sockets.back().Get();
    }

    const Keep<ScriptedTransport> wire = Make<ScriptedTransport>();
    int refreshes = 0;
};
} // namespace

TEST_F(UserSocketsTest, AGiftComesOnceOverAnEncryptedLine) {
    const auto asking = Game::GetServerUserInfo.AnswerInstead([this] { ++refreshes; });
    PushSocket& socket = Listen("own");
    const auto push = [&](const char* more) {
        return R"({"serv":{"7":{"drop":[)" + WriteJson(ServerDrop{"gift", {ItemCount(Coins, 5)}}) + "]}}" +
               more + "}";
    };
    // The totals start from 500 coins. A gift adds 5, but a tm counts once: 1800000000 takes 505
    // to 510, its repeat leaves 510, and 1800000001 gives 515. Items in a push set the count
    // outright.
    const std::pair<std::string, int> pushes[] = {
        {push(""), 505},
        {push(R"(,"tm":1800000000)"), 510},
        {push(R"(,"tm":1800000000)"), 510}, // a channel that is opened anew says it again
        {push(R"(,"tm":1800000001)"), 515},
        {R"({"user":{"items":{"1":600}}})", 600},
    };
    for (const auto& [text, coins] : pushes) {
        socket.Received.Raise(text);
        EXPECT_EQ(Count(Coins), coins) << text;
    }
    // The 600 reaches Count but not the profile's own items, which hold the 500 and three gifts of
    // 5.
    EXPECT_EQ(Profile().GetItems().GetCount(Coins), 515);
    EXPECT_EQ(refreshes, 0);
}

TEST_F(UserSocketsTest, APushOverAnOpenLineGivesNothingAndTakesNothing) {
    const auto asking = Game::GetServerUserInfo.AnswerInstead([this] { ++refreshes; });
    const std::string riches =
        Format(R"({"items":{"1":9000},"level_data":{}})", WriteJson(ServerLevelData{.LevelId = 70}));
    const std::pair<std::string, int> pushes[] = {
        {R"({"user":)" + riches + "}", 1},
        {R"({"users":{"7":)" + riches + "}}", 1},
        {R"({"payment":[{"id":1,"cnt":5}]})", 1},
        {R"({"admin":{"level_result":true}})", 1},
        {R"({"user":{"info":{"golden_name":2000000000}},"debug_console":1,"tester":1})", 0},
        {R"({"serv":{"7":{"drop":[)" + WriteJson(ServerDrop{"gift", {ItemCount(Coins, 5)}}) + "]}}}", 1},
        {R"({"serv":{"7":{"profile":)" + riches + "}}}", 1},
    };
    const auto state = [] {
        return std::tuple(Count(Coins), Profile().GetItems().GetCount(Coins), User().Level(),
                          User().GoldenName->IsGoldenName(), User().IsTester, bool(Game::IsDebugConsole));
    };
    const auto before = state();
    PushSocket& socket = Listen("own", false);
    for (const auto& [text, asked] : pushes) {
        socket.Received.Raise(text);
        EXPECT_EQ(state(), before) << text;
        EXPECT_EQ(std::exchange(refreshes, 0), asked) << text;
    }

    const auto inARoom = ReadJson<ServerUser>(riches);
    Game::Global->Users->CreateUser("7", &inARoom, false, true);
    EXPECT_EQ(state(), before);
    // The same record does count when it comes through Receive, so the unchanged state above is
    // not due to a malformed text.
    Receive(R"({"user":)" + riches + "}");
    EXPECT_EQ(std::pair(Count(Coins), User().Level()), std::pair(9000, 70));
}

TEST_F(UserSocketsTest, EachPoolThatWasDeafForLongHasTheStateAskedFor) {
    const auto asking = Game::GetServerUserInfo.AnswerInstead([this] { ++refreshes; });
    Listen("own").Opened.Raise();
    EXPECT_EQ(refreshes, 0);

    // Sockets are numbered in the order they are made: own is 0, team is 1, and the next attempt
    // for team is 2.
    Listen("team").Closed.Raise(PushSocket::AbnormalClosure); // it has never been open
    Pass(5);
    Engine::RunSeconds(5.1);
    wire->sockets.at(2)->Opened.Raise();
    EXPECT_EQ(refreshes, 1);

    for (const int broken : {0, 2}) wire->sockets[broken]->Closed.Raise(PushSocket::AbnormalClosure);
    Pass(5);
    Engine::RunSeconds(5.1);
    for (const int reopened : {3, 4}) {
        // Reset for each socket, so that a request made for one pool cannot pass for the other's.
        refreshes = 0;
        wire->sockets.at(reopened)->Opened.Raise();
        EXPECT_GT(refreshes, 0) << reopened;
    }
}

TEST_F(UserSocketsTest, AChannelNamesItsTcpServer) {
    User().Settings->WasCommunityJoinReward = true;
    const std::string news = R"({"user":{"cmmnt":{"id":5}}})";
    LocalServer pusher([&](auto& client) {
        // The news goes out as its length and then its text, here $27 before 27 bytes.
        if (client.ReadUntil("\r\n") == "subscribe ch:7\r\n")
            client.Write(Format("${}\r\n{}", news.size(), news));
        client.WaitForItsEnd();
    });
    UserSockets::Init({UserSocketSettings{"db1", "127.0.0.1", pusher.port}});
    EXPECT_THROW(User().Sockets->Subscribe(ServerSocketChannel{.Name = "ch:7", .ServerId = "db2"}),
                 std::runtime_error);
    Receive(R"({"user":{"channels":{"own":{"name":"ch:7","db":"db1"}}}})");
    EXPECT_TRUE(PollUntil([] {
        Engine::RunFrames(10);
        return User().Community->Id() == 5;
    }));
    // The pusher waits for its client to end and is destroyed before the fixture's destructor
    // runs, so the line has to be closed here.
    User().Sockets->Dispose();
}
