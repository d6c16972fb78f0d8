/*
 * Checks the comparison of a running game with copies of itself, which are started in various ways
 * or only open windows. `Difference` takes a number that settles the kind of comparison and its
 * taps, and returns a text that is empty when no difference is told; it throws when a copy dies.
 * The stories bring the walked game into some state, often by quits, starts and jumps of the
 * clock, and then expect an empty text or a certain complaint. Since an empty text can also mean
 * that little was compared, some of them ask `LooksAlike` as well.
 */
#include "core/Game.h"
#include "core/GameLocalization.h"
#include "devtools/hand/Competitor.h"
#include "devtools/wander/RestartComparison.h"
#include "devtools/wander/RunSettings.h"
#include "devtools/wander/World.h"
#include "engine/time/Clock.h"
#include "engine/time/Streams.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "events/GlobalData.h"
#include "events/leagues/GlobalLeague.h"
#include "events/leagues/GlobalLeagues.h"
#include "events/ratings/GlobalContests.h"
#include "events/teams/UserCommunityEventTeamBattle.h"
#include "events/teams/UserEvents.h"
#include "net/operations/EventOperations.h"
#include "net/operations/OperationWatch.h"
#include "net/operations/TeamOperations.h"
#include "profile/SendAndApply.h"
#include "profile/UserData.h"
#include "profile/UserRegisterData.h"
#include "profile/UserSettings.h"
#include "service/MobileServiceProvider.h"
#include "service/local/LocalServiceProvider.h"
#include "social/teams/GlobalCommunities.h"
#include "social/teams/UserCommunity.h"
#include "standin/InProcessTransport.h"
#include "standin/events/EventCalendar.h"
#include "ui/framework/windows/AbstractWindow.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/hud/HUDContent.h"
#include "ui/hud/HUDController.h"
#include "ui/hud/menu/MenuSlider.h"
#include "ui/windows/level/bonus/BonusInfoWindow.h"
#include "ui/windows/teams/events/TeamChestWindow.h"
#include "ui/windows/teams/events/TeamEventIcons.h"
#include "ui/windows/teams/team/CommunityConfirmWindow.h"
#include "ui/windows/teams/team/CommunityJoinRewardWindows.h"

#include <gmock/gmock.h>

// The wanderer compares the game with itself: what is broken here differs from one start or window to the
// next.

using testing::HasSubstr;

namespace {
// The constructor leaves the game running at the menu. A story that calls `Start` or `StartTwice`
// again has to quit the game first, because both begin with a launch.
class TwinStory : public testing::Test {
protected:
    // The numbers for a start are odd; the stories about windows alone pass even ones, such as 0
    // and 2.
    static constexpr std::uint64_t Restart = 1, SuddenEnd = 3, NoConnection = 5, OtherDevice = 7;
    static constexpr std::uint64_t AfterJoining = 8, AfterTurningSwitch = 16; ///< to be added to these
    // The other sums reach 7 + 16 = 23 at most, so adding 24 can't turn one kind of start into
    // another: 31 and 55 still mean OtherDevice.
    static constexpr std::uint64_t OtherLuck = 24; ///< to be added for the same start with other taps

    TwinStory() {
        GameLocalization::DEBUG_LOCALE_KEY.clear();
        _world->Calm();
        walk->device.SkipTo(32);
        Start();
    }

    /// Long after the last offer has begun.
    void Start(std::int64_t pause = Hand::Minutes(15)) {
        // The pause passes before the launch, so it is time during which the game was closed.
        walk->device.Pass(pause);
        walk->Launch();
        walk->device.WaitUntilEntered();
        Hand::ReachMenu();
    }

    /// The first one brings a new day's present and offer.
    void StartTwice() {
        // With the default pause, the second start comes at least fifteen minutes after the first,
        // which has then already dealt with whatever a new day brings.
        Start();
        walk->Quit();
        Start();
    }

    /// Starts the game during this team event, and lets the player enter a team.
    void StartInTeamDuring(const char* event) {
        // The clock moves on to the event while the game is closed, and the team is entered only
        // after the second start, so the join belongs to the game that goes on running.
        walk->Quit();
        Competitor::WaitForRun(walk->device, event);
        StartTwice();
        SendAndApply(CommunityEnterOperation(1));
        Hand::ReachMenu();
    }

