/*
 * Plays the mobile sign-in on simulated device services: a network is chosen by name, signed in,
 * remembered over a new start and asked for friends. The tests call Start() before they use
 * Adapter(), then ChangeAdapter and Login in that order. Answers may come some frames later, so
 * Wait turns the engine until a promise is settled. What a start remembers is kept in Preferences.
 */
#include "social/adapters/mobile/MobileAdapter.h"
#include "GameTest.h"
#include "engine/core/LogRecorder.h"
#include "engine/data/Preferences.h"
#include "engine/data/TemporaryFolder.h"
#include "engine/device/OutsideServices.h"
#include "engine/device/SimulatedServices.h"
#include "engine/device/Simulation.h"
#include "social/SocialNetwork.h"
#include "social/adapters/mobile/CodeMobileAdapter.h"

namespace {
using Ending = SimulatedAnswer::Ending;

class MobileAdapterTest : public GameTest {
protected:
    MobileAdapterTest() {
        OutsideServices::Simulate();
        Game::Social = Object::New("Social")->Add<SocialNetwork>();
    }
    template <class T>
    static Promise<T> Wait(Promise<T> promise) {
        // A promise that never settles comes back still pending after 1000 frames, so the test
        // fails on IsResolved() instead of hanging.
        for (int frame = 0; promise.IsPending() && frame < 1000; ++frame) Engine::Frame();
        return promise;
    }
    static bool Start() { return Wait(Game::Social->Init("en")).IsResolved(); }
    // Adapter() is asked again after the change, and Login is not tried if the change fails.
    static bool SignInWith(const std::string& sn) {
        return Wait(Adapter().ChangeAdapter(sn)).IsResolved() && Wait(Adapter().Login()).IsResolved();
    }
    static AbstractSocialAdapter& Adapter() { return *Game::Social->Adapter.Get(); }
    static SimulatedSignIn& Accounts(const std::string& sn) {
        return dynamic_cast<SimulatedSignIn&>(*OutsideServices::All().Accounts(sn));
    }

    // As a member it is made before the constructor's body runs, so the folder is there before the
    // services and the social network.
    TemporaryFolder folder;
};
} // namespace

TEST_F(MobileAdapterTest, EachSignInIsRememberedUntilThePlayerSignsOut) {
    const struct {
        const char *network, *child, *token;
    } cases[] = {{"gsi", "gsi", "1001"},
                 {"apple", "apple", "simulated-1001"},
                 {"fb_2", "fb", "simulated-1001"},
                 {"vk", "vk", "simulated-1001"},
                 {"mm", "mscode", ""}};
    for (const auto& one : cases) {
        SCOPED_TRACE(one.network);
        const auto log = Make<LogRecorder>();
        ASSERT_TRUE(Start());
        EXPECT_EQ(Adapter().SN(), "vk");
        EXPECT_FALSE(Adapter().IsLoggedIn);

        ASSERT_TRUE(SignInWith(one.network));
        EXPECT_EQ(Adapter().AccessToken(), one.token);
        // The second start stands for the next launch: it must find the network and its sign-in
        // without a new Login. The child may have another name than the one asked for, as "fb_2"
        // comes back as "fb".
        ASSERT_TRUE(Start());
        EXPECT_EQ(Adapter().SN(), one.child);
        EXPECT_TRUE(Adapter().IsLoggedIn);

        Adapter().Logout();
        EXPECT_FALSE(Adapter().IsLoggedIn);
        EXPECT_FALSE(*one.token && log->Has(one.token));
    }
}

TEST_F(MobileAdapterTest, ARefusedSignInLeavesNothing) {
    Start();
    Simulation::AlwaysAnswer("sign in", {Ending::Cancel});
    for (const char* network : {"gsi", "apple", "fb", "vk", "no such network"}) {
        EXPECT_FALSE(SignInWith(network)) << network;
        EXPECT_FALSE(Adapter().IsLoggedIn);
        // A change of adapter alone must leave no key, since nobody has signed in.
        EXPECT_FALSE(Preferences::Has(MobileAdapter::AdapterKey));
    }
}

