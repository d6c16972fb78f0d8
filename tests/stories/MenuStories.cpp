/*
 * Plays the menu through taps, swipes and keys and checks what the player would see: places that
 * are built task by task, tabs, the HUD, the balloon and the offers drawer. Most stories begin
 * with StartWithStars, which fixes the star count that later sums rest on, then act through Hand
 * or Pointer and let frames pass before they look. The helpers read the running game anew at each
 * call, so they can be used again after a reload or a change of place. Many stories end with
 * IsAtRest, so that a step that leaves the menu unsettled fails even when its own checks pass.
 */
#include "config/Settings.h"
#include "config/StaticData.h"
#include "config/items/Drops.h"
#include "config/items/Items.h"
#include "core/Locker.h"
#include "devtools/hand/Finger.h"
#include "devtools/moments/PlayerMoment.h"
#include "engine/anim/Skeleton.h"
#include "engine/device/OutsideServices.h"
#include "engine/device/Screen.h"
#include "engine/scene/Scene.h"
#include "engine/time/Engine.h"
#include "engine/ui/Keyboard.h"
#include "engine/ui/Moment.h"
#include "engine/ui/Pointer.h"
#include "profile/UserData.h"
#include "profile/UserItems.h"
#include "profile/locations/UserLocations.h"
#include "stories/StoryTest.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/framework/windows/WindowsHolder.h"
#include "ui/hud/HUDContent.h"
#include "ui/hud/HUDController.h"
#include "ui/hud/icons/OffersGroup.h"
#include "ui/hud/location/LocationController.h"
#include "ui/hud/location/LocationLoader.h"
#include "ui/hud/main/StartLevelButton.h"
#include "ui/hud/menu/MenuSlider.h"
#include "ui/hud/widgets/BonusChestBalloon.h"
#include "ui/windows/events/wheel/WheelWindow.h"
#include "ui/windows/level/NeedStarsLevelScreen.h"
#include "ui/windows/menu/main/MainScreen.h"
#include "ui/windows/menu/places/BuildCafeWindow.h"
#include "ui/windows/menu/places/LocationCongratsWindow.h"
#include "ui/windows/menu/places/NewLocationWindow.h"
#include "ui/windows/menu/tasks/TaskView.h"
#include "ui/windows/menu/tasks/TasksNewPage.h"
#include "ui/windows/menu/tasks/TasksNewWindow.h"

namespace {
class MenuStory : public StoryTest {
protected:
    // Runs after each story, whether or not it has started a moment.
    ~MenuStory() override { PlayerMoment::End(); }
    /// In the first place, with nothing built.
    void StartWithStars(int stars) {
        hand.StartAt(2);
        Hand::ReachMenu();
        // Gives only the difference: a player who holds 2 stars and should have 10 gets 8. With
        // more in hand than wanted the amount is negative. The menu is reached once more
        // afterwards, so the story starts after the gift has been dealt with.
        Hand::Give(Item::STAR, stars - Count(Item::STAR));
        Hand::ReachMenu();
    }
    static MenuSlider& Menu() { return *Game::HUD->Content->MenuPanel; }
    static UserLocation& Place() { return *Game::User->Locations->Current; }
    static std::string SceneName() { return Game::LocationLoader->CurrentLocation()->Name(); }
    // Looks in the place that is shown, which during a look at another place is not the current
    // one. The object must exist there and have a skeleton.
    static std::string ClipOf(const std::string& object) {
        return Game::LocationLoader->CurrentLocation()->FindBelow(object)->Get<Skeleton>()->Clip();
    }
    // Waits for the window first, so it can be called while the window is still on its way. There
    // must be an available quest, so don't call it once the place is finished.
    static TaskView* FirstOpenTask() {
        const TasksNewWindow* window = Hand::WaitFor<TasksNewWindow>();
        return window->PageTasks()->GetViewByTaskID(Place().GetAvailableQuests().front()->Id());
    }
    static void BuyFirstOpenTask() {
        // The quest is kept before the tap, because once it is bought the first open task is
        // another one. Both conditions are needed: the quest may be finished while the window
        // still stands.
        const UserQuest* quest = FirstOpenTask()->Quest();
        Hand::Tap(FirstOpenTask()->Owner()->FindBelow("BtnBuy"));
        Hand::WaitUntil("the window closes",
                        [&] { return quest->IsFinished && !Hand::Sees("TasksNewWindow"); });
    }
    /// Taps on whatever the rewards want, until this window has come.
    template <class Window>
    static void TapThroughTo() {
        // At most 60 rounds with half a second each, so about 30 seconds. When no window is ready
        // the cast yields null and the loop goes on. Taps are made only while a reward asks for
        // one, and the wait after the loop is what reports a window that never came.
        for (int taps = 0; taps < 60 && !dynamic_cast<Window*>(Hand::ReadyWindow()); ++taps) {
            if (Hand::Sees("ChestRewardWindow") || Hand::SeesText("Tap to")) Hand::TapAt({0.5f, 0.05f});
            Hand::Wait(0.5);
        }
        Hand::WaitFor<Window>(1);
    }
};
} // namespace

