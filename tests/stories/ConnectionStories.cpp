/*
 * Starts, reloads and ends the game while the server's answers are replaced, delayed or broken,
 * the clock jumps or the disk is full. The fixture writes answers for the current player and
 * plants one for a single request of a fresh start. The stories then compare level, coins and
 * lives with what they were before, mostly after another start, so that what was only in memory
 * doesn't count. An answer has to be written while the player is still loaded, since it carries
 * the player's id.
 */
#include "stories/StoryTest.h"

#include "config/StaticData.h"
#include "config/items/Items.h"
#include "core/Game.h"
#include "core/GameLocalization.h"
#include "engine/data/Files.h"
#include "engine/time/Engine.h"
#include "net/operations/ItemOperations.h"
#include "net/operations/OperationWatch.h"
#include "net/operations/UserOperations.h"
#include "profile/UserData.h"
#include "profile/UserItems.h"
#include "profile/UserLivesInfo.h"
#include "profile/UserRegisterData.h"
#include "profile/UserSettings.h"
#include "service/MobileServiceProvider.h"
#include "standin/InProcessTransport.h"
#include "ui/framework/windows/InfoWindow.h"
#include "ui/windows/menu/settings/SettingsPanel.h"
#include "ui/windows/teams/team/CommunityListView.h"

namespace {
/// The whole game with a server that has news or troubles, and a device that can't be trusted.
class ConnectionStory : public StoryTest {
protected:
    /// With these words to the player beside it.
    static std::string AnswerSaying(const std::string& words, bool isSync = false) {
        // The words are put in as they are, so they must already be JSON. For a player "7" and the
        // words {} it gives {"sync":false,"serv":{"7":{}}}.
        return R"({"sync":)" + WriteJson(isSync) + R"(,"serv":{")" + Game::User->Uid() + "\":" + words + "}}";
    }

    // Without the mark for adding to the user's items the drop would not ask to be credited, and
    // the stories count on exactly these coins.
    static std::string AnswerGiving(int coins) {
        ServerServer gift;
        gift.Drop.push_back({.Action = "gift", .NeedAddToUserItems = true});
        gift.Drop.back().Items.push_back(ItemCount(Game::Static->Items->Money1(), coins));
        return AnswerSaying(WriteJson(gift));
    }

    // Launch only begins the start, which leaves room to plant the answer before the loading goes
    // on. The answer is used for one request, so later ones get the server's own.
    void StartAgainWith(const std::string& answer, const char* action) {
        hand.Quit();
        hand.Launch();
        hand.Connection().AnswerOnce(answer, action);
        hand.WaitUntilEntered();
    }

    /// The game is ended while it still loads, and then started for good.
    void KillAfterHearing(const std::string& answer, const char* action) {
        hand.Give("Star", 1); // for the journal
        hand.Kill();
        hand.Launch();
        hand.Connection().AnswerOnce(answer, action);
        // Shared, because the listener copies what it captures and has to set the same flag that
        // the wait below looks at.
        const auto hasCome = std::make_shared<bool>(false);
        Subscription listening = OperationWatch::Answered.Add(log, [=](const Operation& operation, auto&) {
            *hasCome |= operation.GetKind().Action == std::string_view(action);
        });
        hand.WaitUntil("the answer", [&] { return *hasCome; });
        listening.End();
        // No items yet means that the game was still loading when the answer came. A failure here
        // leaves only this helper, and the story goes on after it.
        ASSERT_FALSE(Game::User->Items);
        hand.Kill();
        // This start gets no planted answer, so whatever the story finds afterwards was kept from
        // the one that was killed.
        hand.Start();
        hand.ReachMenu();
    }
};
} // namespace

