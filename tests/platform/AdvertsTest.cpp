/*
 * Plays whole adverts against a simulated network and checks what the game hears, reports and
 * pays. Serve sends the ad points and the partner's settings and gives the partner time to load;
 * Show or RewardedAdvert then starts an advert, which ends as the last Simulation::Answer laid
 * down. Simulated time moves just when a test runs seconds or frames, so the lengths of these runs
 * decide which timeouts are reached. The later tests put other partners, a hosting page, the offer
 * wall and the banner through the same steps.
 */
#include "config/Settings.h"
#include "config/SoundManager.h"
#include "config/levels/LevelData.h"
#include "devtools/TestAdvertising.h"
#include "engine/data/Template.h"
#include "engine/device/SimulatedAdverts.h"
#include "engine/device/SimulatedServices.h"
#include "engine/sound/AudioSource.h"
#include "engine/ui/Canvas.h"
#include "foundation/GameTime.h"
#include "platform/PlatformTest.h"
#include "platform/adverts/HuaweiAdvertising.h"
#include "platform/adverts/RewardedAdvert.h"
#include "platform/adverts/SocialAdvertising.h"
#include "profile/UserSettings.h"
#include "profile/adverts/UserAds.h"
#include "social/SocialNetwork.h"
#include "ui/framework/windows/InfoWindow.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/hud/level/AdBannerView.h"

namespace {
// Point numbers under which Serve lists these types. The banner has 18, and the child of a point
// is ten times its number, so a watched Reward is reported as 140.
constexpr int Reward = 14, Interstitial = 11, RewardedInterstitial = 19;

class AdvertsTest : public PlatformTest {
protected:
    // The member adverts has its own initialiser, so it exists before this body hands it to Game.
    AdvertsTest() {
        Game::AdvertisingController = adverts;
        Game::User->Ads = Make<UserAds>();
        Game::Settings = Make<Settings>();
        Object::NewRect("Canvas")->Add<Canvas>();
        Game::Windows = Object::New("Windows")->Add<WindowsController>();
    }

    /// The server names the partner and gives it all points.
    void Serve(const std::string& partner = "mediation", bool isAvailable = true) {
        Json points;
        for (const auto& [id, type] : {std::pair{Reward, "reward"},
                                       {Interstitial, "interstitial"},
                                       {18, "banner"},
                                       {RewardedInterstitial, "rewarded_interstitial"}})
            points.Set(std::to_string(id),
                       Json::Map{{"type", type},
                                 {"partners",
                                  Json::List{Json::Map{
                                      {"id", id * 10}, {"partner", partner}, {"available", isAvailable}}}}});
        Game::User->Ads->Update(ReadJson<ServerUser>(Json(Json::Map{{"adverts", points}}).Print()), false);
        adverts->UpdatePartner(
            partner, {{"is_rwrd", "r"}, {"is_int", "i"}, {"is_bn", "b"}, {"ga_rwrd", "r"}, {"ga_int", "i"}});
        // Gives the partner time to load, since many tests show an advert straight after Serve.
        Engine::RunSeconds(4);
    }
    /// Which handlers a show of this point calls, while `meanwhile` plays the other side.
    std::string Show(int point, const std::function<void()>& meanwhile = [] {}) {
        // Shared with the handlers, because they may be called after Show has returned. They
        // append instead of assigning, so a second call shows up as "watchedwatched" and fails the
        // comparison.
        const auto story = std::make_shared<std::string>();
        adverts->ShowAdPoint(point, {nullptr, [story](const AdOptions&) { *story += "watched"; }},
                             {nullptr, [story] { *story += "failed"; }});
        meanwhile();
        Engine::RunSeconds(1.5);
        if (story->empty()) Engine::RunSeconds(1.5); // a reward may still follow
        // However the show ended, the game must be free again: a flag or lock left behind would
        // block the next advert or the player's input.
        EXPECT_FALSE(adverts->IsAdShowing());
        EXPECT_FALSE(Game::Locker->IsLocked);
        return *story;
    }
    static SimulatedAdverts& Network() {
        return dynamic_cast<SimulatedAdverts&>(*OutsideServices::All().adverts);
    }

