/*
 * Tests the push connection on three levels: the reader that cuts length-prefixed payloads out of
 * a byte stream, the TCP controller against a local server, and the web socket controller, mostly
 * against the fake sockets of the wire. Open() hooks a controller's connect, disconnect and text
 * events into one shared list, so that a test can check both what was reported and in which order.
 * Tests raise socket events by hand, or run frames until an expected text turns up in that list.
 */
#include "WireTest.h"
#include "engine/net/LocalServer.h"
#include "engine/net/SocketFrames.h"
#include "engine/time/Clock.h"
#include "net/push/SocketController.h"
#include "net/push/WebSocketController.h"

#include <atomic>

namespace {
using testing::ElementsAre;
using Texts = std::vector<std::string>;

class PushTest : public WireTest {
protected:
    template <class T, class... Args>
    Keep<T> Open(Args&&... args) {
        const auto controller = Make<T>(std::forward<Args>(args)...);
        controller->OnConnect.Add(controller, [this](auto*) { news.push_back("connected"); });
        controller->OnDisconnect.Add(controller,
                                     [this](auto*, const std::string& why) { news.push_back(why); });
        controller->OnDataStringReceive.Add(controller,
                                            [this](const std::string& text) { news.push_back(text); });
        return controller;
    }
    Keep<WebSocketController> OpenWeb(WebSocketSettings settings = {"host", 8, "push"}) {
        return Open<WebSocketController>(UserSocketSettings{"wss"}, settings);
    }
    // Looks through the whole list, so a text that arrived before the call counts as heard too.
    bool Hears(const std::string& text) {
        return PollUntil([&] {
            Engine::RunFrames(10);
            return std::ranges::count(news, text) > 0;
        });
    }

    Texts news;
};
} // namespace

TEST(FrameReader, CutsPayloadsOutOfAnyPieces) {
    // In the first case the noise before the first $ is skipped, and the length 3 makes "$\r\n" a
    // payload although it looks like the start of a frame. In the second, a length of 0 yields no
    // payload and the half-received last one is held back. A negative, malformed or overflowing
    // length marks the stream as lost: payloads cut before it are kept, and the "b" after it is
    // not read.
    const struct {
        std::string bytes;
        Texts payloads;
        bool isLost;
    } cases[] = {
        {"noise$4\r\npong\r\n$3\r\n$\r\n", {"pong", "$\r\n"}, false},
        {"$0\r\n$1\r?\na$9\r\nhalf", {"a"}, false},
        {"$1\r\na$-1\r\n$1\r\nb", {"a"}, true},
        {"$1x\r\n", {}, true},
        {"$99999999999999999999999", {}, true},
    };
    for (const auto& [bytes, payloads, isLost] : cases) {
        FrameReader whole, piecewise;
        EXPECT_EQ(whole.Read(bytes), payloads);
        EXPECT_EQ(whole.IsLost(), isLost) << bytes;
        Texts read;
        // Feeding single bytes puts a break at every possible place, inside lengths and line ends
        // too.
        for (const char byte : bytes)
            for (const std::string& payload : piecewise.Read({&byte, 1})) read.push_back(payload);
        EXPECT_EQ(read, payloads);
    }
}

TEST_F(PushTest, ATcpLinkComesBackWithItsChannelsAndAFreshReader) {
    Texts heard;
    {
        LocalServer server([&](auto& client) {
            heard.push_back(client.ReadUntil("\r\n"));
            // The first connection promises 50 bytes and ends after 7. If the reader were kept for
            // the next connection, its "$2\r\n{}" would be swallowed as part of the missing 43.
            if (heard.size() == 1) return client.Write("$50\r\ncut off");
            client.Write("$2\r\n{}");
            heard.push_back(client.ReadUntil("\r\n"));
        });
        const auto controller = Open<SocketController>(UserSocketSettings{"1", "127.0.0.1", server.port}, -1);
        // A channel name with a line break would reach the server as two command lines, so it is
        // left out and just team:1 is subscribed.
        controller->Subscribe(Texts{"a\r\nflush", "team:1"}, "pool");
        EXPECT_TRUE(Hears("{}"));
        EXPECT_TRUE(controller->IsConnectedToChannel("team:1", "pool"));
        controller->Dispose();
    }
    // One subscribe for each of the two connections: the channel is asked for again without a new
    // call to Subscribe().
    EXPECT_THAT(heard, ElementsAre("subscribe team:1\r\n", "subscribe team:1\r\n", "unsubscribe team:1\r\n"));
    EXPECT_THAT(news, ElementsAre("connected", "!IsConnected", "connected", "{}", "End Connection"));
}