// The place costs nine stars in all: ten at the start, nine after the first task, one when the
// second place opens.
TEST_F(MenuStory, TheFirstPlaceIsRebuiltTaskByTaskAndLeadsToTheSecond) {
    StartWithStars(10);
    const int coins = Count(Item::MONEY1);
    EXPECT_EQ(ClipOf("object_1"), "st_0");

    // Only the first task needs this tap. After each purchase the window comes back by itself,
    // which the loop below relies on.
    Hand::Tap("BtnTasksNew");
    BuyFirstOpenTask();
    Hand::WaitFor<TasksNewWindow>(); // by itself
    EXPECT_EQ(ClipOf("object_1"), "st_1");
    EXPECT_EQ(Count(Item::STAR), 9);
    while (!Place().IsFinished) BuyFirstOpenTask();
    // Compared before TapThroughTo opens the chest; the 100 coins may be counted only after that.
    EXPECT_EQ(Count(Item::MONEY1), coins) << "the chest is still shut";

    TapThroughTo<NewLocationWindow>();
    Hand::Tap("BtnUnlock");
    Hand::Wait(3);
    EXPECT_EQ(Place().Id(), 2);
    EXPECT_EQ(SceneName(), "location_2");
    // One child means that the first place has been taken away and not just covered by the second.
    EXPECT_EQ(Game::LocationLoader->LocationPlace()->ChildCount(), 1u);
    EXPECT_EQ(Count(Item::STAR), 1);
    EXPECT_EQ(Count(Item::MONEY1), coins + 100);
    EXPECT_TRUE(IsAtRest());

    // A look back at the terrace.
    Hand::Tap("BtnTasksNew");
    Hand::Tap("PlacesTab");
    // The pointer is moved over the list first, so that the turn of the wheel has something to
    // scroll.
    Pointer::Move({360, 640});
    Pointer::Wheel(1);
    Hand::Wait(1);
    Hand::Tap("BtnCheck");
    Hand::Wait(2);
    EXPECT_EQ(SceneName(), "location_1");
    // The same kind of swipe changes tabs in the menu, but during a look at a place it must leave
    // the tab alone.
    Hand::Swipe({0.8f, 0.5f}, {0.2f, 0.5f});
    EXPECT_EQ(Menu().CurrentIndex(), MenuSlider::TAB_MAIN);
    Hand::Tap("BtnCancel");
    Hand::Wait(2);
    EXPECT_EQ(SceneName(), "location_2");
    EXPECT_EQ(Game::HUD->Alpha(), 1);
    EXPECT_TRUE(IsAtRest());
}

TEST_F(MenuStory, ATapCutsTheShowOfATaskShortAndWhatIsOutOfReachLooksIt) {
    StartWithStars(1);
    Hand::Tap("BtnTasksNew");
    EXPECT_FALSE(FirstOpenTask()->BtnBuy->Locked());
    Hand::Tap(FirstOpenTask()->Owner()->FindBelow("BtnBuy"));
    // The clip between the two states, st_0-1, shows that the change is running. A tap before that
    // would not test the cut.
    Hand::WaitUntil("the change", [] { return ClipOf("object_1") == "st_0-1"; });
    const Ref<StartLevelButton> play = Game::HUD->Content->MainTab()->BtnPlay();
    EXPECT_TRUE(play->Locked());
    EXPECT_TRUE(Hand::Sees("NotifyTasks")) << "the badge waits for the progress bar";
    Hand::TapAt();
    // No frame passes between the tap and this check, so the final state has to be set by the tap
    // itself.
    EXPECT_EQ(ClipOf("object_1"), "st_1");
    EXPECT_TRUE(FirstOpenTask()->BtnBuy->Locked()) << "the star is spent";
    Hand::ReachMenu();
    EXPECT_FALSE(play->Locked());
    EXPECT_FALSE(Hand::Sees("NotifyTasks"));
    EXPECT_TRUE(IsAtRest());
}

