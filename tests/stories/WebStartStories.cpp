#include "stories/Instants.h"
#include "stories/StoryTest.h"

#include "config/items/Item.h"
#include "core/Game.h"
#include "core/GameLocalization.h"
#include "engine/data/Files.h"
#include "engine/device/OutsideServices.h"
#include "engine/device/Simulation.h"
#include "engine/device/Store.h"
#include "engine/time/Engine.h"
#include "flow/start/DataLoaderSocial.h"
#include "flow/start/GameEntry.h"
#include "profile/UserData.h"
#include "profile/UserRegisterData.h"
#include "profile/rewards/UserTimeRewards.h"
#include "social/ExternalInterface.h"
#include "standin/InProcessTransport.h"
#include "ui/framework/windows/InfoWindow.h"
#include "ui/framework/windows/NoConnectionWindow.h"
#include "ui/windows/reward/TextRewardWindow.h"

namespace {
// Refuses each request with status 200 and an error in the body, so the refusal shows in the JSON
// and not in the status. It has no delay of its own.
class QuickRefusal : public Transport {
public:
    bool Reachable() const override { return true; }
    Promise<HttpAnswer> Send(const HttpRequest& request) override {
        co_return HttpAnswer{HttpOutcome::Success, 200, R"({"error":"Wrong uid or key"})"};
    }
};

/// The game inside a social network's page.
class WebStartStory : public StoryTest {
protected:
    /// The page knows its player before the game starts. Without a uid it is one who has never played.
    std::string OpenPage(std::string uid = "", const char* wrongKey = nullptr) {
        // Launch doesn't wait for the entry. The caller can therefore still change the account,
        // the connection or the transport before the game gets that far.
        hand.Launch();
        StandInAccounts& accounts = hand.Server().Accounts;
        // A uid that is given must belong to an account on this server, because the result of Find
        // is dereferenced.
        const StandInAccount& account = uid.empty() ? accounts.Create() : *accounts.Find(uid);
        GameEntry::HostVariables = LocalSocialSettings::GetFakeInitData();
        GameEntry::HostVariables.Set("viewer_id", account.Uid);
        GameEntry::HostVariables.Set("auth_key", wrongKey ? wrongKey : account.AuthKey);
        return account.Uid;
    }

    int LevelOnComingBack(const std::string& uid) {
        OpenPage(uid);
        hand.WaitUntilEntered();
        EXPECT_EQ(Game::User->Uid(), uid);
        return Game::User->Level();
    }
};
} // namespace

TEST_F(WebStartStory, ThePlayerOfThePageFindsTheirGameInAnyBrowser) {
    const std::string ann = OpenPage();
    hand.WaitUntilEntered();
    EXPECT_EQ(Game::User->RegisterData->MobileUid(), "");
    hand.PlayLevel();
    EXPECT_TRUE(IsAtRest());
    hand.SetOnline(false);
    // Level 1 became 2 with a connection, and 2 becomes 3 without one. The server has heard of 2,
    // so the 3 after coming back is from the browser's own files.
    hand.PlayLevel();
    hand.Quit();
    hand.SetOnline(true);
    EXPECT_EQ(LevelOnComingBack(ann), 3) << "what the server hasn't heard of is kept";
    hand.Wait(1);
    hand.Quit();

    OpenPage();
    hand.WaitUntilEntered();
    EXPECT_EQ(Game::User->Level(), 1) << "another player at the same browser";
    hand.Quit();

    // The new player started at level 1 on the same files and must not have overwritten the first
    // one's game.
    EXPECT_EQ(LevelOnComingBack(ann), 3);
    hand.ReachMenu();
    EXPECT_TRUE(IsAtRest());
}

