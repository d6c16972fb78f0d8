/*
 * Plays leaderboards, the weekly contest and the team chest and battle events up to their prizes,
 * through `hand`, which taps, swipes, waits, moves the clock and cuts the connection. The team
 * stories join a team, jump to a minute after the start of a run from EventCalendar, add points to
 * the local profile and usually win a level that carries them to the server. Order matters:
 * StartAt comes first, points follow once the event has been entered, and listeners are added
 * before the step they watch. Results are read from the screen, from coins before and after, and
 * from the operations that were asked for.
 */
#include "stories/StoryTest.h"

#include "config/Settings.h"
#include "core/Locker.h"
#include "devtools/hand/Competitor.h"
#include "engine/time/Clock.h"
#include "engine/ui/Text.h"
#include "events/ratings/GlobalContests.h"
#include "events/teams/UserCommunityEventTeamBattle.h"
#include "events/teams/UserCommunityEventTeamChest.h"
#include "events/teams/UserEvents.h"
#include "net/GameNetwork.h"
#include "net/IServiceProvider.h"
#include "net/operations/FriendOperations.h"
#include "net/operations/ItemOperations.h"
#include "net/operations/OperationWatch.h"
#include "net/operations/TeamOperations.h"
#include "profile/SendAndApply.h"
#include "profile/UserItems.h"
#include "profile/UserSettings.h"
#include "social/SocialNetwork.h"
#include "social/UserFriends.h"
#include "social/adapters/AbstractSocialAdapter.h"
#include "standin/InProcessTransport.h"
#include "standin/events/EventCalendar.h"
#include "standin/teams/TeamChanges.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/hud/HUDContent.h"
#include "ui/hud/HUDController.h"
#include "ui/hud/TutorController.h"
#include "ui/hud/menu/MenuSlider.h"
#include "ui/windows/ratings/LeaderboardListView.h"
#include "ui/windows/reward/ChestRewardWindow.h"
#include "ui/windows/reward/TextRewardWindow.h"
#include "ui/windows/teams/events/CommunityEventEnterWindow.h"
#include "ui/windows/teams/events/TeamBattleWindow.h"
#include "ui/windows/teams/events/TeamChestWindow.h"
#include "ui/windows/teams/team/CommunityConfirmWindow.h"
#include "ui/windows/teams/team/CommunityInfoWindow.h"

namespace {
// The helpers build on one another: LeadInBattle runs JoinBattle, which runs StartAt and JoinTeam,
// so a story that calls one of them needn't start or join by itself.
class RatingStory : public StoryTest {
protected:
    // Counts `getrating` requests from the moment a story hangs its listener on the server's
    // Heard; what StartAt sent before that isn't included.
    int requests = 0;