TEST_F(MobileAdapterTest, TheGameStartsWhateverBecomesOfThePlatform) {
    for (const Ending ending : {Ending::Failure, Ending::Never}) {
        Preferences::SetText(MobileAdapter::AdapterKey, "of an older version");
        Simulation::Answer("sign in start", {ending});
        EXPECT_TRUE(Start());
        // An unknown saved name together with a failing platform ends at "fb", while a start with
        // nothing saved gives "vk" in the first test.
        EXPECT_EQ(Adapter().SN(), "fb");
        EXPECT_FALSE(Adapter().IsLoggedIn);
    }
}

TEST_F(MobileAdapterTest, ALateAnswerOfAnAbandonedNetworkSignsNobodyIn) {
    Start();
    Simulation::Answer("sign in", {.delay = 2});
    Adapter().Login();
    Wait(Adapter().ChangeAdapter("gsi"));
    // The answer is due after 2 seconds and 3 are run, so its time passes while another adapter is
    // in place.
    Engine::RunSeconds(3);
    EXPECT_FALSE(Adapter().IsLoggedIn);
}

TEST_F(MobileAdapterTest, TheCodeLoginKeepsItsFirstNetwork) {
    Start();
    SignInWith("mm");
    // No logout comes between the two sign-ins, so the saved network stays "mm"; the logout then
    // leaves "ok", the one asked for last.
    SignInWith("ok");
    EXPECT_EQ(CodeMobileAdapter::SavedNetwork(), "mm");
    Adapter().Logout();
    EXPECT_EQ(CodeMobileAdapter::SavedNetwork(), "ok");
}

TEST_F(MobileAdapterTest, VkTellsOfFriendsPageByPage) {
    Start();
    SimulatedSignIn& vk = Accounts("vk");
    SignInWith("vk");
    vk.answers["friends.getAppUsers"] = R"({"response":[7,8]})";
    vk.answers["users.get"] = R"({"response":[{"id":7,"first_name":"Ann","photo_100":"a.png"},{"id":8}]})";
    const SocialProfiles friends = Wait(Adapter().GetAppFriends()).Get();
    ASSERT_EQ(friends.size(), 2u);
    EXPECT_EQ(friends[0].ToString(), "7; fn:Ann; ln:; avatar:a.png; email:");
    EXPECT_EQ(vk.asked["users.get"][0].second, "7,8");

    // Page 3 asks from offset 1000, which fits pages of 500 counted from 1: (3 - 1) * 500.
    EXPECT_TRUE(Wait(Adapter().GetFriends(3)).Get().empty());
    EXPECT_THAT(vk.asked["apps.getFriendsList"], testing::Contains(testing::Pair("offset", "1000")));

    vk.answers["users.get"] = "{}";
    EXPECT_TRUE(Wait(Adapter().GetProfile()).IsRejected());
    vk.answers["apps.getFriendsList"] = R"({"error":{"error_msg":"Too many requests"}})";
    EXPECT_TRUE(Wait(Adapter().GetFriends(1)).IsRejected());
}

TEST_F(MobileAdapterTest, FacebookReadsTheGraph) {
    Start();
    SignInWith("fb");
    SimulatedSignIn& fb = Accounts("fb");
    // The bare 7 is no record and is passed over, which leaves one friend out of two entries. A
    // picture of the wrong kind costs the profile below its avatar and nothing else.
    fb.answers["me/friends"] =
        R"({"data":[{"id":"5","first_name":"Bo","picture":{"data":{"url":"b.png"}}},7]})";
    fb.answers["/me"] = R"({"first_name":"Robin","picture":"no record"})";
    const SocialProfiles friends = Wait(Adapter().GetAppFriends()).Get();
    ASSERT_EQ(friends.size(), 1u);
    EXPECT_EQ(friends[0].Avatar, "b.png");
    EXPECT_EQ(Wait(Adapter().GetProfile()).Get().ToString(), "; fn:Robin; ln:; avatar:; email:");
    EXPECT_TRUE(Wait(Adapter().GetFriends(1)).IsRejected());

    Simulation::Answer("account", {Ending::Cancel});
    EXPECT_TRUE(Wait(Adapter().Share("https://spoonful.example")).IsResolved());
}
