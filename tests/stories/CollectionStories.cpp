/*
 * Plays the game by taps and waits, and compares what the screen shows with the counts in the
 * profile and in the saved data. After a table check of how a row's cells are chosen, the stories
 * share one fixture whose hand starts the game at a level, gives items, moves the clock and ends
 * the game. The earlier stories make pieces into helpers that run for a time, the later ones fill
 * albums with cards. Several break in with a reload, a kill or emptied saved items, and then check
 * that nothing was lost or given twice.
 */
#include "stories/StoryTest.h"

#include "config/SoundManager.h"
#include "config/StaticData.h"
#include "config/items/Items.h"
#include "core/ChipType.h"
#include "core/Game.h"
#include "engine/device/Console.h"
#include "engine/device/OutsideServices.h"
#include "engine/scene/Scene.h"
#include "engine/time/Clock.h"
#include "engine/time/Engine.h"
#include "engine/ui/Image.h"
#include "engine/ui/Pointer.h"
#include "events/GlobalData.h"
#include "foundation/Format.h"
#include "foundation/GameTime.h"
#include "net/IServiceProvider.h"
#include "net/records/BaseApiResponse.h"
#include "profile/UserData.h"
#include "profile/UserSettings.h"
#include "profile/collections/UserCollections.h"
#include "profile/locations/UserLocations.h"
#include "social/teams/GlobalCommunities.h"
#include "standin/InProcessTransport.h"
#include "ui/hud/tutorials/CollectionsTutor.h"
#include "ui/windows/menu/cards/Albums.h"
#include "ui/windows/menu/cards/CardCollectionInfoWindow.h"
#include "ui/windows/menu/cards/CardCollectionViewWindow.h"
#include "ui/windows/menu/cards/ChangeCardWindow.h"
#include "ui/windows/menu/collections/CollectionsMainCraft.h"
#include "ui/windows/menu/collections/CollectionsMainView.h"
#include "ui/windows/reward/CardCollectionGetRewardWindow.h"
#include "ui/windows/reward/TextRewardWindow.h"

