/*
 * Follows the game through first starts, restarts after being killed, absences, reloads and loads
 * that fail, and checks that nothing the player had is lost or counted twice. The stories drive
 * the game through hand, and read the result from the player's data, the screen, the log or the
 * server. Loads are counted from the log and requests from what the server hears, so stories
 * compare the numbers before and after an event. Killing or quitting decides whether the game
 * could finish its work, and going offline before a start shows what the device alone has kept.
 */
#include "stories/StoryTest.h"

#include "config/Settings.h"
#include "config/SoundManager.h"
#include "config/StaticData.h"
#include "config/items/ItemCount.h"
#include "config/levels/LevelData.h"
#include "core/Game.h"
#include "core/GameLocalization.h"
#include "core/Screens.h"
#include "core/Utils.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "engine/device/OutsideServices.h"
#include "engine/device/SimulatedAdverts.h"
#include "engine/device/Simulation.h"
#include "engine/time/Engine.h"
#include "flow/GameReloader.h"
#include "flow/start/GameEntry.h"
#include "gameplay/level/GameStats.h"
#include "gameplay/level/PlayfieldView.h"
#include "net/IServiceProvider.h"
#include "net/operations/FriendOperations.h"
#include "net/operations/LogOperations.h"
#include "net/operations/UserOperations.h"
#include "platform/adverts/AdvertisingController.h"
#include "platform/adverts/RewardedAdvert.h"
#include "profile/UserAdType.h"
#include "profile/UserData.h"
#include "profile/UserLivesInfo.h"
#include "profile/UserRegisterData.h"
#include "profile/UserSettings.h"
#include "standin/InProcessTransport.h"
#include "ui/framework/windows/InfoWindow.h"
#include "ui/framework/windows/NoConnectionWindow.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/hud/HUDContent.h"
#include "ui/hud/HUDController.h"
#include "ui/hud/level/HUDLoadingScreen.h"
#include "ui/preloader/PreloaderScreen.h"
#include "ui/windows/level/start/StartLevelWindow.h"

namespace {
class StartStory : public StoryTest {
protected:
    // Counts the completed loads in the log since it began, the first start included. Stories
    // therefore take a difference, or expect exactly one.
    int Loads() const {
        return static_cast<int>(std::count_if(log->lines.begin(), log->lines.end(), [](const LogLine& line) {
            return line.text == "OnLoadComplete";
        }));
    }
    /// Counts the requests of this action that reach the server from now on.
    void CountRequests(std::string action) {
        // Adds a listener that stays, so a second call for the same action would count each
        // request twice. To count afresh, a story sets requests back to 0.
        hand.Server().Heard.Add(
            log, [this, action](const std::string& what, std::string_view) { requests += what == action; });
    }
    // Shared by the listeners of a story, whichever action they count.
    int requests = 0;
};
} // namespace

TEST_F(StartStory, ANewcomerGoesStraightIntoLevelOneAndComesBackToWhatWasThere) {
    hand.Start();
    const std::string uid = Game::User->Uid();
    EXPECT_TRUE(Game::User->RegisterData->HasValidUid());
    ASSERT_TRUE(Game::IsInGame());
    hand.PlayLevel();
    EXPECT_TRUE(IsAtRest());
    EXPECT_EQ(Game::User->Level(), 2);
    const int money = Count("Money1");

    hand.Quit();
    // Without a server, the same uid, level and coins can only come from the device.
    hand.SetOnline(false);
    hand.Start();
    EXPECT_EQ(Game::User->Uid(), uid);
    EXPECT_EQ(Game::User->Level(), 2);
    EXPECT_EQ(Count("Money1"), money);
    hand.ReachMenu(); // through the chests of the day
    EXPECT_TRUE(IsAtRest());
}