// One of eight tasks is 12.5 percent. Both tabs have to cut it to 12, for if one of them rounded,
// it would show 13 for the same place.
TEST_F(MenuStory, APlaceIsAsFarInItsTasksAsAmongThePlaces) {
    StartWithStars(1);
    Hand::Tap("BtnTasksNew");
    BuyFirstOpenTask();
    Hand::ReachMenu();
    Hand::Tap("BtnTasksNew");
    Hand::Wait(1);
    EXPECT_TRUE(Hand::SeesText("12%")) << "one of eight, and nothing is rounded up";
    Hand::Tap("PlacesTab");
    Hand::Wait(1);
    EXPECT_TRUE(Hand::SeesText("12%"));
}

// The player's own place is the second, so a look at the first can be told from its end by the
// scene's name. The window is opened by code, since this is about any opening and not about a
// button.
TEST_F(MenuStory, AWindowEndsTheLookAtAPlace) {
    hand.StartAt(12);
    Hand::ReachMenu();
    Game::LocationLoader->ShowLocationPreview(Game::User->Locations->GetById(1));
    Hand::Wait(2);
    WindowsHolder::Open("SettingsWindow");
    Hand::Wait(2);
    EXPECT_EQ(SceneName(), "location_2");
    Hand::Back();
    Hand::Wait(1);
    EXPECT_TRUE(IsAtRest());
}

TEST_F(MenuStory, TheBackKeyEndsTheLookAtAPlace) {
    hand.StartAt(12);
    Hand::ReachMenu();
    Game::LocationLoader->ShowLocationPreview(Game::User->Locations->GetById(1));
    Hand::Wait(2);
    EXPECT_EQ(SceneName(), "location_1");
    // The first press of the key must end the look and do nothing else; a window opened by it
    // would keep the menu from being at rest.
    Hand::Back();
    Hand::Wait(2);
    EXPECT_EQ(SceneName(), "location_2");
    EXPECT_TRUE(IsAtRest());
}

TEST_F(MenuStory, WithoutStarsATaskOnlyTellsWhereToGetThem) {
    StartWithStars(0);
    Hand::Tap("BtnTasksNew");
    Hand::Tap("BtnBuy");
    Hand::WaitFor<NeedStarsLevelScreen>();
    // Two steps back: the first returns from the hint to the tasks, the second closes the tasks.
    Hand::Back();
    Hand::WaitFor<TasksNewWindow>();
    Hand::Back();
    Hand::Wait(1);
    EXPECT_EQ(Place().GetLocationProgressInt(), 0);
    EXPECT_TRUE(IsAtRest());
}

TEST_F(MenuStory, ARefusedTaskLeavesNothingLocked) {
    StartWithStars(0);
    // Sets the count directly, so the button sees five stars and lets the tap through, while the
    // purchase itself is refused. Without this the tap would only lead to NeedStarsLevelScreen, as
    // in the story before.
    Game::User->Items->Set(Game::Static->Items->Star()->Id, 5); // the profile knows better
    Expect("No stars");
    Hand::Tap("BtnTasksNew");
    Hand::Tap("BtnBuy");
    Hand::Wait(1);
    EXPECT_EQ(Place().GetLocationProgressInt(), 0);
    EXPECT_FALSE(Game::Locker->IsLocked);
    Hand::Back();

    // The same refusal by the other way, building the whole place at once. The wait takes any end
    // of the promise, kept or broken; what matters is that it doesn't stay pending.
    const Promise<> built = BuildCafeWindow::Of(&Place(), true)->EndLocation;
    Hand::Tap("ButtonBuild");
    Hand::WaitUntil("the build is given up", [&] { return !built.IsPending(); });
    // Takes the made-up stars back before the menu is asked whether it is at rest.
    Game::User->Items->Set(Game::Static->Items->Star()->Id, 0);
    Hand::Wait(1);
    EXPECT_TRUE(IsAtRest());
}

TEST_F(MenuStory, EnoughStarsBuildTwoPlacesAtOnePress) {
    StartWithStars(0);
    // Read before anything is built, as both places need fewer stars afterwards. The player starts
    // at zero and gets exactly this sum, so the count has to end at zero.
    const int price = Place().GetNeedStarsToFinish() + Game::User->Locations->Next()->GetNeedStarsToFinish();
    const int coins = Count(Item::MONEY1);
    Hand::Give(Item::STAR, price);
    Hand::ReachMenu();

    const Promise<> ended = Game::User->Locations->TryEndLocation(true);
    EXPECT_EQ(Hand::WaitFor<BuildCafeWindow>()->CalculateStars(), price);
    Hand::Tap("ButtonBuild");
    TapThroughTo<LocationCongratsWindow>();
    EXPECT_EQ(ClipOf("object_1"), "st_1") << "what opens is no ruin";
    TapThroughTo<NewLocationWindow>();
    Hand::Tap("BtnUnlock");
    Hand::Wait(3);
    // The promise covers the whole way, including the unlocking of the third place, and not just
    // the payment.
    EXPECT_FALSE(ended.IsPending());
    EXPECT_EQ(SceneName(), "location_3");
    EXPECT_EQ(Count(Item::STAR), 0);
    // Each of the two places pays its own chest: 100 for the first and 150 for the second, 250
    // together.
    EXPECT_EQ(Count(Item::MONEY1), coins + 100 + 150);
    EXPECT_TRUE(IsAtRest());
}

