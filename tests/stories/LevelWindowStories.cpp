/*
 * Plays the windows around a level by tapping them as a player would: the start, the win, the
 * loss, the question whether to leave, and the sale of lives. Typically a story begins in the menu
 * at a chosen level, notes coins, stars, lives or helpers, goes through its windows and compares
 * the numbers afterwards. Where rewards fly to their counters the moment of the comparison
 * matters, so the waits and ReachMenu belong to what is tested. Adverts are answered through
 * Simulation, and an answer has to be set before the tap that asks for it.
 */
#include "stories/LevelWindowStory.h"

#include "config/Settings.h"
#include "config/SoundManager.h"
#include "config/StaticData.h"
#include "config/items/Items.h"
#include "config/levels/LevelData.h"
#include "core/ChipType.h"
#include "engine/core/LogRecorder.h"
#include "engine/device/Screen.h"
#include "engine/sound/AudioSource.h"
#include "engine/ui/CanvasGroup.h"
#include "offers/UserOffers.h"
#include "offers/kinds/UserOfferCollect.h"
#include "offers/kinds/UserOfferMoneyBox.h"
#include "profile/UserItems.h"
#include "profile/UserSettings.h"
#include "profile/rewards/UserWheel.h"
#include "social/teams/GlobalCommunities.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/hud/HUDContent.h"
#include "ui/hud/HUDController.h"
#include "ui/hud/level/HUDLoadingScreen.h"
#include "ui/windows/level/bonus/BonusAddWindow.h"
#include "ui/windows/level/boosts/UnlockBoostWindow.h"
#include "ui/windows/level/lives/FreeLivesWindow.h"
#include "ui/windows/level/lives/NoMoreLivesScreen.h"
#include "ui/windows/level/lose/LeaveLevelWindow.h"
#include "ui/windows/level/lose/LooseLevelScreen.h"
#include "ui/windows/level/start/InterstitialShowAdWindow.h"
#include "ui/windows/level/start/StartLevelWindow.h"
#include "ui/windows/level/warnings/LevelStakes.h"
#include "ui/windows/level/win/WinLevelBonusScreen.h"
#include "ui/windows/level/win/WinLevelScreen.h"
#include "ui/windows/menu/profile/ChangeProfileWindow.h"
#include "ui/windows/teams/team/CommunityJoinRewardWindows.h"

// --- Starting and winning ---

TEST_F(LevelWindowStory, ABoosterLiesOnTheBoardOfTheVeryLevelThatUnlocksIt) {
    InMenuAt(12);
    const int pots = Count("boost_tnt");
    hand.Tap("BtnPlay");
    hand.Tap("StartBoost2");
    hand.Tap("StartLevelWindow/BtnPlay");
    // The count falls by one when the booster is used, which may be some time after the tap, so it
    // is waited for.
    hand.WaitUntil("the pot", [&] { return Count("boost_tnt") == pots - 1; });
}

TEST_F(LevelWindowStory, APickedBoosterIsSpentOnceAndTheStarShowsWhenItLands) {
    InMenuAt(13);
    const int pots = Count("boost_tnt"), stars = Count("Star"), coins = Count("Money1");
    hand.Tap("BtnPlay");
    hand.Tap("StartBoost2");
    // However many of these taps arrive, one pot may go and one level may begin.
    Hammer("StartLevelWindow/BtnPlay");
    hand.WaitUntil("the level", [] { return Game::IsInGame(); });
    hand.WinLevel();
    EXPECT_EQ(Saved("boost_tnt"), pots - 1);

    const Ref<WinLevelScreen> window = hand.WaitFor<WinLevelScreen>();
    hand.Back(); // too early
    hand.Wait(2);
    // The Ref turns empty when its window goes, so this shows that Back did not close it.
    ASSERT_TRUE(window);
    Hammer("BtnContinueBig");
    hand.WaitUntil("the menu", [] { return Game::IsInMenu(); });
    hand.Wait(1);
    // The menu is there but the rewards are still flying, so the counters show the old numbers
    // until they land.
    EXPECT_EQ(Count("Star"), stars);
    EXPECT_EQ(Count("Money1"), coins);

    hand.WaitFor<UnlockBoostWindow>(); // not before all has landed
    EXPECT_EQ(Count("Star"), stars + 1);
    EXPECT_GT(Count("Money1"), coins);
    hand.ReachMenu();
    EXPECT_TRUE(IsAtRest());
    EXPECT_TRUE(Game::AfterLevelStuffPromise.IsResolved());
}

