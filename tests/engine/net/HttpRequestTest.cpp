/*
 * Checks HttpRequest against small servers in the same process: what goes over the wire, which
 * outcome each kind of ending gives, and how connections are reused. Each test hands LocalServer a
 * function that plays the server's side on another thread. To aims a request at that server, and
 * Ask sends it and polls the network until the promise settles. Variables shared with the server's
 * function are written before it answers and read after Ask returns.
 */
#include "engine/net/HttpRequest.h"
#include "LocalServer.h"
#include "engine/data/Encoding.h"
#include "engine/net/Network.h"

#include <chrono>
#include <gtest/gtest.h>

namespace {
// Extra headers must each bring their own "\r\n". Closing the connection makes the client open a
// new one for its next request, which servers that answer once per client depend on.
std::string Answer(const std::string& status, const std::string& body, const std::string& headers = "") {
    return "HTTP/1.1 " + status + "\r\nContent-Length: " + std::to_string(body.size()) +
           "\r\nConnection: close\r\n" + headers + "\r\n" + body;
}

// Even a request that is bound to fail must be pending right after Send; results arrive while the
// network is polled. A promise that does not resolve gives a default answer.
HttpAnswer Ask(const HttpRequest& request) {
    const Promise<HttpAnswer> promise = request.Send();
    EXPECT_TRUE(promise.IsPending());
    EXPECT_TRUE(PollUntil([&] { return !promise.IsPending(); }));
    return promise.IsResolved() ? promise.Get() : HttpAnswer{};
}

HttpRequest To(const LocalServer& server) {
    HttpRequest request;
    request.address = server.Address();
    return request;
}
} // namespace

TEST(HttpRequest, SendsWhatItWasGiven) {
    std::string got;
    LocalServer server([&](auto& client) {
        got = client.ReadRequest();
        client.Write(Answer("200 OK", "привет"));
    });
    HttpRequest request;
    request.address = server.Address("/api.php?q={\"a\": 1}&b=%20");
    // The length of 3 keeps the zero byte, which would otherwise end the text after "a".
    request.body = std::string("a\0b", 3);
    request.contentType = "application/json";
    // The second value contains a line break that would start a header of its own; its text may
    // not reach the server.
    request.headers = {{"X-One", "1"}, {"X-Bad", "1\r\nX-Smuggled: 2"}};
    const HttpAnswer answer = Ask(request);
    EXPECT_TRUE(answer.IsOk());
    EXPECT_EQ(answer.bytes, "привет");
    // Having a body makes it a POST. Braces, quotes and the space are escaped, while the "%20"
    // already there must not become "%2520".
    EXPECT_TRUE(got.starts_with("POST /api.php?q=%7B%22a%22:%201%7D&b=%20 HTTP/1.1\r\n")) << got;
    // 7 bytes: 4 for the blank line that ends the headers and 3 for the body.
    EXPECT_TRUE(got.ends_with(std::string("\r\n\r\na\0b", 7)));
    EXPECT_NE(got.find("Content-Type: application/json\r\n"), std::string::npos);
    EXPECT_NE(got.find("X-One: 1\r\n"), std::string::npos);
    EXPECT_EQ(got.find("Smuggled"), std::string::npos);

    request = {};
    request.address = server.Address("/form");
    // The "&" inside the value has to be escaped, or it would begin another field.
    request.form = {{"post", "1"}, {"имя", "a&b"}};
    Ask(request);
    EXPECT_TRUE(got.ends_with("\r\n\r\npost=1&%D0%B8%D0%BC%D1%8F=a%26b")) << got;

    Ask(To(server));
    EXPECT_TRUE(got.starts_with("GET / HTTP/1.1")) << got;
}