// A hundred stars are enough for all places, so the build runs on until there is no next one. The
// scene must then be that of the current place and not one that was passed on the way.
TEST_F(MenuStory, WhoBuildsEverythingAtOnePressSeesTheLastPlace) {
    StartWithStars(100);
    const Promise<> ended = Game::User->Locations->TryEndLocation(true);
    Hand::Tap("ButtonBuild");
    Hand::ReachMenu();
    EXPECT_FALSE(ended.IsPending());
    EXPECT_FALSE(Game::User->Locations->Next());
    EXPECT_EQ(SceneName(), "location_" + std::to_string(Place().Id()));
    EXPECT_TRUE(IsAtRest());
}

TEST_F(MenuStory, AfterTheLastLevelThePlayButtonLeadsToWhatIsLeftToBuild) {
    // One level is left, so the story can play it and see the button change as the game does it.
    hand.SkipToEnd(1);
    hand.Start();
    Hand::ReachMenu();
    hand.PlayLevel();
    EXPECT_EQ(Hand::TextOf("BtnPlay/Text"), "Build");
    Hand::Tap("BtnPlay");
    Hand::Tap("ButtonBuild");
    Hand::ReachMenu();
    EXPECT_TRUE(Place().IsFinished);
    EXPECT_NE(Hand::TextOf("BtnPlay/Text"), "Build");

    // Who has put off the last place finds it there, too.
    Game::User->Locations->Current = Game::User->Locations->GetById(Place().Id() - 1);
    Game::HUD->Content->UpdateMainButtons();
    EXPECT_EQ(Hand::TextOf("BtnPlay/Text"), "Build");
    Hand::Tap("BtnPlay");
    Hand::WaitFor<NewLocationWindow>();
}

TEST_F(MenuStory, TheStoryOfAPlaceEndsWhenItsLastPieceStands) {
    StartWithStars(0);
    const Promise<> story = Game::LocationLoader->CurrentController()->ShowLocationFullPath();
    // The clip is read as soon as the promise has settled, with no wait in between. If the story
    // ended before its last piece had changed, the check below would still find the older clip.
    Hand::WaitUntil("its end", [&] { return !story.IsPending(); });
    const LocationQuest& last = *Place().GetLocationQuestsInOrder().back()->Data;
    EXPECT_EQ(ClipOf("object_" + std::to_string(last.ObjectId)), "st_" + std::to_string(last.ObjectState));
}

TEST_F(MenuStory, AStoryThatIsSkippedAtOnceUpgradesNothingMore) {
    StartWithStars(0);
    // Marks every quest as bought without stars or windows, so the story has the full path to
    // show.
    for (UserQuest* quest : Place().GetLocationQuestsInOrder()) quest->IsFinished = true;
    const auto skipped = Promise<>::Pending();
    Game::LocationLoader->CurrentController()->ShowLocationFullPath(skipped);
    Hand::Wait(0.1);
    // Comes a tenth of a second after the start, while the path is still at its beginning. The
    // clips are read at once, so they must be right without another frame.
    skipped.Resolve();
    for (const UserQuest* quest : Place().GetLocationQuestsInOrder())
        EXPECT_EQ(ClipOf("object_" + std::to_string(quest->Data->ObjectId)), "st_1");
}

TEST_F(MenuStory, AReloadInTheMiddleOfAChangeKeepsWhatWasBought) {
    StartWithStars(3);
    Hand::Tap("BtnTasksNew");
    BuyFirstOpenTask();
    // The HUD at zero alpha means that the task is paid for and its show has taken over the
    // screen. This is the moment at which a reload could lose the purchase.
    Hand::WaitUntil("the HUD steps back", [] { return Game::HUD->Alpha() == 0; });
    Game::Reload(false, true);
    Hand::Wait(1);
    hand.WaitUntilEntered();
    Hand::ReachMenu();
    EXPECT_EQ(Game::HUD->Alpha(), 1);
    EXPECT_EQ(ClipOf("object_1"), "st_1");
    // Three less one: the star is neither given back nor paid twice.
    EXPECT_EQ(Count(Item::STAR), 2);
    EXPECT_TRUE(IsAtRest());
}