TEST_F(LevelWindowStory, NoWindowComesByItselfBeforeTheRewardsHaveLanded) {
    InMenuAt(6);
    // Makes the profile window due after the level, as the offer below does for another one.
    Game::User->Settings->IsWasProfileTutor = false;
    hand.EnterLevel();
    hand.Offer("sp");
    hand.WinLevel();

    std::set<std::string> inTheMenu, tooEarly;
    Subscription watch = Game::Windows->WindowOpenEvent.Add(log, [&](AbstractWindow* window) {
        if (!Game::IsInMenu()) return;
        inTheMenu.insert(window->ClassName());
        // Judged at the very moment of opening, as the drops may have landed by the time that the
        // story looks.
        if (Game::User->Items->IsAnyDropInFlight()) tooEarly.insert(window->ClassName());
    });
    hand.ReachMenu();
    watch.End();
    // The windows must have come at all, or the empty set below would say nothing.
    EXPECT_THAT(inTheMenu,
                testing::IsSupersetOf({"UnlockBoostWindow", "UserProfileWindow", "OfferStarterKitWindow"}));
    EXPECT_THAT(tooEarly, testing::IsEmpty());
}

TEST_F(LevelWindowStory, TheProfileThatComesByItselfGoesWithOneTap) {
    InMenuAt(4);
    Game::User->Settings->IsWasProfileTutor = false;
    hand.EnterLevel();
    hand.WinLevel();
    hand.WaitFor<WinLevelScreen>();
    hand.Wait(2); // it lets itself be looked at first
    hand.Tap("BtnContinueBig");
    hand.WaitFor<ChangeProfileWindow>();
    hand.Tap("ChangeProfileWindow/Close");
    hand.Wait(1);
    EXPECT_FALSE(Game::Windows->CurrentScreen.Get());
    EXPECT_TRUE(Game::AfterLevelStuffPromise.IsResolved());
}

TEST_F(LevelWindowStory, WhatComesWhileTheCurtainFallsIsShownAfterTheLevel) {
    InMenuAt(13);
    // One entry for each opening, true if it happened in the menu. ElementsAre(true) thus asks for
    // exactly one opening, and for that place.
    std::vector<bool> shownInMenu;
    const Subscription watch = Game::Windows->WindowOpenEvent.Add(log, [&](AbstractWindow* window) {
        if (dynamic_cast<CommunityJoinRewardCompleteWindow*>(window)) shownInMenu.push_back(Game::IsInMenu());
    });
    hand.Tap("BtnPlay");
    hand.Tap("StartLevelWindow/BtnPlay");
    // Comes between the tap on play and the start of the level, which is when its window must not
    // open.
    GlobalCommunities::ShowJoinReward({{Game::Static->Items->Money1(), 50}}); // a team has let the player in
    hand.WaitUntil("the level", [] { return Game::IsInGame(); });
    hand.WinLevel();
    EXPECT_THAT(shownInMenu, testing::IsEmpty());
    hand.ReachMenu();
    EXPECT_THAT(shownInMenu, testing::ElementsAre(true));
    EXPECT_TRUE(IsAtRest());
}

TEST_F(LevelWindowStory, WhatWaitsBehindTheCurtainDoesNotOpenInAReload) {
    InMenuAt(13);
    hand.Tap("BtnPlay");
    hand.Tap("StartLevelWindow/BtnPlay");
    GlobalCommunities::ShowJoinReward({{Game::Static->Items->Money1(), 50}});
    hand.Wait(0.1);
    int opened = 0;
    // Watches only from here on, so that the start window isn't counted.
    const Subscription watch = Game::Windows->WindowOpenEvent.Add(log, [&](AbstractWindow*) { ++opened; });
    Game::Reload(false, false);
    hand.ReachMenu();
    EXPECT_EQ(opened, 0);
    EXPECT_TRUE(IsAtRest());
}

TEST_F(LevelWindowStory, AnAdvertAddsToTheCoinsOfAWinOnlyWhenItIsWatched) {
    WithAdvertsAt(12, UserAdType::AD_REWARD_PLAY_DOUBLE);
    for (const bool isWatched : {false, true}) {
        WaitForAdvert(UserAdType::AD_REWARD_PLAY_DOUBLE);
        hand.EnterLevel();
        hand.WinLevel();
        // Read after the win, so the coins of the level are in it already and only the advert's
        // share can be added: earned 40 gives 40 more when watched, else 0.
        const int coins = Saved("Money1"), earned = Attempt().Money;
        // The watched round sets no answer and relies on the advert running to its end.
        if (!isWatched) Simulation::Answer("advert", ClosedEarly);
        hand.Wait(1.5);
        Hammer("BtnDoubleAdvert");
        if (!isWatched) {
            hand.Wait(0.5);
            // An advert that was closed early must give the music back.
            EXPECT_EQ(Game::Sound->Owner()->Get<AudioSource>()->Clip().Path(), "sound/kx_music_menu");
        }
        hand.ReachMenu();
        EXPECT_EQ(Saved("Money1"), coins + (isWatched ? earned : 0));
        EXPECT_TRUE(IsAtRest());
    }
}

