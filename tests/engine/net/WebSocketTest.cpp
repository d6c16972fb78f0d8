/*
 * Lets a WebSocket talk to scripted servers, good and bad, and compares what it tells with an
 * exact list. The server's script runs on its own thread and writes raw bytes made by Greeting and
 * Frame. On the test's side a Listener turns the socket's events into lines of news, and
 * UntilClosed polls the network and delivers events until the closing line has come. Each story
 * that is told to its end finishes with one "closed" and its code, whether or not the socket ever
 * opened.
 */
#include "engine/net/WebSocket.h"
#include "LocalServer.h"
#include "SocketFrames.h"
#include "engine/NoMoreThreads.h"
#include "engine/net/Network.h"

#include <gtest/gtest.h>

namespace {
/// Writes down what a socket tells.
struct Listener : Counted {
    Keep<WebSocket> socket;
    std::vector<std::string> news;

    // The handlers are added right after Connect, before the test polls or delivers, so even a
    // failure at the very start gets written down.
    explicit Listener(const std::string& address, double timeout = 20)
        : socket(WebSocket::Connect(address, timeout)) {
        socket->Opened.Add(this, [this] { news.push_back("open"); });
        socket->Received.Add(this, [this](const std::string& text) { news.push_back(text); });
        socket->Failed.Add(this, [this](const std::string& reason) {
            // A reason is text for people; a zero byte in it would mean that a buffer was taken
            // with its terminator or beyond.
            EXPECT_EQ(reason.find('\0'), reason.npos) << reason;
            news.push_back("failed");
        });
        socket->Closed.Add(this, [this](int code) { news.push_back("closed " + std::to_string(code)); });
    }
    // Polling alone moves the connection, and Deliver hands out the events, so both happen in each
    // round. The news must end with "closed", therefore nothing may be told after it within the
    // same delivery.
    std::vector<std::string> UntilClosed() {
        EXPECT_TRUE(PollUntil([&] {
            socket->Deliver();
            return !news.empty() && news.back().starts_with("closed");
        }));
        EXPECT_EQ(socket->GetState(), WebSocket::State::Closed);
        return news;
    }
};

std::string SocketAddress(const LocalServer& server) {
    return "ws" + server.Address("/room/msub?id=a,b").substr(4);
}

using News = std::vector<std::string>;
} // namespace

TEST(WebSocket, TellsEverythingInOrderWhenAsked) {
    std::string request;
    LocalServer server([&](auto& client) {
        request = client.ReadUntil("\r\n\r\n");
        // The ping must not show up in the news, and the two parts of the split message must come
        // out as one. The first part has its last flag off, and the second is a continuation.
        client.Write(Greeting(request) + Frame(Letters, "one") + Frame(Ping, "") +
                     Frame(Letters, "дв", false) + Frame(Continued, "а") + CloseWith(4001));
        client.WaitForItsEnd();
    });
    const auto listener = Make<Listener>(SocketAddress(server));
    EXPECT_TRUE(PollUntil([&] { return listener->socket->GetState() == WebSocket::State::Closed; }));
    // The socket is closed by now, yet nobody has called Deliver, so nothing may have been told.
    EXPECT_TRUE(listener->news.empty());
    EXPECT_EQ(listener->UntilClosed(), (News{"open", "one", "два", "closed 4001"}));
    EXPECT_TRUE(request.starts_with("GET /room/msub?id=a,b HTTP/1.1\r\n")) << request;
}

TEST(WebSocket, BrokenPeersEndTheConnection) {
    const struct {
        const char* what;
        std::string afterGreeting;
        News news;
    } cases[] = {
        {"gone without a word", "", {"open", "closed 1006"}},
        {"too big",
         Frame(Letters, std::string(WebSocket::LargestMessage + (1 << 20), 'x')),
         {"open", "failed", "closed 1009"}},
        {"unknown kind of frame", Frame(5, "x"), {"open", "closed 1006"}},
        {"close without a code", Frame(CloseFrame, ""), {"open", "closed 1005"}},
    };
    for (const auto& expected : cases) {
        LocalServer server([&](auto& client) {
            client.Write(Greeting(client.ReadUntil("\r\n\r\n")) + expected.afterGreeting);
            // Returning from the script ends the connection, which is what the first case wants.
            // In the others the server stays, so the end has to come from the frame that was sent.
            if (!expected.afterGreeting.empty()) client.WaitForItsEnd();
        });
        EXPECT_EQ(Make<Listener>(SocketAddress(server))->UntilClosed(), expected.news) << expected.what;
    }
}