TEST_F(WebStartStory, SomebodyElseAtTheBrowserTakesNoLevelAwayWhereverTheirStartIsCutOff) {
    const std::string ann = OpenPage();
    hand.WaitUntilEntered();
    hand.PlayLevel();
    hand.Wait(1);
    hand.SetOnline(false);
    hand.PlayLevel();
    hand.Quit();
    hand.SetOnline(true);

    Instants instants(hand);
    for (const std::string& player : {std::string(), ann}) {
        OpenPage(player);
        // The hook returns 0 and lets the access go on. It is there to keep an instant whenever a
        // file is about to be written, which gives the states in which a start could be cut off.
        Files::PretendRefusal([&](const std::string&, bool isToBeWritten) {
            if (isToBeWritten) instants.Keep();
            return 0;
        });
        Engine::RunFrames(2);
        Files::PretendRefusal({});
        hand.WaitUntilEntered();
        EXPECT_EQ(Game::User->Level(), player == ann ? 3 : 1);
        if (player != ann) hand.Quit();
    }
    // Without this the loop below could pass with nothing to go through.
    ASSERT_GT(instants.Count(), 10u);
    for (std::size_t instant = 0; instant < instants.Count(); ++instant) {
        // From each kept state the first player comes back and must find level 3, which includes
        // the level won offline.
        instants.ReturnTo(instant);
        EXPECT_EQ(LevelOnComingBack(ann), 3) << "at " << instant << " of " << instants.Count();
    }
}

TEST_F(WebStartStory, ProgressMadeInAnotherBrowserIsTaken) {
    const std::string ann = OpenPage();
    hand.WaitUntilEntered();
    hand.PlayLevel();
    hand.Quit();
    hand.Pass(hand.Hours(1));

    OpenPage(ann);
    // The server's copy is changed after the launch and before the entry, so this start is the one
    // that meets it. Here the player had got to level 2; elsewhere it is 4, with an action 30
    // minutes later, within the hour that has passed.
    ServerUser& elsewhere = *hand.Server().Accounts.Find(ann)->Profile;
    elsewhere.LevelData->LevelId = 4;
    elsewhere.LastActionTime += hand.Minutes(30);
    hand.Server().Accounts.Find(ann)->AddSaveId();
    hand.WaitUntilEntered();
    EXPECT_EQ(Game::User->Level(), 4);
}

TEST_F(WebStartStory, WhatTheServerHasGivenIsThereInAnotherBrowserToo) {
    const std::string ann = OpenPage();
    hand.WaitUntilEntered();
    hand.PlayLevel();
    hand.Wait(10);
    const int coins = Saved(Item::MONEY1);
    Game::User->TimeRewards->GetReward("daily");
    hand.Wait(10); // until the server has heard that it has come
    hand.Quit();

    // The browser's files are gone, so the 100 coins of the daily reward can come from nowhere but
    // the server.
    hand.ForgetAllButServer();
    OpenPage(ann);
    hand.WaitUntilEntered();
    EXPECT_EQ(Saved(Item::MONEY1), coins + 100);
}

TEST_F(WebStartStory, ThePageSellsAndTheServerTellsOfThePayment) {
    hand.Launch();
    hand.OpenPage();
    OutsideServices::All().store = Make<Store>(); // none beside the page
    hand.WaitUntilEntered();
    hand.PlayLevel();
    const int before = Count(Item::MONEY1);

    // One answer is prepared for two taps on the button: the first purchase is cancelled and the
    // second goes through, so the coins rise by 500 once.
    Simulation::Answer("buy", {SimulatedAnswer::Ending::Cancel});
    hand.Tap("BtnPlus");
    hand.Tap("Pack5/BtnBuy");
    hand.Tap("Pack5/BtnBuy");
    hand.WaitFor<TextRewardWindow>();
    hand.ReachMenu();
    EXPECT_EQ(Count(Item::MONEY1), before + 500);
    EXPECT_TRUE(IsAtRest());
    EXPECT_FALSE(log->Has("simulated:")) << "a signature is in the log";

    // The credited transaction must reach the server's saved game too, and the upload is given 30
    // seconds for it.
    hand.Wait(30);
    const StandInAccount& account = *hand.Server().Accounts.Find(Game::User->Uid());
    EXPECT_NE(WriteJson(account).find(R"("credited_transactions":["page-1"])"), std::string::npos)
        << "the server has a saved game with it";
}