    const Keep<AdvertisingController> adverts = Make<AdvertisingController>();
};

/// A network that loads nothing, and says what the test wants.
struct MutePartner : AbstractMobileAdvertising {
    using AbstractMobileAdvertising::OnInterstitialClosed,
        AbstractMobileAdvertising::OnInterstitialLoadFailed, AbstractMobileAdvertising::OnRewardClosed,
        AbstractMobileAdvertising::OnRewardLoaded, AbstractMobileAdvertising::OnRewardLoadFailed;

    std::string Name() const override { return "mute"; }
    void UpdateData(const ServerSettings&) override {}
    void StartShowReward() override {}
    void StartShowInterstitial() override {}
    void LoadRewardAd() override { ++loads; }
    void LoadInterstitialAd() override { ++loads; }

    // Counts requests of both kinds together, so a test should bring about one kind at a time.
    int loads = 0;
};
} // namespace

TEST_F(AdvertsTest, OnlyAWatchedAdvertIsReportedAndPays) {
    const struct {
        const char* name;
        SimulatedAnswer answer;
        // Seconds between the close and the reward; when empty, the network isn't told to send the
        // reward after the close.
        std::optional<float> rewardAfterClose;
        // What Watch does, and what WatchOrWait does. They differ in the reward that comes three
        // seconds after the close: too late for Watch, still paid by WatchOrWait.
        bool pays, paysWhoWaits;
    } cases[] = {
        {"watched", {}, {}, true, true},
        {"reward with the close", {}, 0, true, true},
        {"reward after the close", {}, 2, true, true},
        {"reward long after the close", {}, 3, false, true},
        {"closed early", {Ending::Cancel}, {}, false, false},
        {"broken", {Ending::Failure, "NoFill"}, {}, false, false},
    };
    for (const auto& one : cases)
        for (const bool waits : {false, true}) {
            SCOPED_TRACE(one.name);
            Serve();
            // Reports of the previous round would otherwise be counted in this one.
            gateway->sent.clear();
            Network().rewardAfterClose = one.rewardAfterClose;
            Simulation::Answer("advert", one.answer);
            ASSERT_TRUE(RewardedAdvert::IsOffered(Reward));
            const auto watched = waits ? RewardedAdvert::WatchOrWait(Reward) : RewardedAdvert::Watch(Reward);
            Engine::RunSeconds(6);

            const bool pays = waits ? one.paysWhoWaits : one.pays;
            EXPECT_EQ(watched.IsResolved(), pays);
            // WatchOrWait doesn't reject when no reward comes; its promise simply stays pending.
            // Code that waits on it must not count on hearing of a failure.
            EXPECT_EQ(watched.IsRejected(), !pays && !waits);
            ASSERT_EQ(Sent("adshow").size(), pays ? 1u : 0u);
            if (!pays) continue;
            EXPECT_EQ(Sent("adshow")[0]["adPointChild"].Integer(), Reward * 10);
            EXPECT_FALSE(RewardedAdvert::IsOffered(Reward)) << "until the server tells of the point again";
        }
}

TEST_F(AdvertsTest, NoAdvertAndARefusedReportAreFailures) {
    // Nothing has been served yet, so the refusal comes at once, without a frame being run.
    EXPECT_TRUE(RewardedAdvert::Watch(Reward).IsRejected());
    EXPECT_EQ(Show(Reward), "failed");
    Serve();
    // The advert itself runs well here; it is the refused report that must turn the promise into a
    // failure.
    gateway->refusal = "No";
    const auto watched = RewardedAdvert::Watch(Reward);
    Engine::RunSeconds(1);
    EXPECT_TRUE(watched.IsRejected());
}

TEST_F(AdvertsTest, ASecondTapNeitherPaysTwiceNorSpoilsTheFirstAdvert) {
    // The advert closes at 2 seconds and its reward comes at 3. A second tap at 0 therefore falls
    // into the advert, and one at 2.5 into the gap before the reward.
    for (const float seconds : {0.f, 2.5f}) { // while it runs, and while its reward is waited for
        SCOPED_TRACE(seconds);
        Serve();
        Network().rewardAfterClose = 1;
        Simulation::Answer("advert", {.delay = 2});
        const auto first = RewardedAdvert::Watch(Reward);
        Engine::RunSeconds(seconds);
        // Announces a further advert, so that the second tap isn't turned down merely because none
        // is loaded.
        Network().News.Raise({AdvertKind::Rewarded, AdvertNews::Type::Available}); // the next one
        const auto second = RewardedAdvert::Watch(Reward);
        Engine::RunSeconds(4);
        EXPECT_TRUE(first.IsResolved());
        EXPECT_TRUE(second.IsRejected());
    }
}