TEST(HttpRequest, EveryEndingHasItsOutcome) {
    const struct {
        const char* what;
        std::string answer;
        HttpOutcome outcome;
        // The status is kept even when the rest fails: an answer cut off after its headers is a
        // connection error with status 200. Without a readable status line it is 0.
        int status;
    } cases[] = {
        {"empty answer", Answer("204 None", ""), HttpOutcome::Success, 204},
        {"server error", Answer("500 Broken", "why"), HttpOutcome::ProtocolError, 500},
        {"closes at once", "", HttpOutcome::ConnectionError, 0},
        {"closes early", "HTTP/1.1 200 OK\r\nContent-Length: 100\r\n\r\nhalf", HttpOutcome::ConnectionError,
         200},
        {"nonsense", "\x01\x02 nonsense\r\n\r\n", HttpOutcome::ProtocolError, 0},
        {"broken packing", Answer("200 OK", "no gzip", "Content-Encoding: gzip\r\n"),
         HttpOutcome::DataProcessingError, 200},
        {"too large", Answer("200 OK", std::string(2000, 'x')), HttpOutcome::DataProcessingError, 200},
        {"too large unpacked",
         Answer("200 OK", GzipPack(std::string(100'000, 'x')), "Content-Encoding: gzip\r\n"),
         HttpOutcome::DataProcessingError, 200},
        {"leads to a file", Answer("302 There", "", "Location: file:///etc/passwd\r\n"),
         HttpOutcome::ProtocolError, 302},
        {"leads to itself", Answer("302 There", "", "Location: /\r\n"), HttpOutcome::ProtocolError, 302},
    };
    for (const auto& expected : cases) {
        LocalServer server([&](auto& client) {
            client.ReadRequest();
            client.Write(expected.answer);
        });
        HttpRequest request = To(server);
        // The limit holds for the body as sent, 2000 bytes, and also for what it unpacks to,
        // 100000 bytes. It leaves the short bodies of the other cases alone.
        request.largestAnswer = 1000;
        const HttpAnswer answer = Ask(request);
        EXPECT_EQ(answer.outcome, expected.outcome) << expected.what << ": " << answer.error;
        EXPECT_EQ(answer.status, expected.status) << expected.what;
        EXPECT_EQ(answer.error.empty(), answer.outcome == HttpOutcome::Success) << expected.what;
    }
}

TEST(HttpRequest, ASilentServerAndAMissingOneAreConnectionErrors) {
    HttpRequest request;
    {
        // Reads until the client hangs up and never answers, so the timeout of 0.02 seconds has to
        // end the request.
        LocalServer server([](auto& client) { client.WaitForItsEnd(); });
        request = To(server);
        request.timeout = 0.02;
        EXPECT_EQ(Ask(request).outcome, HttpOutcome::ConnectionError);
    }
    EXPECT_EQ(Ask(request).outcome, HttpOutcome::ConnectionError); // nobody listens there any more
    request.address = "file:///etc/passwd";
    EXPECT_NE(Ask(request).outcome, HttpOutcome::Success);
    request.address = "";
    EXPECT_EQ(Ask(request).outcome, HttpOutcome::ConnectionError);
}

/// As after a change of network: nothing more comes on the connections that were open before.
TEST(HttpRequest, AConnectionServesWhatFollowsAtOnceAndNothingLater) {
    int connections = 0;
    LocalServer server([&](auto& client) {
        ++connections;
        // Answers three requests on one connection and then falls silent without closing it. A
        // fourth sent there would wait in vain until its timeout of 5 seconds.
        for (int request = 0; request < 3; ++request) {
            client.ReadRequest();
            client.Write("HTTP/1.1 200 OK\r\nContent-Length: 0\r\n\r\n");
        }
        client.WaitForItsEnd();
    });
    HttpRequest request = To(server);
    request.timeout = 5;
    for (int i = 0; i < 3; ++i) EXPECT_TRUE(Ask(request).IsOk());
    EXPECT_EQ(connections, 1);
    // Slightly more than 3 seconds of rest, after which the client must no longer use the open
    // connection but make a second one.
    std::this_thread::sleep_for(std::chrono::milliseconds(3100));
    EXPECT_TRUE(Ask(request).IsOk());
    EXPECT_EQ(connections, 2);
    Network::End(); // the server waits for the last one
}

TEST(HttpRequest, RequestsUnderWayEndWithTheNetwork) {
    LocalServer server([](auto& client) { client.WaitForItsEnd(); });
    const Promise<HttpAnswer> promise = To(server).Send();
    Network::Poll();
    // Ending the network closes the connection, which lets the server's thread finish. The promise
    // is neither resolved nor rejected, so no callback runs during shutdown.
    Network::End();
    EXPECT_TRUE(promise.IsPending());
}