TEST_F(ConnectionStory, AProfileThatComesDuringTheStartIsTheOneThatIsPlayed) {
    hand.StartAt(5);
    for (const char* action : {"server", "info_server", "fllogs2"})
        for (const bool isSync : {false, true}) {
            SCOPED_TRACE(std::string(action) + (isSync ? ", the player's own progress" : ""));
            // These coins are the mark of the old profile: the one from the server has none, so
            // any that remain would show that the two were mixed.
            hand.Give("Money1", 70);
            ServerUser profile = *Game::ServiceProvider->Data()->User;
            // One level more tells the server's profile from the local one. It must win with
            // either value of the sync flag.
            const int level = ++profile.LevelData->LevelId;
            profile.Items.Make().Clear();

            StartAgainWith(AnswerSaying(R"({"profile":)" + WriteJson(profile) + "}", isSync), action);
            EXPECT_EQ(Game::User->Level(), level);
            EXPECT_EQ(Count("Money1"), 0);
            hand.ReachMenu();
            EXPECT_TRUE(IsAtRest());
        }
}

// The gift is tried with three different requests of the start and once in a reload. Each time the
// coins must rise by 40: no rise would be a lost gift, 80 one given twice.
TEST_F(ConnectionStory, AGiftThatComesDuringTheStartOrAReloadIsGivenOnce) {
    hand.StartAt(5);
    hand.ReachMenu();
    const std::string answer = AnswerGiving(40);

    for (const char* action : {"server", "info_server", "fllogs2"}) {
        const int money = Saved("Money1");
        StartAgainWith(answer, action);
        hand.ReachMenu();
        EXPECT_EQ(Saved("Money1"), money + 40) << action;
        EXPECT_TRUE(IsAtRest());
    }

    hand.Wait(6);
    hand.Give("Money1", 1);
    // Measured after the extra coin, so that the difference below is the gift alone.
    const int money = Saved("Money1");
    hand.Connection().AnswerOnce(answer, "fllogs2");
    // The journal is sent and the reload begins in the same breath, so the answer with the gift
    // arrives in the middle of it.
    MobileServiceProvider::Current()->ForceLog();
    Game::Reload(false, false);
    hand.WaitUntilEntered();
    hand.ReachMenu();
    EXPECT_EQ(Saved("Money1"), money + 40);
    EXPECT_TRUE(IsAtRest());
}

// A profile, a gift and an offer are each heard in a start that is killed before it ends, and must
// be there after the next one.
TEST_F(ConnectionStory, WhatTheServerSaysDuringTheStartOutlastsTheGame) {
    hand.StartAt(5);
    hand.ReachMenu();
    int offerId = 900;
    for (const char* action : {"server", "info_server", "fllogs2"}) {
        SCOPED_TRACE(action);
        ServerServer words;
        words.Profile = Game::ServiceProvider->Data()->User;
        const int level = ++words.Profile->LevelData->LevelId;
        KillAfterHearing(AnswerSaying(WriteJson(words)), action);
        EXPECT_EQ(Game::User->Level(), level);

        const int money = Saved("Money1");
        KillAfterHearing(AnswerGiving(40), action);
        EXPECT_EQ(Saved("Money1"), money + 40);

        // Emptied first, or the offer would travel together with the profile of the step before.
        words = {};
        // Each request gets a number of its own, from 901 to 903, so that an offer kept from an
        // earlier round can't pass for this one.
        words.GetOffers()[++offerId] = Json::Map{{"type", "later"}, {"tm", hand.Now() + Hand::Days(1)}};
        KillAfterHearing(AnswerSaying(WriteJson(words)), action);
        EXPECT_TRUE(Game::ServiceProvider->Data()->GetRemote().GetOffers().Has(offerId));
    }
}