TEST_F(AdvertsTest, TheRewardWaitsUntilTheGameIsInFrontAgain) {
    Serve();
    // While this is false the outcome is held back, although the simulated advert is over within
    // the two seconds below. A few frames after it turns true the promise must resolve.
    Game::IsActive = false;
    const auto watched = RewardedAdvert::Watch(Reward);
    Engine::RunSeconds(2);
    EXPECT_TRUE(watched.IsPending());
    Game::IsActive = true;
    Engine::RunFrames(12);
    EXPECT_TRUE(watched.IsResolved());
}

TEST_F(AdvertsTest, AnInterstitialCountsOnlyWhenItWasOnTheScreen) {
    Serve();
    // An interstitial that is closed early still counts as watched, unlike a rewarded advert,
    // because it was on the screen.
    Simulation::Answer("advert", {Ending::Cancel});
    EXPECT_EQ(Show(Interstitial), "watched");
    EXPECT_EQ(Show(Interstitial), "failed") << "the next one isn't loaded yet";
    Engine::RunSeconds(5);
    Simulation::Answer("advert", {Ending::Failure, "Expired"});
    EXPECT_EQ(Show(Interstitial), "failed");
    // After a failure the next one is due in about thirty seconds. Show has already used at least
    // 1.5 of them, so at this point it must still be missing, and three seconds later it must be
    // there.
    Engine::RunSeconds(27);
    EXPECT_FALSE(adverts->IsAdvertAvailable(Interstitial));
    Engine::RunSeconds(3);
    EXPECT_TRUE(adverts->IsAdvertAvailable(Interstitial));
}

TEST_F(AdvertsTest, AnAdvertThatNeverClosesIsGivenUpAndTheNextIsShown) {
    // Partners other than "mediation" are put in by hand, under the very name that Serve is given;
    // the controller supplies "mediation" itself.
    adverts->Partners["huawei"] = Make<HuaweiAdvertising>();
    for (const char* partner : {"huawei", "mediation"}) {
        for (const int point : {Reward, Interstitial}) {
            SCOPED_TRACE(partner + (" " + std::to_string(point)));
            Serve(partner);
            Simulation::Answer("advert", {Ending::Never});
            const auto wait = [&] {
                Game::IsActive = false;
                // The limit must not strike while the game is out of sight, even when more than
                // LongestShow has passed. It has to strike once the game is in front again for
                // that long.
                Engine::RunSeconds(AbstractMobileAdvertising::LongestShow + 1);
                EXPECT_TRUE(adverts->IsAdShowing()) << "the player may still be looking at it";
                EXPECT_EQ(adverts->IsRewardUnderWay(), point == Reward);
                // The close of a rewarded advert must not end an interstitial. If it did, the
                // interstitial would count as watched, and the "failed" expected below would not
                // come.
                if (point == Interstitial) // an earlier one, at last
                    Network().News.Raise({AdvertKind::Rewarded, AdvertNews::Type::Closed});
                Game::IsActive = true;
                Engine::RunSeconds(AbstractMobileAdvertising::LongestShow + 5);
            };
            EXPECT_EQ(Show(point, wait), "failed");
            Network().Start("", AdvertKind::Rewarded);
            Engine::RunSeconds(30);
            EXPECT_EQ(Show(point), "watched");
            Engine::RunSeconds(10);
        }
        adverts->DestroyPartners();
    }
}