TEST_F(MenuStory, AReloadAfterTheLastTaskOfAPlaceLeavesNoChestToTheNextMenu) {
    // Nine stars are exactly the price of the first place, so its last task can be bought and its
    // chest is due.
    StartWithStars(9);
    Hand::Tap("BtnTasksNew");
    while (!Place().IsFinished) BuyFirstOpenTask();
    Hand::WaitUntil("the HUD steps back", [] { return Game::HUD->Alpha() == 0; });
    Hand::TapAt(); // cuts the change short
    Game::Reload(false, true);
    Hand::Wait(1);
    hand.WaitUntilEntered();
    // The story only waits here and taps nothing, so a chest left from before the reload would
    // stay in sight and spoil the rest.
    Hand::Wait(5);
    EXPECT_TRUE(IsAtRest());
}

TEST_F(MenuStory, TabsFollowTapsAndLongSwipes) {
    StartWithStars(0);
    // Swipes from one share of the width to another at height y, then waits until the strip has
    // settled before it reads the tab.
    const auto after = [](float from, float to, float y = 0.5f) {
        Hand::Swipe({from, y}, {to, y});
        Hand::Wait(0.6);
        return Menu().CurrentIndex();
    };
    EXPECT_EQ(after(0.3f, 0.6f), MenuSlider::TAB_MAIN) << "too short";
    // Starts low or high enough to lie on a button, so it is the button's click that is at stake
    // here, not the tab.
    EXPECT_EQ(after(0.7f, 0.5f, 0.17f), MenuSlider::TAB_MAIN);
    EXPECT_EQ(Hand::ReadyWindow(), nullptr) << "a swipe from a button is no click";
    EXPECT_EQ(after(0.2f, 0.8f), MenuSlider::TAB_RATING);
    EXPECT_FALSE(Hand::Sees("BtnPlay"));
    // The place slides along with the tabs, one screen width for one tab. Its units are a
    // hundredth of the canvas: a canvas 720 wide puts it at 7.2.
    EXPECT_NEAR(Game::LocationLoader->LocationPlace()->Position().x, Screen::CanvasSize().x / 100, 0.01);

    Hand::Tap("MainButton");
    Hand::Wait(0.6);
    const Vector2 middle = Vector2(Vector2Int{Screen::Width(), Screen::Height()}) / 2;
    // From a quarter of the width to three quarters. Between move and release there is no frame,
    // so the menu must count the way made up to the lift.
    Pointer::Press(middle - Vector2{middle.x * 0.5f, 0});
    Engine::Frame();
    Pointer::Move(middle + Vector2{middle.x * 0.5f, 0}); // a flick that lifts at once
    Pointer::Release();
    Hand::Wait(0.6);
    EXPECT_EQ(Menu().CurrentIndex(), MenuSlider::TAB_RATING);

    // Two waits with different ends: choosing another tab breaks the one for the next move, while
    // the one for the main screen stays pending until that screen is really open.
    const Promise<> mainTab = Game::HUD->WhenMainScreenOpened();
    const Promise<> nextMove = Menu().WaitOnScreenSelect<MainScreen>();
    Hand::Tap("CollectionsButton");
    EXPECT_EQ(after(0.2f, 0.8f), MenuSlider::TAB_COLLECTIONS) << "the strip ends here";
    EXPECT_TRUE(nextMove.IsRejected());
    EXPECT_TRUE(mainTab.IsPending());

    // While the lock is held neither a tap on a tab nor a swipe may move the strip. Unlocking has
    // to use the same name.
    Menu().Lock("story");
    Hand::Tap("MainButton");
    EXPECT_EQ(after(0.8f, 0.2f), MenuSlider::TAB_COLLECTIONS);
    Menu().Unlock("story");
    Hand::Tap("MainButton");
    Hand::Wait(0.6);
    EXPECT_FALSE(mainTab.IsPending());
    EXPECT_NEAR(Game::LocationLoader->LocationPlace()->Position().x, 0, 0.01);
    EXPECT_TRUE(IsAtRest());
}

