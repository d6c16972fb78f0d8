#pragma once

#include "UserTest.h"
#include "config/items/ItemCount.h"
#include "events/GlobalData.h"
#include "net/records/BaseApiResponse.h"
#include "profile/SendAndApply.h"
#include "profile/ServerDataUpdater.h"
#include "profile/UserData.h"
#include "profile/UserItems.h"

class LocalServiceProvider;

/// The real server on the device, and in the place of the distant one whatever the test has written down.
class TestGateway : public IServiceProvider {
public:
    TestGateway();
    ~TestGateway() override;

    Answer Send(const Operation& operation, bool needLock) override;
    BaseApiResponse* Data() const override;

    /// By action, as JSON; they also replace the device's own. Any other request to the server finds no
    /// network.
    std::map<std::string, std::string> Answers;
    /// The actions since this was last asked: "sett itembuy".
    std::string Sent() { return std::exchange(_sent, ""); }
    /// The last request with this action.
    Json RequestOf(const std::string& action) const { return Json::Parse(_requests.at(action)); }

private:
    const Keep<LocalServiceProvider> _local;
    std::string _sent;
    std::map<std::string, std::string> _requests;
};

/// A new player with the uid "7" in a loaded game without a screen: the packaged configuration, the real
/// model and the real saved profile. The clock stands still until the test moves it.
class PlayerTest : public UserTest {
protected:
    static constexpr std::int64_t Start = 1'800'000'000;
    // Of the packaged items.
    static constexpr int Coins = 1, Stars = 2;

    PlayerTest();

    /// The model is made anew from what was saved.
    void Restart();
    /// An answer of the server.
    static void Receive(std::string_view json);
    /// Into the saved profile and the model.
    static void Give(int itemId, int count);
    static void SetLevel(int level);
    /// A jump of the clock, and one tick of it.
    static void Pass(std::int64_t seconds);

    static UserData& User() { return *Game::User.Get(); }
    static BaseApiResponse& Profile() { return *Game::ServiceProvider->Data(); }
    static Item* ItemOf(int itemId);
    /// As the player sees it.
    static int Count(int itemId) { return (*User().Items)[itemId]; }
    /// The time in so many seconds, for a text of JSON.
    static std::string In(std::int64_t seconds) { return std::to_string(GameTime::Now() + seconds); }

    Keep<TestGateway> server;
};