    /// Lets the player take part in a team battle.
    UserCommunityEvent* StartInBattle() {
        StartInTeamDuring("battle");
        UserCommunityEvent* battle = UserEvents::CommunityEventTeamBattle();
        battle->StartEvent();
        Hand::ReachMenu();
        return battle;
    }

    /// Something that is on the screen only from now on.
    static void Litter(const std::string& words, Object* parent) {
        Object::New("Crumb", parent)->Add<Text>()->Set(words);
    }

    /// Switches off all buttons below this object but the named one, so that a comparison can press no other.
    static void LeaveOnly(const std::string& name, const Component* above) {
        // This reaches only the buttons that exist now, so callers repeat it for windows that open
        // later. It also switches the named button on, even if the game had it off.
        for (Button* button : above->Owner()->AllBelow<Button>())
            button->SetInteractable(button->Owner()->Name() == name);
    }

    // The order of these members matters: each is built from earlier ones, and C++ initialises
    // them from top to bottom and destroys them in reverse. So the comparison goes before the
    // world and the walk that it refers to.
    Dice _dice{1};
    const RunSettings _temper{_dice};
    const Keep<Walk> walk = Make<Walk>(1);
    const Keep<World> _world = Make<World>(*walk, _temper);
    const Keep<RestartComparison> twins = Make<RestartComparison>(*walk, *_world, 250);
};
} // namespace

TEST_F(TwinStory, EachStartShowsTheSameGame) {
    Competitor::WaitForRun(walk->device, "king");
    walk->Quit();
    StartTwice();
    Hand::PlayLevel();
    Hand::Tap("BtnSettings");
    Hand::Tap("ToggleMusic");
    Hand::ReachMenu();
    Competitor::Join("king"); // last: whatever else is done writes the game to the disk
    for (const std::uint64_t start : {Restart, SuddenEnd, NoConnection, OtherDevice})
        EXPECT_EQ(twins->Difference(start), "");
    // Four empty texts would prove little if hardly anything had been compared.
    EXPECT_GT(twins->LooksAlike(), 20);
}

TEST_F(TwinStory, ALevelCutOffOnTheOtherDeviceCostsItsLifeOnlyThere) {
    const auto changeDevice = [&] {
        walk->Quit();
        _world->ChangeDevice(false);
    };
    changeDevice();
    StartTwice();
    Hand::PlayLevel(); // the first one begins a pass
    Hand::EnterLevel();
    // The level is left after a move, so it is quit in the middle of play.
    Hand::Move();
    changeDevice();
    // A pause of 0 replaces the default fifteen minutes, so no extra time lies between the cut-off
    // level and this start.
    Start(0);
    EXPECT_EQ(twins->Difference(OtherDevice), "");
}

TEST_F(TwinStory, AnAccountThatWasDeletedIsMissedOnTheOtherDeviceOnly) {
    walk->Quit();
    _world->ChangeDevice(false);
    Start();
    // Copied before the removal, because the wait below has to tell the new account from this one.
    const std::string deleted = Game::User->Uid();
    Game::User->RemoveProfile("delete");
    walk->device.WaitUntil("another account", [&] {
        // IsLoaded is asked first, so the user is looked at only once the game is loaded. Without
        // the check for a valid uid, an invalid one would pass as another account, since it
        // differs from the deleted one, too.
        return Game::IsLoaded && Game::User->RegisterData->HasValidUid() && Game::User->Uid() != deleted;
    });
    walk->Quit();
    walk->device.SkipTo(32);
    Start();
    EXPECT_EQ(twins->Difference(OtherDevice), "");
}

