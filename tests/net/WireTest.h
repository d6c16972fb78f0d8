/*
 * Puts a server that the test plays itself in place of the network. Send stores each request with
 * a pending promise; the test looks at the requests through Actions or Body, then settles the last
 * one with Answer, Break or End. WireTest puts this transport in use before it makes GameNetwork,
 * and supplies the account keys and the signing salt.
 */
#pragma once

#include "config/ConfigTest.h"
#include "core/BuildSettings.h"
#include "net/GameNetwork.h"
#include "net/Transport.h"
#include "net/operations/BaseApiRequest.h"
#include "net/query/SignedRequest.h"

/// A server that is the test: it sees the bytes that were sent, and answers each request when it likes.
class ScriptedTransport : public Transport {
public:
    struct Exchange {
        HttpRequest request;
        Promise<HttpAnswer> answer = Promise<HttpAnswer>::Pending();

        // A body starts with a signature of fixed length, which is cut off before the JSON is
        // parsed.
        Json Body() const { return Json::Parse(request.body.substr(SignedRequest::SignatureLength)); }
    };
    struct Socket : PushSocket {
        explicit Socket(const std::string& address)
            : PushSocket(address) {}
        void Deliver() override {}
        void Close() override { isClosed = true; }
        bool isClosed = false;
    };

    std::vector<Exchange> sent;
    std::vector<Keep<Socket>> sockets;
    bool reachable = true;

    /// To the last request.
    void Answer(std::string bytes) { End({HttpOutcome::Success, 200, std::move(bytes)}); }
    void Break() { End({}); }
    // Needs at least one sent request. The promise is copied first, because a Send during Resolve
    // may make sent grow and move its elements.
    void End(HttpAnswer answer) { Promise(sent.back().answer).Resolve(std::move(answer)); }
    std::vector<std::string> Actions() const {
        std::vector<std::string> actions;
        for (const Exchange& exchange : sent) actions.push_back(exchange.Body()["action"].Text());
        return actions;
    }

    bool Reachable() const override { return reachable; }
    Promise<HttpAnswer> Send(const HttpRequest& request) override {
        return sent.emplace_back(request).answer;
    }
    Keep<PushSocket> OpenSocket(const std::string& address) override {
        return sockets.emplace_back(Make<Socket>(address));
    }
};

/// A player with an account, and a scripted server.
class WireTest : public ConfigTest {
protected:
    WireTest() {
        Transport::Use(wire);
        Game::Network = Make<GameNetwork>();
        BuildSettings::Instance().releaseSigningSalt = "PepperAndNutmeg123";
    }
    // The settings are shared beyond this fixture, so the salt must not outlive the test.
    ~WireTest() override { BuildSettings::Instance().releaseSigningSalt.clear(); }

    const decltype(AccountKeys::Current)::StandIn account{
        AccountKeys::Current, [] { return AccountKeys{"77", "account-secret", "m5", "install-secret"}; }};
    const Keep<ScriptedTransport> wire = Make<ScriptedTransport>();
};