    void StartAt(int level) {
        hand.StartAt(level);
        hand.ReachMenu();
        hand.Wait(6); // until the server has heard of the level
    }
    void WaitForText(const std::string& words) {
        hand.WaitUntil(words, [&] { return Hand::SeesText(words); });
    }
    // Switching the line on doesn't at once end the network's offline state, so the wait is for
    // the game's own view of it. Requests made before that could still fail.
    void Reconnect() {
        hand.SetOnline(true);
        hand.ReachMenu();
        hand.WaitUntil("the connection", [] { return !Game::Network->IsOffline(); }, 120);
    }
    /// The game is closed meanwhile.
    void ComeBackAt(std::int64_t time) {
        // `time` is a moment, not a duration: the difference to the present is passed while
        // nothing runs. With hand.Now() it comes to about zero and the call is a plain restart.
        // Callers go on with ReachMenu themselves.
        hand.Quit();
        hand.Pass(time - hand.Now());
        hand.Start();
    }
    void JoinTeam() {
        // Marks the present for joining as already given, so that no present comes up between the
        // tap and the team's window. The story that finds its team automatically doesn't set this
        // and has to tap the present away.
        Game::User->Settings->WasCommunityJoinReward = true;
        hand.Tap("TeamsButton");
        hand.Tap("Team1/BtnJoin");
        hand.WaitFor<CommunityInfoWindow>();
    }
    void RemoveFromTeam() {
        // The change is made on the server's side, with the first listed member acting and the
        // player as the one removed. The game learns of it later, so callers wait afterwards. The
        // player must be in a team, or there is none to look up.
        TeamChanges life(hand.Server(), StandInTeams(hand.Server()).RequireOf(CurrentUid()), Clock::Utc());
        life.SetRole(life.Team.Members.At(0).first, CurrentUid(), TeamChanges::Roles::REMOVED);
    }
    /// The player may open it in the window that is open then.
    void FillFirstTeamChest() {
        StartAt(21);
        JoinTeam();
        ComeBackAt(EventCalendar::Upcoming("chest", hand.Now()).TimeStart + 60);
        hand.ReachMenu();
        UserEvents::CommunityEventTeamChest()->StartEvent();
        hand.Wait(1);
        // 40 points are enough for the first chest and not for the second: a later story with the
        // same sum is paid 50 coins, the first chest's content, and no more.
        Score([](ServerGlobalData& global) { global.Community->Events->TeamChestData->ProgressAdd(40); });
        hand.PlayLevel();
        hand.Tap("TeamChestIcon/Button");
    }
    /// In a team whose battle has begun.
    ServerScheduleItem JoinBattle() {
        StartAt(26);
        JoinTeam();
        // The run is chosen before the clock moves and is handed back, so that callers work with
        // the TimeEnd of the very battle that was joined.
        const ServerScheduleItem run = EventCalendar::Upcoming("battle", hand.Now());
        ComeBackAt(run.TimeStart + 60);
        hand.ReachMenu();
        hand.Tap("TeamBattleHUDIcon/Button");
        hand.Tap("PlayBtn");
        hand.WaitFor<TeamBattleWindow>();
        // Closes the battle window, so that callers can go on to play a level or open it again
        // through its icon.
        hand.Back();
        return run;
    }
    ServerScheduleItem LeadInBattle() {
        ServerScheduleItem run = JoinBattle();
        Score(
            [](ServerGlobalData& global) { global.Community->Events->TeamBattleData->ProgressAdd(900, 1); });
        hand.PlayLevel();
        // As in StartAt, the wait lets the server hear of the won level before callers move the
        // clock or take the player out of the team.
        hand.Wait(6);
        return run;
    }
    /// Points in the saved profile, as if many levels had been won; the next one takes them to the server.
    static void Score(void (*add)(ServerGlobalData&)) {
        add(Game::ServiceProvider->Data()->GetGlobal());
        Competitor::NoteWin();
    }
};

/// Places `from` to `to` of the world; the player is at 120.
std::string PageOfPlayers(int from, int to) {
    GetRatingOperation::Response answer;
    ServerUserRatingData& page = answer.GetGlobal().Rating.Make().ServerUsersWorld.Make();
    const auto add = [&](int place) {
        const std::string uid = place == 120 ? CurrentUid() : std::to_string(50'000 + place);
        page.Data[uid].Info = ServerUserInfo{.Uid = uid, .FirstName = "Cook " + std::to_string(place)};
        page.Data[uid].Place = place;
    };
    for (int place = from; place <= to; ++place) add(place);
    // The own row is in whatever page is asked for. Entries are keyed by uid, so for 101 to 130
    // this writes the same entry again and adds none, and for 1 to 0, where the loop doesn't run,
    // it is the sole entry.
    add(120);
    return WriteJson(answer);
}
} // namespace

TEST_F(RatingStory, LookThroughTheLeaderboards) {
    StartAt(14);
    // Hung up before the ratings are opened, so that the first page counts too. The three requests
    // are the page that opens, Country and the teams; going back to the players and to World must
    // add none.
    hand.Server().Heard.Add(
        log, [&](const std::string& what, std::string_view) { requests += what == "getrating"; });
    hand.Tap("RatingsButton");
    hand.WaitUntil("the own row", [] { return Hand::Sees("PlayersPage/PinnedRow"); });
    hand.Tap("PlayersPage/Country");
    hand.Tap("TeamsTab");
    hand.Wait(1);
    hand.Tap("PlayersTab");
    hand.Tap("PlayersPage/World");
    hand.Wait(1);
    EXPECT_EQ(requests, 3) << "what was seen a moment ago isn't asked for again";

    hand.Tap("TeamsTab");
    hand.Wait(0.2);
    hand.Tap("TeamsPage/Emblem");
    hand.Tap("ButtonHint/Button");
    hand.WaitFor<CommunityInfoWindow>();
}

TEST_F(RatingStory, ATeamsWholeRowIsAButtonUnlessTheListIsDragged) {
    StartAt(14);
    hand.Tap("RatingsButton");
    hand.Tap("PlayersPage/Score");
    hand.Wait(1);
    EXPECT_FALSE(hand.Sees("ButtonHint")) << "a player's row has only its emblem";
    hand.Tap("TeamsTab");
    hand.WaitUntil("the teams", [] { return Hand::CanTap("TeamsPage/Emblem"); });
    // A drag that starts and ends on the list must scroll it. If a row took the release for a tap,
    // the hint would show here just as it does after the tap on Score below.
    hand.Swipe({0.6f, 0.35f}, {0.6f, 0.55f});
    hand.Wait(1);
    EXPECT_FALSE(hand.Sees("ButtonHint"));
    hand.Tap("TeamsPage/Score");
    hand.Tap("ButtonHint/Button");
    hand.WaitFor<CommunityInfoWindow>();
}

TEST_F(RatingStory, JustAtTheEndOfThePauseALeaderboardIsAskedForWithoutASpinner) {
    StartAt(14);
    hand.Tap("RatingsButton");
    hand.WaitUntil("the own row", [] { return Hand::Sees("PlayersPage/PinnedRow"); });
    // With a pause of 3 the loop has three outcomes: after 2 seconds there is no request and no
    // spinner, after 3 a request without a spinner, and after 4 both.
    Game::Settings->LeaderboardPauseTime = 3;
    auto* board = Hand::FindAll("PlayersPage").at(0)->Get<LeaderboardPlayers>();
    hand.Server().Heard.Add(
        log, [&](const std::string& what, std::string_view) { requests += what == "getrating"; });
    for (const int seconds : {2, 3, 4}) {
        // The forced load starts the pause anew in each round, and `end` is counted from there.
        // Its own request would be counted as well, which is why `requests` is cleared only after
        // the wait.
        board->LoadPage(0, true);
        const std::int64_t end = GameTime::Now() + seconds;
        // Waits for the exact second, since the case of 3 lies right on the border and one second
        // more would already bring the spinner.
        hand.WaitUntil("the second", [&] { return GameTime::Now() == end; });
        requests = 0;
        board->LoadPage(0, false);
        // Looked at before any time passes: the answer may come within the following second and
        // take the spinner away, whereas the request needs that second to be heard.
        EXPECT_EQ(Hand::Sees("PlayersPage/Loader"), seconds > 3);
        hand.Wait(1);
        EXPECT_EQ(requests, seconds >= 3);
    }
}

TEST_F(RatingStory, PagesComeWhileTheReaderScrollsAndTheOwnRowWaitsAtTheEdge) {
    StartAt(14);
    // Four answers are queued before the board opens, one for each page it will ask for. The last
    // range is empty, so that page brings nothing but the own row and the list has nothing further
    // to add.
    for (const auto& [from, to] : {std::pair{1, 50}, {51, 100}, {101, 130}, {1, 0}})
        hand.Connection().AnswerOnce(PageOfPlayers(from, to), "getrating");
    hand.Tap("RatingsButton");
    hand.Wait(1);
    WaitForText("Cook 3");
    auto* board = Hand::FindAll("PlayersPage").at(0)->Get<LeaderboardPlayers>();
    // 50 places of the first page and the player's row, which is far below them at 120 and
    // therefore pinned.
    EXPECT_EQ(board->GetItemCount(), 51);
    EXPECT_EQ(hand.TextOf("PinnedRow/Place"), "120");

    // Bounded at 100 swipes, so that a list which stops loading fails at the checks below instead
    // of scrolling forever.
    for (int swipes = 0; swipes < 100 && !hand.SeesText("Cook 130"); ++swipes)
        hand.Swipe({0.5f, 0.3f}, {0.5f, 0.6f});
    // 50 + 50 + 30 places. The own row came with each page and still counts once, now at its real
    // place, so nothing is left to pin.
    EXPECT_EQ(board->GetItemCount(), 130);
    EXPECT_FALSE(hand.Sees("PinnedRow"));
    EXPECT_LT(Hand::FindAll("PlayersPage/Medals").size(), 10u);
}

TEST_F(RatingStory, ALeaderboardThatCannotComeSaysWhyAndFillsWhenItCan) {
    StartAt(14);
    hand.SetOnline(false);
    hand.Tap("RatingsButton");
    WaitForText("No connection");
    // Nothing is tapped after the connection returns: the board has to ask again by itself.
    hand.SetOnline(true);
    hand.WaitUntil("the own row", [] { return Hand::Sees("PlayersPage/PinnedRow"); });

    Expect("Refused");
    // The two troubles use up one request each, so the teams can arrive with the third at the
    // earliest. Again no tap helps, which makes the board's own repeated asking the thing under
    // test.
    for (const Mischief mischief : {Mischief::Failing, Mischief::Refusing})
        hand.Connection().Once(mischief, "getrating");
    hand.Tap("TeamsTab");
    WaitForText("The café isn't answering");
    hand.WaitUntil("the teams", [] { return Hand::Sees("TeamsPage/Medals"); });
}

TEST_F(RatingStory, FriendsAreListedByLevelWithThePlayerAmongThem) {
    StartAt(21);
    Game::Social->Adapter->IsLoggedIn = true;
    // The player is at level 21, so friends at 3 and 40 put them in the middle. The data is
    // written straight into the friends' store, without a request to the social network.
    for (const auto& [name, level] : {std::pair("Behind", 3), {"Ahead", 40}}) {
        ServerUser& user = Game::User->Friends->ServerFriendsData[name];
        user.Info.Make().Uid = name;
        user.Info->FirstName = name;
        user.LevelData.Make().LevelId = level;
    }
    Template("Ratings/Friends").Make(Game::Windows->HOLDER());
    WaitForText("Ahead");
    std::vector<Object*> rows = Hand::FindAll("MainContainer/NameText");
    // The order in which objects are found needn't be the order on screen, so rows are sorted by
    // height, the topmost first, before names are compared.
    std::ranges::sort(rows, std::greater(), [](const Object* row) { return row->Position().y; });
    std::vector<std::string> names;
    for (const Object* row : rows) names.push_back(row->Get<Text>()->Get());
    EXPECT_THAT(names, testing::ElementsAre("Ahead", Game::User->Name(), "Behind"));
}

TEST_F(RatingStory, TheTutorialLeadsIntoTheContestWhosePrizeIsTakenOnce) {
    StartAt(21);
    // Puts the tutorial's mark back to 0, as if it hadn't been seen, so that OnInMenu can begin
    // it.
    Game::User->Settings->Set("weekly_contest_tut", 0);
    Game::TutorController->OnInMenu();
    hand.Wait(1);
    hand.FollowTutorial();
    hand.WaitUntil("the room", [] { return GlobalContests::Weekly()->IsInited(); });
    hand.Tap("MainButton");

    // 999 points plus the one for the level won next make the 1000 expected below.
    Score([](ServerGlobalData& global) { global.Contests->Weekly->AddScores(999); });
    hand.EnterLevel();
    hand.WinLevel();
    hand.ReachMenu();
    EXPECT_EQ(GlobalContests::Weekly()->Room.Scores(), 1000);
    EXPECT_TRUE(hand.SeesText("You are #1!"));
    hand.Wait(6);

    EventRatingData& rating = GlobalContests::Weekly()->Room.RatingData;
    // The player leads at this moment, so index 1 is the runner-up. Raising that rival from below
    // 1000 to 2000 and ranking again costs the player the first place, which the game must then
    // tell by the rival's name.
    const Keep<UserData> rival = rating.GetUsers().at(1).User;
    rating.UsersScores[rival->Uid()] = 2000;
    rating.CalculateRank();
    hand.WaitUntil("word of the lost place", [&] { return Hand::SeesText(rival->Name()); });
    hand.Wait(6);

    ComeBackAt(GlobalContests::Weekly()->EndTime + 60);
    hand.ReachMenu();
    const int coins = Count("Money1");
    hand.Tap("RatingsButton");
    // The first claim is made without a connection and must pay nothing. It mustn't use up the
    // prize either, since the second claim after Reconnect still has to bring it.
    hand.SetOnline(false);
    hand.Tap("ClaimButton");
    hand.Wait(1);
    Reconnect();
    EXPECT_EQ(Count("Money1"), coins);

    hand.Tap("ClaimButton");
    // This lock shows that the chest's sequence is running. The tab is changed in the midst of it,
    // and the reward window has to come all the same.
    hand.WaitUntil("the chest", [] { return Game::Locker->IsLockedByKey("ContestChest"); });
    Game::HUD->Content->MenuPanel->SelectTab(MenuSlider::TAB_MAIN, true); // a swipe that had begun before
    hand.WaitFor<TextRewardWindow>();
    // The coins aren't counted while the reward window is open; the 500 appear after it has been
    // left.
    EXPECT_EQ(Count("Money1"), coins);
    hand.ReachMenu();
    hand.Wait(3);
    EXPECT_EQ(Count("Money1"), coins + 500);
    EXPECT_TRUE(GlobalContests::Weekly()->IsInited() && GlobalContests::Weekly()->IsActive());
    // Taking the prize makes room for the next contest, which is active and starts from 0 instead
    // of the old 1000.
    EXPECT_EQ(GlobalContests::Weekly()->Room.Scores(), 0);
    EXPECT_TRUE(IsAtRest());
}

TEST_F(RatingStory, WhoOnlyPassesTheRatingsJoinsNothingAndHasNotSeenThem) {
    StartAt(21);
    hand.SetOnline(false);
    // A reference, so each check below reads the setting as it is then and not a copy from the
    // start.
    const auto& hasSeen = Game::User->Settings->LeaderboardSeenAfterLevel;
    // Three ways of crossing the ratings without stopping there. Since there is no connection, an
    // attempt to join would show itself by a window, as the tap on StartButton does further down.
    for (const auto& pass : std::initializer_list<std::function<void()>>{
             [] { Hand::Tap("CollectionsButton"); }, [] { Hand::Tap("MainButton"); },
             [] { Hand::Swipe({0.3f, 0.5f}, {0.6f, 0.5f}); }}) {
        pass();
        hand.Wait(2);
        EXPECT_EQ(Hand::ReadyWindow(), nullptr);
        EXPECT_FALSE(hasSeen);
    }
    hand.Tap("RatingsButton");
    hand.Wait(2);
    EXPECT_EQ(Hand::ReadyWindow(), nullptr);
    EXPECT_TRUE(hasSeen);
    hand.Tap("StartButton");
    WaitForText(Game::Localize("no_connection"));
    Reconnect();
    hand.Tap("MainButton");
    // A longer swipe than the one above, 0.6 of the width against 0.3. It ends at the ratings, and
    // with a connection the room is now set up.
    hand.Swipe({0.2f, 0.5f}, {0.8f, 0.5f});
    hand.WaitUntil("the room", [] { return GlobalContests::Weekly()->IsInited(); });
}

TEST_F(RatingStory, PointsOfTheWeekThatWereWonOfflineStayAlsoAfterItsEnd) {
    StartAt(30);
    const auto points = [] { return GlobalContests::Weekly()->Room.Scores(); };
    GlobalContests::Weekly()->StartEvent();
    hand.Wait(1);
    hand.SetOnline(false);
    hand.PlayLevel();
    // Both times are worked out before the first round, so EndTime belongs to the week in which
    // the point was won. The first round is a restart at once, the second one comes after the
    // week's end; the single point must survive both.
    for (const std::int64_t time : {hand.Now(), GlobalContests::Weekly()->EndTime + 60}) {
        hand.SetOnline(true);
        ComeBackAt(time);
        hand.ReachMenu();
        EXPECT_EQ(points(), 1);
    }
}

TEST_F(RatingStory, FindATeamFillItsChestAndTakeTheRestAtTheEnd) {
    StartAt(21);
    const ServerScheduleItem run = EventCalendar::Upcoming("chest", hand.Now());
    ComeBackAt(run.TimeStart + 60);
    hand.ReachMenu();
    hand.Tap("TeamChestIcon/Button");
    hand.WaitFor<CommunityEventEnterWindow>();
    EXPECT_TRUE(hand.SeesText("Tap “Continue” to find one"));
    hand.Tap("AutoFindBtn");
    hand.Wait(3);
    hand.TapAt(); // the present for joining
    hand.WaitFor<CommunityEventEnterWindow>();
    hand.Tap("PlayBtn");
    hand.WaitFor<TeamChestWindow>();
    hand.Back();

    Score([](ServerGlobalData& global) { global.Community->Events->TeamChestData->ProgressAdd(100); });
    hand.PlayLevel();
    int coins = Count("Money1");
    hand.Tap("TeamChestIcon/Button");
    hand.Tap("OpenButton");
    hand.WaitFor<ChestRewardWindow>();
    hand.ReachMenu();
    // What was paid while the event still ran. It is kept apart from what comes after the end,
    // because `coins` is read anew there and anything earned in between stays out of the sum.
    const int fromFirst = Count("Money1") - coins;
    EXPECT_TRUE(UserEvents::CommunityEventTeamChest()->NeedCommunityExitAttention());
    hand.Wait(6);

    ComeBackAt(run.TimeEnd + 60);
    hand.ReachMenu();
    coins = Count("Money1");
    hand.Tap("TeamChestIcon/Button");
    hand.ReachMenu();
    // 50 + 100 + 250 for the chests and 150 for the place make 550, however they are split between
    // the visit during the event and the one after it.
    EXPECT_EQ(fromFirst + Count("Money1") - coins, 50 + 100 + 250 + 150)
        << "three chests and the first place";
    EXPECT_FALSE(hand.Sees("TeamChestIcon"));
    EXPECT_TRUE(IsAtRest());
}

TEST_F(RatingStory, WhoHasOpenedAChestWithAFormerTeamIsntInvitedToTheNextOnes) {
    FillFirstTeamChest();
    hand.Tap("OpenButton");
    hand.WaitFor<ChestRewardWindow>();
    hand.ReachMenu();
    hand.Wait(6);
    RemoveFromTeam();
    hand.Wait(3);
    hand.ReachMenu();
    hand.Tap("TeamsButton");
    // JoinTeam would go to Team1, the team the player was just removed from, so the second team is
    // tapped here directly.
    hand.Tap("Team2/BtnJoin");
    hand.WaitFor<CommunityInfoWindow>();
    hand.Back();
    hand.Tap("MainButton");
    hand.Wait(6);
    hand.ReachMenu();
    hand.Tap("TeamChestIcon/Button");
    hand.WaitFor<CommunityEventEnterWindow>();
    EXPECT_TRUE(hand.SeesText("when the next event begins"));
    EXPECT_FALSE(hand.SeesText("to take part!"));
}

TEST_F(RatingStory, WhoHasOpenedATeamsChestGoesOnWhenTheyComeBackToThatTeam) {
    FillFirstTeamChest();
    hand.Tap("OpenButton");
    hand.WaitFor<ChestRewardWindow>();
    hand.ReachMenu();
    hand.Wait(6);
    const auto ownTeam = [&] { return StandInTeams(hand.Server()).RequireOf(CurrentUid()).Id; };
    const int first = ownTeam();
    // Leaves the present team, restarts and enters `team`. The restart makes the game rely on what
    // was saved, not on what it still had in memory. `ownTeam` is asked at each call, so the
    // second round leaves `first` and the third leaves `first + 1`.
    const auto isLockedOutIn = [&](int team) {
        SendAndApply(CommunityExitOperation(ownTeam()));
        hand.Wait(3);
        hand.Quit();
        hand.Start();
        hand.ReachMenu();
        SendAndApply(CommunityEnterOperation(team));
        hand.Wait(3);
        return UserEvents::CommunityEventTeamChest()->IsEventLocked();
    };
    // The lock depends on the team and not on having left: the old team is open, another one is
    // locked, and the old one is open again with its score kept.
    EXPECT_FALSE(isLockedOutIn(first));
    EXPECT_TRUE(isLockedOutIn(first + 1));
    EXPECT_FALSE(isLockedOutIn(first));
    EXPECT_GT(UserEvents::CommunityEventTeamChest()->Score(), 0);
}

TEST_F(RatingStory, ATeamsChestIsGoneFromItsBarWhileItIsOpened) {
    FillFirstTeamChest();
    const auto chests = [] { return Hand::FindAll("SelfButton/Chest").size(); };
    hand.WaitFor<TeamChestWindow>();
    EXPECT_EQ(chests(), 3u);
    hand.Tap("OpenButton");
    hand.WaitUntil("the flight", [] { return Hand::Sees("ChestRewardWindow/Figure"); });
    EXPECT_EQ(chests(), 2u);
    // The reference turns empty when the window is destroyed, and that ends the tapping below.
    const Ref<ChestRewardWindow> reward = hand.WaitFor<ChestRewardWindow>();
    while (reward) hand.TapAt(), hand.Wait(0.3);
    hand.WaitFor<TeamChestWindow>();
    EXPECT_EQ(chests(), 3u);
}

TEST_F(RatingStory, TheWindowsOfATeamsEventsGoWithTheTeam) {
    StartAt(26);
    // One start at level 26 serves both events. Each round ends with the player removed from the
    // team, which is what lets JoinTeam work again in the next one.
    for (const auto& [event, icon, window] : {std::tuple("chest", "TeamChestIcon/Button", "TeamChestWindow"),
                                              {"battle", "TeamBattleHUDIcon/Button", "TeamBattleWindow"}}) {
        JoinTeam();
        ComeBackAt(EventCalendar::Upcoming(event, hand.Now()).TimeStart + 60);
        hand.ReachMenu();
        hand.Tap(icon);
        hand.Tap("PlayBtn");
        // The window must be fully open before the removal, or its closing by itself wouldn't be
        // what is seen.
        hand.WaitUntil(window, [&] { return Hand::Sees(window) && Hand::ReadyWindow(); });
        RemoveFromTeam();
        hand.WaitUntil("the window's end", [&] { return !Hand::Sees(window); });
        hand.ReachMenu();
    }
    EXPECT_TRUE(IsAtRest());
}

TEST_F(RatingStory, FightTheBattleAndTakeBothPrizesThoughAnAnswerIsLost) {
    const ServerScheduleItem run = LeadInBattle();
    EXPECT_EQ(hand.TextOf("TeamBattleHUDIcon/RankText"), "1");

    hand.Pass(run.TimeEnd + 60 - hand.Now());
    hand.ReachMenu();
    // Asks the question about leaving and goes no further: ReachMenu backs out, and the player is
    // still a member when the prizes are taken.
    CommunityConfirmWindow::AskAndLeave();
    EXPECT_TRUE(hand.SeesText("You will lose your points"));
    hand.ReachMenu();
    const int coins = Count("Money1");
    hand.Tap("TeamBattleHUDIcon/Button");
    hand.WaitFor<TeamBattleWindow>();
    EXPECT_FALSE(hand.Sees("TeamBattleWindow/Close"));
    Expect("cmmnt_event_reward");
    // The request goes out but its answer is lost, so the game can't know whether the prize was
    // given. It has to pay nothing now and the full prize at the next attempt.
    hand.Connection().Once(Mischief::LosingAnswer, "cmmnt_event_reward");
    hand.Tap("TakeButton");
    // The end of the failed attempt is recognised by some other window standing in front of the
    // battle's.
    hand.WaitUntil(
        "the failure",
        [] { return Hand::ReadyWindow() && !dynamic_cast<TeamBattleWindow*>(Hand::ReadyWindow()); }, 200);
    Reconnect();
    EXPECT_EQ(Count("Money1"), coins);

    // The prizes are taken in two steps: the first tap brings the team's 500, then the members are
    // shown, and the second tap brings 150 for the player's place.
    hand.Tap("TeamBattleHUDIcon/Button");
    hand.Tap("TakeButton");
    hand.WaitUntil("the members", [] { return Hand::Sees("RatingView/ProfileView"); });
    hand.Tap("TakeButton");
    hand.ReachMenu();
    EXPECT_EQ(Count("Money1"), coins + 500 + 150);
    EXPECT_FALSE(hand.Sees("TeamBattleHUDIcon"));
    EXPECT_TRUE(IsAtRest());
}

TEST_F(RatingStory, AServerThatCreditsAPrizeInItsOwnWayTakesNothingFromItsShow) {
    const ServerScheduleItem run = LeadInBattle();
    hand.Pass(run.TimeEnd + 60 - hand.Now());
    hand.ReachMenu();
    hand.Tap("TeamBattleHUDIcon/Button");
    // The answer names no prize at all. The show must still add up to the team's 500, summed here
    // over however many drops start.
    hand.Connection().AnswerOnce("{}", "cmmnt_event_reward");
    int shown = 0;
    Game::User->Items->OnDropStartEvent.Add(log, [&](const ItemCount& coins) { shown += coins.Count; });
    hand.Tap("TakeButton");
    hand.WaitUntil("the whole prize", [&] { return shown == 500; });
}

TEST_F(RatingStory, PrizesOfATeamsEventAreThereUntilTheyAreTakenAndThenTheNextBegins) {
    const ServerScheduleItem run = LeadInBattle();
    // The player is away from before the end of one battle until a minute into the next, so the
    // old prizes have to be asked for while a new run is already on.
    ComeBackAt(EventCalendar::Upcoming("battle", run.TimeEnd + 1).TimeStart + 60);
    std::vector<std::string> prizes;
    OperationWatch::Asked.Add(log, [&](const Operation& operation) {
        if (operation.Is<AddServerDropOperation>())
            prizes.push_back(operation.RequestAs<AddServerDropOperation>().Drop.Action);
    });
    hand.ReachMenu();
    // Exact contents in any order: a prize that is asked for twice fails as surely as a missing
    // one.
    EXPECT_THAT(prizes, testing::UnorderedElementsAre("battle_team", "battle_place"));
    hand.Wait(10);
    hand.ReachMenu();
    hand.Tap("TeamBattleHUDIcon/Button");
    hand.WaitFor<CommunityEventEnterWindow>();
}

TEST_F(RatingStory, TheNextBattleThatIsToldOfWhileTheLastEndsGoesOn) {
    const ServerScheduleItem run = LeadInBattle();
    ComeBackAt(EventCalendar::Upcoming("battle", run.TimeEnd + 1).TimeStart + 60);
    int prizes = 0;
    // Counts prize requests, and at the second one makes the next `online` answer late. News of
    // the next battle thus arrives after the last one has been settled, and must not put an end to
    // it.
    OperationWatch::Asked.Add(log, [&](const Operation& operation) {
        if (operation.Is<AddServerDropOperation>() && ++prizes == 2)
            hand.Connection().Once(Mischief::Late, "online");
    });
    hand.ReachMenu();
    hand.Wait(InProcessTransport::LateSeconds);
    hand.ReachMenu();
    hand.Tap("TeamBattleHUDIcon/Button");
    hand.WaitFor<CommunityEventEnterWindow>();
}

TEST_F(RatingStory, WhoLeavesAfterTheEndOfABattleLeavesTheirPointsBehind) {
    const ServerScheduleItem run = JoinBattle();
    hand.Pass(run.TimeEnd + 60 - hand.Now());
    const auto score = [] { return UserEvents::CommunityEventTeamBattle()->CurrentCommunityScore; };
    const int before = score();
    // Without points the comparison at the end would hold as 0 == 0 and prove nothing.
    ASSERT_GT(before, 0);
    TeamChanges life(hand.Server(), StandInTeams(hand.Server()).RequireOf(CurrentUid()), Clock::Utc());
    // Each pass removes the second listed member until two are left; five members would take three
    // passes. The team's score must not shrink with them once the battle is over.
    while (life.Team.Members.Count() > 2)
        life.SetRole(life.Team.Members.At(0).first, life.Team.Members.At(1).first,
                     TeamChanges::Roles::REMOVED);
    hand.Wait(3);
    EXPECT_EQ(score(), before);
}

TEST_F(RatingStory, WhoIsRemovedAfterTheEndOfABattleGetsItsPrizes) {
    const ServerScheduleItem run = LeadInBattle();
    hand.Pass(run.TimeEnd + 60 - hand.Now());
    const int coins = Saved("Money1");
    RemoveFromTeam();
    // No icon and no button is touched here: whoever is out of the team gets the 500 and the 150
    // by themselves.
    hand.WaitUntil("the prizes", [&] { return Saved("Money1") == coins + 500 + 150; });
    hand.ReachMenu();
    EXPECT_TRUE(IsAtRest());
}

TEST_F(RatingStory, PrizesThatTheServerHearsOfLateCostNoneOfTheNextBattle) {
    const ServerScheduleItem run = LeadInBattle();
    hand.Pass(run.TimeEnd + 60 - hand.Now());
    int coins = Saved("Money1");
    // Nine reports in a row fail, so the server hears of the paid prizes late. The player must
    // have them regardless.
    for (int i = 0; i < 9; ++i) hand.Connection().Once(Mischief::Failing, "fllogs2");
    RemoveFromTeam();
    hand.WaitUntil("the prizes", [&] { return Saved("Money1") == coins + 500 + 150; });
    hand.ReachMenu();

    const ServerScheduleItem next = EventCalendar::Upcoming("battle", hand.Now());
    hand.Pass(next.TimeStart + 60 - hand.Now());
    hand.Tap("TeamsButton");
    hand.Tap("Team1/BtnJoin");
    hand.WaitFor<CommunityInfoWindow>();
    UserEvents::CommunityEventTeamBattle()->StartEvent();
    hand.Wait(1);
    ComeBackAt(next.TimeStart + 120); // with a better connection
    hand.ReachMenu();
    Score([](ServerGlobalData& global) { global.Community->Events->TeamBattleData->ProgressAdd(900, 1); });
    hand.PlayLevel();
    hand.Pass(next.TimeEnd + 60 - hand.Now());
    hand.ReachMenu();
    // Read again after the second battle, so that the earlier 650 can't pass for its prize. If the
    // late report were charged to this battle, the 500 would be missing.
    coins = Saved("Money1");
    hand.Tap("TeamBattleHUDIcon/Button");
    hand.Tap("TakeButton");
    hand.WaitUntil("the team's prize", [&] { return Saved("Money1") == coins + 500; });
}

TEST_F(RatingStory, WhoComesBackToATeamAfterABattleThatTheyHadLeftFindsTheNext) {
    const ServerScheduleItem run = LeadInBattle();
    // The id is noted before the removal, because afterwards the player has no team through which
    // it could be found.
    const int team = StandInTeams(hand.Server()).RequireOf(CurrentUid()).Id;
    RemoveFromTeam();
    const ServerScheduleItem next = EventCalendar::Upcoming("battle", run.TimeEnd + 1);
    hand.Pass(next.TimeStart + 60 - hand.Now());
    TeamChanges(hand.Server(), StandInTeams(hand.Server()).Require(team), Clock::Utc())
        .FollowInvitation(CurrentUid(), "");
    hand.Wait(2);
    EXPECT_EQ(UserEvents::CommunityEventTeamBattle()->EventId, next.Id);
}

TEST_F(RatingStory, WhoIsRemovedWhileTakingTheTeamsChestsGetsEachOnce) {
    StartAt(21);
    JoinTeam();
    const ServerScheduleItem run = EventCalendar::Upcoming("chest", hand.Now());
    ComeBackAt(run.TimeStart + 60);
    hand.ReachMenu();
    UserEvents::CommunityEventTeamChest()->StartEvent();
    hand.Wait(1);
    // 175 points reach all three chests, so the end of the event owes 50 + 100 + 250 and 150 for
    // the place.
    Score([](ServerGlobalData& global) { global.Community->Events->TeamChestData->ProgressAdd(175); });
    hand.PlayLevel();
    hand.Pass(run.TimeEnd + 60 - hand.Now());
    const int coins = Saved("Money1");
    hand.Tap("TeamChestIcon/Button");
    hand.WaitFor<ChestRewardWindow>();
    // The removal falls into the middle of the payment. The exact sum of 550 shows that chests
    // already handed out aren't given again and the remaining ones aren't dropped.
    RemoveFromTeam();
    hand.Wait(3);
    hand.ReachMenu();
    EXPECT_EQ(Saved("Money1"), coins + 50 + 100 + 250 + 150);
}

TEST_F(RatingStory, ChestsThatWereReachedBeforeARemovalComeOnceInWhateverTeam) {
    using Status = UserCommunityEventTeamChest::ChestStatus;
    StartAt(21);
    JoinTeam();
    ComeBackAt(EventCalendar::Upcoming("chest", hand.Now()).TimeStart + 60);
    hand.ReachMenu();
    const auto chest = [] { return UserEvents::CommunityEventTeamChest(); };
    chest()->StartEvent();
    hand.Wait(1);
    Score([](ServerGlobalData& global) { global.Community->Events->TeamChestData->ProgressAdd(40); });
    hand.PlayLevel();
    hand.Wait(6);
    int coins = Saved("Money1");
    const int first = StandInTeams(hand.Server()).RequireOf(CurrentUid()).Id;
    // One answer is lost just as the player is removed, and the game is then restarted. The first
    // chest's 50 coins must still come, and once.
    hand.Connection().Once(Mischief::LosingAnswer, "info_server");
    RemoveFromTeam();
    hand.Wait(3);
    ComeBackAt(hand.Now());
    hand.ReachMenu();
    EXPECT_EQ(Saved("Money1"), coins + 50);

    const auto& teams = StandInTeams(hand.Server()).All();
    // Any team but the first will do; the search relies on there being one.
    const int second =
        std::ranges::find_if(teams, [&](const SavedTeam& team) { return team.Id != first; })->Id;
    TeamChanges(hand.Server(), StandInTeams(hand.Server()).Require(second), Clock::Utc())
        .FollowInvitation(CurrentUid(), "");
    hand.Wait(2);
    chest()->StartEvent();
    hand.Wait(1);
    // 95 points in the new team reach two chests. The first counts as taken from the former team,
    // so only the second one's 100 is paid, and another removal adds nothing.
    Score([](ServerGlobalData& global) { global.Community->Events->TeamChestData->ProgressAdd(95); });
    hand.PlayLevel();
    coins = Saved("Money1");
    EXPECT_EQ(chest()->GetUserChestsStatus().Get(1), Status::Taken);
    chest()->TakeAllChestRewards();
    hand.ReachMenu();
    EXPECT_EQ(Saved("Money1"), coins + 100);
    RemoveFromTeam();
    hand.Wait(5);
    hand.ReachMenu();
    EXPECT_EQ(Saved("Money1"), coins + 100);
    EXPECT_TRUE(IsAtRest());
}

TEST_F(RatingStory, ChestsOfPointsThatTheServerHearsOfOnlyAtTheEndComeAfterIt) {
    StartAt(21);
    const ServerScheduleItem run = EventCalendar::Upcoming("chest", hand.Now());
    ComeBackAt(run.TimeStart + 60);
    hand.ReachMenu();
    // A team founded by the player has no other members, so the points set below are its whole
    // score.
    TeamChanges(hand.Server(), StandInTeams(hand.Server()).Found({.Name = "Alone", .Type = 3}), Clock::Utc())
        .BeFoundedBy(CurrentUid());
    hand.Wait(1);
    UserEvents::CommunityEventTeamChest()->StartEvent();
    hand.Wait(1);
    hand.Pass(run.TimeEnd + 60 - hand.Now());
    hand.ReachMenu();
    const int coins = Saved("Money1");
    // The score is set directly after the event's end and no level is played; the rewards are then
    // asked for by hand. 100 points give the chests of 50 and 100 but not the one of 250.
    Score([](ServerGlobalData& global) {
        global.Community->Events->TeamChestData->UsersScore[CurrentUid()] = 100;
    });
    UserEvents::CommunityEventTeamChest()->GetEventEndRewards();
    hand.Wait(1);
    hand.ReachMenu();
    EXPECT_EQ(Saved("Money1"), coins + 50 + 100 + 150); // two chests and the first place
}

TEST_F(RatingStory, ABattleThatEndsWhileItsWinnerHasNoConnectionPays) {
    const ServerScheduleItem run = JoinBattle();
    // Cut before the points are added, so the server can't have heard of them when the battle
    // ends.
    hand.SetOnline(false);
    Score([](ServerGlobalData& global) { global.Community->Events->TeamBattleData->ProgressAdd(900, 1); });
    hand.PlayLevel();
    hand.Pass(run.TimeEnd + 60 - hand.Now());
    Reconnect();
    hand.Wait(10);
    hand.ReachMenu();
    const int coins = Count("Money1");
    hand.Tap("TeamBattleHUDIcon/Button");
    hand.Tap("TakeButton");
    hand.WaitUntil("the members", [] { return Hand::Sees("RatingView/ProfileView"); });
    hand.Tap("TakeButton");
    hand.ReachMenu();
    EXPECT_EQ(Count("Money1"), coins + 500 + 150);
}

TEST_F(RatingStory, ABattleWonOfflinePaysAlsoToWhoComesBackInTheNext) {
    const ServerScheduleItem run = JoinBattle();
    hand.SetOnline(false);
    Score([](ServerGlobalData& global) { global.Community->Events->TeamBattleData->ProgressAdd(900, 1); });
    hand.PlayLevel();
    std::vector<std::string> prizes;
    // Added before the game is closed, so that prizes asked for right at the next start are caught
    // too.
    OperationWatch::Asked.Add(log, [&](const Operation& operation) {
        if (operation.Is<AddServerDropOperation>())
            prizes.push_back(operation.RequestAs<AddServerDropOperation>().Drop.Action);
    });
    // ComeBackAt isn't used because the connection has to return between closing and starting.
    // Were it back earlier, the old session could still send the points.
    hand.Quit();
    hand.SetOnline(true);
    hand.Pass(EventCalendar::Upcoming("battle", run.TimeEnd + 1).TimeStart + 60 - hand.Now());
    hand.Start();
    hand.ReachMenu();
    hand.Wait(10);
    hand.ReachMenu();
    EXPECT_THAT(prizes, testing::UnorderedElementsAre("battle_team", "battle_place"));
    hand.Tap("TeamBattleHUDIcon/Button");
    hand.Tap("PlayBtn");
    hand.WaitFor<TeamBattleWindow>();
}