TEST_F(TwinStory, ATeamEventThatHasNotBegunYetIsForgottenByAStart) {
    walk->Quit();
    Competitor::WaitForRun(walk->device, "battle");
    Start();
    SendAndApply(CommunityEnterOperation(1));
    Hand::ReachMenu();
    walk->Quit();
    const std::int64_t begin = EventCalendar::Upcoming("battle", walk->device.Now()).TimeStart;
    // The pause ends a day before the event: if that is five days away, four days pass. The event
    // must be more than a day away, or the pause would be negative.
    Start(begin - Hand::Days(1) - walk->device.Now());
    Game::Global->Communities->ExitCommunity(*UserCommunity::OwnTeam());
    Hand::ReachMenu();
    Game::GetServerUserInfo();
    Hand::Wait(5);
    MobileServiceProvider::Current()->Local->Commit();
    // This has to hold before anything is compared: the story is about an icon that is still shown
    // after the team was left, and without it the empty texts below would prove nothing.
    ASSERT_TRUE(Hand::Sees("TeamBattleHUDIcon"));
    for (const std::uint64_t start : {Restart, SuddenEnd}) EXPECT_EQ(twins->Difference(start), "");
}

TEST_F(TwinStory, ATeamEventThatIsOverGoesOnElsewhereOnceTheClockIsSetBack) {
    UserCommunityEvent* battle = StartInBattle();
    battle->EndEvent(); // imitates a fault that ends the event too early
    EXPECT_THAT(twins->Difference(OtherDevice), HasSubstr("TeamBattleHUDIcon"));

    // The jumps cancel each other out, for example 3600 forward and 3600 back. The clock is then
    // about where it was, but the end of the event has been passed once, and the comparison that
    // has just complained finds nothing.
    const std::int64_t untilEnd = battle->EndTime - Clock::Utc();
    _world->JumpBy(untilEnd);
    _world->JumpBy(-untilEnd);
    EXPECT_EQ(twins->Difference(OtherDevice), "");
}

TEST_F(TwinStory, TheTablesOfAnotherGroupComeWithTheNextStart) {
    walk->Quit();
    walk->device.SkipTo(30); // later, the player would return to the first group
    StartTwice();
    // The answer is laid ready before GetServerUserInfo asks, and it serves for one request only.
    walk->device.Connection().AddOnce(R"({"need_grp":2})", "info_server");
    Game::GetServerUserInfo();
    Hand::Wait(5);
    EXPECT_EQ(twins->Difference(Restart), "");
    // The empty text above isn't enough here: the count of 0 shows that no window was found alike
    // while the new group was still waiting for a start. After the restart below, the count has to
    // rise.
    EXPECT_EQ(twins->LooksAlike(), 0) << "some windows differ";
    walk->Quit();
    Start();
    EXPECT_EQ(twins->Difference(Restart), "");
    EXPECT_GT(twins->LooksAlike(), 0);
}

TEST_F(TwinStory, TheInvitationToTheTeamsMayComeOnEachDevice) {
    walk->Quit();
    StartTwice();
    Hand::Tap("TeamsButton");
    Hand::WaitFor<CommunityJoinRewardWindow>();
    Hand::ReachMenu();
    bool isSought = true;
    // The hook is set at each launch, and waits for the windows because they aren't there yet at
    // that moment. The game running now was launched before, so only copies that start anew get
    // it.
    walk->Launched.Add(walk, [&] {
        Streams::OnceWhenTrue(
            nullptr, [] { return Game::IsLoaded && Game::Windows; },
            [&] {
                Game::Windows->WindowOpenEvent.Add(walk, [&](AbstractWindow* window) {
                    // `_Exit` ends the copy at once, without destructors or exit handlers, so
                    // nothing of the test is torn down in it. The test sees this as an exception
                    // from `Difference`.
                    if (isSought && dynamic_cast<CommunityJoinRewardWindow*>(window)) std::_Exit(1);
                });
            });
    });
    // Most random numbers lead past the invitation.
    std::uint64_t luck = OtherDevice;
    // Only the death of a copy counts as a find. A comparison that finishes, or an error with
    // another text, leads on to the next number.
    const auto isInvited = [&] {
        try {
            twins->Difference(luck);
            return false;
        } catch (const std::runtime_error& death) {
            return std::string(death.what()) == "A copy of the game has died";
        }
    };
    while (!isInvited()) ASSERT_LT(luck += OtherLuck, 1000);
    // From now on the invitation no longer ends a copy, so the number that was found can be
    // compared to its end.
    isSought = false;
    EXPECT_EQ(twins->Difference(luck), "");
}