TEST_F(StartStory, TheServerHearsOfEveryMoveOnTheFirstThreeLevels) {
    hand.Start();
    std::vector<int> steps;
    // One request carries several journal lines, and each is JSON of its own. Only those whose act
    // is "move" add their step, in the order in which they arrive.
    hand.Server().Heard.Add(log, [&](const std::string& what, std::string_view text) {
        if (what != "fllogs2") return;
        for (const RawJson& line : ReadJson<LogQueriesOperation::Request>(text).Logs)
            if (const Json record = Json::Parse(line.text); record["req"]["act"].Text() == "move")
                steps.push_back(static_cast<int>(record["req"]["data"]["mv_step"].Integer()));
    });
    // Enters a level, moves until three moves are spent and gives the journal ten seconds to go
    // out. The exchange hands over the steps and leaves the list empty for the next use.
    const auto play = [&] {
        hand.EnterLevel();
        while (Game::PlayField->Stats()->MovesSpent() < 3) hand.Move();
        hand.Wait(10);
        return std::exchange(steps, {});
    };
    EXPECT_THAT(play(), testing::ElementsAre(1, 2, 3));
    // Wins three levels, which takes the player from the first level past the third.
    for (int level = 1; level <= 3; ++level) hand.PlayLevel();
    hand.Wait(10);
    // Those wins sent moves too. They are dropped after the wait, so that whatever is found next
    // comes from the fourth level.
    steps.clear();
    EXPECT_THAT(play(), testing::IsEmpty());
}

TEST_F(StartStory, WithoutAServerTheGameIsPlayedAndRegistersWhenOneAppears) {
    hand.SetOnline(false);
    hand.Start();
    hand.PlayLevel();
    // A level can be finished without a valid uid. It is given only when the server is reached,
    // and the arrival of the journal is the sign for that.
    EXPECT_FALSE(Game::User->RegisterData->HasValidUid());

    CountRequests("fllogs2");
    hand.SetOnline(true);
    hand.WaitUntil("the journal to arrive", [&] { return requests > 0; }, 120);
    EXPECT_TRUE(Game::User->RegisterData->HasValidUid());
    // Killed after registering, to show that the new uid has not cost the level won offline.
    hand.Kill();
    hand.Start();
    EXPECT_EQ(Game::User->Level(), 2);
}

TEST_F(StartStory, ALevelThatIsCutOffCostsOneLifeOnce) {
    hand.StartAt(5);
    hand.ReachMenu();
    const int lives = Game::User->Lives->Count();
    Game::User->Settings->IsWasProfileTutor = false; // so that a window awaits the player
    hand.EnterLevel();
    hand.Move();
    // The second start follows with no level in between. It must not take another life, so both
    // rounds expect lives - 1.
    for (int start = 0; start < 2; ++start) {
        hand.Kill();
        hand.Start();
        if (start == 0) {
            hand.WaitUntil("word of it", [] { return Hand::SeesText("counts as lost"); });
            EXPECT_TRUE(Hand::SeesText("One life is gone"));
            float seconds = 0;
            // Looks ten times a second for as long as the text is there, and fails as soon as a
            // window opens over it. The sum tells how long it could be read.
            for (; Hand::SeesText("counts as lost"); seconds += 0.1f) {
                ASSERT_EQ(Game::Windows->OpenedWindowsCount(), 0) << "it is covered";
                hand.Wait(0.1f);
            }
            EXPECT_GT(seconds, 5) << "both sentences want to be read";
        }
        hand.ReachMenu();
        EXPECT_EQ(Game::User->Lives->Count(), lives - 1);
        EXPECT_EQ(Game::User->Level(), 5);
        EXPECT_TRUE(IsAtRest());
    }
}

TEST_F(StartStory, WhoPlaysOnAtOnceReadsNothingOfTheLostLevelOverTheNewBoard) {
    hand.StartAt(5);
    hand.EnterLevel();
    hand.Move();
    hand.Kill();
    hand.Start();
    hand.WaitUntil("word of it", [] { return Hand::SeesText("counts as lost"); });
    hand.Tap("BtnPlay");
    hand.WaitFor<StartLevelWindow>();
    // A second text of another kind is put up beside the first. It must outlast the change to the
    // level, which shows that only the word of the lost level is taken away.
    Screens::FloatTextAt({}, Game::Localize("purchase_unanswered"), false);
    hand.Tap("StartLevelWindow/BtnPlay");
    const Object* curtain = Game::HUD->Content->LoadingScreen->Owner();
    // The curtain must first be seen closed. Waiting only for it to be open would succeed at once,
    // before the level has begun to load.
    hand.WaitUntil("the curtain", [=] { return curtain->Active(); });
    hand.WaitUntil("the level", [=] { return !curtain->Active(); });
    EXPECT_FALSE(Hand::SeesText("counts as lost"));
    EXPECT_TRUE(Hand::SeesText("your purchase will arrive"));
}

