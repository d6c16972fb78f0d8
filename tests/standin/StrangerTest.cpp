#include "StandInTest.h"
#include "engine/data/Files.h"
#include "engine/net/TcpClient.h"
#include "engine/net/WebSocket.h"
#include "engine/time/Clock.h"
#include "net/operations/UserOperations.h"
#include "net/query/SignedRequest.h"
#include "profile/UserData.h"
#include "profile/UserRegisterData.h"
#include "standin/StandInPort.h"
#include "standin/teams/TeamChanges.h"

#include <filesystem>

using testing::HasSubstr;

namespace {
/// Somebody else on this machine has found the port, and knows what goes over the wire. An honest player is
/// there, too: the game itself, in the server's process.
class StrangerTest : public StandInTest {
protected:
    StrangerTest() {
        Connect();
        port = Make<StandInPort>(Keep(server.Get()), 0);
    }

    /// Any bytes; gives all that comes until the server closes, or for a moment.
    std::string SendBytes(const std::string& bytes, int frames = 20) {
        TcpClient& client = *clients.emplace_back(std::make_unique<TcpClient>("127.0.0.1", Number()));
        std::string answer;
        try {
            while (client.Poll() == TcpClient::State::Connecting) Engine::Frame();
            client.Write(bytes);
            for (int frame = 0; frame < frames; ++frame) {
                Engine::Frame();
                client.CanWrite(); // sends the rest
                answer += client.Read();
            }
        } catch (const ConnectionError&) {
            // hung up on
        }
        return answer;
    }
    static std::string Request(const std::string& file, const std::string& json,
                               const std::string& headers = "") {
        return "POST /" + file + " HTTP/1.1\r\nHost: 127.0.0.1\r\n" + headers +
               "Content-Length: " + std::to_string(json.size() + 32) + "\r\n\r\n" +
               SignedRequest::Signature(json) + json;
    }
    Json Post(const std::string& file, const Json::Map& members) {
        const std::string answer = SendBytes(Request(file, Json(members).Print()));
        std::string fault;
        return Json::Parse(answer.substr(std::min(answer.size(), answer.find("\r\n\r\n"))), fault);
    }

    struct Keys {
        std::string muid, mauthKey, uid, authKey;
    };
    Keys Register() {
        const Json install = Post("reg_guest.php", {});
        Keys keys{install["muid"].Text(), install["mauth_key"].Text()};
        const Json account = Post("get_profile.php", {{"muid", keys.muid}, {"mauth_key", keys.mauthKey}});
        keys.uid = account["uid"].Text();
        keys.authKey = account["auth_key"].Text();
        return keys;
    }
    Json Act(const Keys& keys, Json::Map members) {
        members["uid"] = keys.uid;
        members["auth_key"] = keys.authKey;
        return Post("api.php", members);
    }
    int Number() const {
        const std::string& address = port->Address();
        return std::stoi(address.substr(address.rfind(':') + 1));
    }
    /// What a WebSocket that asks for these channels is sent while the server does something.
    std::string Overhear(const std::string& channels, const std::function<void()>& deed) {
        const auto socket =
            WebSocket::Connect("ws://127.0.0.1:" + std::to_string(Number()) + "/push/msub?id=" + channels);
        std::string heard;
        socket->Received.Add(socket, [&](const std::string& text) { heard += text; });
        const auto wait = [&] {
            for (int frame = 0; frame < 30; ++frame) Engine::Frame(), socket->Deliver();
        };
        wait();
        deed();
        wait();
        return heard;
    }

    Keep<StandInPort> port;
    std::vector<std::unique_ptr<TcpClient>> clients; ///< some never hang up
};
} // namespace