TEST_F(AdvertsTest, OnlyAnAdvertIsHeardWhileItIsOnHoweverItEnds) {
    Game::User->Settings = Make<UserSettings>();
    Game::Sound = Object::New("Sound")->Add<SoundManager>();
    // Gathers the clips that are playing now. It is a set, so a clip played by two sources counts
    // once.
    const auto heard = [] {
        std::set<std::string> names;
        for (const AudioSource* source : Game::Sound->Owner()->GetAll<AudioSource>())
            if (source->IsPlaying()) names.insert(source->Clip().Path());
        return names;
    };
    const std::string menu = "sound/kx_music_menu", level = "sound/kx_level_music",
                      clock = "sound/sfx/kx_time_is_running_out_loop",
                      chest = "sound/sfx/kx_waiting_for_chest_opening_loop";
    const struct {
        const char* name;
        SimulatedAnswer answer;
        // How long the advert is left on after the first second. With a delay of 2 the total of 3
        // sees it closed, and LongestShow + 2 sees the endless one given up; the reloaded one is
        // cut off by DestroyPartners instead.
        float seconds;
        bool isReloaded;
    } cases[] = {
        {"watched", {.delay = 2}, 2},
        {"closed early", {Ending::Cancel, "", 2}, 2},
        {"broken", {Ending::Failure, "NoFill", 2}, 2},
        {"never closed", {Ending::Never}, AbstractMobileAdvertising::LongestShow + 2},
        {"reloaded", {Ending::Never}, 2, true},
    };
    for (const int point : {Reward, Interstitial})
        for (const auto& one : cases) {
            SCOPED_TRACE(one.name + (" " + std::to_string(point)));
            Serve();
            Game::Sound->PlayMusic("kx_music_menu");
            Game::Sound->PlaySoundTimerLoopStart();
            Game::Sound->PlaySoundChestIdleStart();
            EXPECT_EQ(heard(), (std::set{menu, clock, chest}));
            Simulation::Answer("advert", one.answer);
            Show(point, [&] {
                EXPECT_TRUE(heard().empty());
                // These calls come while the game is muted. They must not be heard now, yet they
                // must be remembered: afterwards the level music has replaced the menu's, the
                // chest loop is gone and the clock goes on.
                Game::Sound->PlaySoundChestIdleStop();
                Game::Sound->PlaySoundWinGame();
                Game::Sound->PlayMusic("kx_level_music");
                // Applying the player's settings is a likely way to turn the sound on again by
                // mistake, hence the second check for silence.
                Game::Sound->OnActivate(); // an answer has brought the player's settings
                Engine::RunSeconds(1);
                EXPECT_TRUE(heard().empty());
                Engine::RunSeconds(one.seconds);
                if (one.isReloaded) adverts->DestroyPartners();
            });
            EXPECT_EQ(heard(), (std::set{level, clock})) << "what was called for meanwhile";
            // The next case starts with a fresh partner, so that no unfinished advert or timer of
            // this one reaches it.
            adverts->DestroyPartners();
        }
}

TEST_F(AdvertsTest, TheNextAdvertIsAskedForWhenTheServerWantsIt) {
    const auto closed = [](MutePartner& partner) {
        partner.OnRewardLoaded();
        // Closes twice on purpose: the second close must not lead to a second request.
        for (int time = 0; time < 2; ++time) partner.OnRewardClosed();
    };
    const auto failed = [](MutePartner& partner) { partner.OnRewardLoadFailed("", true); };
    const struct {
        void (*happen)(MutePartner&);
        MutePartner::ServerSettings settings;
        // Seconds until the one expected request; empty means that none may come within about
        // forty. "7.5" is no whole number and gives the same 2 as no setting, while "-1" turns the
        // request off. The interstitial rows keep to 5 and 30 whatever the settings say.
        std::optional<int> seconds;
    } cases[] = {
        {closed, {}, 2},
        {closed, {{"succ_timeout", "7"}, {"err_timeout", "20"}}, 7},
        {closed, {{"succ_timeout", "7.5"}}, 2},
        {closed, {{"succ_timeout", "-1"}}, {}},
        {failed, {{"succ_timeout", "7"}, {"err_timeout", "20"}}, 20},
        {[](MutePartner& partner) { partner.OnInterstitialClosed(); }, {{"succ_timeout", "-1"}}, 5},
        {[](MutePartner& partner) { partner.OnInterstitialLoadFailed(""); }, {{"err_timeout", "3"}}, 30},
    };
    for (const auto& one : cases) {
        // The row's index, which works because one is a reference into the array; a copy would
        // make the difference meaningless.
        SCOPED_TRACE(&one - cases);
        const auto partner = Make<MutePartner>();
        partner->UpdateServerSettings(one.settings);
        one.happen(*partner);
        // Stops half a second short and then goes half a second beyond. For 7 that means no
        // request at 6.5 and one at 7.5.
        Engine::RunSeconds(one.seconds.value_or(40) - 0.5);
        EXPECT_EQ(partner->loads, 0);
        Engine::RunSeconds(1);
        EXPECT_EQ(partner->loads, one.seconds ? 1 : 0);
    }
}