TEST_F(StartStory, OfALifeThatIsBackOrWasNeverLostNothingIsSaid) {
    hand.StartAt(14);
    // In the first round endless lives mean that none is lost. In the second the hour that passes
    // brings the life back before the start. The level counts as lost in both, but no life is
    // spoken of.
    for (const bool isEndless : {true, false}) {
        hand.ReachMenu();
        if (isEndless) hand.Give("eternal_lives", 600);
        hand.EnterLevel();
        hand.Move();
        hand.Kill();
        if (!isEndless) hand.Pass(3600);
        hand.Start();
        hand.WaitUntil("word of the level", [] { return Hand::SeesText("counts as lost"); });
        EXPECT_FALSE(Hand::SeesText("One life is gone")) << isEndless;
        // One second more than the 600 of the endless lives, so that they have run out before the
        // second round.
        hand.Pass(601);
    }
}

TEST_F(StartStory, AWinThatIsCutOffInItsFinaleIsPaidOnce) {
    hand.StartAt(5);
    hand.ReachMenu();
    const int stars = Saved("Star"), money = Saved("Money1");
    hand.EnterLevel();
    // Many moves left over make the finale long enough to be cut off in the middle.
    Game::PlayField->Stats()->Moves = 90;
    while (!Game::PlayField->IsFinished()) hand.Move();
    hand.WaitUntil("the finale", [] { return Game::PlayField->IsSuperBoomActive.Get(); });
    // More than 30 coins show that the finale has begun to pay, so the kill falls between its
    // first coins and its end.
    hand.WaitUntil("its first coins", [] { return Game::PlayField->Stats()->Money > 30; });
    hand.Kill();

    hand.Start();
    hand.ReachMenu();
    EXPECT_EQ(Game::User->Level(), 6);
    EXPECT_EQ(Count("Star"), stars + 1);
    const int paid = Count("Money1");
    // How much the whole finale pays is not known here, so the first start need only show a gain.
    // The second must leave that amount as it is.
    EXPECT_GT(paid, money);
    hand.Kill();
    hand.Start();
    hand.ReachMenu();
    EXPECT_EQ(Count("Money1"), paid);
    EXPECT_TRUE(IsAtRest());
}

TEST_F(StartStory, ARecordOfALevelThatIsOfNoUseStopsNoStart) {
    hand.StartAt(5);
    hand.Quit();
    // Written after quitting, so that the game does not overwrite it. The text is wrong in two
    // ways: the level is a word, and the list is not closed.
    Files::WriteText(hand.Folder / "game_stats.json", R"({"lvl":"none","rs":[)");
    Expect("game_stats");
    hand.Start();
    hand.ReachMenu();
    EXPECT_TRUE(IsAtRest());
}

TEST_F(StartStory, AnotherLanguageLoadsTheGameAnewAndStays) {
    hand.StartAt(5);
    hand.ReachMenu();
    GameLocalization::SetLocale("ru");
    // Checked without a wait: the load must already be undone when SetLocale returns.
    EXPECT_FALSE(Game::IsLoaded);
    hand.WaitUntilEntered();
    hand.ReachMenu();
    EXPECT_EQ(Game::Localize("yes"), "Да");
    EXPECT_TRUE(IsAtRest());
    // Killed right after, so the choice must have been written by then and not only on a proper
    // exit.
    hand.Kill();
    hand.Start();
    EXPECT_EQ(Game::Localize("yes"), "Да");
}