TEST_F(ConnectionStory, AWaitingGiftIsGivenOnceWhereverItsCreditingBreaksOff) {
    hand.StartAt(5);
    hand.ReachMenu();
    // Each mishap is set up by its function only after the load, and strikes around the operation
    // that credits the drop.
    const std::pair<const char*, std::function<void()>> mishaps[] = {
        {"the end just before",
         [&] {
             // Asked is heard before the operation is answered, so here the game ends with the
             // gift still to be credited.
             OperationWatch::Asked.Add(Game::ServiceProvider.Get(), [&](const Operation& operation) {
                 if (operation.Is<AddServerDropOperation>()) hand.PullPlug();
             });
         }},
        {"the end just after",
         [&] {
             // Here the crediting has been answered, and what remains is to forget the waiting
             // gift. If that were lost, the next start would give it again.
             OperationWatch::Answered.Add(Game::ServiceProvider.Get(),
                                          [&](const Operation& operation, auto&) {
                                              if (operation.Is<AddServerDropOperation>()) hand.PullPlug();
                                          });
         }},
        {"a full disk", [] { Files::PretendFreeSpace(0); }},
    };
    for (const auto& [name, arrange] : mishaps) {
        const int money = Saved("Money1");
        const std::string answer = AnswerGiving(40);
        hand.Quit();
        hand.Launch();
        hand.Connection().AnswerOnce(answer, "server");
        hand.WaitUntil("the load", [] { return Game::IsLoaded.Get(); });
        // The gift has to be still waiting at this point, or the mishap would come too late to
        // break anything off.
        ASSERT_EQ(Saved("Money1"), money);
        arrange();
        hand.Wait(1);
        hand.Kill();
        // The pretended lack of space would otherwise last into the next start and the next
        // rounds.
        Files::PretendFreeSpace({});
        hand.Start();
        hand.ReachMenu();
        EXPECT_EQ(Saved("Money1"), money + 40) << name;
    }
}

TEST_F(ConnectionStory, AFirstStartGetsOverEveryMishapOfConnectingAndLogsNoKey) {
    Expect("can't be read");
    Expect("Query Error");
    hand.Launch();
    // Four requests with four mishaps each make sixteen, and each happens once, so the game must
    // repeat the same request until it gets through.
    for (const char* step : {"reg_guest.php", "get_profile.php", "server", "info_server"})
        for (const Mischief mishap :
             {Mischief::Silent, Mischief::Failing, Mischief::Garbling, Mischief::LosingAnswer})
            hand.Connection().Once(mishap, step);
    hand.WaitUntilEntered();
    hand.PlayLevel();
    hand.WaitUntil("the connection", [] { return Game::ServiceProvider->OnConnect().IsResolved(); }, 400);
    // Winning the first level makes level 2, and the server must learn of it although the
    // connection was in trouble when the game began.
    hand.WaitUntil("the journal", [&] { return hand.Server().Accounts.Find(Game::User->Uid())->Level == 2; });
    hand.ReachMenu();
    EXPECT_TRUE(IsAtRest());
    // Looked for at the very end, when the keys have been received and used in requests, so that a
    // line with them would be in the log by now.
    EXPECT_FALSE(log->Has(Game::User->RegisterData->AuthKey()));
    EXPECT_FALSE(log->Has(Game::User->RegisterData->MobileAuthKey()));
}

TEST_F(ConnectionStory, TheCopyThatAnotherDeviceHasReplacedSaysSoAndEnds) {
    hand.StartAt(5);
    hand.ReachMenu();
    hand.Wait(6);
    // A session key that has moved on at the server looks the same as a start of the game on
    // another device.
    ++hand.Server().Accounts.Find(Game::User->Uid())->SessionKey;
    hand.LeaveFor(10);
    hand.WaitFor<InfoWindow>();
    EXPECT_TRUE(hand.SeesText(Game::Localize("second_game_copy")));
    hand.Tap("GreenButton");
    hand.WaitUntil("the end", [] { return Engine::Quitting(); });
}

TEST_F(ConnectionStory, TheChosenLanguageReachesTheServerAlsoWhenTheGameEndsAtOnce) {
    hand.StartAt(5);
    hand.ReachMenu();
    GameLocalization::SetLocale("ru");
    // No wait after the choice: it has to be kept at once, as the next start is the one that tells
    // the server.
    hand.Kill();

    std::string heard;
    hand.Launch();
    // Set up before the loading goes on, and it gathers the texts in one string, as the journal
    // may be sent in more than one piece.
    hand.Server().Heard.Add(log, [&](const std::string& what, std::string_view text) {
        if (what == "fllogs2") heard += text;
    });
    hand.WaitUntilEntered();
    EXPECT_EQ(Game::User->Settings->GetString("preferred_language"), "ru");
    EXPECT_NE(heard.find(R"("preferred_language":"ru")"), heard.npos);
    EXPECT_NE(heard.find(R"("lang":"ru")"), heard.npos);
}