TEST_F(StrangerTest, NothingThatIsSentKeepsTheServerFromOthers) {
    const std::string good = Request("reg_guest.php", "{}");
    const std::string socket =
        "GET /push/msub?id=a HTTP/1.1\r\nHost: 127.0.0.1\r\nUpgrade: websocket\r\nConnection: Upgrade\r\n"
        "Sec-WebSocket-Key: dGhlIHNhbXBsZSBub25jZQ==\r\nSec-WebSocket-Version: 13\r\n\r\n";
    const std::pair<const char*, std::string> cases[] = {
        {"two requests at once", good + good},
        {"a request and a half", good + good.substr(0, good.size() / 2)},
        {"half a head", "POST /api"},
        {"half a request", good.substr(0, good.size() - 5)},
        {"more than was announced", good + std::string(100'000, 'x')},
        {"an endless header", "GET / HTTP/1.1\r\nX: " + std::string(2'000'000, 'x')},
        {"an endless body",
         "POST /api.php HTTP/1.1\r\nContent-Length: 2000000000\r\n\r\n" + std::string(6'000'000, 'x')},
        {"a length below nothing", "POST /api.php HTTP/1.1\r\nContent-Length: -1\r\n\r\nx"},
        {"another protocol", "PRI * HTTP/2.0\r\n\r\nSM\r\n\r\n" + std::string(100, '\1')},
        {"a request behind a WebSocket", socket + good},
        {"an endless message", socket + "\x81\xff" + std::string(1'000'000, '\x7f')},
    };
    for (const auto& [what, bytes] : cases) {
        SendBytes(bytes);
        EXPECT_THAT(SendBytes(good), HasSubstr("mauth_key")) << "after " << what;
    }
    for (int i = 0; i < 300; ++i) SendBytes(i % 2 ? socket : good.substr(0, 60), 0);
    EXPECT_THAT(SendBytes(good), HasSubstr("mauth_key")) << "after a crowd";
}

TEST_F(StrangerTest, APageFromElsewhereIsSentAway) {
    const std::string own = "127.0.0.1:" + std::to_string(Number());
    for (const auto& [origin, isOwn] : {std::pair<std::string, bool>{"http://" + own, true},
                                        {"http://" + own + ".example.com", false},
                                        {"http://example.com:" + std::to_string(Number()), false},
                                        {"null", false}}) {
        const std::string header = "Origin: " + origin + "\r\n";
        EXPECT_EQ(SendBytes(Request("reg_guest.php", "{}", header)).find("mauth_key") != std::string::npos,
                  isOwn)
            << origin;
        const std::string answer =
            SendBytes("GET /push/msub?id=a HTTP/1.1\r\nHost: " + own + "\r\n" + header +
                      "Upgrade: websocket\r\nConnection: Upgrade\r\nSec-WebSocket-Key: "
                      "dGhlIHNhbXBsZSBub25jZQ==\r\nSec-WebSocket-Version: 13\r\n\r\n");
        EXPECT_EQ(answer.starts_with("HTTP/1.1 101"), isOwn) << origin;
    }
}

TEST_F(StrangerTest, ARequestActsForTheAccountOfItsKeysAlone) {
    const Keys stranger = Register();
    const std::string muid = AccountKeys::Current().MobileUid;
    const Json record = Json::Map{{"req", Json::Map{{"action", "log"}, {"seq", 4'000'000'000}}}};
    EXPECT_FALSE(
        Act(stranger, {{"action", "fllogs2"}, {"muid", muid}, {"logs", Json::List{record}}})["error"]);
    Ask(UserNameOperation({.FirstName = "Rosie"}));
    gateway->ForceLog();
    Engine::RunSeconds(5);
    EXPECT_EQ(Account().Name, "Rosie") << "the journal of the install is still heard";

    const Keys borrowed{.uid = Account().Uid, .authKey = stranger.authKey};
    EXPECT_TRUE(Act(borrowed, {{"action", "online"}})["error"]);
}

TEST_F(StrangerTest, OnlyMembersHearWhatIsSaidInATeam) {
    const Keys stranger = Register();
    StandInAccount& guest = *server->Accounts.Find(stranger.uid);
    Account().Level = guest.Level = 40;
    const auto team = [&] {
        return TeamChanges(*server, StandInTeams(*server).Require(1), StandInServer::Now());
    };
    team().Enter(Account().Uid);
    const auto say = [&] { team().Say(Account().Uid, "the secret recipe"); };
    EXPECT_EQ(Overhear("team:1,ch:" + Account().Uid + ",room:" + Account().Uid + ":1", say), "");

    team().Enter(guest.Uid);
    const std::string channel = StandInTeams(*server).MembershipOf(guest).Channel->Name;
    EXPECT_THAT(Overhear(channel, say), HasSubstr("the secret recipe"));
    team().Leave(guest.Uid);
    EXPECT_THAT(Overhear(channel, [&] { team().Say(Account().Uid, "the new one"); }),
                testing::Not(HasSubstr("the new one")));
}

TEST_F(StrangerTest, KeysAreGoodEvenIfTheServerHasForgottenEverything) {
    const Keys honest = Register();
    ASSERT_FALSE(Act(honest, {{"action", "online"}})["error"]);
    const std::string own = Account().Uid;
    port = nullptr;
    std::filesystem::remove_all(StandInServer::UsualFolder());
    RestartServer();
    port = Make<StandInPort>(Keep(server.Get()), 0);

    EXPECT_TRUE(Act({.uid = honest.uid, .authKey = NewSecret()}, {{"action", "online"}})["error"]);
    EXPECT_TRUE(Act({.uid = own, .authKey = honest.authKey}, {{"action", "online"}})["error"]);
    EXPECT_FALSE(Act(honest, {{"action", "online"}})["error"]);
    Game::User->RegisterData->ChangeUid(own, "a key of former times");
    Connect();
    EXPECT_EQ(Account().Uid, own);
    const Keys next = Register();
    EXPECT_THAT(next.uid, testing::AllOf(testing::Ne(own), testing::Ne(honest.uid)));
}

TEST_F(StrangerTest, ADamagedFileOfTheServerIsReplacedByTheOneBefore) {
    const Keys honest = Register();
    for (const std::string name : {"Ann", "Bea"}) {
        server->Accounts.Find(honest.uid)->Name = name;
        Act(honest, {{"action", "online"}});
    }
    port = nullptr;
    const std::string folder = StandInServer::UsualFolder();
    for (const std::string& file : {std::string("/common.json"), "/players/" + honest.uid + ".json"})
        Files::WriteBytes(folder + file, "{\"uid\":");
    const std::int64_t firstStart = server->FirstStart;
    Clock::Simulate(Clock::Utc() + 100);
    RestartServer();
    EXPECT_EQ(server->Accounts.Find(honest.uid)->Name, "Ann");
    EXPECT_EQ(server->FirstStart, firstStart);
}

TEST_F(StrangerTest, AFolderThatIsClosedForAWhileCostsNobodyTheirAccount) {
    const Keys honest = Register();
    server->Accounts.Find(honest.uid)->Name = "Ann";
    Act(honest, {{"action", "online"}});
    port = nullptr;
    const std::filesystem::path players = StandInServer::UsualFolder() + "/players",
                                aside = players.string() + "2";
    std::filesystem::rename(players, aside);
    std::filesystem::create_symlink(players, players); // nobody can open what leads to itself
    RestartServer();
    port = Make<StandInPort>(Keep(server.Get()), 0);
    Act(honest, {{"action", "online"}});

    std::filesystem::remove(players);
    std::filesystem::rename(aside, players);
    Act(honest, {{"action", "online"}});
    EXPECT_EQ(server->Accounts.Find(honest.uid)->Name, "Ann");
}

TEST_F(StrangerTest, NoRequestIsTooMuchWork) {
    const Keys stranger = Register();
    const auto online = [](std::size_t count, std::size_t bytes = 0) {
        return Json::List(count, Json::Map{{"action", "online"}, {"x", std::string(bytes, 'x')}});
    };
    const auto send = [&](const char* action, const char* key, Json::List list) {
        return Act(stranger, {{"action", action}, {key, std::move(list)}});
    };
    EXPECT_EQ(send("requests", "requests", online(1000))["responses"].Count(), 1000u);
    EXPECT_TRUE(send("requests", "requests", online(1001))["error"]);
    EXPECT_TRUE(send("requests", "requests", online(3, 100'000))["error"]);
    EXPECT_TRUE(send("fllogs2", "logs", online(1001))["error"]);
    const Json nested =
        send("requests", "requests", {Json::Map{{"action", "requests"}, {"requests", online(1)}}});
    EXPECT_TRUE(nested["responses"][0]["error"]);

    const Json whole = Json::Map{{"action", "getrating"}, {"from", 1}, {"to", 1000}};
    const Json ratings = send("requests", "requests", Json::List(1000, whole))["responses"];
    EXPECT_FALSE(ratings[0]["error"]);
    EXPECT_TRUE(ratings[999]["error"]);

    Json::List friends(1000, "0");
    friends[999] = Account().Uid;
    EXPECT_EQ(send("getuids", "fuids", friends)["users"].Count(), 1u);
    friends.insert(friends.begin(), "0");
    EXPECT_EQ(send("getuids", "fuids", friends)["users"].Count(), 0u);
}

TEST_F(StrangerTest, InventedPlayersGiveWayAndWhoPlaysStays) {
    const Keys honest = Register(); // comes with a game from elsewhere, and plays on
    for (const int level : {60, 61}) {
        Act(honest, {{"action", "profile"},
                     {"serv_user", Json::Map{{"level_data", Json::Map{{"level_id", level}}}}}});
        Clock::Simulate(Clock::Utc() + 100);
    }
    for (std::size_t i = 0; i < StandInAccounts::MostPlayers + 5; ++i) server->Accounts.Create().Level = 60;
    EXPECT_LE(server->Accounts.All.size(), StandInAccounts::MostPlayers);
    EXPECT_EQ(server->Accounts.Find(honest.uid)->Level, 61);
    EXPECT_FALSE(Register().uid.empty());

    for (StandInAccount& account : server->Accounts.All) {
        account.Level = 60;
        account.RegisterTime = StandInServer::Now() - 1000 * 86400;
        account.LastSeen = StandInServer::Now() - 100 * 86400;
    }
    EXPECT_TRUE(Register().uid.empty()) << "all of them may come back";
    server->Accounts.Find(honest.uid)->LastSeen -= 300 * 86400;
    const Keys newcomer = Register();
    EXPECT_FALSE(newcomer.uid.empty());
    EXPECT_FALSE(server->Accounts.Find(honest.uid));
    Register(); // takes the newcomer's place
    EXPECT_NE(Register().uid, newcomer.uid) << "who comes back would play another's game";
}

TEST_F(StrangerTest, NobodyFillsTheServer) {
    const Keys stranger = Register();
    const auto profile = [&](int level, std::size_t bytes) {
        return Act(stranger, {{"action", "profile"},
                              {"serv_user", Json::Map{{"level_data", Json::Map{{"level_id", level}}},
                                                      {"sett", Json::Map{{"x", std::string(bytes, 'x')}}}}}});
    };
    EXPECT_FALSE(profile(7, 500'000)["error"]);
    EXPECT_TRUE(profile(9, 3'000'000)["error"]);
    EXPECT_EQ(server->Accounts.Find(stranger.uid)->Level, 7);

    for (std::size_t i = 0; i < StandInAccounts::MostPlayers + 20; ++i) server->Accounts.Create();
    EXPECT_LE(server->Accounts.All.size(), StandInAccounts::MostPlayers);
    EXPECT_EQ(server->Accounts.Find(stranger.uid)->Level, 7) << "who has played stays";
    EXPECT_FALSE(Ask(OnlineOperation()).IsRejected()) << "and who was sent away comes back";
}