TEST_F(StartStory, AnAbsenceRefreshesOrReloadsByItsLength) {
    hand.StartAt(5);
    hand.ReachMenu();
    CountRequests("info_server");
    const int menu = Game::Settings->INACTIVE_RELOAD_MENU, level = Game::Settings->INACTIVE_RELOAD_GAME;
    // Each row gives the place, the length of the absence, and how many loads and info_server
    // requests must follow it.
    const struct {
        bool inLevel;
        int seconds, loads, refreshes;
    } absences[] = {{false, 0, 0, 1},
                    {false, menu - 1, 0, 1},
                    {false, menu + 2, 1, 2}, // what is pushed before the load listens is asked for
                    {true, menu + 2, 0, 1},
                    {true, level + 2, 1, 2}};
    for (const auto& absence : absences) {
        SCOPED_TRACE(absence.seconds);
        if (absence.inLevel) hand.EnterLevel();
        const int loads = Loads();
        // Set back after the level is entered, so that requests made on the way there do not
        // count.
        requests = 0;
        hand.LeaveFor(absence.seconds);
        hand.Wait(5);
        EXPECT_EQ(Loads() - loads, absence.loads);
        EXPECT_EQ(requests, absence.refreshes);
        if (absence.loads) hand.ReachMenu();
    }
    EXPECT_TRUE(IsAtRest());
}

TEST_F(StartStory, AReloadWhileTheDiskIsFullSetsNobodyBack) {
    hand.StartAt(5);
    hand.ReachMenu();
    // The expected sum is worked out before the gift: what is saved now, and 40 more.
    const int money = Saved("Money1") + 40;
    // The disk is full before the coins are given, so the reload cannot rely on a file that
    // already holds them.
    Files::PretendFreeSpace(0);
    hand.Give("Money1", 40);
    hand.LeaveFor(Game::Settings->INACTIVE_RELOAD_MENU + 2);
    hand.WaitUntilEntered();
    EXPECT_EQ(Saved("Money1"), money);
    hand.ReachMenu();
    // Ends the pretence. The short absence that follows gives the game an occasion to save, and
    // the kill then shows that the coins reached the disk.
    Files::PretendFreeSpace({});
    hand.LeaveFor(60); // to make room
    hand.Wait(2);
    hand.Kill();
    hand.Start();
    EXPECT_EQ(Saved("Money1"), money);
}

TEST_F(StartStory, AnAbsenceDuringAFinaleCostsNoneOfItsCoins) {
    hand.StartAt(5);
    hand.ReachMenu();
    const int money = Saved("Money1");
    hand.EnterLevel();
    // Keeps the statistics alive beyond the reload, which takes their level away. Their final
    // money is read at the very end.
    const Keep<GameStats> stats = Game::PlayField->Stats();
    stats->Moves = 90;
    while (!Game::PlayField->IsFinished()) hand.Move();
    hand.WaitUntil("the finale", [] { return Game::PlayField->IsSuperBoomActive.Get(); });
    hand.LeaveFor(Game::Settings->INACTIVE_RELOAD_GAME + 2);
    // The absence was long enough for a reload, but it has to wait for the finale. Right after the
    // return the game is therefore still loaded.
    EXPECT_TRUE(Game::IsLoaded);
    hand.WaitUntil("the reload", [] { return !Game::IsLoaded; }, 60);
    hand.WaitUntilEntered();
    hand.ReachMenu();
    // The exact sum of the coins from before and what the finale came to, including those paid
    // after the return.
    EXPECT_EQ(Count("Money1"), money + stats->Money);
    EXPECT_TRUE(IsAtRest());
}

TEST_F(StartStory, AfterAnAbsenceAnAdvertEndsAndPaysBeforeTheReload) {
    hand.SkipTo(8);
    OutsideServices::Simulate();
    hand.Start();
    hand.ReachMenu();
    constexpr UserAdType point = UserAdType::AD_BANK_MONEY;
    hand.WaitUntil("an advert", [] { return RewardedAdvert::IsOffered(point); }, 120);
    const int money = Saved("Money1"), loads = Loads();
    Simulation::Answer("advert", {.delay = 20});
    // The cast throws unless the adverts are simulated, so Simulate has to come before it. The
    // reward comes two seconds after the advert has closed, which a reload at its closing would
    // miss.
    dynamic_cast<SimulatedAdverts&>(*OutsideServices::All().adverts).rewardAfterClose = 2;
    RewardedAdvert::Watch(point, {ItemCount(1, 25)});
    CountRequests("info_server");
    // Long enough for a reload from the menu, but the advert is still running. The return asks the
    // server for news once and puts the load off.
    hand.LeaveFor(Game::Settings->INACTIVE_RELOAD_MENU + 2);
    hand.Wait(5);
    EXPECT_EQ(requests, 1) << "who goes on meanwhile knows what is new";
    EXPECT_TRUE(Game::AdvertisingController->IsAdShowing());
    EXPECT_TRUE(Game::Sound->IsMusicOff());
    EXPECT_EQ(Loads(), loads);

    hand.WaitUntil("the reload", [&] { return Loads() > loads; }, 60);
    hand.WaitUntilEntered();
    EXPECT_FALSE(Game::Sound->IsMusicOff());
    // The 25 coins of the watched advert, credited although the game was loaded anew right
    // afterwards.
    EXPECT_EQ(Saved("Money1"), money + 25);
    hand.ReachMenu();
    EXPECT_TRUE(IsAtRest());
}

