/*
 * Plays adverts through two networks that only note what they were asked to show, and checks which
 * advert is chosen, when a point has to rest, and what waits for an advert. The server's record of
 * a point lists partners by name; the controller finds the network for a name, and the state of
 * that network decides whether the point can serve. Tests therefore first tell the point, then set
 * the states of the networks. The bonus chest's balloon is tested here too, as it depends on such
 * a point.
 */
#include "PlayerTest.h"

#include "config/Settings.h"
#include "platform/adverts/AdvertisingController.h"
#include "profile/RewardScreens.h"
#include "profile/UserData.h"
#include "profile/adverts/UserAds.h"
#include "profile/rewards/UserBonusChestData.h"

namespace {
using State = AbstractMobileAdvertising::State;

// Showing never ends by itself here. A test has to call OnInterstitialClosed, made public for
// that, before the next advert can come.
struct Network : AbstractMobileAdvertising {
    Network() { Inited = true; }
    std::string Name() const override { return "test"; }
    void UpdateData(const ServerSettings&) override {}
    void StartShowReward() override { shown += "reward "; }
    void StartShowInterstitial() override { shown += "interstitial "; }
    using AbstractMobileAdvertising::OnInterstitialClosed;

    std::string shown;
};

class UserAdsTest : public PlayerTest {
protected:
    UserAdsTest() {
        Game::AdvertisingController = Make<AdvertisingController>();
        // The names are the link to the server's records: a partner called "unknown" finds no
        // network here.
        Game::AdvertisingController->Partners = {{"first", first}, {"second", second}};
        for (Network* network : {first, second}) network->CurrentRewardState = State::LOADED;
    }
    // Sends a record for this one point. The record is the inside of a JSON object, without its
    // braces.
    static void Tell(int point, const std::string& record) {
        Receive(R"({"user":{"adverts":{")" + std::to_string(point) + "\":{" + record + "}}}}");
    }
    // The list has two entries that cannot serve before two that can: index 0 has no network,
    // index 1 lacks "available", 2 is the first network and 3 the second. The reference is to the
    // model's own point, so later records show through it.
    UserAdPoint& Point(int id, const std::string& kind = "reward") {
        Tell(id, R"("type":")" + kind +
                     R"(","partners":[{"partner":"unknown","available":true},{"partner":"first"},
            {"partner":"first","available":true},{"partner":"second","available":true}])");
        return *ads.GetUserAdPoint(id);
    }

    UserAds& ads = *User().Ads;
    const Keep<Network> first = Make<Network>(), second = Make<Network>();
};
} // namespace

TEST_F(UserAdsTest, TheFirstPartnerThatCanServeIsChosen) {
    const UserAdPoint& point = Point(3);
    const auto place = [&](const UserPartnersPoint* entry) {
        return entry ? std::ranges::find(point.Partners, entry, &Keep<UserPartnersPoint>::Get) -
                           point.Partners.begin()
                     : -1;
    };
    using enum State;
    // The states are those of the two networks, the numbers the expected places in the list.
    // Loading is enough to be available but not to be loaded: with LOADING and LOADED, entry 2 is
    // available while 3 is the one to show at once.
    for (const auto& [one, two, available, loaded] : {std::tuple(LOADED, LOADED, 2, 2),
                                                      {LOADING, LOADED, 2, 3},
                                                      {FAILED, LOADING, 3, -1},
                                                      {NONE, FAILED, -1, -1}}) {
        first->CurrentRewardState = one;
        second->CurrentRewardState = two;
        EXPECT_EQ(place(point.GetAvailableRewardPartner()), available);
        EXPECT_EQ(place(point.GetLoadedRewardPartner()), loaded);
        EXPECT_EQ(ads.IsRewardAdAvailable(3, false), available >= 0);
        EXPECT_EQ(ads.IsRewardAdAvailable(3, true), loaded >= 0);
    }
    // Point 999 counts as available although no record came for it and no network is loaded. Point
    // 4, just as unknown, does not.
    EXPECT_TRUE(ads.IsRewardAdAvailable(999, true));
    EXPECT_FALSE(ads.IsRewardAdAvailable(4, false));
}