TEST_F(WebStartStory, AnAccountThatTheServerRefusesIsToldSo) {
    // These two errors are brought about on purpose, so they are announced before the page opens.
    Expect("Wrong uid or key");
    Expect("SSK Error");
    OpenPage("", "forged");
    hand.WaitFor<InfoWindow>();
    EXPECT_FALSE(Game::IsLoaded);
}

TEST_F(WebStartStory, ARefusalThatComesBeforeThePageIsReadyIsToldToo) {
    Expect("Wrong uid or key");
    Expect("SSK Error");
    OpenPage();
    // The key is a good one this time. The transport is exchanged right after the launch for one
    // that refuses without delay.
    Transport::Use(Make<QuickRefusal>());
    hand.WaitFor<InfoWindow>();
    EXPECT_FALSE(Game::IsLoaded);
}

TEST_F(WebStartStory, WithoutAServerThePlayerIsToldAndTriesAgain) {
    hand.SetOnline(false);
    OpenPage();
    // The first tap is made while still offline, so the window has to come again. The second comes
    // after the connection is back and lets the player in.
    for (const bool isBack : {false, true}) {
        hand.WaitFor<NoConnectionWindow>();
        hand.SetOnline(isBack);
        hand.Tap("Btn");
    }
    hand.WaitUntilEntered();
    EXPECT_TRUE(Game::IsInGame());
}

TEST_F(WebStartStory, ALineOfEightSecondsAnAnswerLetsThePlayerIn) {
    OpenPage();
    hand.Connection().Delay = 8;
    hand.WaitUntilEntered();
    EXPECT_TRUE(Game::IsInGame());
}

TEST_F(WebStartStory, AProfileThatDoesNotComeFailsTheStartUntilItIsTriedAgain) {
    Expect("code=500");
    OpenPage();
    // Fails a single load of the profile, so that the try after the button succeeds.
    hand.Connection().Once(Mischief::Failing, "load_profile");
    hand.WaitFor<InfoWindow>();
    EXPECT_FALSE(Game::IsLoaded);
    // Remembered before the second try, which must not change the language.
    const std::string language = GameLocalization::Locale;
    hand.Tap("GreenButton");
    hand.WaitUntilEntered();
    EXPECT_TRUE(Game::IsInGame());
    EXPECT_EQ(GameLocalization::Locale, language);
}

// --- A new load while the player is also somewhere else ---

TEST_F(WebStartStory, AnotherDeviceMayTakeTheSessionBeforeTheGameLoadsAnew) {
    Expect("Err seq");
    const std::string ann = OpenPage();
    hand.WaitUntilEntered();
    // The running game still holds the old key, as if another device had opened a session since.
    ++hand.Server().Accounts.Find(ann)->SessionKey;
    Game::Reload(false, true);
    hand.WaitFor<InfoWindow>();
    hand.Tap("GreenButton");
    hand.WaitUntilEntered();
    EXPECT_TRUE(Game::IsInGame());
}

TEST_F(WebStartStory, NoChoiceBetweenSavedGamesIsWaitedForWhileTheGameLoads) {
    OpenPage();
    hand.WaitUntilEntered();
    hand.PlayLevel();
    // The answer tells of another saved game at level 4, which would call for a choice, just as
    // the new load begins.
    hand.Connection().AnswerOnce(R"({"profile_changed":true,"remote_profile":{"level":4,"money":50}})",
                                 "info_server");
    Game::Reload(false, true);
    // Waits for the old game to be gone first; otherwise its being loaded could pass for the new
    // entry.
    hand.WaitUntil("the game to load anew", [] { return !Game::IsLoaded; });
    hand.WaitUntilEntered();
}

TEST_F(WebStartStory, NoSignInThatThePageHandsOverIsLogged) {
    OpenPage();
    hand.WaitUntilEntered();
    ExternalInterface::Callback(R"({"name":"onLogin","data":{"session":"a-secret"}})");
    // The callback's name may be in the log, but neither the session in its data nor the player's
    // own key.
    EXPECT_TRUE(log->Has("callback onLogin"));
    EXPECT_FALSE(log->Has("a-secret"));
    EXPECT_FALSE(log->Has(Game::User->RegisterData->AuthKey()));
}