TEST_F(StartStory, ALevelThatIsPlayedAfterAnAbsenceIsNotEndedByAnAdvertThatNeverTellsOfItsEnd) {
    constexpr UserAdType point = UserAdType::AD_BANK_MONEY;
    // The level is begun after the absence in the first round and before it in the second. In both
    // the player is in a level when the advert is finally given up.
    for (const bool wasInLevel : {false, true}) {
        SCOPED_TRACE(wasInLevel);
        Hand hand;
        hand.SkipTo(8);
        OutsideServices::Simulate();
        hand.Start();
        hand.ReachMenu();
        hand.WaitUntil("an advert", [] { return RewardedAdvert::IsOffered(point); }, 120);
        if (wasInLevel) hand.EnterLevel();
        // This advert does not report an end, so the game must stop waiting for it by itself, here
        // within 300 seconds.
        Simulation::Answer("advert", {SimulatedAnswer::Ending::Never});
        RewardedAdvert::Watch(point, {ItemCount(1, 25)});
        const int loads = Loads();
        hand.LeaveFor(Game::Settings->INACTIVE_RELOAD_GAME + 2);
        if (!wasInLevel) hand.EnterLevel();
        hand.Move();
        hand.WaitUntil("the advert's end", [] { return !Game::AdvertisingController->IsAdShowing(); }, 300);
        hand.Wait(5);
        // The reload that the absence called for must not be made up for now, since it would end
        // the level that is being played. Winning it shows that it still works.
        EXPECT_EQ(Loads(), loads);
        hand.WinLevel();
    }
}

TEST_F(StartStory, AReloadThatWaitsForTheLastAnswerHidesTheGameThatNoLongerWorks) {
    hand.StartAt(5);
    hand.ReachMenu();
    // Makes sure that the button could be pressed before, so that finding it out of reach later
    // means something.
    ASSERT_TRUE(hand.CanTap("BtnSettings"));
    hand.Connection().Once(Mischief::Silent, "info_server");
    // The silent request is still open when the absence ends, and the reload has to wait for it.
    // Meanwhile the preloader must already stand at 0% and cover the old menu.
    Game::ServiceProvider->RequestPromise(ServerUserInfoOperation(true), false);
    hand.LeaveFor(Game::Settings->INACTIVE_RELOAD_MENU + 2);
    EXPECT_TRUE(hand.SeesText("0%"));
    EXPECT_FALSE(hand.CanTap("BtnSettings"));
    hand.WaitUntilEntered();
    hand.ReachMenu();
    EXPECT_TRUE(IsAtRest());
}

TEST_F(StartStory, AReloadWithoutAConnectionLeadsBackIntoTheGame) {
    hand.StartAt(5);
    hand.ReachMenu();
    hand.Connection().SetOnline(false);
    Game::ServiceProvider->RequestPromise(GetFriendInfoOperation("9048"));
    // The window about the connection is open when the player leaves, so the reload has to get
    // past it as well.
    hand.WaitFor<NoConnectionWindow>();
    hand.LeaveFor(Game::Settings->INACTIVE_RELOAD_MENU + 2);
    hand.WaitUntilEntered();
    hand.ReachMenu();
    EXPECT_TRUE(IsAtRest());
}

TEST_F(StartStory, ARefreshThatFailsDoesNotStopTheNext) {
    hand.StartAt(5);
    hand.ReachMenu();
    Expect("Refused");
    hand.Connection().Once(Mischief::Refusing, "info_server");
    hand.LeaveFor(10);
    hand.ReachMenu();
    // Counting begins after the refused refresh, so the single request expected below belongs to
    // the next absence.
    CountRequests("info_server");
    hand.LeaveFor(10);
    hand.Wait(2);
    EXPECT_EQ(requests, 1);
}