TEST_F(TwinStory, ALeagueThatBroughtNoPrizeMayBeOverOnOneDeviceOnly) {
    const auto changeDevice = [&] {
        walk->Quit();
        _world->ChangeDevice(false);
    };
    walk->Quit();
    walk->device.SkipToEnd();
    Competitor::WaitForRun(walk->device, "royal");
    Start();
    Competitor::Join("royal");
    Hand::PlayLevel();
    Hand::Wait(5); // until the server has the saved game
    changeDevice();
    Start();
    changeDevice();
    Competitor::WaitForEnd(walk->device, "royal");
    StartTwice();
    GlobalLeagues::Joined()->Dispose(); // imitates a fault that loses the league
    EXPECT_THAT(twins->Difference(OtherDevice), HasSubstr("The league is over"));

    walk->Quit();
    Start(0);
    GlobalLeagues::Joined()->End();
    Hand::Wait(5);
    Hand::ReachMenu();
    // The league must really be gone, or the last comparison would repeat the case above.
    ASSERT_FALSE(GlobalLeagues::Joined());
    EXPECT_EQ(twins->Difference(OtherDevice), "");
}

TEST_F(TwinStory, NoPrizeIsClaimedForAComparison) {
    GlobalContests::Weekly()->StartEvent();
    Hand::ReachMenu();
    walk->Quit();
    Competitor::WaitForEnd(walk->device, "weekly");
    StartTwice();
    Hand::Tap("RatingsButton");
    Hand::WaitUntil("the button", [] { return Hand::CanTap("ClaimButton"); });
    // In each frame, because the list of players gets new buttons meanwhile.
    Streams::EveryFrame(Game::HUD, [] { LeaveOnly("ClaimButton", Game::HUD); });
    OperationWatch::Asked.Add(twins, [](const Operation& operation) {
        if (operation.Is<ContestEndOperation>()) std::_Exit(1); // `Difference` then throws
    });
    EXPECT_EQ(twins->Difference(0), "");
}

TEST_F(TwinStory, ARaceThatBeginsMeanwhileIsShownByTheNextWindow) {
    walk->Quit();
    const std::int64_t begin = EventCalendar::Upcoming("mouse", walk->device.Now()).TimeStart;
    // The game starts five minutes before the race, so the race is still to come when the first
    // window opens.
    Start(begin - Hand::Minutes(5) - walk->device.Now());
    LeaveOnly("BtnPlay", Game::HUD);
    bool hasBegun = false;
    Game::Windows->WindowOpenEvent.Add(walk, [&](AbstractWindow* window) {
        LeaveOnly("BtnInfo", window);
        // `exchange` returns the old value, so only the first such window moves the clock. It is
        // reached only for a BonusInfoWindow; other windows leave the flag alone.
        if (dynamic_cast<BonusInfoWindow*>(window) && !std::exchange(hasBegun, true)) Clock::Simulate(begin);
    });
    EXPECT_EQ(twins->Difference(2), "");
    EXPECT_EQ(twins->LooksAlike(), 1);
}

TEST_F(TwinStory, TheQuestionAboutLeavingATeamMayWarnOfAnEventThatHasJustEnded) {
    UserCommunityEvent* battle = StartInBattle();
    LeaveOnly("BtnSettings", Game::HUD);
    // 0 means that the clock stays as it is, which the first comparison below relies on.
    std::int64_t later = 0;
    Game::Windows->WindowOpenEvent.Add(walk, [&](AbstractWindow* window) {
        LeaveOnly("BtnLeaveTeam", window);
        // The time is taken and cleared in one step, so a second question doesn't set the clock
        // again.
        if (dynamic_cast<CommunityConfirmWindow*>(window) && later) Clock::Simulate(std::exchange(later, 0));
    });
    EXPECT_EQ(twins->Difference(2), "");
    EXPECT_EQ(twins->LooksAlike(), 1);
    later = battle->EndTime;
    EXPECT_EQ(twins->Difference(2), "");
    EXPECT_EQ(twins->LooksAlike(), 1) << "the questions differ";
}