TEST_F(LevelWindowStory, TheMouseBringsBombsAfterAWinAndLeavesAfterALoss) {
    InMenuAt(12);
    // The win here is what brings the mouse's first bonus, which the label shows as 1/3 later on.
    hand.PlayLevel();
    hand.Tap("BtnPlay");
    hand.Tap("BtnInfo");
    hand.Tap("BonusInfoWindow/BtnPlay");
    hand.WaitFor<BonusAddWindow>();
    hand.FollowLesson();
    EXPECT_EQ(Game::Windows->OpenedWindowsCount(), 0);

    OutOfMoves();
    // The warnings come in this order, and Back passes from each to the next: more moves, then the
    // life, then the bonus.
    for (const char* warning : {"add_moves_and_try", "leave_level_lives_desc", "warning_bonus_lost"}) {
        hand.Wait(0.3);
        EXPECT_TRUE(hand.SeesText(Game::Localize(warning))) << warning;
        hand.Back();
    }
    hand.WaitFor<LooseLevelScreen>();
    // The old value is shown first and drops a second later, so this check has to come without a
    // wait.
    EXPECT_EQ(hand.TextOf("BonusPanel/Label"), "1/3");
    hand.Wait(1);
    EXPECT_EQ(hand.TextOf("BonusPanel/Label"), "0/3");
    EXPECT_TRUE(hand.Sees("MouseUnhappy"));
    hand.ReachMenu();
    EXPECT_TRUE(IsAtRest());
}

TEST_F(LevelWindowStory, NothingIsOfferedToTakeAlongIntoABonusLevel) {
    InMenuAt(31);
    hand.Tap("BtnPlay");
    const auto* window = hand.WaitFor<StartLevelWindow>();
    EXPECT_FALSE(window->BoostPanel->Owner()->Active());
}

TEST_F(LevelWindowStory, ABonusLevelThatIsLeftIsWonAndPaid) {
    InMenuAt(31);
    const int coins = Count("Money1"), lives = Lives();
    hand.EnterLevel();
    for (int move = 0; move < 3; ++move) hand.Move();
    const int earned = Attempt().Money;
    // With nothing earned, the sum at the end would hold even if nothing was paid.
    EXPECT_GT(earned, 0);
    hand.Back();
    hand.WaitFor<LeaveLevelWindow>();
    EXPECT_TRUE(hand.SeesText("won't come back"));
    hand.Tap("BtnLeave");
    hand.WaitFor<WinLevelBonusScreen>();
    // The win window alone adds nothing to the counter; the coins land after it is left.
    EXPECT_EQ(Count("Money1"), coins);
    hand.Wait(1);
    Hammer("BtnContinue");
    hand.ReachMenu();
    EXPECT_EQ(Count("Money1"), coins + earned);
    // Leaving counts as a win: from 31 on to 32, with no life taken.
    EXPECT_EQ(Game::User->Level(), 32);
    EXPECT_EQ(Lives(), lives);
    EXPECT_TRUE(IsAtRest());
}

TEST_F(LevelWindowStory, ABonusLevelThatIsCutOffEndsAsOneThatWasLeft) {
    InMenuAt(31);
    const int coins = Count("Money1"), lives = Lives();
    hand.EnterLevel();
    for (int move = 0; move < 3; ++move) hand.Move();
    const int earned = Attempt().Money;
    EXPECT_GT(earned, 0);
    // Nobody has seen a win window by now, so the next start has to settle the level.
    hand.Kill();
    hand.Start();
    hand.ReachMenu();
    EXPECT_EQ(Count("Money1"), coins + earned);
    EXPECT_EQ(Game::User->Level(), 32);
    EXPECT_EQ(Lives(), lives);
}

TEST_F(LevelWindowStory, ABonusLevelWithoutACoinIsNoJackpot) {
    InMenuAt(31);
    hand.EnterLevel();
    hand.Back();
    hand.Tap("BtnLeave");
    hand.WaitFor<WinLevelBonusScreen>();
    EXPECT_TRUE(hand.SeesText("No coins today"));
    EXPECT_FALSE(hand.SeesText("Jackpot"));
}

TEST_F(LevelWindowStory, AHardLevelPromisesNoPointsToWhoTakesPartInNothing) {
    InMenuAt(30);
    hand.Tap("BtnPlay");
    hand.WaitFor<StartLevelWindow>();
    EXPECT_EQ(hand.TextOf("RewardMultiplierText"), "Reward");
    EXPECT_EQ(hand.TextOf("BonusMultiplierPanel/Money"), "60");
    hand.Offer("collect"); // counts the level's berries
    hand.Wait(2);
    // The window stays open and has to follow the new offer by itself.
    EXPECT_EQ(hand.TextOf("RewardMultiplierText"), "Points\n x3");
    EXPECT_TRUE(hand.Sees("RewardMultiplierInfoButton"));
}