TEST_F(StartStory, AServerThatNeverAnswersIsAskedEverMoreSeldom) {
    hand.StartAt(5);
    hand.ReachMenu();
    // Each entry swallows one request. Two hundred are far more than the ten minutes should use
    // up, so no answer slips through.
    for (int i = 0; i < 200; ++i) hand.Connection().Once(Mischief::Silent, "info_server");
    const auto asked = [this] {
        return std::ranges::count_if(log->lines, [](const LogLine& line) {
            const std::string& text = line.text;
            return text.find("Operation ready") != text.npos && text.find("[info_server]") != text.npos;
        });
    };
    Game::GetServerUserInfo();
    hand.Wait(300);
    // The first 300 seconds are left out of the count, as the pauses are still growing then. Three
    // to six requests in the next 300 mean one in 50 to 100 seconds.
    const auto before = asked();
    hand.Wait(300);
    EXPECT_THAT(asked() - before, testing::AllOf(testing::Ge(3), testing::Le(6))) << "it is never given up";
}

TEST_F(StartStory, ARefreshThatBeginsDuringAReloadDoesNotStopTheNext) {
    hand.StartAt(5);
    hand.ReachMenu();
    hand.Connection().Once(Mischief::LosingAnswer);
    Game::GetServerUserInfo();
    // A moment is enough for the request to set out but not to be settled, so the reload begins in
    // the middle of it.
    hand.Wait(0.05);
    Game::Reload(false, false);
    hand.Wait(10);
    hand.ReachMenu();
    CountRequests("info_server");
    hand.LeaveFor(10);
    hand.Wait(2);
    EXPECT_EQ(requests, 1);
}

TEST_F(StartStory, AProfileFromTheServerTakesThePlaceOfTheSavedOne) {
    hand.StartAt(5);
    // With isSync the profile is taken over in the running game, which says so and does not load.
    // Without it the game loads once and says nothing.
    for (const bool isSync : {true, false}) {
        hand.ReachMenu();
        // Three levels above the present one, so the level found at the end can only come from the
        // answer.
        const int loads = Loads(), level = Game::User->Level() + 3;
        BaseApiResponse answer;
        answer.isSync = isSync;
        answer.GetServerForUser().Profile = Game::ServiceProvider->Data()->User;
        answer.GetServerForUser().Profile->LevelData->LevelId = level;
        hand.Connection().AnswerOnce(WriteJson(answer), "info_server");
        hand.LeaveFor(10);
        hand.Wait(1);
        EXPECT_EQ(hand.SeesText("Profile Updated!"), isSync);
        hand.ReachMenu();
        EXPECT_EQ(Game::User->Level(), level);
        EXPECT_EQ(Loads() - loads, isSync ? 0 : 1);
        EXPECT_TRUE(IsAtRest());
    }
}

TEST_F(StartStory, ALoadThatIsReplacedEnds) {
    hand.Launch();
    // A few frames let the first load get under way before another takes its place. One completed
    // load in the log shows that the first did not run on to its end.
    Engine::RunFrames(4);
    GameEntry::StartLoad(true);
    hand.WaitUntilEntered();
    EXPECT_EQ(Loads(), 1);
}

TEST_F(StartStory, AStartThatFailsSaysSoAndTriesAgain) {
    Expect("");
    const std::string assets = Folders::Assets();
    hand.Launch();
    // At 20 the preloader is about to read the texts. Only then is the folder changed, so that the
    // steps before it succeed and this one fails.
    hand.WaitUntil("the texts' turn", [] { return Game::Preloader && Game::Preloader->Progress() == 20; });
    Folders::SetAssets(hand.Folder / "nothing");
    // Puts the proper folder back as soon as the load has failed, so that the button's new attempt
    // finds the texts.
    Game::GameLoadingPromise.Catch(log, [assets](const Failure&) { Folders::SetAssets(assets); });
    hand.WaitFor<InfoWindow>();
    EXPECT_FALSE(Game::IsLoaded);
    hand.Tap("GreenButton");
    hand.WaitUntilEntered();
    EXPECT_EQ(Game::Localize("yes"), "Yes");
}