TEST_F(TwinStory, ATeamEventIsNotComparedWithItsNextRun) {
    StartInTeamDuring("chest");
    LeaveOnly("", Game::HUD);
    // The order counts: the call for the whole HUD also sets the buttons below this icon, so it
    // would undo this one if it came later.
    LeaveOnly("Button", Game::HUD->Owner()->AllBelow<TeamChestHUDIcon>().at(0));
    // Searching from a week ahead passes over the run that is going on now.
    std::int64_t later = EventCalendar::Upcoming("chest", Clock::Utc() + Hand::Days(7)).TimeStart;
    Game::Windows->WindowOpenEvent.Add(walk, [&](AbstractWindow* window) {
        LeaveOnly("PlayBtn", window);
        if (dynamic_cast<TeamChestWindow*>(window) && later) Clock::Simulate(std::exchange(later, 0));
    });
    EXPECT_EQ(twins->Difference(2), "");
    OperationWatch::Asked.Add(twins, [&](const Operation& operation) {
        // `later` is 0 once the clock has jumped, so only an event started after the jump ends the
        // copy. The exception expected below is therefore the proof that the next run was joined.
        if (operation.Is<CommunityEventStartOperation>() && !later) std::_Exit(1);
    });
    EXPECT_THROW(twins->Difference(2), std::runtime_error) << "the next event wasn't joined";
}

TEST_F(TwinStory, WhatOnlyAStartShowsIsTold) {
    // The running game was launched before this hook was added and has no crumb, while each newly
    // started copy gets one. Hence the complaint sets "nothing" against "Soup".
    walk->Launched.Add(walk, [] {
        Streams::OnceWhenTrue(
            nullptr, [] { return Game::IsLoaded && Game::HUD; },
            [] { Litter("Soup", Game::HUD->Content->MenuPanel->Owner()); });
    });
    for (const std::uint64_t start : {Restart, SuddenEnd, NoConnection, OtherDevice})
        EXPECT_THAT(twins->Difference(start), HasSubstr("Crumb: nothing, and \"Soup\""));
    EXPECT_THAT(twins->Difference(Restart + AfterJoining), HasSubstr("after a restart that follows joining"));
    EXPECT_THAT(twins->Difference(Restart + AfterTurningSwitch), HasSubstr("that follows turning"));
}

TEST_F(TwinStory, NothingIsComparedOnceThePlayerHasJoinedRivalsOrATeam) {
    Game::User->Settings->WasCommunityJoinReward = true; // the reward would end the comparison, too
    // The window handlers hold this by reference, so a later assignment changes what they do
    // without a new subscription.
    std::function<void()> join = [] {};
    int starts = 0;
    const auto litterWindows = [&] {
        Game::Windows->WindowOpenEvent.Add(walk, [&](AbstractWindow* window) {
            join();
            Litter(std::to_string(starts), window->Owner());
        });
    };
    litterWindows();
    // A launch raises the count, so windows of the running game are marked "0" and those of a copy
    // started once "1".
    walk->Launched.Add(walk, [&] {
        ++starts;
        Streams::OnceWhenTrue(nullptr, [] { return Game::IsLoaded && Game::Windows; }, litterWindows);
    });
    EXPECT_THAT(twins->Difference(SuddenEnd), HasSubstr("Crumb: \"0\""));
    join = [] {
        if (!GlobalContests::Weekly()->IsInited()) GlobalContests::Weekly()->StartEvent();
    };
    // The marks still differ, as they did above; the text is empty only because joining ends the
    // comparison before they are told.
    EXPECT_EQ(twins->Difference(SuddenEnd), "");
    join = [] {
        if (!UserCommunity::OwnTeam()) SendAndApply(CommunityEnterOperation(1));
    };
    EXPECT_EQ(twins->Difference(SuddenEnd), "");
    EXPECT_GT(twins->LooksAlike(), 0);
}

TEST_F(TwinStory, WhatOnlyANewWindowShowsIsTold) {
    // The count lives in the handler and goes on from window to window: the first is marked "1",
    // the next "2", so no two openings in one game look the same.
    Game::Windows->WindowOpenEvent.Add(walk, [opened = 0](AbstractWindow* window) mutable {
        Litter(std::to_string(++opened), window->Owner());
    });
    std::string told;
    // Not each number leads to a window that is compared, so up to ten even ones from 0 to 18 are
    // tried until something is told.
    for (std::uint64_t luck = 0; told.empty() && luck < 20; luck += 2) told = twins->Difference(luck);
    EXPECT_THAT(told, HasSubstr("Crumb: \"1\""));
}