TEST_F(LevelWindowStory, TheTagOfADoubledRewardGoesWhenItsTimeIsUp) {
    InMenuAt(13);
    hand.Give("double_reward_1h", 1);
    hand.Tap("BtnPlay");
    hand.WaitFor<StartLevelWindow>();
    EXPECT_EQ(hand.TextOf("RewardMultiplierText"), "Points\n x2") << "coins are never multiplied";
    EXPECT_FALSE(hand.Sees("RewardMultiplierInfoButton")) << "no event runs";
    // The whole hour goes by with the window open, and the tag must vanish without a new visit.
    hand.Pass(Hand::Hours(1));
    hand.Wait(2);
    EXPECT_FALSE(hand.Sees("BonusMultiplierPanel"));
}

TEST_F(LevelWindowStory, TheCountdownBeforeALevelGivesItsBoosterUnlessItIsDeclinedOrFails) {
    WithAdvertsAt(25, UserAdType::AD_BOOST_LEVEL_REWARD);
    hand.EnterLevel(); // with the mouse's bonus nothing is offered
    // Also leaves the LooseLevelScreen on which the loop taps; each round ends in a loss for the
    // same reason.
    hand.LoseLevel();

    for (const bool isWatched : {false, true}) {
        WaitForAdvert(UserAdType::AD_BOOST_LEVEL_REWARD);
        if (!isWatched) Simulation::Answer("advert", ClosedEarly);
        hand.Tap("LooseLevelScreen/BtnContinue");
        hand.WaitFor<InterstitialBoostShowAdWindow>();
        hand.Back();
        hand.WaitUntil("the level", [] { return Game::IsInGame(); });
        // The rounds differ only in the advert's answer, so that 0 boosters and then 1 come from
        // that alone.
        EXPECT_EQ(Attempt().AdBoosts.size(), isWatched ? 1u : 0u);
        hand.LoseLevel();
    }
    hand.ReachMenu();
    EXPECT_TRUE(IsAtRest());
}

TEST_F(LevelWindowStory, TheSecondOfTwoQuickTapsOnAPurchaseStartsNoLevel) {
    InMenuAt(13);
    // Takes away all there are, so that the tap on the helper leads to its purchase.
    hand.Give("boost_linebomb", -Count("boost_linebomb"));
    hand.Tap("BtnPlay");
    hand.Tap("StartBoost1");
    Hammer("BuyBoostWindow/BtnBuy");
    hand.Wait(1);
    EXPECT_TRUE(hand.CanTap("StartLevelWindow/BtnPlay"));
    // Three is what one purchase brings to a count of zero; a second would show as more.
    EXPECT_EQ(Count("boost_linebomb"), 3);
}

TEST_F(LevelWindowStory, TheMenusMusicBeginsOverTheWinWindowAndGoesOnInTheMenu) {
    InMenuAt(13);
    hand.EnterLevel();
    hand.WinLevel();
    hand.WaitFor<WinLevelScreen>();
    const AudioSource& music = *Game::Sound->Owner()->Get<AudioSource>();
    EXPECT_FALSE(music.IsPlaying()) << "the fanfare is heard alone";
    hand.Wait(3);
    EXPECT_TRUE(music.IsPlaying());
    EXPECT_EQ(music.Clip().Path(), "sound/kx_music_menu");
    // Made once the music is on, so that a line in it would mean a new start of the music. It
    // hides the fixture's log from here on.
    const auto log = Make<LogRecorder>();
    hand.ReachMenu();
    EXPECT_TRUE(music.IsPlaying());
    EXPECT_FALSE(log->Has("Play music"));
}

TEST_F(LevelWindowStory, WhoLeavesTheGameOverTheWinWindowKeepsAllThatTheLevelBrought) {
    InMenuAt(20);
    hand.Offer("pb2");
    hand.ReachMenu();
    hand.EnterLevel();
    hand.WinLevel();
    hand.WaitFor<WinLevelScreen>();
    hand.Kill();
    hand.Start();
    // The level's gains are there though nobody tapped on: they were saved with the win and not
    // with the window's button.
    EXPECT_GT(Game::User->Offers->GetByType<UserOfferMoneyBox>()->Count, 0);
    EXPECT_EQ(Game::User->Wheel->WheelProgress(), 1);
}

// --- Leaving and losing ---