TEST_F(MenuStory, WhatOnlySlidesByUnderTheFingerIsNotTapped) {
    StartWithStars(0);
    // Taken while the menu rests; both halves of the story measure against this point.
    const Vector2 resting = *Hand::PointOn(*Hand::FindAll("BtnPlay").at(0));
    const auto tap = [](Vector2 place) {
        Pointer::Press(place);
        Engine::RunFrames(2);
        Pointer::Release();
        Hand::Wait(1);
    };
    Hand::Tap("TeamsButton");
    Engine::RunFrames(2);
    const std::optional<Vector2> sliding = Hand::PointOn(*Hand::FindAll("BtnPlay").at(0));
    // Makes sure that the button is caught on its way, more than 20 pixels to the left. If it
    // still rested or had gone, the tap would prove nothing.
    ASSERT_TRUE(sliding && sliding->x < resting.x - 20);
    tap(*sliding);
    EXPECT_EQ(Hand::ReadyWindow(), nullptr);
    EXPECT_EQ(Menu().CurrentIndex(), MenuSlider::TAB_COMMUNITY);

    Hand::Tap("MainButton");
    Hand::Wait(0.25); // who knows where it will be needn't wait until it rests
    // Again the button is not in place yet, but this time the tap goes to where it will rest, and
    // it has to count.
    ASSERT_NE(Hand::PointOn(*Hand::FindAll("BtnPlay").at(0)), resting);
    tap(resting);
    EXPECT_TRUE(Hand::Sees("StartLevelWindow"));
}

/// The sign is narrower than a thumb, and beside it lies an offer.
TEST_F(MenuStory, AThumbThatLandsBesideTheDrawersArrowPullsItOut) {
    ASSERT_TRUE(Moment::Start("Menu/Icons"));
    Hand::Wait(1);
    auto* drawer = Scene::First<OffersGroup>();
    const Vector2 arrow = Hand::PointOn(*Hand::FindAll("ButtonRight").at(0)).value();
    const float millimetre = Finger::Millimetre();
    // Offsets in millimetres, turned into pixels below, so a thumb is equally wide on every
    // screen. The first is a direct hit, the last lies 5 mm away, as 3 and 4 are the sides of its
    // triangle.
    for (const Vector2 miss : {Vector2{0, 0}, {-3, 0}, {3, 0}, {0, 3}, {0, -3}, {4, 3}}) {
        Pointer::Press(arrow + miss * millimetre);
        Engine::RunFrames(2);
        Pointer::Release();
        Hand::Wait(0.1);
        EXPECT_TRUE(drawer->IsExpanded()) << miss.x << ", " << miss.y;
        // The drawer has to be shut again before the next miss, or the check would pass without a
        // tap.
        drawer->Collapse(true);
        Hand::Wait(0.5);
    }
}

TEST_F(MenuStory, TheMenuGoesBackToItsPlaceHoweverTheFingerEnds) {
    StartWithStars(0);
    const float width = static_cast<float>(Screen::Width()),
                middle = static_cast<float>(Screen::Height()) / 2;
    const std::vector<Vector2> ways[] = {
        {{width * 0.3f, 0}, {}},                           // back to where it began
        {{width * 0.3f, 0}, {width * 0.3f, width * 0.3f}}, // both ways alike
        {{60, 0}, {60, 200}},                              // a thumb that begins to scroll
    };
    for (const auto& way : ways) {
        Pointer::Press({width / 2, middle});
        Engine::Frame();
        for (const Vector2 step : way) {
            Pointer::Move(Vector2{width / 2, middle} + step);
            Hand::Wait(0.5);
        }
        // Judged by the last offset: {0, 0} and equal ways still hold the menu, while 60 across
        // and 200 down has become a scroll. In that case the place must be back before the finger
        // lifts, in the others only afterwards.
        const bool holdsMenu = std::abs(way.back().x) >= std::abs(way.back().y);
        if (!holdsMenu) EXPECT_NEAR(Game::LocationLoader->LocationPlace()->Position().x, 0, 0.01);
        Pointer::Release();
        Hand::Wait(0.5);
        EXPECT_NEAR(Game::LocationLoader->LocationPlace()->Position().x, 0, 0.01);
    }
    EXPECT_TRUE(IsAtRest());
}

TEST_F(MenuStory, TheBackKeyActsOnceHoweverLongItIsHeld) {
    StartWithStars(0);
    int opened = 0;
    // Counts openings only. A key that acted again while held would open, close and open, which
    // makes two.
    Game::Windows->WindowOpenEvent.Add(Game::Windows, [&](AbstractWindow*) { ++opened; });
    const auto holdBack = [] {
        // Holds the key for 25 times 0.1, so 2.5 seconds. The first hold opens a window and the
        // second closes it, so the count stays at one.
        for (int i = 0; i < 25; ++i) {
            Keyboard::Hold(Key::Back, true);
            Hand::Wait(0.1);
        }
        Keyboard::Hold(Key::Back, false);
    };
    holdBack();
    EXPECT_EQ(opened, 1);
    holdBack();
    EXPECT_EQ(opened, 1);
    EXPECT_TRUE(IsAtRest());
}