TEST_F(ConnectionStory, AClockThatJumpsYearsEitherWayLeavesTheLivesSound) {
    hand.StartAt(40);
    // Without a network no server can set the time right, so the lives depend on the device's
    // clock alone.
    hand.SetOnline(false);
    // The jumps add up: the clock stands 3000 days behind, then 3000 ahead, and at last where it
    // began.
    for (const int days : {-3000, 6000, -3000}) {
        SCOPED_TRACE(days);
        hand.Pass(hand.Days(days));
        hand.Kill();
        hand.Start();
        hand.ReachMenu();
        const UserLivesInfo& lives = *Game::User->Lives;
        EXPECT_TRUE(lives.Count() >= 0 && lives.Count() <= lives.Max());
        // With no life left a level can't be entered, and that is a sound state too.
        if (lives.IsEmpty()) continue;
        hand.EnterLevel();
        hand.LoseLevel();
        hand.ReachMenu();
        EXPECT_TRUE(IsAtRest());
    }
}

TEST_F(ConnectionStory, NonsenseFromTheServerCostsNeitherTheGameNorTheJournal) {
    Expect("can't be read");
    Expect("Query Error");
    hand.StartAt(12);
    hand.ReachMenu();
    // From nothing at all, through a sign-in page and very deep nesting, to proper JSON with wrong
    // types and an unknown item.
    const std::string answers[] = {
        "",
        "null",
        "[]",
        "<html><body>Please sign in</body></html>",
        std::string(100'000, '['),
        R"({"user":7,"global":"none","serv":[1]})",
        R"({"user":{"level_data":{"level_id":"many"}}})",
        AnswerSaying(R"({"drop":[{"add":true,"drop":[{"id":987654,"cnt":1}]},{}],"msg":[{}]})"),
    };
    const int money = Saved("Money1");
    for (const char* action : {"server", "info_server", "fllogs2"})
        for (const std::string& answer : answers) {
            // Cut short, since one of the answers is 100,000 characters long.
            SCOPED_TRACE(action + (": " + answer.substr(0, 60)));
            StartAgainWith(answer, action);
            hand.ReachMenu();
            EXPECT_TRUE(IsAtRest());
            EXPECT_EQ(std::pair(Game::User->Level(), Saved("Money1")), std::pair(12, money));
        }
    // After 24 starts with nonsense a level is won, to see that the journal still reaches the
    // server.
    hand.PlayLevel();
    hand.WaitUntil("the journal",
                   [&] { return hand.Server().Accounts.Find(Game::User->Uid())->Level == 13; });
}

TEST_F(ConnectionStory, AReloadAtAnyMomentOfALevelsStartLeadsBackToTheMenu) {
    hand.StartAt(12);
    // Nine frames further each time, from 0 to 144, so the reload meets the level's start in 17
    // different places. As nine is odd, the reload's second flag changes with each round.
    for (int frames = 0; frames < 150; frames += 9) {
        SCOPED_TRACE(frames);
        hand.Pass(hand.Hours(1));
        hand.ReachMenu();
        const int lives = Game::User->Lives->Count();
        Game::StartLevel({});
        Engine::RunFrames(frames);
        // Asked before the reload, which takes the game out of the level.
        const bool wasPlaying = Game::IsInGame();
        Game::Reload(false, frames % 2);
        hand.WaitUntilEntered();
        hand.ReachMenu();
        EXPECT_TRUE(IsAtRest());
        // A life is lost only if the level had begun: of 5 lives, 4 remain then, and 5 if the
        // reload came earlier.
        EXPECT_EQ(Game::User->Lives->Count(), lives - wasPlaying);
    }
}

TEST_F(ConnectionStory, AGameThatEndsWhileALevelStartsCanStartItAgain) {
    hand.StartAt(5);
    hand.ReachMenu();
    Game::StartLevel({});
    hand.Kill();
    hand.Start();
    hand.ReachMenu();
    // Entering is itself the check: it fails if the broken start has left something that blocks
    // the level.
    hand.EnterLevel();
}

TEST_F(ConnectionStory, WindowsThatWaitForTheServerAreLetGoWhenTheyClose) {
    hand.SkipTo(30);
    // Offline the windows' requests stay open, and an open request is what could hold on to a
    // closed window's view.
    hand.SetOnline(false);
    hand.Start();
    hand.ReachMenu();
    std::vector<Keep<Counted>> waiting;
    hand.Tap("BtnSettings");
    waiting.push_back(hand.WaitFor<AbstractWindow>()->Owner()->FirstBelow<SettingsPanel>());
    hand.ReachMenu();
    waiting.push_back(CommunitySearchWindow::Of()->Owner()->FirstBelow<CommunityListView>());
    hand.ReachMenu();
    // The one keeper left is this story's own list. A second one would be a request that still
    // holds the view.
    for (const Counted* each : waiting) EXPECT_EQ(each->Keepers(), 1) << TypeName(typeid(*each));
}

TEST_F(ConnectionStory, AnAnswerThatHasWaitedOutALongSleepDoesNotTurnTheTimeBack) {
    hand.StartAt(5);
    hand.ReachMenu();
    hand.Wait(10);
    hand.Connection().Once(Mischief::Late, "info_server");
    const auto answer = Game::ServiceProvider->RequestPromise(ServerUserInfoOperation(true), false);
    hand.Wait(1);
    // The answer was asked for before the sleep, so the time in it is 16 days old when it is
    // finally taken in.
    hand.Pass(Hand::Days(16));
    hand.WaitUntil("the answer", [&] { return answer.IsResolved(); });
    // Makes the game work out its time anew, so that the check doesn't read a value from before.
    GameTime::MarkNotActual();
    EXPECT_LT(hand.Now() - GameTime::Now(), 60);
}

TEST_F(ConnectionStory, AnAnswerMayStillComeWhenTheNetworkHasGone) {
    hand.StartAt(5);
    hand.ReachMenu();
    hand.Connection().Once(Mischief::Late, "info_server");
    const auto answer = Game::ServiceProvider->RequestPromise(ServerUserInfoOperation(true), false);
    hand.Wait(1);
    hand.SetOnline(false);
    // A second request is made while offline, with the first still open. The late answer must
    // settle the first one and leave nothing hanging.
    Game::GetServerUserInfo();
    hand.WaitUntil("the answer", [&] { return answer.IsResolved(); });
    hand.Wait(6);
    EXPECT_TRUE(IsAtRest());
}

TEST_F(ConnectionStory, OnAFullDiskThePlayerIsToldAndThePreferencesKeepTheGame) {
    Expect("");
    hand.StartAt(12);
    hand.ReachMenu();
    const int money = Saved("Money1");
    Files::PretendFreeSpace(0);
    hand.Give("Money1", 5);
    hand.WaitFor<InfoWindow>();
    hand.ReachMenu();
    hand.PlayLevel();
    EXPECT_TRUE(IsAtRest());
    // Not an exact sum, as the level that was won may bring coins of its own.
    EXPECT_GE(Saved("Money1"), money + 5);
    const int won = Saved("Money1");
    hand.Quit();
    // The space comes back only after the game has ended, so its last saving also met the full
    // disk.
    Files::PretendFreeSpace({});

    hand.Start();
    hand.ReachMenu();
    // Level 13 and the same coins show that the progress was kept somewhere other than in the
    // files that couldn't be written.
    EXPECT_EQ(std::pair(Game::User->Level(), Saved("Money1")), std::pair(13, won));
}