TEST_F(UserAdsTest, APointRestsAfterAnAdvertAndAfterADecline) {
    UserAdPoint& point = Point(3);
    point.SetDirty();
    EXPECT_FALSE(point.IsLoadedReward());
    // A new record ends the state after the advert, but its time is still a second ahead, so the
    // point goes on resting until that second has passed.
    Tell(3, R"("type":"banner","tm":)" + In(1));
    EXPECT_FALSE(point.IsLoadedReward());
    Pass(1);
    EXPECT_TRUE(point.IsLoadedReward());

    // The rest after a decline takes its length from the network. A new record does not shorten
    // it: after 4.9 seconds the point still rests, after 5.1 it is ready.
    first->LoadingDislineTimeout = 5;
    point.DislinePoint();
    Tell(3, "");
    Engine::RunSeconds(4.9);
    EXPECT_FALSE(point.IsLoadedReward());
    Engine::RunSeconds(0.2);
    EXPECT_TRUE(point.IsLoadedReward());
}

TEST_F(UserAdsTest, AdvertsThatTheServerAsksForComeInTurnOnceTheGameHasLoaded) {
    Point(11, "interstitial");
    Point(18, "banner");
    Point(3).SetDirty();
    first->IsInterstitialLoadedReactive = true;
    Game::IsLoaded = false;
    // Asked for while the game still loads, these have to wait. The banner at 18 and the unknown
    // point 77 are passed over and do not block the others.
    for (const char* id : {"18", "11", "77"}) Receive(std::string(R"({"show_adv":{"id":)") + id + "}}");
    Game::IsLoaded = true;
    EXPECT_EQ(first->shown, "");

    // The next answer sets the queue going. Point 11 was asked for earlier, so it comes first and
    // the reward waits until it is closed.
    Receive(R"({"show_adv":{"id":3}})");
    EXPECT_EQ(first->shown, "interstitial ");
    first->OnInterstitialClosed();
    Engine::RunSeconds(1);
    // Point 3 was marked as used at the start and is shown all the same, since the server asked
    // for it.
    EXPECT_EQ(first->shown, "interstitial reward ");
}

TEST_F(UserAdsTest, TheBalloonFliesWhileAChestCanBeHad) {
    int flying = 0; // its advert point
    const auto isVisible = UserBonusChestData::IsBalloonVisible.AnswerInstead([&] { return flying != 0; });
    const auto show =
        UserBonusChestData::ShowBalloon.AnswerInstead([&](auto* option) { flying = option->AdPoint; });
    const auto hide = UserBonusChestData::HideBalloon.AnswerInstead([&] { flying = 0; });
    UserBonusChestData& chest = *User().BonusChest;
    const BonusChestSettings& option = Game::Settings->BonusChestOptions.at(1);
    Point(option.AdPoint);
    chest.TryShowBalloonView();
    EXPECT_EQ(flying, option.AdPoint);

    // Opening the window takes the balloon away and starts the wait for the next chest.
    chest.TryShowBonusWindow(&option);
    EXPECT_EQ(flying, 0);
    // The wait has to be fully over: when exactly refreshTime has passed there is no balloon yet,
    // one second later there is.
    for (const auto& [seconds, isBack] :
         {std::pair<std::int64_t, bool>(option.refreshTime, false), {1, true}}) {
        Pass(seconds);
        chest.TryShowBalloonView();
        EXPECT_EQ(flying != 0, isBack);
    }
    // Without partners no advert can pay for the chest, so the balloon goes at once and not at the
    // next try.
    Tell(option.AdPoint, R"("partners":[])");
    EXPECT_EQ(flying, 0);
}

TEST_F(UserAdsTest, WhatWaitsForTheEndOfALevelRunsAlsoWithoutAScreen) {
    int calls = 0;
    // With no screen to wait for, the callback runs within the call and the promise is already
    // resolved.
    EXPECT_TRUE(ads.OnLevelEnd({log, [&] { ++calls; }}).IsResolved());
    EXPECT_EQ(calls, 1);
}