TEST(WebSocket, ServersThatSpeakNoWebSocketFail) {
    // The empty answer stands for a server that takes the request and hangs up without a word.
    for (const char* answer : {"HTTP/1.1 404 None\r\nContent-Length: 0\r\n\r\n", "nonsense\r\n\r\n", ""}) {
        LocalServer server([&](auto& client) {
            client.ReadUntil("\r\n\r\n");
            client.Write(answer);
        });
        EXPECT_EQ(Make<Listener>(SocketAddress(server))->UntilClosed(), (News{"failed", "closed 1006"}))
            << answer;
    }
    LocalServer silent([](auto& client) { client.WaitForItsEnd(); });
    // With 0.02 seconds the timeout ends the attempt. The next socket keeps the usual 20 seconds,
    // so there it is Close that ends it, and that counts neither as opened nor as failed.
    EXPECT_EQ(Make<Listener>(SocketAddress(silent), 0.02)->UntilClosed(), (News{"failed", "closed 1006"}));
    const auto impatient = Make<Listener>(SocketAddress(silent));
    Network::Poll();
    impatient->socket->Close();
    EXPECT_EQ(impatient->UntilClosed(), News{"closed 1000"});
}

TEST(WebSocket, AResetWhileItOpensEndsTheConnection) {
    LocalServer server([](auto& client) { client.Reset(); }, LocalServer::Hasty);
    for (int i = 0; i < 200; ++i) { // some resets come between two steps of the client
        const auto listener = Make<Listener>(SocketAddress(server));
        ASSERT_EQ(listener->UntilClosed(), (News{"failed", "closed 1006"})) << i;
    }
}

TEST(WebSocket, AnAttemptThatFailsAtOnceNamesItsHost) {
    const auto listener = Make<Listener>("ws://255.255.255.255"); // no connection leads to everybody
    std::string reason;
    // A second handler beside the Listener's own, to catch the wording that the news shortens to
    // "failed".
    listener->socket->Failed.Add(listener, [&](const std::string& text) { reason = text; });
    EXPECT_EQ(listener->UntilClosed(), (News{"failed", "closed 1006"}));
    EXPECT_EQ(reason, "Can't connect to 255.255.255.255");
}

TEST(WebSocket, ClosesWithACode) {
    std::string end;
    {
        LocalServer server([&](auto& client) {
            client.Write(Greeting(client.ReadUntil("\r\n\r\n")));
            end = client.ReadBytes(8); // head, mask, code
            client.Write(CloseWith(1000));
        });
        const auto listener = Make<Listener>(SocketAddress(server));
        EXPECT_TRUE(PollUntil([&] { return listener->socket->GetState() == WebSocket::State::Open; }));
        listener->socket->Close();
        EXPECT_EQ(listener->UntilClosed(), (News{"open", "closed 1000"}));
    }
    // Two bytes of head, four of mask, two of code. A client's content is masked, so each code
    // byte is combined with the mask byte of its place: bytes 6 and 7 with 2 and 3. 1000 gives 3
    // and 232, and the first byte is the last flag 0x80 with the close kind 8.
    ASSERT_EQ(end.size(), 8u);
    EXPECT_EQ(end[0], '\x88');
    EXPECT_EQ((end[6] ^ end[2]) & 0xFF, 1000 >> 8);
    EXPECT_EQ((end[7] ^ end[3]) & 0xFF, 1000 & 0xFF);
}

TEST(WebSocket, BadAddressesMakeNone) {
    for (const char* address : {"", "http://host/", "ws://", "ws://host:99999/", "host"})
        EXPECT_THROW(WebSocket::Connect(address), std::invalid_argument) << address;
}

TEST(WebSocket, ARedirectIsNotFollowed) {
    LocalServer server([](auto& client) {
        const std::string request = client.ReadUntil("\r\n\r\n");
        // The new address would be greeted properly, so a client that followed the redirect could
        // report "open" instead of the failure.
        client.Write(request.starts_with("GET /moved")
                         ? Greeting(request)
                         : "HTTP/1.1 302 Found\r\nLocation: /moved\r\nContent-Length: 0\r\n\r\n");
    });
    EXPECT_EQ(Make<Listener>(SocketAddress(server))->UntilClosed(), (News{"failed", "closed 1006"}));
}

TEST(WebSocket, FailsWithoutAThreadThatLooksUpItsHost) {
    // The address is a name and not numbers, so it has to be looked up. The failure must arrive as
    // news, not as an exception out of Connect.
    const NoMoreThreads none;
    EXPECT_EQ(Make<Listener>("ws://localhost")->UntilClosed(), (News{"failed", "closed 1006"}));
}