TEST_F(AdvertsTest, AnAdvertThatFollowsAnotherAtOnceIsHeardToClose) {
    const auto tell = [](AdvertNews::Type type) { Network().News.Raise({AdvertKind::Rewarded, type}); };
    Serve();
    EXPECT_EQ(Show(Reward), "watched");
    tell(AdvertNews::Type::Available); // before the game has asked for the next one
    Simulation::Answer("advert", {Ending::Never});
    // With Ending::Never no close comes by itself, so the news raised here has to end the show. No
    // reward came before it, which makes the story "failed".
    const auto closeEarly = [&] {
        Engine::RunSeconds(5);
        tell(AdvertNews::Type::Closed);
    };
    EXPECT_EQ(Show(Reward, closeEarly), "failed");
}

TEST_F(AdvertsTest, ANetworkThatSaysAllTwicePaysOnce) {
    Serve();
    // Raises all news a second time from within its own handler. That nested call finds the flag
    // set and returns at once; without the flag the handler would call itself without end.
    Network().News.Add(adverts, [isEcho = std::make_shared<bool>(false)](const AdvertNews& news) {
        if (std::exchange(*isEcho, true)) return;
        Network().News.Raise(news);
        *isEcho = false;
    });
    for (const int point : {Reward, Interstitial}) {
        EXPECT_EQ(Show(point), "watched");
        Engine::RunSeconds(10);
    }
    // The doubled close must tell of the failure once as well, not as "failedfailed".
    Simulation::Answer("advert", {Ending::Cancel});
    EXPECT_EQ(Show(Reward), "failed");
}

TEST_F(AdvertsTest, TheOfferWallTellsItsCreditsAfterItHasClosed) {
    Serve();
    AbstractMobileAdvertising& partner = *adverts->Partners.Get("mediation");
    const auto show = [&] {
        const auto story = std::make_shared<std::string>();
        partner.ShowOfferwallAd(
            {nullptr, [story](const Json& earned) { *story += " " + earned["credits"].Text(); }},
            {nullptr, [story] { *story += "closed"; }});
        Engine::RunSeconds(3);
        EXPECT_FALSE(adverts->IsAdShowing());
        return *story;
    };
    EXPECT_EQ(show(), "closed") << "none is loaded";

    // Puts an offer wall at the network's disposal; two frames are enough for the partner to learn
    // of it.
    Network().Start("wall", AdvertKind::OfferWall);
    Engine::RunFrames(2);
    // The handlers append in the order they are called, so this text also proves that the close
    // came before the credits.
    EXPECT_EQ(show(), "closed 10");
    Simulation::Answer("advert", {Ending::Failure, "Expired"});
    EXPECT_EQ(show(), "closed");
    // The wall itself closes well here and the question about the credits fails. The close must
    // still be told, and no credits with it.
    Simulation::Answer("credits", {Ending::Failure, "Offline"});
    EXPECT_EQ(show(), "closed");
}

TEST_F(AdvertsTest, AfterAReloadOnlyTheNewPartnerHearsTheNetwork) {
    Serve();
    // Holding the old partner keeps it alive after DestroyPartners, so the test can tell whether
    // it still listens.
    const Keep<AbstractMobileAdvertising> earlier = adverts->Partners.Get("mediation");
    Show(Interstitial);
    adverts->DestroyPartners();
    Serve();
    gateway->sent.clear();
    EXPECT_EQ(Show(Reward), "watched");
    EXPECT_EQ(Show(Interstitial), "watched");
    // Two adverts were shown since the list was cleared. An old partner that still listened could
    // add its own events and raise these counts.
    EXPECT_EQ(Sent("af_ad_revenue").size(), 2u);
    EXPECT_EQ(Sent("fb_ad_impression").size(), 2u);
    EXPECT_FALSE(earlier->IsInterstitialLoadedReactive);
}

TEST_F(AdvertsTest, TheOtherStoresPartnerFindsItsAdvertsByAsking) {
    adverts->Partners["huawei"] = Make<HuaweiAdvertising>();
    Serve("huawei");
    EXPECT_EQ(Show(Interstitial), "watched");
    for (int time = 0; time < 2; ++time) {
        EXPECT_EQ(Show(Reward), "watched");
        // A watched reward point isn't offered again until the server sends it anew, so each round
        // has to end with this.
        Serve("huawei");
    }
    Simulation::Answer("advert", {Ending::Failure, "7"});
    EXPECT_EQ(Show(Reward), "failed");
}