TEST_F(PushTest, ASilentTcpLinkIsPingedAndThenReplaced) {
    std::atomic<int> pings = 0;
    LocalServer server([&](auto& client) {
        while (client.ReadUntil("\n") == "ping\n")
            if (++pings == 1) client.Write("$4\r\npong");
    });
    // The clock jumps 61 seconds, one more than the interval of 60 given to the controller, so a
    // ping falls due without a real minute passing.
    const auto passMinute = [] {
        Clock::HoldUtc(Clock::Utc() + 61);
        Engine::RunSeconds(2);
    };
    const auto controller = Open<SocketController>(UserSocketSettings{"1", "127.0.0.1", server.port}, 60);
    controller->Connect();
    ASSERT_TRUE(Hears("connected"));
    passMinute();
    ASSERT_TRUE(Hears("pong"));
    passMinute();
    EXPECT_TRUE(PollUntil([&] { return pings == 2; }));
    // The second ping stays unanswered, but the link is reported as broken only after another
    // interval has passed.
    EXPECT_THAT(news, ElementsAre("connected", "pong"));
    passMinute();
    EXPECT_TRUE(Hears("On waitingForPong"));
    controller->Dispose();
}

TEST_F(PushTest, APoolChangesItsSocketWithoutAGap) {
    const auto controller = OpenWeb();
    const auto& sockets = wire->sockets;
    controller->Subscribe("a", "p");
    sockets[0]->Opened.Raise();
    // "a" is known already, and names with & or a comma would change the meaning of the address,
    // so the new socket asks for a,b.
    controller->Subscribe(Texts{"a", "b", "c&admin=1", "d,e"}, "p");
    // A channel that the pool already has opens no further socket.
    controller->Subscribe("b", "p");
    ASSERT_EQ(sockets.size(), 2u);
    EXPECT_EQ(sockets[1]->Address, "wss://host:8/push/msub?id=a,b");
    // The old socket still delivers until its successor has opened; what it receives after that is
    // dropped.
    sockets[0]->Received.Raise("old");
    sockets[1]->Opened.Raise();
    sockets[0]->Received.Raise("too late");
    sockets[1]->Received.Raise("new");
    EXPECT_TRUE(sockets[0]->isClosed);

    controller->OnApplicationUnFocus();
    // Losing the focus closes the socket but keeps the channels, which is why regaining it can
    // open a third socket.
    EXPECT_TRUE(sockets[1]->isClosed && controller->IsConnectedToChannel("b", "p"));
    controller->OnApplicationFocus();
    sockets.at(2)->Opened.Raise();
    controller->Unsubscribe(Texts{"a", "b"}, "p");
    EXPECT_TRUE(sockets[2]->isClosed);
    // Three sockets were opened, yet "connected" is reported once, since the pool did not lose its
    // link in between.
    EXPECT_THAT(news, ElementsAre("connected", "old", "new"));
}

TEST_F(PushTest, OnlyAFailedSocketIsReplaced) {
    // A normal close, 1000, is neither reported nor repaired. A policy violation, 1008, is
    // reported but not retried, while 1001, 1006 and a close after an error are both reported and
    // retried.
    const struct {
        int code;
        bool afterError, told, replaced;
    } cases[] = {{1000, false, false, false},
                 {1001, false, true, true},
                 {1008, false, true, false},
                 {1006, false, true, true},
                 {1009, true, true, true}};
    for (const auto& [code, afterError, told, replaced] : cases) {
        wire->sockets.clear();
        news.clear();
        const auto controller = OpenWeb();
        controller->Subscribe("a", "p");
        const auto socket = wire->sockets[0];
        socket->Opened.Raise();
        if (afterError) socket->Failed.Raise("too big");
        socket->Closed.Raise(code);
        // 4.9 and then 5.1 seconds enclose the delay of five seconds before a new socket is
        // opened.
        Engine::RunSeconds(4.9);
        EXPECT_EQ(wire->sockets.size(), 1u);
        Engine::RunSeconds(0.2);
        EXPECT_EQ(wire->sockets.size(), 1u + replaced) << code;
        EXPECT_EQ(news.back() == "CheckConnection", told) << code;
    }
}

TEST_F(PushTest, AServerThatRestartsIsFoundAgain) {
    Transport::Use(Make<NetworkTransport>());
    // Taken from the back: the first three connections are closed with 1013, 1012 and 1001, and
    // the fourth gets the news.
    std::vector codes{1001, 1012, 1013};
    LocalServer server([&](auto& client) {
        client.Write(Greeting(client.ReadUntil("\r\n\r\n")));
        if (codes.empty()) return client.Write(Frame(Letters, "news"));
        client.Write(CloseWith(codes.back()));
        codes.pop_back();
        client.WaitForItsEnd();
    });
    const auto controller = OpenWeb({"127.0.0.1", server.port, "push", true});
    controller->Subscribe("a", "p");
    EXPECT_TRUE(Hears("news"));
    controller->Disconnect();
}

TEST_F(PushTest, OnlyThisMachineMayGoWithoutEncryption) {
    // Both settings ask for a plain link, but the request is honoured just for the loopback
    // address.
    OpenWeb({"host", 8, "push", true})->Subscribe("a", "p");
    OpenWeb({"127.0.0.1", 8, "push", true})->Subscribe("a", "p");
    EXPECT_TRUE(wire->sockets[0]->Address.starts_with("wss:"));
    EXPECT_TRUE(wire->sockets[1]->Address.starts_with("ws:"));
}
