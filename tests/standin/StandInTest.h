#pragma once

#include "UserTest.h"
#include "engine/time/Clock.h"
#include "net/GameNetwork.h"
#include "profile/ServerDataUpdater.h"
#include "profile/UserData.h"
#include "service/MobileServiceProvider.h"
#include "standin/InProcessTransport.h"

/// A new install without a screen, beside a stand-in server. Connect() gives it an account and a session.
class StandInTest : public UserTest {
protected:
    StandInTest() {
        Clock::Simulate(Clock::Utc());
        Game::Alive = true;
        Game::Network = Make<GameNetwork>();
        Game::ServerDataUpdater = Make<ServerDataUpdater>();
        LoadPackaged();
        RestartServer();
    }

    /// From its file.
    void RestartServer() {
        way = InProcessTransport::PlugIn();
        server = way->Server;
        server->Heard.Add(server,
                          [this](const std::string& what, std::string_view) { heard.push_back(what); });
    }
    /// A new gateway, as each load of the game makes one.
    void Start(bool relogin = false) {
        Game::ServiceProvider = gateway = Make<MobileServiceProvider>();
        gateway->Init(relogin);
    }
    void Connect(bool relogin = false) {
        Start(relogin);
        ASSERT_TRUE(Settled(gateway->OnConnect()).IsResolved());
    }
    /// After at most a minute of the game.
    template <class T>
    static Promise<T> Settled(Promise<T> promise) {
        for (int frame = 0; frame < 3600 && promise.IsPending(); ++frame) Engine::Frame();
        return promise;
    }
    template <class Op>
    auto Ask(const Op& operation) {
        return Settled(gateway->RequestPromise(operation));
    }
    StandInAccount& Account() const { return *server->Accounts.Find(Game::User->Uid()); }

    Ref<InProcessTransport> way;
    Ref<StandInServer> server;
    Keep<MobileServiceProvider> gateway;
    std::vector<std::string> heard; ///< the actions and endpoints that the server was asked for
};