TEST_F(StartStory, AGameThatIsTooOldAsksForItsUpdate) {
    Expect("SSK Error");
    hand.Launch();
    Engine::RunFrames(2);
    // The error is raised directly, two frames into the load, with no answer from the server
    // needed. The load must not complete after it.
    Game::OnVersionError();
    hand.Wait(10);
    EXPECT_FALSE(Game::IsLoaded);
    EXPECT_TRUE(hand.CanTap("UpdateBtn"));
}

TEST_F(StartStory, TheOfferToSaveHoldsThePreloaderUntilThePlayerChooses) {
    hand.Launch();
    // The settings can be changed only once they are loaded, and must be changed before the
    // preloader gives way to the game.
    hand.WaitUntil("the load", [] { return Game::IsLoaded.Get(); });
    Game::Settings->NEED_SHOW_SAVE_PROGRESS_IN_PRELOADER =
        Game::Settings->NEED_SHOW_SAVE_PROGRESS_IN_PRELOADER_REG = true;
    UserRegisterData::SetGDPRConfirmed(true);
    // Without the offer the game would have gone on by itself in these seconds.
    hand.Wait(5);
    EXPECT_TRUE(hand.CanTap("SaveButton"));
    hand.Tap("SaveProgressButtonPanel/PlayButton");
    hand.WaitUntilEntered();
}

TEST_F(StartStory, ReloadsLeaveNothingBehind) {
    hand.StartAt(30);
    const auto livingAfterReloads = [&](int count) {
        for (int i = 0; i < count; ++i) {
            Game::Reload(false, false);
            hand.WaitUntilEntered();
            hand.ReachMenu();
        }
        // Requests that are still open hold objects and coroutines of their own, which would blur
        // the count.
        hand.Wait(10); // the server has heard of the last load
        return std::pair(Counted::Living(), PromiseState::livingCoroutines);
    };
    // Two reloads come first, so that what is created once and kept is already there. Three more
    // must then leave exactly the same numbers, since even one object left by each would show as
    // three.
    const auto few = livingAfterReloads(2);
    EXPECT_EQ(livingAfterReloads(3), few);
}

TEST_F(StartStory, NoWindowOutlivesAReload) {
    hand.StartAt(12);
    Hand::ReachMenu();
    Hand::Tap("BtnPlay");
    Hand::WaitUntil("a window", [] { return Hand::ReadyWindow() != nullptr; });
    // A Ref turns false when its window is gone, so it can be asked about after the reload without
    // keeping the window alive.
    const Ref<AbstractWindow> window = Hand::ReadyWindow();
    const Ref<StaticData> tables = Game::Static.Get();
    Game::Reload(false, true);
    // Other tables than before are the sign that the old game has been taken down and the new load
    // is under way.
    Hand::WaitUntil("new tables", [&] { return Game::Static.Get() != tables; });
    EXPECT_FALSE(window);
}

TEST_F(StartStory, WhoWaitsForTheLastWindowIsNotWokenInTheNextLoad) {
    hand.StartAt(12);
    // The reload closes one window; that opens another, which closes by itself while the game is torn down.
    for (int frames = 1; frames <= 9; ++frames) {
        Hand::ReachMenu();
        // Closing the first window opens the second, which closes after the given number of
        // frames. Trying one to nine frames moves that closing through the stages of the teardown.
        InfoWindow::Of("First", "")->ClosePromise.Then(log, [frames] {
            InfoWindow* second = InfoWindow::Of("Second", "");
            Utils::NextFrame(frames).Then(second, [second] { second->Close(); });
        });
        Hand::WaitFor<InfoWindow>();
        // Turns false if the player's data is destroyed, so the callback can tell whether it still
        // runs in the game that asked for it.
        const Ref<UserData> player = Game::User.Get().Get();
        bool metThePlayer = false;
        // Registered before the reload, while the first window is open. It must be called while
        // the old player is still the current one; a call in the next load would leave
        // metThePlayer false.
        Game::Windows->WhenAllClosed().Then(log, [&] { metThePlayer = player && player->IsCurrent(); });
        Game::Reload(false, true);
        hand.WaitUntilEntered();
        ASSERT_TRUE(metThePlayer) << "closed after " << frames << " frames";
    }
}