TEST_F(MenuStory, TheBackKeyOpensNothingWhileALevelLoads) {
    hand.StartAt(12);
    Hand::ReachMenu();
    Hand::Tap("BtnPlay");
    Hand::Tap("StartLevelWindow/BtnPlay");
    // Presses the key about every tenth of a second for up to three seconds, until the level is
    // there. The check after the loop tells a finished load from one that ran out of rounds.
    for (int i = 0; i < 30 && !Game::IsInGame(); ++i) {
        Hand::Back();
        Hand::Wait(0.1);
        EXPECT_FALSE(Game::Windows->CurrentScreen.Get()) << i;
    }
    EXPECT_TRUE(Game::IsInGame());
}

TEST_F(MenuStory, ATabIsOpenWhenTheLevelThatOpensItWasStartedFromThere) {
    hand.StartAt(11);
    Hand::ReachMenu();
    // The tab is already open when the level is won, so it gets no new opening on the return and
    // has to unlock its content where it stands.
    Hand::Tap("RatingsButton");
    Hand::Tap("PlayInstead");
    Hand::PlayLevel();
    EXPECT_EQ(Menu().CurrentIndex(), MenuSlider::TAB_RATING);
    EXPECT_TRUE(Hand::CanTap("TeamsTab"));
}

TEST_F(MenuStory, ASwipeThatLastsIntoALevelMovesNothingThere) {
    hand.StartAt(30);
    Hand::ReachMenu();
    const auto dragTo = [](float share) {
        Pointer::Move(
            {static_cast<float>(Screen::Width()) * share, static_cast<float>(Screen::Height()) / 2});
        Hand::Wait(0.1);
    };
    Pointer::Press(Vector2(Vector2Int{Screen::Width(), Screen::Height()}) / 2);
    Hand::Wait(0.1);
    dragTo(0.7f);
    // Started by code, because the finger is still down and can't press a button.
    Game::StartLevel({});
    // Both are needed: the level has begun and the menu is switched off. Only then does a further
    // drag show whether the swipe still has a hold on the place.
    Hand::WaitUntil("the level", [] { return Game::IsInGame() && !Menu().Owner()->Active(); });
    const float placeBefore = Game::LocationLoader->LocationPlace()->Position().x;
    dragTo(0.1f);
    // Compared exactly, as nothing at all may write to the position here.
    EXPECT_EQ(Game::LocationLoader->LocationPlace()->Position().x, placeBefore);
    Pointer::Release();

    Hand::EnterLevel();
    Hand::LoseLevel();
    Hand::ReachMenu();
    EXPECT_TRUE(Hand::CanTap("BtnPlay"));
    // The 0.2 of a width dragged before the level must not be left over when the menu returns.
    EXPECT_NEAR(Game::LocationLoader->LocationPlace()->Position().x, 0, 0.01);
}

TEST_F(MenuStory, TheHudComesBackWhenItIsHiddenAndShownInOneFrame) {
    StartWithStars(0);
    // No frame lies between the two calls, so the fade out has not begun when it is called back.
    Game::HUD->Hide();
    Game::HUD->Show();
    Hand::Wait(1);
    EXPECT_EQ(Game::HUD->Alpha(), 1);
    EXPECT_TRUE(Hand::CanTap("BtnPlay"));
}

TEST_F(MenuStory, ThePlayButtonLooksLockedWhileItIsAndDoesNotFlicker) {
    StartWithStars(0);
    const Ref<StartLevelButton> play = Game::HUD->Content->MainTab()->BtnPlay();
    // Each lock is held for 0.6 seconds and dropped at the end of the round, and the next follows
    // without a frame between. At 0.1 seconds the first lock doesn't show yet, but from the second
    // round on the button must still look locked from the one before.
    for (int reward = 0; reward < 3; ++reward) { // one after another flies to its counter
        const LockHold lock = Locker::Hold("MenuStory");
        Hand::Wait(0.1);
        EXPECT_EQ(play->Locked(), reward > 0);
        Hand::Wait(0.5);
        EXPECT_TRUE(play->Locked());
    }
    Hand::Wait(0.5);
    EXPECT_FALSE(play->Locked());
}