namespace {
TEST(CollectionCells, MadeThingsFillARowFromTheLeftAndJokersFromTheRight) {
    using enum CollectionsScreenItem::ItemState;
    // The last count works from the right: 1 turns only the third cell into a joker's. In the last
    // row it is 3, yet the first cell stays CraftOpen, as the second count has reached 3 by
    // itself. In the third row all cells are Use, so made things win over a joker. A second count
    // of 2 opens a cell only where the fourth count is 1.
    const struct {
        CollectionsScreenItem::Counts counts;
        std::array<CollectionsScreenItem::ItemState, 3> cells;
    } rows[] = {
        {{3, 3, 0, 0, 0}, {CraftOpen, CraftClose, CraftClose}},
        {{3, 2, 1, 1, 0}, {Use, CraftOpen, CraftClose}},
        {{3, 9, 3, 0, 1}, {Use, Use, Use}},
        {{3, 2, 0, 0, 1}, {CraftClose, CraftClose, CraftCloseJoker}},
        {{3, 3, 0, 0, 3}, {CraftOpen, CraftCloseJoker, CraftCloseJoker}},
    };
    // The index moves on inside the comparison, before the message is put together, so a failure
    // names the cells from 1 to 3.
    for (const auto& [counts, cells] : rows)
        for (int index = 0; const auto state : cells)
            EXPECT_EQ(CollectionsScreenItem::StateOf(index++, 2, counts), state) << "cell " << index;
}

// Leaves the hand in the menu at a chosen level, where the tab buttons can be tapped.
class CollectionStory : public StoryTest {
protected:
    void StartAt(int level) {
        hand.StartAt(level);
        hand.ReachMenu();
    }
    // It is 1 when no pot's time is running, and otherwise the step of the pot at work, so 3
    // stands for the best.
    static int PotLevel() { return Game::User->Collections->GetChipLevel(ChipType::TNT); }
    // A tab's button is called after the tab, so "Main" taps "MainButton". The second of waiting
    // lets the tabs change before the next tap.
    static void OpenTab(const std::string& name) {
        Hand::Tap(name + "Button");
        Hand::Wait(1);
    }
};

// Level 17 is the last one with the tab closed. Winning it brings level 18 and with it the
// tutorial.
TEST_F(CollectionStory, TheTutorialMakesTheBestPotOfThePiecesThatEverybodyStartsWith) {
    StartAt(17);
    OpenTab("Collections");
    EXPECT_TRUE(hand.SeesText("Opens at level 18"));
    EXPECT_FALSE(hand.Sees("CollectionsBadge"));
    OpenTab("Main");

    hand.PlayLevel();
    EXPECT_TRUE(AbstractSaveTutor::WasTutor(CollectionsTutor::KEY));
    EXPECT_EQ(PotLevel(), 3);
    // No piece of any step may be left over: the lower ones went into the best pot, and that one
    // has been used.
    EXPECT_EQ(Count("col_tnt_1") + Count("col_tnt_2") + Count("col_tnt_3"), 0);
    EXPECT_TRUE(IsAtRest());

    OpenTab("Collections");
    EXPECT_TRUE(hand.Sees("TimerContainer"));
    // The pot's time must be over after 31 minutes, and the level must fall back to 1 while the
    // tab is open, without a restart.
    hand.Pass(Hand::Minutes(31));
    hand.Wait(2);
    EXPECT_FALSE(hand.Sees("TimerContainer"));
    EXPECT_EQ(PotLevel(), 1);
}

// The best pot is given before the level, so the tutorial finds nothing that it still has to make
// and must come to its end all the same.
TEST_F(CollectionStory, TheTutorialEndsAlsoForOneWhoHasTheBestPotAlready) {
    StartAt(17);
    hand.Give("col_tnt_3", 1);
    hand.PlayLevel();
    EXPECT_TRUE(AbstractSaveTutor::WasTutor(CollectionsTutor::KEY));
    EXPECT_TRUE(IsAtRest());
}

// The level is started from the Collections tab while that is still closed, so the tutorial comes
// back to a screen that was built for level 17.
TEST_F(CollectionStory, TheTutorialOpensTheTabThatWasLeftClosedOnTheScreen) {
    StartAt(17);
    OpenTab("Collections");
    Game::TryStartLevel(); // as the play button of an event's window does
    hand.Wait(1);
    hand.PlayLevel();
    EXPECT_EQ(PotLevel(), 3);
    EXPECT_TRUE(IsAtRest());
}

TEST_F(CollectionStory, TheShelvesAreNeverEmptyWhileTabsChange) {
    StartAt(20);
    OpenTab("Collections");
    auto* view = Scene::First<CollectionsMainView>();
    // The sound must be silent before the tap, or the check after it would prove nothing about
    // this click.
    EXPECT_TRUE(Game::Sound->IsNotPlayThisSoundNow("kx_click_1"));
    hand.Tap("Tab1");
    EXPECT_FALSE(Game::Sound->IsNotPlayThisSoundNow("kx_click_1")) << "it has just clicked";
    // No wait stands between the tap and these checks. A second later the new tab would have
    // settled, and a moment of empty shelves would go unseen.
    for (const Image* piece : view->CraftTab->Level1Objects()) EXPECT_GT(piece->color.a, 0);
    EXPECT_GT(view->CraftTab->Level3Item->ItemImage->color.a, 0);
}

TEST_F(CollectionStory, WhatFliesToTheOpenCollectionsLandsOnItsOwnAlsoWhenItIsFinished) {
    StartAt(20);
    OpenTab("Collections");
    const auto* view = Scene::First<CollectionsMainView>();
    for (const char* kind : {"tnt", "propeller"}) {
        const auto tabOf = [&](int step) {
            return view->TabOf(*Game::Static->Items->Get(Format("col_{}_{}", kind, step)));
        };
        // This has to come first: if no tab were found for any step, the two comparisons below
        // would still hold.
        ASSERT_TRUE(tabOf(1));
        EXPECT_EQ(tabOf(2), tabOf(1));
        EXPECT_EQ(tabOf(3), tabOf(1));
    }
}

// The piece gained and the recipe spent must both outlast a kill that follows at once, although a
// reload was already under way.
TEST_F(CollectionStory, ARecipeThatIsTakenWhileAReloadWaitsForTheServerIsSpent) {
    StartAt(30);
    hand.Give("virtual_col_propeller", 1);
    const int pieces = Saved("col_propeller_1");
    // The delay is set before the request is made, so that this very request is still open when
    // the reload begins.
    hand.Connection().Once(Mischief::Late, "cmmntlist");
    Game::Global->Communities->GetCommunitiesList("");
    Game::Reload(false, false);
    // Called directly, since the window with its button can't be reached in the middle of a
    // reload.
    Game::User->Collections->TakeVirtualItem(Game::Static->Items->VirtualColPropeller(), nullptr, {}, {});
    hand.Kill();
    hand.Start();
    hand.ReachMenu();
    EXPECT_EQ(Saved("col_propeller_1"), pieces + 1);
    EXPECT_EQ(Saved("virtual_col_propeller"), 0);
}

TEST_F(CollectionStory, TheLevelThatOpensTheCollectionsShowsTheirBadge) {
    StartAt(17);
    Game::User->Settings->Set(CollectionsTutor::KEY, 1); // its end would bring other pieces, and the badge
    hand.PlayLevel();
    hand.ReachMenu();
    EXPECT_TRUE(hand.Sees("CollectionsBadge"));
}

TEST_F(CollectionStory, ADoubleTapTakesOneRecipe) {
    StartAt(20);
    hand.Give("virtual_col_propeller", 3);
    OpenTab("Collections");
    hand.Tap("RequestTabButton");
    hand.Wait(1);
    const std::vector<Object*> buttons = hand.FindAll("BtnTake");
    // The place is worked out once, and all four presses go there, whatever lies under it by then.
    const auto place = hand.PointOn(*buttons.front());
    ASSERT_TRUE(place);
    for (int frames = 0; frames < 4; ++frames) { // 0.4 seconds later the next row lies there
        Pointer::Press(*place);
        Engine::Frame();
        Pointer::Release();
        hand.Wait(0.1);
    }
    hand.Wait(2);
    // Of three recipes one is spent, 3 - 1 = 2, though four presses fell on the button.
    EXPECT_EQ(Saved("virtual_col_propeller"), 2);
}

// Five recipes and five taps: if a single tap is swallowed by the moving rows, one recipe is left
// at the end.
TEST_F(CollectionStory, TheNextRecipeCanBeTakenWhileItsRowMovesUpAndRightAfterwards) {
    StartAt(20);
    hand.Give("virtual_col_propeller", 5);
    OpenTab("Collections");
    hand.Tap("RequestTabButton");
    hand.Wait(1);
    const auto placeOf = [](std::size_t row) {
        return Hand::PointOn(*Hand::FindAll("BtnTake").at(row)).value();
    };
    const auto tap = [](Vector2 place) {
        Pointer::Press(place);
        Hand::Wait(0.12); // as long as a finger rests
        Pointer::Release();
    };
    // Both places are taken before the first tap, because the rows move up afterwards and the
    // buttons would be found elsewhere.
    const Vector2 first = placeOf(0), second = placeOf(1);
    tap(first);
    hand.Wait(0.05); // the rows stand still for a moment
    tap(second);
    hand.Wait(1);
    tap(first);
    hand.Wait(0.4); // the next row lies there
    tap(first);
    hand.Wait(0.18); // the last row is moving now
    // This button is looked for anew, as it is on its way and neither of the remembered places
    // need fit it.
    tap(Hand::PointOn(*Hand::FindAll("BtnTake").back()).value());
    hand.Wait(2);
    EXPECT_EQ(Saved("virtual_col_propeller"), 0);
}

// One piece and one joker are too few for a craft. The recipe brings a second piece, and two
// pieces with the joker are enough for the next step, which leaves none of them over.
TEST_F(CollectionStory, ARecipeAndAJokerMakeAnUpgradeWhoseTimeIsDoubled) {
    StartAt(20);
    for (const char* code : {"virtual_col_propeller", "col_propeller_1", "col_joker_1"}) hand.Give(code, 1);
    hand.Give("double_col_time", 3600);
    EXPECT_EQ(hand.TextOf("CollectionsBadge"), "2") << "the recipe, and the pot";
    OpenTab("Collections");
    hand.Tap("Tab3");
    EXPECT_FALSE(hand.CanTap("Good1/CraftButton"));
    hand.Tap("RequestTabButton");
    hand.Tap("BtnTake");
    hand.Wait(3);
    EXPECT_TRUE(hand.Sees("DescContanier"));

    hand.Tap("Tab3");
    hand.Tap("Good1/CraftButton");
    hand.Tap("Good1/UseButton");
    // The count of a time item is the moment at which it ends, in seconds, so the present moment
    // is taken off.
    const auto secondsLeft = [] { return Count("time_propeller_2") - GameTime::Now(); };
    // The plain half hour must be seen before the doubling, so there is no wait between the tap
    // and this check. Three seconds later about 3597 are left, which the tolerance of 5 allows.
    EXPECT_NEAR(secondsLeft(), 1800, 5);
    hand.Wait(3);
    EXPECT_NEAR(secondsLeft(), 3600, 5);
    EXPECT_EQ(Count("col_joker_1") + Count("col_propeller_1"), 0);
    EXPECT_TRUE(IsAtRest());
}

TEST_F(CollectionStory, WhileTheBestPotRunsNoWeakerOneIsSpent) {
    StartAt(20);
    hand.Give("time_tnt_3", 600);
    const int good = Count("col_tnt_2");
    // With no good pot in store the tap could spend nothing anyway, and the check below would pass
    // for the wrong reason.
    ASSERT_GT(good, 0);
    OpenTab("Collections");
    hand.Tap("Good1/UseButton");
    hand.WaitUntil("word why", [] { return Hand::SeesText("A better one is at work"); });
    EXPECT_EQ(Saved("col_tnt_2"), good);
    // One second more than the 600 that were given, so the best pot has ended. The same tap now
    // has to spend one, which shows that only the better pot stood in its way.
    hand.Pass(601);
    hand.Wait(2);
    hand.Tap("Good1/UseButton");
    hand.Wait(1);
    EXPECT_EQ(Saved("col_tnt_2"), good - 1);
    EXPECT_EQ(PotLevel(), 2);
}

TEST_F(CollectionStory, TheTabAndThePageShowTheSameSecondOfAHelper) {
    StartAt(20);
    hand.Give("time_tnt_3", 600);
    OpenTab("Collections");
    // Two seconds, looked at frame by frame, take in at least one change of the second. The tab
    // leaves out the hours, so "00:" is put before its text to match the page.
    for (int frame = 0; frame < 2 * Clock::FrameRate(); ++frame) {
        Engine::Frame();
        ASSERT_EQ("00:" + hand.TextOf("CollectionsButton/TimerText"), hand.TextOf("UpgradeTime"));
    }
}

TEST_F(CollectionStory, TheGameEndsWhileSomethingIsBeingMade) {
    StartAt(20);
    OpenTab("Collections");
    hand.Tap("Good2/CraftButton");
    // The game is left without waiting for the craft to be shown, so its result must already be
    // kept.
    hand.Quit();
    hand.Start();
    EXPECT_EQ(Count("col_tnt_2"), 2);
}

TEST_F(CollectionStory, WhatWasRefusedCanBeTriedAgain) {
    StartAt(20);
    hand.Give("virtual_col_tnt", 1);
    OpenTab("Collections");
    Expect("Not enough item");
    // The saved items are emptied for the first tap, so there is nothing to pay with, and put back
    // for the second, which must then go through.
    const auto refusedOnce = [this](const char* button, const char* spent) {
        SCOPED_TRACE(button);
        // It asks for the data each time and returns a reference, so that both the emptying and
        // the putting back reach the items that are in use at that moment.
        const auto saved = []() -> auto& { return Game::ServiceProvider->Data()->GetItems(); };
        const auto whole = std::exchange(saved(), {});
        hand.Tap(button);
        hand.Wait(3);
        saved() = whole;
        // Read only after the items are back, since before that it would not be the count the
        // second tap starts from.
        const int before = Saved(spent);
        hand.Tap(button);
        hand.Wait(5);
        EXPECT_LT(Saved(spent), before);
    };
    refusedOnce("Good2/CraftButton", "col_tnt_1");
    EXPECT_TRUE(hand.CanTap("Best/CraftButton")) << "the rows follow the counts again";
    hand.Tap("RequestTabButton");
    EXPECT_FALSE(hand.Sees("ButtonChange")) << "there is no advert";
    refusedOnce("BtnTake", "virtual_col_tnt");
}

TEST_F(CollectionStory, AnAdvertChangesAPieceForAnother) {
    hand.SkipTo(20);
    // The simulated services must be there before the game starts, so the fixture's StartAt, which
    // does both steps in one, is no use here.
    OutsideServices::Simulate();
    hand.Start();
    hand.ReachMenu();
    hand.Give("virtual_col_tnt", 1);
    OpenTab("Collections");
    hand.Tap("RequestTabButton");
    hand.WaitUntil("an advert", [] { return Hand::CanTap("ButtonChange"); }, 120);
    hand.Tap("ButtonChange");
    hand.WaitUntil("another piece", [] { return !Hand::SeesText("Pot piece"); }, 60);
    hand.Tap("BtnTake");
    hand.Wait(3);
    // Which piece comes is left open, but it must be exactly one, and of another kind than the
    // pot.
    EXPECT_EQ(Count("col_linebomb_1") + Count("col_lightball_1") + Count("col_propeller_1"), 1);
    EXPECT_TRUE(IsAtRest());
}

TEST_F(CollectionStory, TokensBecomeAGoldenCardThatCompletesAnAlbum) {
    StartAt(30);
    Game::User->Settings->CardCollectionsTutorSeen = false;
    OpenTab("CardCollections");
    hand.WaitFor<CardCollectionInfoWindow>();
    hand.Tap("ContinueButton");
    OpenTab("Main");

    for (int card = 1; card <= 8; ++card) hand.Give(Format("card_coll_1_{}", card), 1);
    EXPECT_EQ(hand.TextOf("CardsBadge"), "8");
    // Three tokens make one golden card, so 7 become 2 cards, and the 1 that is left shows as
    // "1/3".
    hand.Give("tocken", 7);
    EXPECT_EQ(hand.TextOf("CardsBadge"), "!");
    OpenTab("CardCollections");
    hand.WaitFor<TextRewardWindow>();
    hand.ReachMenu();
    EXPECT_EQ(Count("wild_card"), 2);
    EXPECT_EQ(hand.TextOf("SliderButton/Label"), "1/3");

    hand.Tap("Album1/Button");
    hand.WaitFor<CardCollectionViewWindow>();
    EXPECT_EQ(hand.FindAll("CardCollectionViewWindow/NewBalloon").size(), 8u);
    EXPECT_FALSE(hand.Sees("CardsBadge"));
    // The first eight cards of the album were given, so the ninth is the one that a golden card
    // has to stand in for.
    hand.Tap("card_coll_1_9");
    hand.Tap("ButtonHint/Button");
    hand.WaitFor<ChangeCardWindow>();
    EXPECT_EQ(Count("card_coll_1_9"), 0) << "not before it has landed";
    // The comma taps on each look, to hurry the show along, and only the sight of the card decides
    // whether to go on.
    hand.WaitUntil("the card", [] { return Hand::TapAt(), Hand::Sees("RealCard"); });
    EXPECT_EQ(hand.TextOf("RealCard"), Albums::Card("card_coll_1_9")->Name());
    EXPECT_TRUE(hand.Sees("RealCard/NewBalloon"));
    EXPECT_FALSE(hand.Sees("GoldenCard"));
    hand.ReachMenu();
    EXPECT_EQ(Count("card_coll_1_9"), 1);

    const int coins = Count("Money1");
    EXPECT_EQ(hand.TextOf("Album1/PinkTapeText"), "300");
    hand.Tap("Album1/RewardButton");
    hand.WaitFor<CardCollectionGetRewardWindow>();
    hand.ReachMenu();
    EXPECT_EQ(Count("Money1"), coins + 300);
    EXPECT_TRUE(hand.Sees("Album1/Completed"));
    EXPECT_FALSE(hand.Sees("Album1/RewardButton"));

    hand.Tap("GoldenCardButton");
    hand.Wait(1);
    EXPECT_FALSE(hand.CanTap("UseButton"));
    hand.Tap("card_coll_2_9");
    hand.Tap("UseButton");
    hand.WaitFor<ChangeCardWindow>();
    // Killed while the window is still showing the change. The second golden card must be spent
    // and its card kept, without the show having ended.
    hand.Kill();
    hand.Start();
    EXPECT_EQ(Count("card_coll_2_9"), 1);
    EXPECT_EQ(Count("wild_card"), 0);

    hand.ReachMenu();
    OpenTab("CardCollections");
    hand.Tap("GoldenCardButton"); // tells what such a card does
    hand.Wait(1);
    for (const auto& [place, card] :
         {std::pair{"Left", "card_coll_1_9"}, {"Middle", "card_coll_1_4"}, {"Right", "card_coll_1_8"}})
        EXPECT_EQ(hand.TextOf("Examples/" + std::string(place)), Albums::Card(card)->Name());
}

// The reload comes 0.1 to 0.4 seconds after the last lock of the show, a little later with each
// card, to meet different moments of the flight.
TEST_F(CollectionStory, TheGameMayLoadAnewWhileACardFliesIntoItsAlbum) {
    StartAt(30);
    for (int number = 1; number <= 4; ++number) {
        const std::string card = Format("card_coll_2_{}", number);
        SCOPED_TRACE(card);
        hand.Give("wild_card", 1);
        OpenTab("CardCollections");
        hand.Tap("GoldenCardButton");
        hand.Tap(card);
        hand.Tap("UseButton");
        hand.WaitFor<ChangeCardWindow>();
        while (!Game::Locker->IsLockedByKey("STEP_CARD_LAST_LOCK")) hand.TapAt();
        hand.Wait(0.1 * number);
        Game::Reload(false, true);
        hand.WaitUntilEntered();
        hand.ReachMenu();
        // Zero would mean that the card was lost with the reload, two that it was added both by
        // the show and after it.
        EXPECT_EQ(Count(card), 1);
        EXPECT_TRUE(IsAtRest());
    }
}

TEST_F(CollectionStory, TokensAreExchangedOnlyInSightAndAgainAfterARefusal) {
    StartAt(30);
    hand.Give("tocken", 3);
    // Tapped without OpenTab, whose second of waiting would give the exchange time to begin.
    hand.Tap("CardCollectionsButton");
    OpenTab("Main");
    hand.Wait(5);
    EXPECT_EQ(Saved("wild_card"), 0);

    // With no saved tokens the exchange can't be paid for. The tokens come back before the tab is
    // opened again, and that visit must try anew: 3 tokens, 1 card.
    const auto whole = std::exchange(Game::ServiceProvider->Data()->GetItems(), {});
    OpenTab("CardCollections");
    hand.Wait(5);
    Game::ServiceProvider->Data()->GetItems() = whole;
    OpenTab("Main");
    OpenTab("CardCollections");
    hand.WaitFor<TextRewardWindow>();
    hand.ReachMenu();
    EXPECT_EQ(Count("wild_card"), 1);
}

TEST_F(CollectionStory, AnAlbumOpensOnTheFirstVisitAfterItsPlaceIsBuilt) {
    StartAt(12);
    // The console raises only the level. The places stay as they were at level 12, so the second
    // album is still locked.
    ASSERT_TRUE(Console::Run("set_level 22"));
    Game::User->Settings->Set(CollectionsTutor::KEY, 1);
    Game::User->Settings->CardCollectionsTutorSeen = true;
    hand.ReachMenu();
    OpenTab("CardCollections");
    EXPECT_TRUE(hand.Sees("Album2/LockText"));
    EXPECT_FALSE(hand.CanTap("Album2/Button"));
    OpenTab("Main");

    hand.Give("Star", 30);
    // Finishes the first open quest in order, or moves on to the next place when none is open,
    // until the album's condition is met.
    while (!Albums::Card("card_coll_2_1")->Collection()->IsUnlocked()) {
        // Taken anew in each round, as moving on may change which place is the current one.
        UserLocation& place = *Game::User->Locations->Current;
        const auto quests = place.GetLocationQuestsInOrder();
        const auto next =
            std::ranges::find(quests, false, [](const auto* quest) { return bool(quest->IsFinished); });
        // The assertion also ends the loop: a step that can't be taken would otherwise be tried
        // for ever.
        ASSERT_TRUE(
            (next == quests.end() ? place.AdvanceLocation(false) : place.FinishQuest(*next)).IsResolved());
    }
    hand.ReachMenu();
    OpenTab("CardCollections");
    hand.Tap("Album2/Button");
    hand.WaitFor<CardCollectionViewWindow>();
}
} // namespace