TEST_F(AdvertsTest, AHostingPageShowsEveryKindAndAlwaysGivesTheGameBack) {
    const auto page = Make<SimulatedHostPage>();
    OutsideServices::All().page = page;
    Game::Social = Object::New("Social")->Add<SocialNetwork>();
    Game::Social->Init("en", Json::Map{{"sn", "ok"}});
    // Speaks as the page does, with a JSON text raised through Called.
    const auto answer = [&](bool exists) {
        page->Called.Raise(
            Json(Json::Map{{"name", "confirmMidroll"}, {"data", Json::Map{{"isExist", exists}}}}).Print());
    };
    // The page may confirm the advert, deny it or say nothing. Silence has to count as a failure
    // after LongestShow, so that the game doesn't wait for ever.
    const std::pair<const char*, std::function<void()>> endings[] = {
        {"watched", [&] { answer(true); }},
        {"failed", [&] { answer(false); }},
        {"failed", [] { Engine::RunSeconds(SocialAdvertising::LongestShow); }},
    };
    for (const int point : {Reward, Interstitial, RewardedInterstitial})
        for (const auto& [story, ending] : endings) {
            adverts->DestroyPartners();
            adverts->Partners["social"] = Make<SocialAdvertising>();
            Serve("social");
            // This answer comes before the show and tells the partner that an advert exists; the
            // one given by ending belongs to the show itself.
            answer(true);
            EXPECT_EQ(Show(point, ending), story) << point;
            EXPECT_EQ(page->calls.back().function, "showGame");
        }
}

TEST_F(AdvertsTest, TheTestPartnerPaysForFiveSecondsOfItsWindow) {
    adverts->Partners["test_ad"] = Make<TestAdvertising>();
    // Four and six seconds lie on either side of the time the window must stay open for the
    // reward.
    for (const auto& [seconds, story] : {std::pair{4, "failed"}, {6, "watched"}}) {
        Serve("test_ad");
        Engine::RunSeconds(2);
        const auto watch = [&] {
            Engine::RunSeconds(seconds);
            Game::Windows->CloseTopScreen();
        };
        EXPECT_EQ(Show(Reward, watch), story);
    }
}

TEST_F(AdvertsTest, TheBannerMakesWayForWindowsAndIsAskedForAgainAfterAFailure) {
    Serve();
    Game::CurrentLevelReactive = Make<LevelData>();
    // Spoils the first load. The banner asks again after thirty seconds, so it is still missing at
    // 29 and on the screen at 31.
    Simulation::Answer("advert load", {Ending::Failure, "NoFill"});
    auto* banner = Template("Hud/Level/Banner").Make<AdBannerView>(Scene::Find("Canvas"));
    Engine::RunSeconds(29);
    EXPECT_FALSE(banner->IsBannerLoaded);
    Engine::RunSeconds(2);
    EXPECT_TRUE(Network().BannerShown());
    EXPECT_FLOAT_EQ(banner->BannerRect()->OwnRect().height, 80);
    EXPECT_EQ(Sent("adshow").size(), 1u);

    InfoWindow* window = InfoWindow::Of("", "");
    // No frame has run since the window was opened, so the banner must be hidden at once. Its
    // return after the close may take a moment.
    EXPECT_FALSE(Network().BannerShown());
    window->Close();
    Engine::RunSeconds(1);
    EXPECT_TRUE(Network().BannerShown());

    Game::User->Ads->GetUserAdPoint(18)->TimeWhenAvailable = GameTime::Now() + 600;
    // Opening and closing a window makes the banner decide anew whether to show itself.
    InfoWindow::Of("", "")->Close();
    Engine::RunSeconds(1);
    EXPECT_TRUE(Network().BannerShown()) << "it was loaded before its point began to rest";

    Serve("mediation", false);
    InfoWindow::Of("", "")->Close();
    Engine::RunSeconds(1);
    EXPECT_FALSE(Network().BannerShown()) << "the player has bought the end of adverts";

    Serve();
    banner->DestroyBanner();
    Simulation::Answer("advert load", {Ending::Failure, "NoFill"});
    banner->RequestBanner();
    Engine::RunSeconds(1);
    // The retry is due thirty seconds after the failed load, and 32 will have passed. With the
    // banner's object inactive, nothing may have been requested by then.
    banner->Owner()->SetActive(false);
    Engine::RunSeconds(31);
    EXPECT_FALSE(Network().IsReady(AdvertKind::Banner)) << "nobody asks for a level that is over";
}