TEST_F(MenuStory, TheBalloonComesBackWithEachLoad) {
    hand.SkipTo(32);
    // Has to come before each start, and again after Kill. The story then sees the balloon after a
    // start, a level, a killed game and a reload.
    OutsideServices::Simulate(); // an advert pays for its gift
    hand.Start();
    const auto seeBalloon = [] {
        Hand::ReachMenu();
        Hand::WaitUntil("the balloon", [] { return Game::HUD->Content->BonusChestBalloon->IsVisible(); });
    };
    seeBalloon();
    hand.PlayLevel();
    seeBalloon();
    hand.Kill();
    OutsideServices::Simulate();
    hand.Start();
    seeBalloon();
    Game::Reload(false, false);
    Hand::Wait(1);
    hand.WaitUntilEntered();
    seeBalloon();
}

TEST_F(MenuStory, ABalloonThatIsCalledWhileOneLeavesComesAfterIt) {
    StartWithStars(0);
    BonusChestBalloon& balloon = *Game::HUD->Content->BonusChestBalloon;
    const BonusChestSettings* chest = &Game::Settings->BonusChestOptions.back();
    balloon.Show(chest);
    Hand::Wait(0.5);
    balloon.Hide();
    Hand::Wait(1);
    // Called one second after Hide, while the first balloon is still leaving. It isn't visible at
    // once, but the call must be kept and carried out when the way is free.
    balloon.Show(chest);
    EXPECT_FALSE(balloon.IsVisible());
    Hand::Wait(4);
    EXPECT_TRUE(balloon.IsVisible());
    EXPECT_TRUE(Hand::SeesText("+45"));
    EXPECT_TRUE(Hand::CanTap("BonusChestBalloon/Box"));
}

TEST_F(MenuStory, ABalloonThatRisesPastThePlayButtonTakesNoTapFromIt) {
    StartWithStars(0);
    Game::HUD->Content->BonusChestBalloon->Show(&Game::Settings->BonusChestOptions.back());
    const Object& play = *Hand::FindAll("BtnPlay").front();
    const auto middle = Hand::PointOn(play);
    ASSERT_TRUE(middle);
    // The balloon rises during these 90 frames. If it covered the button's middle in any of them,
    // the point at which the button can be tapped would move or vanish.
    for (int frame = 0; frame < 90; ++frame) {
        Engine::Frame();
        ASSERT_EQ(Hand::PointOn(play), middle) << "frame " << frame;
    }
    EXPECT_TRUE(Hand::CanTap("BonusChestBalloon/Box"));
}

TEST_F(MenuStory, ABalloonIsNeverEmptyForOneWhoKnowsNoBoostersYet) {
    StartWithStars(0);
    for (const BonusChestSettings& chest : Game::Settings->BonusChestOptions)
        for (int draw = 0; draw < 100; ++draw)
            ASSERT_FALSE(Game::Static->Drops->GetDrop(chest.dropId)->GenerateForUser(2).empty());
}

TEST_F(MenuStory, TheTypeOfAnEventLeadsToNoOtherTemplate) {
    StartWithStars(0);
    Expect("Location not found");
    // The path begins in Locations but leads out of it, so it is refused with the expected
    // message. The next call shows that a refusal doesn't block a proper place, and the one child
    // below is that place alone.
    Game::LocationLoader->ShowEventLocation("odd", "Locations/../Hud/Burst", 0);
    Game::LocationLoader->ShowEventLocation("fire", "Locations/location_hunger_fire", 0);
    Hand::Wait(0.1);
    EXPECT_EQ(Scene::Find("LocationEvent")->ChildCount(), 1u);
    EXPECT_TRUE(Scene::Find("location_hunger_fire"));
    Game::LocationLoader->ShowEventLocationOnLevelEnter(true);
    // Checked without a frame in between: the place has to be gone as soon as the level is
    // entered.
    EXPECT_FALSE(Scene::Find("location_hunger_fire"));
}

TEST_F(MenuStory, AFewQuickTapsOnACrossOpenNothingBehindIt) {
    hand.StartAt(30);
    Hand::ReachMenu();
    Hand::Tap("BtnTasksNew");
    Hand::WaitFor<TasksNewWindow>();
    // Kept as a point, since the cross goes with its window and the later taps must still land
    // there.
    const Vector2 cross = *Hand::PointOn(*Hand::FindAll("TasksNewWindow/Close").at(0));
    const auto tap = [&] {
        Pointer::Press(cross);
        Engine::RunFrames(3);
        Pointer::Release();
        Engine::RunFrames(10);
    };
    for (int i = 0; i < 4; ++i) tap(); // in 0.7 seconds
    Hand::Wait(1);
    EXPECT_TRUE(IsAtRest());
    // The same tap after a pause does open the wheel. This proves that something lay behind the
    // cross all along and that the quick taps were held back from it.
    tap();
    Hand::WaitFor<WheelWindow>();
}