TEST_F(LevelWindowStory, WhoTapsOnWhenTheBackKeyAsksAboutLeavingStaysInTheLevel) {
    InMenuAt(12);
    hand.EnterLevel();
    hand.Back();
    hand.WaitUntil("the question", [] { return Hand::CanTap("BtnLeave"); });
    // The place is taken while the button can be seen, for taps that go on when it is gone. TapAt
    // wants parts of the screen, so 540 of a width of 1080 becomes 0.5.
    const Vector2 place = *Hand::PointOn(*Hand::FindAll("BtnLeave").front()),
                  screen(Vector2Int{Screen::Width(), Screen::Height()});
    hand.Back();
    hand.WaitUntil("the level", [] { return !Hand::Sees("BtnLeave"); });
    hand.Back();
    // Fifteen taps, 0.2 seconds apart, are some three seconds of a player who taps on and doesn't
    // notice the question.
    for (int tap = 0; tap < 15; ++tap) {
        hand.TapAt({place.x / screen.x, place.y / screen.y});
        hand.Wait(0.2);
    }
    EXPECT_TRUE(hand.Sees("BtnLeave"));
    hand.Tap("BtnLeave"); // once they have seen it
    hand.WaitUntil("the end", [] { return !Hand::Sees("BtnLeave"); });
}

TEST_F(LevelWindowStory, CollectedChipsAndThePrizeThatTheyReachAreWarnedOf) {
    InMenuAt(17);
    hand.Offer("collect"); // its first prize is for 20 strawberries
    hand.ReachMenu();
    // Leaves a level with so many strawberries collected, and returns the warnings in the order in
    // which they came. Ends in the menu, so that it can be called again.
    const auto warnings = [&](int strawberries) {
        hand.EnterLevel();
        Attempt().OnCollect(ChipType::RED, 0, strawberries);
        hand.Back();
        std::vector<std::string> seen;
        const Ref<LeaveLevelWindow> window = hand.WaitFor<LeaveLevelWindow>();
        // Nine is a limit, so that a question that never ends can't hang the story.
        for (int warning = 0; warning < 9 && window && !window->IsClosing(); ++warning) {
            for (const char* panel :
                 {"MiceBonus", "CollectOffer", "CollectOfferWithMiceBonus", "CollectOfferReward"})
                if (hand.Sees(panel)) seen.emplace_back(panel);
            hand.Tap("BtnLeave");
            hand.TapNow(*hand.FindAll("BtnLeave").front()); // doubled, and no answer to what comes next
        }
        hand.ReachMenu();
        return seen;
    };
    // The prize takes 20: with 5 only the chips are lost, with 25 the prize too, which has its own
    // panel.
    EXPECT_THAT(warnings(5), testing::ElementsAre("CollectOffer"));
    EXPECT_THAT(warnings(25), testing::ElementsAre("CollectOfferReward"));
    // A win brings the mouse's bonus, and then one panel warns of both the bonus and the chips.
    hand.PlayLevel();
    EXPECT_THAT(warnings(5000), testing::ElementsAre("CollectOfferWithMiceBonus", "CollectOfferReward"));
}

TEST_F(LevelWindowStory, AnyChipThatIsCollectedIsWarnedOf) {
    InMenuAt(17);
    hand.Offer("collect");
    hand.ReachMenu();
    // Anything but the usual strawberries, so the text has to do without their name.
    Game::User->Offers->GetByType<UserOfferCollectBase>()->TargetChip = ChipType::GREEN;
    hand.EnterLevel();
    Attempt().OnCollect(ChipType::GREEN, 0, 5);
    hand.Back();
    hand.WaitFor<LeaveLevelWindow>();
    hand.Tap("BtnLeave");
    hand.WaitUntil("the warning", [] { return Hand::Sees("CollectOffer"); });
    EXPECT_TRUE(hand.SeesText("what you collected in this level"));
}

TEST_F(LevelWindowStory, WhoGivesUpATrickyLevelIsToldWhatAWinWouldCollect) {
    InMenuAt(20); // it counts twice
    hand.Offer("collect");
    hand.ReachMenu();
    hand.EnterLevel();
    // Counted twice, 9 makes 18 of the 20 needed; the one more below makes 20 and reaches the
    // prize.
    Attempt().OnCollect(ChipType::RED, 0, 9);
    EXPECT_FALSE(LevelStakes::Now().WouldBeAbleToCollectOfferReward);
    hand.Back();
    hand.WaitFor<LeaveLevelWindow>();
    hand.Tap("BtnLeave");
    hand.WaitUntil("the warning", [] { return Hand::Sees("CollectOffer"); });
    EXPECT_TRUE(hand.SeesText("18"));
    Attempt().OnCollect(ChipType::RED, 0, 1);
    EXPECT_TRUE(LevelStakes::Now().WouldBeAbleToCollectOfferReward);
}

