/*
 * Tries the TCP client against real sockets on this machine: a short talk and its end, ten million
 * bytes written at once, and connections that can't come about. Waiting goes through PollUntil,
 * which runs the network's share of frames meanwhile.
 */
#include "engine/net/TcpClient.h"
#include "LocalServer.h"

#include <gtest/gtest.h>

namespace {
bool Connects(TcpClient& client) {
    EXPECT_TRUE(PollUntil([&] { return client.Poll() != TcpClient::State::Connecting; }));
    return client.Poll() == TcpClient::State::Connected;
}
} // namespace

TEST(TcpClient, TalksAndNoticesTheEnd) {
    LocalServer server([](auto& client) { client.Write(client.ReadUntil("\n") + "bye"); });
    TcpClient client("localhost", server.port);
    EXPECT_FALSE(client.IsConnected());
    ASSERT_TRUE(Connects(client));
    EXPECT_TRUE(client.IsConnected());
    EXPECT_FALSE(client.Peek());
    EXPECT_EQ(client.Read(), "");
    EXPECT_TRUE(client.CanWrite());
    client.Write("hello\n");
    // Six bytes come back with three more, 6 + 3 = 9. Waiting for the count keeps the later Read
    // from getting half an answer.
    ASSERT_TRUE(PollUntil([&] { return client.BytesWaiting() == 9; }));
    EXPECT_EQ(client.Peek(), 'h');
    EXPECT_EQ(client.Read(), "hello\nbye");
    EXPECT_TRUE(PollUntil([&] { return !client.IsConnected(); }));
    EXPECT_THROW(client.Read(), ConnectionError);
    client.Close();
    EXPECT_THROW(client.Write("x"), ConnectionError);
}

TEST(TcpClient, KeepsWhatTheConnectionCantTakeYet) {
    std::string got;
    const std::string large(10'000'000, 'x');
    {
        LocalServer server([&](auto& client) { got = client.ReadUntil("\n"); });
        TcpClient client("127.0.0.1", server.port);
        ASSERT_TRUE(Connects(client));
        client.Write(large + "\n");
        EXPECT_TRUE(PollUntil([&] { return client.CanWrite(); }));
    }
    // The server's thread fills this string, so it is compared only after the block has destroyed
    // the server.
    EXPECT_EQ(got.size(), large.size() + 1);
}

TEST(TcpClient, AMissingServerIsAFailure) {
    int port;
    {
        // The server ends with the block, which leaves a port where nobody should be listening.
        const LocalServer server([](auto&) {});
        port = server.port;
    }
    TcpClient closed("127.0.0.1", port);
    EXPECT_FALSE(Connects(closed));
    TcpClient nobody("no such host", 80);
    EXPECT_FALSE(Connects(nobody));
}