TEST_F(LevelWindowStory, WhoLeavesTheFirstLevelReadsThatItCostsNoLife) {
    hand.StartAt(1);
    hand.WaitUntil("the level", [] { return Game::IsInGame(); });
    hand.WaitUntil("the lesson", [] { return Hand::Sees("LevelTutorScreen"); });
    LeaveLevelWindow::Of();
    hand.Wait(0.5);
    EXPECT_TRUE(hand.SeesText("You keep your lives"));
    hand.Tap("BtnLeave");
    hand.WaitFor<LooseLevelScreen>();
    EXPECT_FALSE(hand.Sees("LoseLife"));
}

TEST_F(LevelWindowStory, LeavingCanBeCalledOffAndCostsOneLife) {
    InMenuAt(13);
    const int lives = Lives();
    hand.EnterLevel();
    hand.Back();
    hand.WaitFor<LeaveLevelWindow>();
    hand.Back();
    hand.Wait(0.5);
    // A move that is counted shows that the board is free again once the question is gone.
    const int moves = Attempt().Moves;
    hand.Move();
    EXPECT_EQ(Attempt().Moves, moves - 1);

    hand.Tap("BtnSettings");
    hand.Tap("BtnExit");
    Hammer("BtnLeave");
    hand.WaitFor<LooseLevelScreen>();
    // The loss is on the screen but not yet done with; the promise is resolved only on the way to
    // the menu.
    EXPECT_TRUE(Game::AfterLevelStuffPromise.IsPending());
    hand.ReachMenu();
    EXPECT_EQ(Lives(), lives - 1);
    EXPECT_TRUE(Game::AfterLevelStuffPromise.IsResolved());
    EXPECT_TRUE(IsAtRest());
}

TEST_F(LevelWindowStory, WhoLeavesReadsThatTheHelpersThatWereTakenAlongAreLost) {
    InMenuAt(13);
    // What is given, and whether a helper is then picked and lost. Endless lives don't spare the
    // helper, and an endless helper isn't used up. That one stands last, as it could still run in
    // a later row.
    const std::pair<const char*, bool> rows[] = {{"boost_linebomb", false},
                                                 {"boost_linebomb", true},
                                                 {"eternal_lives", true},
                                                 {"eternal_linebomb", false}};
    for (const auto& [given, isLost] : rows) {
        // 600 pieces of a helper, or 600 seconds of an endless item.
        hand.Give(given, 600);
        const int before = Count("boost_linebomb");
        hand.Tap("BtnPlay");
        if (isLost) hand.Tap("StartBoost1"); // what is endless comes along by itself
        hand.EnterLevel();
        hand.Back();
        hand.WaitFor<LeaveLevelWindow>();
        EXPECT_EQ(hand.SeesText("the helpers you chose"), isLost) << given;
        hand.Tap("BtnLeave");
        hand.ReachMenu();
        EXPECT_EQ(Count("boost_linebomb"), before - isLost) << given;
    }
}

TEST_F(LevelWindowStory, TheMenuComesBehindTheCurtainWhenALevelIsLost) {
    InMenuAt(13);
    for (const bool isLeft : {true, false}) {
        hand.EnterLevel();
        if (!isLeft) hand.RunOutOfMoves();
        if (isLeft) hand.Back();
        const std::string window = isLeft ? "LeaveLevelWindow" : "TryAgainWindow";
        hand.WaitUntil("the question",
                       [&] { return hand.CanTap(window + (isLeft ? "/BtnLeave" : "/CloseBtn")); });
        for (int warning = 0; warning < 9 && hand.Sees(window) && hand.ReadyWindow(); ++warning)
            hand.Tap(window + (isLeft ? "/BtnLeave" : "/CloseBtn"));
        const auto* curtain = Game::HUD->Content->LoadingScreen->Get<CanvasGroup>();
        // Strictly between 0 and 1, so the curtain is caught while it moves.
        hand.WaitUntil("the curtain", [&] { return curtain->alpha > 0 && curtain->alpha < 1; });
        hand.Back(); // asks nothing any more
        hand.WaitUntil("the menu", [] { return Game::IsInMenu(); });
        // Fully closed when the menu takes over, so that the change isn't seen.
        EXPECT_EQ(curtain->alpha, 1) << isLeft;
        hand.WaitFor<LooseLevelScreen>();
        EXPECT_EQ(Game::Windows->OpenedWindowsCount(), 1);
    }
}

TEST_F(LevelWindowStory, WhoseEndlessLivesRunOutOverTheQuestionIsWarnedBeforeALifeIsLost) {
    InMenuAt(13);
    const int lives = Lives();
    hand.Give("eternal_lives", 600);
    hand.EnterLevel();
    hand.Back();
    hand.WaitFor<LeaveLevelWindow>();
    EXPECT_TRUE(hand.SeesText("You keep your lives"));
    hand.Pass(601);
    // This tap answers a question whose terms have changed, so it may only bring the new warning;
    // the life goes with the next tap.
    hand.Tap("BtnLeave");
    EXPECT_FALSE(hand.SeesText("You keep your lives"));
    EXPECT_EQ(Lives(), lives);
    hand.Tap("BtnLeave");
    hand.ReachMenu();
    EXPECT_EQ(Lives(), lives - 1);
}

TEST_F(LevelWindowStory, ALevelThatIsWonBehindTheQuestionWhetherToLeaveShowsItsFinale) {
    InMenuAt(13);
    hand.EnterLevel();
    hand.MoveNow();
    hand.Back();
    // Waited for first, so that the goals are reached with the question already open.
    hand.WaitUntil("the question", [] { return Game::Windows->GetOpenWindow<LeaveLevelWindow>(); });
    for (const LevelGoal& goal : Attempt().LevelData->Goals)
        Attempt().OnCollect(goal.Id(), goal.GridIndex(), goal.ChipCount());
    hand.WaitUntil("the finale", [] { return Game::PlayField->IsSuperBoomActive.Get(); });
    hand.Wait(1);
    // The question must have gone by itself, as nobody has answered it.
    EXPECT_EQ(Game::Windows->OpenedWindowsCount(), 0);
    hand.WaitFor<WinLevelScreen>();
}

TEST_F(LevelWindowStory, NobodyIsAskedWhetherToLeaveAWonLevelThatStillSettles) {
    InMenuAt(13);
    for (const bool byKey : {true, false}) {
        hand.EnterLevel();
        hand.MoveNow();
        for (const LevelGoal& goal : Attempt().LevelData->Goals)
            Attempt().OnCollect(goal.Id(), goal.GridIndex(), goal.ChipCount());
        if (byKey) {
            hand.Back();
        } else {
            hand.Tap("BtnSettings");
            hand.Tap("BtnExit");
        }
        // The win must still be settling, or the missing question would prove nothing.
        ASSERT_FALSE(Game::PlayField->IsFinished());
        EXPECT_FALSE(Game::Windows->GetOpenWindow<LeaveLevelWindow>()) << byKey;
        hand.ReachMenu();
    }
}

TEST_F(LevelWindowStory, AReloadGetsPastEveryWindowOfALevel) {
    InMenuAt(13);
    const int lives = Lives(), stars = Count("Star");
    hand.EnterLevel();
    OutOfMoves();
    Reload();
    // A reload out of a level without moves costs a life like any loss, and the lost level below
    // costs the second.
    EXPECT_EQ(Lives(), lives - 1);

    hand.EnterLevel();
    hand.LoseLevel();
    Reload();
    EXPECT_EQ(Lives(), lives - 2);

    hand.EnterLevel();
    hand.WinLevel();
    Reload();
    hand.EnterLevel();
    hand.WinLevel();
    hand.Wait(1.5);
    hand.Tap("BtnContinueBig");
    hand.Wait(1.5); // the star is in the air
    Reload();
    // One star for the win whose window was never left, one for the star that was in the air.
    EXPECT_EQ(Count("Star"), stars + 2);
    EXPECT_TRUE(IsAtRest());
}

// --- Lives ---

TEST_F(LevelWindowStory, WithoutLivesARetryLeadsToARefillThatIsChargedOnce) {
    InMenuAt(4);
    // Ends on the LooseLevelScreen of the last loss, which the tap below needs; so the player must
    // start with at least one life.
    while (!Game::User->Lives->IsEmpty()) {
        hand.EnterLevel();
        hand.LoseLevel();
    }
    const int coins = Count("Money1");
    hand.Tap("LooseLevelScreen/BtnContinue");
    hand.WaitFor<NoMoreLivesScreen>();
    Hammer("BtnRefill");
    hand.ReachMenu();
    // 100 is one refill, so a second charge would show as 200.
    EXPECT_EQ(Count("Money1"), coins - 100);
    EXPECT_TRUE(Game::User->Lives->IsMax());
    EXPECT_TRUE(IsAtRest());
}

TEST_F(LevelWindowStory, LivesComeBackForAnAdvertOrByWaiting) {
    WithAdvertsAt(13, UserAdType::AD_LIVES_REFILL);
    for (const bool byAdvert : {true, false}) {
        hand.EnterLevel();
        hand.LoseLevel();
        hand.ReachMenu();
        hand.Tap("LivesPanel");
        const Ref<NoMoreLivesScreen> window = hand.WaitFor<NoMoreLivesScreen>();
        if (byAdvert) {
            // The first advert is closed early and must bring nothing; the second tap has no
            // answer set and brings the life.
            Simulation::Answer("advert", ClosedEarly);
            hand.Tap("BtnAds");
            hand.Wait(5);
            EXPECT_FALSE(Game::User->Lives->IsMax());
            hand.Tap("BtnAds");
        } else {
            // The time in which one life comes back, which is all that is missing.
            hand.Pass(Game::Settings->LiveTime);
        }
        hand.WaitUntil("the window to close", [&] { return !window; });
        EXPECT_TRUE(Game::User->Lives->IsMax());
        EXPECT_TRUE(IsAtRest());
    }
}

TEST_F(LevelWindowStory, NobodyPaysForLivesThatAnAdvertIsAboutToBring) {
    WithAdvertsAt(13, UserAdType::AD_LIVES_REFILL);
    hand.EnterLevel();
    hand.LoseLevel();
    hand.ReachMenu();
    const int coins = Saved("Money1");
    hand.Tap("LivesPanel");
    const Ref<NoMoreLivesScreen> window = hand.WaitFor<NoMoreLivesScreen>();
    // The advert takes two seconds, and the refill is tapped after 0.7, while the reward is still
    // to come.
    Simulation::Answer("advert", {.delay = 2});
    hand.Tap("BtnAds");
    hand.Wait(0.7);
    hand.TapNow(*Hand::FindAll("BtnRefill").at(0));
    hand.WaitUntil("the window to close", [&] { return !window; });
    EXPECT_TRUE(Game::User->Lives->IsMax());
    EXPECT_EQ(Saved("Money1"), coins);
}

TEST_F(LevelWindowStory, AboveAWindowTheCoinsPromiseNoWayToMore) {
    WithAdvertsAt(13, UserAdType::AD_BANK_MONEY);
    hand.EnterLevel();
    hand.LoseLevel();
    hand.ReachMenu();
    const auto signs = [] {
        return std::pair(Hand::Sees("Money1Panel/BtnPlus"), Hand::Sees("Money1Panel/AdNotify"));
    };
    EXPECT_EQ(signs(), std::pair(true, true));
    hand.Tap("LivesPanel");
    hand.WaitFor<NoMoreLivesScreen>();
    // Makes the panel look at the adverts again, which must not bring the signs back over a
    // window.
    EventController::TriggerEvent(GameEvents::UserAdsUpdated());
    EXPECT_EQ(signs(), std::pair(false, false));
    hand.Back();
    hand.Wait(1);
    EXPECT_EQ(signs(), std::pair(true, true));
}

TEST_F(LevelWindowStory, WhileLivesAreEndlessNobodySellsThemAndANewcomerReadsWhenTeamsOpen) {
    InMenuAt(4);
    hand.EnterLevel();
    hand.LoseLevel();
    hand.ReachMenu();
    hand.Tap("LivesPanel");
    hand.WaitFor<NoMoreLivesScreen>();
    hand.Give("eternal_lives", 600);
    // The window closes by itself when the endless lives arrive; nobody taps.
    hand.WaitUntil("the sale's end", [] { return Game::Windows->OpenedWindowsCount() == 0; }, 3);
    hand.Tap("LivesPanel");
    hand.WaitFor<FreeLivesWindow>();
    EXPECT_TRUE(hand.SeesText("Teams open at level 15"));
    EXPECT_FALSE(hand.Sees("BtnTeams"));
}

TEST_F(LevelWindowStory, GiftsAreTakenOneByOneUntilTheLivesAreFull) {
    InMenuAt(4);
    hand.EnterLevel();
    hand.LoseLevel();
    hand.ReachMenu();
    hand.Give(Item::LIVE, 3);
    // A name with markup in it, which has to be shown as plain text and not change the size.
    Game::User->Lives->HelpedUsers = {"<size=99>Bo"};
    hand.Tap("LivesPanel");
    hand.Tap("BtnUseFree");
    hand.WaitFor<FreeLivesWindow>();
    EXPECT_TRUE(hand.SeesText(PlainText("<size=99>Bo")));

    // One life is missing, so one of the three gifts is taken however many taps arrive, and 3 - 1
    // = 2 remain. The next tap is answered with the text for full lives.
    Hammer("BtnTake");
    hand.Wait(1.5);
    hand.Tap("BtnTake");
    EXPECT_TRUE(hand.SeesText(Game::Localize("lives_max")));
    EXPECT_EQ(hand.FindAll("BtnTake").size(), 2u);
    EXPECT_EQ(hand.TextOf("ProgressSlider/Label"), "2/5");
    hand.ReachMenu();
    EXPECT_EQ(Saved(Item::LIVE), 2);
    EXPECT_TRUE(IsAtRest());
}
