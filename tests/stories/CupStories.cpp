#include "stories/CompetitionStory.h"

#include "config/Settings.h"
#include "config/levels/LevelDifficulty.h"
#include "core/Game.h"
#include "engine/time/Engine.h"
#include "engine/ui/Text.h"
#include "events/GlobalData.h"
#include "events/cups/GlobalCups.h"
#include "events/dig/UserCaribbeanTemple.h"
#include "events/leagues/GlobalLeague.h"
#include "events/leagues/GlobalLeagues.h"
#include "events/races/UserEventDeliveryRace.h"
#include "events/ratings/GlobalContests.h"
#include "events/ratings/UserContestBase.h"
#include "events/teams/UserCommunityEventTeamBattle.h"
#include "net/IServiceProvider.h"
#include "net/operations/TeamOperations.h"
#include "net/records/BaseApiResponse.h"
#include "profile/SendAndApply.h"
#include "profile/locations/UserLocations.h"
#include "social/AccountSwitch.h"
#include "social/teams/GlobalCommunities.h"
#include "social/teams/UserCommunity.h"
#include "standin/InProcessTransport.h"
#include "standin/events/EventCalendar.h"
#include "ui/framework/windows/InfoWindow.h"
#include "ui/hud/HUDController.h"
#include "ui/hud/icons/OffersController.h"
#include "ui/windows/events/common/EventEnterWindow.h"
#include "ui/windows/events/cups/ChiefLeagueEnterWindow.h"
#include "ui/windows/events/cups/ChiefLeagueRankingWindow.h"
#include "ui/windows/events/cups/RoyalCupWindow.h"
#include "ui/windows/events/dig/CaribbeanPartyEnterWindow.h"
#include "ui/windows/level/lose/LeaveLevelWindow.h"
#include "ui/windows/level/lose/LooseLevelScreen.h"
#include "ui/windows/level/start/StartLevelWindow.h"
#include "ui/windows/reward/TextRewardWindow.h"
#include "ui/windows/reward/YouGotWindow.h"
#include "ui/windows/teams/team/CommunityJoinRewardWindows.h"

namespace {
// Adds nothing to its base. It gives the tests below a suite name of their own, and the unnamed
// namespace keeps that name from clashing with another test file.
class CupStory : public CompetitionStory {};
} // namespace

// The window is opened during one season and its button is tapped two seconds after that season's
// end. Joining therefore has to go by the season that runs at the tap, not by the one that ran
// when the window was opened.
TEST_F(CupStory, AnInvitationToTheLeagueLeadsToTheSeasonThatHasBegunMeanwhile) {
    StartDuringLeague();
    EXPECT_EQ(hand.TextOf("BtnPlay/Text"), "Play") << "there is no further level";
    hand.Tap("ButtonRoyalLeague");
    hand.WaitFor<ChiefLeagueEnterWindow>();
    Competitor::WaitForEnd(hand, "royal");
    hand.Wait(2);
    hand.Tap("ChiefLeagueEnterWindow/EnterButton");
    hand.ReachMenu();
    EXPECT_TRUE(GlobalLeagues::Joined());
}

TEST_F(CupStory, ALeagueWhoseJoiningWasAnsweredInVainIsInTheMenuOnceTheServerTellsOfIt) {
    StartDuringLeague();
    // The server receives the request and the reply is dropped, so from here the server counts the
    // player as joined while the device does not. That is why the button below still reads "Play"
    // after the first try.
    hand.Connection().Once(Mischief::LosingAnswer, "league_init");
    hand.Tap("ButtonRoyalLeague");
    hand.Tap("ChiefLeagueEnterWindow/EnterButton");
    hand.ReachMenu();
    EXPECT_EQ(hand.TextOf("BtnPlay/Text"), "Play");
    // Asking for the player's state again is what brings the device the news of its own joining.
    // No second tap on the league's button is involved.
    Game::GetServerUserInfo();
    hand.Wait(5);
    EXPECT_EQ(hand.TextOf("BtnPlay/Text"), "Round 1");
    // Both places are checked because the menu has to exchange one scene for the other. The
    // league's scene standing beside the former one would pass the first check and fail the
    // second.
    EXPECT_TRUE(Scene::Find("location_league_royal"));
    EXPECT_FALSE(Scene::Find("location_6"));
}

TEST_F(CupStory, AnOpenInvitationToATeamsEventKnowsThatATeamHasLetThePlayerIn) {
    hand.SkipTo(30);
    StartInRun("chest");
    // Puts all that the window says about the player's team into one tuple, so that two moments
    // compare in one step. The wait comes first so that a change has had time to reach the window.
    const auto look = [&] {
        hand.Wait(3);
        return std::tuple(Hand::Sees("AutoFindBtn"), hand.TextOf("CommunityEventEnterWindow/PlayBtn"),
                          hand.TextOf("CommunityEventEnterWindow/InfoText"));
    };
    hand.Tap("TeamChestIcon/Button");
    const auto before = look();
    // The team is joined by a direct request instead of through the window. This way the event's
    // window stays open underneath and has to learn of the team by itself.
    SendAndApply(CommunityEnterOperation(1));
    hand.WaitFor<CommunityJoinRewardCompleteWindow>();
    hand.Wait(3);
    hand.TapAt();
    const auto leftOpen = look();
    hand.ReachMenu();
    hand.Tap("TeamChestIcon/Button");
    // A window opened afresh is the measure for the one that was left open. The comparison with
    // the earlier look is needed too: if neither window showed the team, the two would still be
    // equal.
    EXPECT_EQ(leftOpen, look());
    EXPECT_NE(leftOpen, before);
}

TEST_F(CupStory, AnInvitationToTheLeagueGoesWithTheSeason) {
    StartDuringLeague();
    hand.Tap("ButtonRoyalLeague");
    hand.WaitFor<ChiefLeagueEnterWindow>();
    // The end is moved to the present instead of the clock to the end, so no following season can
    // be entered. The window then has to close by itself within five seconds, whereas in the first
    // story of this file it stays usable because a new season runs.
    Game::Global->Leagues->Schedule.front().TimeEnd = hand.Now(); // and no other has begun
    hand.WaitUntil("its end", [] { return !Hand::Sees("ChiefLeagueEnterWindow"); }, 5);
}

// During the league the player of these stories has no area left to rebuild. A tap on the stars
// must therefore give that word and not the window that sends the player off to earn more.
TEST_F(CupStory, WhoHasRebuiltAllIsSentForNoMoreStars) {
    StartDuringLeague();
    hand.Tap("StarsPanel");
    EXPECT_TRUE(hand.SeesText("Every area is rebuilt"));
    EXPECT_FALSE(hand.Sees("NeedStarsLevelScreen"));
}

// Two requests to end the same cup are under way here, one from before the reload and one from
// after it. Both may be answered, yet the count of balls may rise by one alone.
TEST_F(CupStory, APrizeIsPaidOnceAlsoWhenAReloadHasMadeThePlayerAskAgain) {
    JoinAtStart("king");
    Competitor::SetScore("king", 500);
    hand.Give("Money1", 1);
    Competitor::WaitForEnd(hand, "king");
    // Looks the cup up at each call, because the second call comes after a reload and must not use
    // a pointer from before it.
    const auto take = [] { Game::Global->Cups->All.Get("king")->End(); };
    const int balls = Saved("boost_lightball");
    hand.Connection().Once(Mischief::Late, "cup_end");
    take();
    hand.Wait(0.5);
    Game::Reload(true, true);
    hand.WaitUntilEntered();
    take();
    // The count is read after the full delay of the first request. Read earlier, it would miss a
    // second payment that comes with the late answer.
    hand.Wait(InProcessTransport::LateSeconds);
    EXPECT_EQ(Saved("boost_lightball"), balls + 1);
}

TEST_F(CupStory, WhoIsAskedAboutAnotherSaveWhenACupEndsHearsOfNoLostConnection) {
    JoinAtStart("king");
    hand.PlayLevel();
    Competitor::WaitForEnd(hand, "king");
    hand.ReachMenu();
    hand.Give("Money1", 1); // that the other one lacks
    // The answer claims a save at level 9 that differs from this one. Collecting the prize sends
    // the profile first, so the claim turns the tap on the cup's button into the question of which
    // save goes on.
    hand.Connection().AnswerOnce(R"({"profile_changed":true,"remote_profile":{"level":9,"money":50}})",
                                 "profile");
    hand.Tap("RoyalCupIcon/Button");
    hand.Tap("RoyalCupWindow/BtnContinue");
    hand.WaitUntil("the choice", [] { return Hand::Sees("ChooseSaveWindow"); });
    // The request that follows the choice is slow but not lost. The check a second later makes
    // sure that such a delay is not reported to the player as a missing connection.
    hand.Connection().Once(Mischief::Late, "profile");
    hand.Tap("ChooseSaveWindow/CancelButton");
    hand.Wait(1);
    EXPECT_FALSE(Hand::Sees("NoConnectionWindow"));
}

// The request is sent as one account and its answer falls due while another is playing. Both have
// a cup named "king", so an answer matched by the cup's name alone would end the wrong one.
TEST_F(CupStory, AnAnswerToTheFormerAccountEndsNoCupOfTheNext) {
    JoinAtStart("king");
    Competitor::WaitForEnd(hand, "king");
    hand.Connection().Once(Mischief::Late, "cup_end");
    const auto cup = [] { return Game::Global->Cups->All.Get("king"); };
    // The empty handler takes up a failure of this promise, since the account changes while it is
    // still open. What counts here is the state of the cup at the end, not how the request fares.
    cup()->End().Catch([](const Failure&) {});
    hand.Wait(0.5);
    const StandInAccount& next = hand.Server().Accounts.Create();
    const BaseApiResponse profile = *Game::ServiceProvider->Data();
    // The next account gets the same user and global records as the former one. Its cup is thus
    // already joined, and the last check can tell whether the late answer has ended it.
    AccountSwitch{next.Uid, next.AuthKey, profile.User, profile.Global}.Apply();
    Game::Reload(true, true);
    hand.WaitUntilEntered();
    hand.Wait(InProcessTransport::LateSeconds);
    // The cup is tested for null before it is asked anything, because the reload has rebuilt the
    // list it comes from.
    EXPECT_TRUE(cup() && cup()->IsInited());
}

TEST_F(CupStory, WhoGoesOnAsANewPlayerIsInNoneOfTheFormerOnesRooms) {
    // These words belong to errors that the story brings about itself by deleting the account, so
    // they are announced before it begins.
    Expect("Wrong uid or key");
    Expect("SSK Error");
    JoinAtStart("king");
    Game::Global->Communities->GetCommunityForOffer();
    hand.Wait(2);
    hand.ReachMenu();
    Competitor::SetScore("king", 500);
    hand.PlayLevel();
    const std::string former = Game::User->Uid();
    // Writes the pass out as JSON, so that its whole content before and after can be compared as
    // one text.
    const auto pass = [] { return WriteJson(Game::ServiceProvider->Data()->Global->BattlePasses->Cafe); };
    const std::string itsPass = pass();
    hand.Kill();
    hand.Launch();
    // The account is deleted once the device has been launched again with it. The device still
    // holds the old id and learns from the server's refusal that it is no longer valid.
    hand.Server().Accounts.Delete(*hand.Server().Accounts.Find(former));
    GoOnAsNewPlayer();
    hand.Start();
    hand.ReachMenu();
    EXPECT_FALSE(Game::Global->Cups->All.Get("king")->IsInited());
    EXPECT_FALSE(UserCommunity::OwnTeam());
    // What belongs to shared rooms, the cup and the team, is gone with the old account, while the
    // player's own progress in the pass is carried over unchanged.
    EXPECT_EQ(pass(), itsPass);
    Competitor::Join("king");
    // Joining again has to begin at zero. The 500 points and the level won before belonged to the
    // former account's room and must not reappear in the new one.
    EXPECT_EQ(Game::Global->Cups->All.Get("king")->Room.Scores(), 0);
    hand.PlayLevel();
    EXPECT_TRUE(IsAtRest());
}

// The counterpart of the story before: here the account still exists and is merely refused for a
// time. The score must therefore come back exactly as it was, instead of starting at zero.
TEST_F(CupStory, WhoHasTheirAccountAgainAfterMaintenanceIsInTheirCupAgain) {
    for (const char* words : {"Refused", "SSK Error"}) Expect(words);
    JoinAtStart("king");
    Competitor::SetScore("king", 500);
    hand.PlayLevel();
    const auto score = [] { return Game::Global->Cups->All.Get("king")->Room.Scores(); };
    const int won = score();
    // The pause gives the device time to tell the server its points before it is killed.
    hand.Wait(10);
    hand.Kill();
    hand.Launch();
    GoOnDuringMaintenance();
    hand.Start();
    hand.ReachMenu();
    EXPECT_EQ(score(), won);
}

TEST_F(CupStory, AfterMaintenanceAPrizeComesThatWasOnItsWayBefore) {
    for (const char* words : {"Refused", "SSK Error"}) Expect(words);
    JoinAtStart("king");
    Competitor::SetScore("king", 500);
    hand.PlayLevel();
    Competitor::WaitForEnd(hand, "king");
    hand.Wait(10);
    const int balls = Saved("boost_lightball");
    hand.Connection().Once(Mischief::Late, "cup_end");
    // The prize is asked for and the device is killed a second later, with the answer still on its
    // way. Nothing on the device has credited it by then.
    Game::Global->Cups->All.Get("king")->End();
    hand.Wait(1);
    hand.Kill();
    hand.Launch();
    GoOnDuringMaintenance();
    hand.Start();
    hand.ReachMenu();
    hand.Wait(10); // until the server knows that the device has left its rooms
    // The first start after maintenance may still find the old room occupied, so the prize is
    // looked for after a second, regular one. The exact count at the end rules out both a lost and
    // a doubled prize.
    hand.Quit();
    hand.Start();
    hand.ReachMenu();
    hand.Wait(10);
    EXPECT_EQ(Saved("boost_lightball"), balls + 1);
}

TEST_F(CupStory, CupPointsThatWereWonOfflineCountAfterTheEnd) {
    JoinAtStart("king");
    hand.SetOnline(false);
    // The points are set after the connection is cut, so the server cannot know of them when the
    // cup ends. They reach it with the first start after the end, and the place they earn must
    // still pay its 400 coins.
    Competitor::SetScore("king", 500);
    hand.PlayLevel();
    hand.Quit();
    Competitor::WaitForEnd(hand, "king");
    hand.SetOnline(true);
    hand.Start();
    hand.ReachMenu();
    // Read after the start and before collecting, so that coins given at the start itself do not
    // blur the difference of 400.
    const int coins = Saved("Money1");
    hand.Tap("RoyalCupIcon/Button");
    hand.Tap("RoyalCupWindow/BtnContinue");
    hand.ReachMenu();
    EXPECT_EQ(Saved("Money1"), coins + 400);
}

TEST_F(CupStory, PointsOfTheLastSecondsOutlastNewsThatWasWrittenBefore) {
    JoinAtStart("king");
    // Brings the clock to four seconds before the end. If the cup ends at 1000 and it is 400 now,
    // 1000 - 4 - 400 = 596 seconds pass and the clock stands at 996.
    hand.Pass(EventCalendar::Upcoming("king", hand.Now()).TimeEnd - 4 - hand.Now());
    hand.Connection().Once(Mischief::Late, "info_server");
    Game::GetServerUserInfo();
    hand.Wait(0.5);
    // The points are made half a second after the news was asked for and before it arrives. The
    // late answer thus tells of an older score and must not replace the 500.
    Competitor::SetScore("king", 500);
    hand.Wait(InProcessTransport::LateSeconds);
    EXPECT_EQ(Game::Global->Cups->All.Get("king")->Room.Scores(), 500);
}

TEST_F(CupStory, ACupThatWasJoinedWhileTheClockWasAheadGoesOnWhenItIsRight) {
    StartDuring("king");
    // The cup is joined with a clock that is one day fast. After it is set right the cup must
    // still be active with its score, although by the right time it was joined in the future.
    hand.Pass(Hand::Days(1));
    Competitor::Join("king");
    Competitor::SetScore("king", 5);
    hand.PlayLevel();
    const int score = Game::Global->Cups->All.Get("king")->Room.Scores();
    hand.Quit();
    hand.Pass(-Hand::Days(1));
    hand.Start();
    hand.Wait(5);
    ASSERT_TRUE(Game::Global->Cups->HasActiveCup());
    EXPECT_EQ(Game::Global->Cups->All.Get("king")->Room.Scores(), score);
}

TEST_F(CupStory, ACupThatWasWonPaysAlsoWhenTheClockIsSetBackToBeforeIt) {
    JoinAtStart("king");
    Competitor::SetScore("king", 900);
    hand.PlayLevel();
    const int coins = Saved("Money1");
    hand.Quit();
    // Six days back lies before the cup that was won. The prize must not wait until the clock has
    // passed its end once more.
    hand.Pass(-Hand::Days(6));
    hand.Start();
    hand.Wait(15);
    // At least 400 more, not exactly, because the start and the seconds after it may bring other
    // coins too.
    EXPECT_GE(Saved("Money1"), coins + 400);
}

TEST_F(CupStory, NewsThatWasWrittenBeforeTheWeekBeganHidesNothingOfIt) {
    StartDuringLeague();
    // Kept from before the change of week, so that the id of the contest shown at the end can be
    // told from that of the old one.
    const auto contest = EventCalendar::Upcoming("weekly", hand.Now());
    hand.Pass(contest.TimeEnd - 4 - hand.Now());
    hand.Connection().Once(Mischief::Late, "info_server");
    Game::GetServerUserInfo();
    // The answer was asked for four seconds before the week's end and comes after it, so it
    // describes the old week. The two extra seconds let the device take it in before the checks.
    hand.Wait(InProcessTransport::LateSeconds + 2);
    ASSERT_TRUE(GlobalContests::Weekly());
    EXPECT_NE(GlobalContests::Weekly()->ScheduleId, contest.Id);
    EXPECT_TRUE(Game::Global->Leagues->HasActualLeagueSchedule());
}

TEST_F(CupStory, WhoJoinsAnythingInVainIsToldSo) {
    hand.StartAt(29);
    hand.ReachMenu();
    // Pairs the name under which the server knows each request with the call that sends it. The
    // name decides which request is made to fail, so a pair that doesn't match would leave the
    // call to succeed and the player without a word.
    const std::pair<const char*, std::function<Promise<>()>> ways[] = {
        {"cup_init", [] { return Make<UserRoyalCup>()->StartEvent(); }},
        {"race_init", [] { return Make<UserEventTipRace>()->StartEvent(); }},
        {"temple_init", [] { return Make<UserCaribbeanTemple>()->StartEvent(); }},
        {"league_init", [] { return Game::Global->Leagues->InitLeague(1); }},
        {"contest_init", [] { return Make<UserEventWeeklyContest>()->StartEvent(); }},
        {"cmmnt_event_start", [] { return Make<UserCommunityEventTeamBattle>()->StartEvent(); }},
    };
    const auto isTold = [] {
        return std::ranges::any_of(Hand::Texts(), [](const Text* text) {
            // The words count if they hang in the top layer of the HUD. Text inside an ordinary
            // window does not satisfy the check.
            const bool isOverWindows = text->Owner()->IsBelow(Game::HUD->HudTopLayer());
            return isOverWindows && text->Get().starts_with("That didn't get through");
        });
    };
    for (const auto& [action, join] : ways) {
        SCOPED_TRACE(action);
        // The word from the former round must be gone first. Otherwise it would pass for the
        // answer to this round's failure.
        hand.WaitUntil("the former word's end", [&] { return !isTold(); });
        hand.Connection().Once(Mischief::Failing, action);
        join().EitherWay();
        hand.Wait(0.5);
        EXPECT_TRUE(isTold());
    }
}

TEST_F(CupStory, NoPrizeIsAskedForBeforeTheServerKnowsThePoints) {
    JoinAtStart("king");
    Competitor::SetScore("king", 500);
    hand.Give("Money1", 1);
    Competitor::WaitForEnd(hand, "king");
    hand.ReachMenu();
    const int balls = Saved("boost_lightball");
    // Collecting first uploads the profile, which holds the points. When that upload fails, the
    // prize must not be asked for yet, or the cup would be settled without them; the second try
    // below then pays it once.
    hand.Connection().Once(Mischief::Failing, "profile");
    hand.Tap("RoyalCupIcon/Button");
    hand.Tap("RoyalCupWindow/BtnContinue");
    hand.WaitUntil("word of it", [] { return Hand::SeesText("didn't get through"); });
    EXPECT_FALSE(Hand::Sees("NoConnectionWindow"));
    hand.ReachMenu();
    hand.Tap("RoyalCupIcon/Button");
    hand.Tap("RoyalCupWindow/BtnContinue");
    hand.ReachMenu();
    EXPECT_EQ(Saved("boost_lightball"), balls + 1);
}

TEST_F(CupStory, LeaguePointsThatWereWonOfflineStay) {
    StartDuringLeague();
    Competitor::Join("royal");
    hand.Connection().SetOnline(false);
    hand.PlayLevel();
    const int score = GlobalLeagues::Joined()->Room.Scores();
    // Without points the comparison at the end would hold for a league that had lost everything,
    // zero being equal to zero.
    ASSERT_GT(score, 0);
    // Killed instead of quit, and still without a connection: the points must have been stored
    // when the level was won, as neither a regular exit nor the server can supply them.
    hand.Kill();
    hand.Start();
    hand.ReachMenu();
    EXPECT_EQ(GlobalLeagues::Joined()->Room.Scores(), score);
}

TEST_F(CupStory, TheCupEndsWhileItsWindowIsOpenAndPaysThePlace) {
    StartDuring("king");
    EXPECT_THAT(OffersController::Current()->GetAllImages(), testing::IsEmpty()) << "no level counts yet";
    hand.Tap("RoyalCupIcon/Button");
    hand.WaitFor<EventEnterWindow>();
    EXPECT_TRUE(hand.SeesText("“Play” to take part"));
    hand.Give("double_reward_1h", 1);
    hand.Tap("EventEnterWindow/PlayBtn");
    hand.WaitFor<StartLevelWindow>();
    hand.Tap("RewardMultiplierInfoButton");
    EXPECT_TRUE(hand.SeesText("counts ×2"));
    Competitor::SetScore("king", 500);
    hand.PlayLevel();
    // The 500 points were set before the level, so a higher score shows that the level itself was
    // counted on top of them.
    EXPECT_GT(Game::Global->Cups->HasActiveCup()->Room.Scores(), 500);

    // The prize for the present place is read before the end and later compared with what was
    // paid. Coins are its first entry and the ball its third, which is why places 0 and 2 are
    // used.
    const std::vector<ItemCount> shown = Game::Global->Cups->HasActiveCup()->CurrentReward();
    const int coins = Count("Money1"), balls = Count("boost_lightball");
    hand.Tap("RoyalCupIcon/Button");
    hand.WaitFor<RoyalCupWindow>();
    // The cup ends under the open window, whose button has to change to "Collect" without being
    // reopened.
    Competitor::WaitForEnd(hand, "king");
    EXPECT_EQ(hand.TextOf("RoyalCupWindow/BtnContinue"), "Collect");
    hand.Tap("RoyalCupWindow/BtnContinue");
    hand.WaitFor<TextRewardWindow>();
    hand.ReachMenu();
    EXPECT_EQ(Count("Money1"), coins + shown.at(0).Count);
    EXPECT_EQ(Count("boost_lightball"), balls + shown.at(2).Count);
    EXPECT_FALSE(hand.Sees("RoyalCupIcon"));
    EXPECT_TRUE(IsAtRest());
}

TEST_F(CupStory, APrizeThatNeverCameToThePhoneIsFetchedOnTheTablet) {
    StartDuring("king");
    Competitor::Join("king");
    Competitor::SetScore("king", 500);
    hand.PlayLevel();
    hand.Wait(10);
    Competitor::WaitForEnd(hand, "king");
    const int balls = Count("boost_lightball");
    // The server has settled the cup, but the reply with the prize is lost and the phone is
    // killed. The tablet shares the account, so the server has to hand the prize out there.
    hand.Connection().Once(Mischief::LosingAnswer, "cup_end");
    hand.Tap("RoyalCupIcon/Button");
    hand.Tap("RoyalCupWindow/BtnContinue");
    hand.Wait(1);
    hand.Kill();
    hand.SwitchTo("tablet");
    hand.Start();
    hand.ReachMenu();
    // The prize may already have come with the start, in which case the icon is gone. Both ways
    // are accepted, and the count decides.
    if (hand.Sees("RoyalCupIcon")) hand.Tap("RoyalCupIcon/Button");
    hand.ReachMenu();
    EXPECT_GT(Count("boost_lightball"), balls);
}

TEST_F(CupStory, TheLeagueFollowsTheLastPlaceAndPaysAfterTheGameWasOff) {
    StartDuringLeague();
    hand.Tap("ButtonRoyalLeague");
    hand.Tap("ChiefLeagueEnterWindow/EnterButton");
    hand.ReachMenu();
    Competitor::SetScore("royal", 500);
    const int level = Game::User->Level();
    hand.PlayLevel();
    // A round won in the league moves the league on to round 2 and leaves the player's ordinary
    // level where it was.
    EXPECT_EQ(std::tuple(Game::User->Level(), GlobalLeagues::Joined()->NextRound()), std::tuple(level, 2));
    hand.Tap("ButtonRoyalLeague");
    hand.WaitFor<ChiefLeagueRankingWindow>();

    hand.Quit();
    Competitor::WaitForEnd(hand, "royal");
    hand.Start();
    hand.ReachMenu();
    const int coins = Count("Money1");
    hand.Tap("ButtonRoyalLeague");
    hand.WaitFor<YouGotWindow>();
    hand.ReachMenu();
    EXPECT_EQ(Count("Money1"), coins + 500);
    EXPECT_FALSE(GlobalLeagues::Joined());
    EXPECT_TRUE(IsAtRest());
}

TEST_F(CupStory, TheOpenRankingOfTheLeagueShowsTheNewNameAndTeamOfARival) {
    StartDuringLeague();
    Competitor::Join("royal");
    hand.Tap("ButtonRoyalLeague");
    hand.WaitFor<ChiefLeagueRankingWindow>();
    const std::string rival = GlobalLeagues::Joined()->Room.RatingData.GetUsers().front().User->Uid();
    // The record changed below must be a rival's. With the player's own it would say nothing about
    // how news of others gets into the ranking.
    ASSERT_NE(rival, CurrentUid());
    ServerLeagues news;
    ServerUserRatingData& users = news.LeagueData.Make().Users.Make();
    users.Data[rival].Info.Make().FirstName = "Zebulon";
    // The user record carries just the team's id, and the name stands in a separate table under
    // the same id. Both need 77, or the ranking could not find "Kettles".
    users.Data[rival].Community.Make().Id = 77;
    users.Communities[77].Id = 77;
    users.Communities[77].Name = "Kettles";
    Game::Global->Leagues->Update(&news, true);
    hand.Wait(1);
    EXPECT_TRUE(hand.SeesText("Zebulon"));
    EXPECT_TRUE(hand.SeesText("Kettles"));
}

TEST_F(CupStory, ARoundOfTheLeagueSaysWhatItPaysAndTeachesNothingAgain) {
    StartDuringLeague();
    hand.Tap("ButtonRoyalLeague");
    hand.Tap("ChiefLeagueEnterWindow/EnterButton");
    hand.ReachMenu();
    hand.Give("double_reward_1h", 1);
    GlobalLeagues::Joined()->NextLevelId = 19; // its lesson is about the shaker
    const int shakers = Saved("boost_shaker");
    hand.Tap("BtnPlay");
    hand.WaitFor<StartLevelWindow>();
    // The expected number is read from the settings, so the story stays valid when the factor for
    // this difficulty is changed there.
    const auto& factors =
        Game::Settings->LevelDifficultyFactors.at(static_cast<std::size_t>(LevelDifficulty::Event));
    EXPECT_EQ(hand.TextOf("BonusMultiplierPanel/Money"), std::to_string(factors.Money));
    hand.EnterLevel();
    // Level 19 teaches the shaker when played as an ordinary level. As a round of the league it
    // must not hand one out for a lesson.
    EXPECT_EQ(Saved("boost_shaker"), shakers);
}

TEST_F(CupStory, WhoLeavesARoundReadsThatTheHelpersThatWereTakenAlongAreLost) {
    StartDuringLeague();
    hand.Tap("ButtonRoyalLeague");
    hand.Tap("ChiefLeagueEnterWindow/EnterButton");
    hand.ReachMenu();
    hand.Give("boost_linebomb", 1);
    hand.Tap("BtnPlay");
    // The helper has to be chosen before the level is entered, since the warning is about those
    // that were taken along.
    hand.Tap("StartBoost1");
    hand.EnterLevel();
    hand.Back();
    hand.WaitFor<LeaveLevelWindow>();
    EXPECT_TRUE(hand.SeesText("the helpers you chose"));
}

TEST_F(CupStory, ARoundIsNotBegunOnceTheLeagueIsOver) {
    StartDuringLeague();
    hand.Tap("ButtonRoyalLeague");
    hand.Tap("ChiefLeagueEnterWindow/EnterButton");
    hand.ReachMenu();
    hand.EnterLevel();
    hand.LoseLevel();
    hand.WaitFor<LooseLevelScreen>();
    // Ends the room while the lost level's screen is open. Continuing must then lead to the menu
    // and not into another try.
    GlobalLeagues::Joined()->Room.RoomTimeEnd = hand.Now();
    hand.Tap("LooseLevelScreen/BtnContinue");
    hand.Wait(3);
    EXPECT_TRUE(Game::IsInMenu());

    // Opens the league again for 60 seconds. The two seconds of waiting and the 60 that pass below
    // put the clock at least two seconds beyond that end, so the window for starting a round has
    // to close.
    GlobalLeagues::Joined()->Room.RoomTimeEnd = hand.Now() + 60;
    hand.Wait(2);
    hand.Tap("BtnPlay");
    hand.WaitFor<StartLevelWindow>();
    hand.Pass(60);
    hand.WaitUntil("its end", [] { return !Hand::Sees("StartLevelWindow"); }, 5);
}

TEST_F(CupStory, LevelsArePlayedUntilTheNextLeagueBegins) {
    StartDuringLeague(1);
    const int lastLevel = Game::User->Level();
    Hand::Give(Item::STAR, 10); // more than levels have paid: the last place is done before the last level
    Game::User->Locations->TryEndLocation(true);
    Hand::Tap("ButtonBuild");
    Hand::ReachMenu();
    ServerScheduleItem& next = Game::Global->Leagues->Schedule.at(0);
    // The season now starts one hour before its own end, which has not come yet. Until then
    // ordinary levels go on, and the win below raises the level by one.
    next.TimeStart = next.TimeEnd - Hand::Hours(1);
    hand.PlayLevel();
    EXPECT_EQ(Game::User->Level(), lastLevel + 1);
}

TEST_F(CupStory, WhoHasNoLevelLeftBetweenTwoLeaguesIsToldWhatToWaitFor) {
    StartDuringLeague();
    hand.SetOnline(false);
    Competitor::WaitForEnd(hand, "royal");
    hand.ReachMenu();
    hand.Tap("BtnPlay");
    const auto words = [](const Text* text) { return text->Get() == "The league is resting"; };
    // One text is the label of the button, which would be there without a tap. Two of them mean
    // that the tap was answered.
    hand.WaitUntil("them beside the button's own",
                   [&] { return std::ranges::count_if(Hand::Texts(), words) == 2; });
}

TEST_F(CupStory, WhoJoinsTheCupIsNotCalledAwayAndHearsOfTheDigLater) {
    StartDuring("fire", 52);
    hand.EnterLevel();
    Competitor::WaitForRun(hand, "caribbean"); // and the cup's, since the evening before
    hand.WinLevel();
    const auto invites = [&] { return hand.WaitFor<EventEnterWindow>()->Event()->Type(); };
    // Several invitations may come one after another. Each one that is not for the cup is closed,
    // and Reach runs before each test of the condition so that a window is open whose event can be
    // asked for its type.
    for (Reach<EventEnterWindow>(); invites() != "king"; Reach<EventEnterWindow>()) hand.Back();
    hand.Tap("EventEnterWindow/PlayBtn");
    hand.WaitFor<StartLevelWindow>();
    hand.EnterLevel();
    hand.WinLevel();
    // The invitation to the dig was passed over when the player chose the cup, and it has to come
    // back after the next level.
    Reach<CaribbeanPartyEnterWindow>();
}

// No points are set for the player here, in contrast to the stories that win. The place reached
// pays nothing, so the button reads "Continue" and the coins stay the same.
TEST_F(CupStory, ACupThatIsLostEndsWithoutAPrize) {
    JoinAtStart("king");
    hand.PlayLevel();
    const int coins = Saved("Money1");
    hand.Tap("RoyalCupIcon/Button");
    hand.WaitFor<RoyalCupWindow>();
    Competitor::WaitForEnd(hand, "king");
    hand.Wait(5);
    EXPECT_EQ(hand.TextOf("RoyalCupWindow/BtnContinue"), "Continue");
    hand.Tap("RoyalCupWindow/BtnContinue");
    hand.ReachMenu();
    EXPECT_EQ(Saved("Money1"), coins);
    EXPECT_FALSE(hand.Sees("RoyalCupIcon"));
    EXPECT_TRUE(IsAtRest());

    // The restart shows that the end of the cup was stored. Otherwise its icon would come back
    // with the old state.
    hand.Kill();
    hand.Start();
    hand.ReachMenu();
    EXPECT_FALSE(hand.Sees("RoyalCupIcon"));
}

TEST_F(CupStory, ALeagueThatIsLostPaysNothingAndTheNextCanBeJoined) {
    StartDuringLeague();
    Competitor::Join("royal");
    hand.PlayLevel();
    hand.Quit();
    Competitor::WaitForEnd(hand, "royal");
    hand.Start();
    hand.ReachMenu();
    const GlobalLeague* league = GlobalLeagues::Joined();
    // Makes sure that the place really is one without a prize, since the unchanged coins below
    // would otherwise prove nothing.
    ASSERT_TRUE(league->GetRewardForPlace(league->Room.Place()).empty());
    const int coins = Saved("Money1");
    hand.Tap("ButtonRoyalLeague");
    hand.WaitUntil("the place", [] { return Hand::SeesText("See you next season!"); });
    hand.ReachMenu();
    EXPECT_EQ(Saved("Money1"), coins);
    EXPECT_FALSE(GlobalLeagues::Joined());

    Competitor::WaitForRun(hand, "royal");
    hand.ReachMenu();
    hand.Tap("ButtonRoyalLeague");
    hand.Tap("ChiefLeagueEnterWindow/EnterButton");
    hand.ReachMenu();
    ASSERT_TRUE(GlobalLeagues::Joined());
    // The new season has to begin at zero, although a level was won in the one before.
    EXPECT_EQ(GlobalLeagues::Joined()->Room.Scores(), 0);
    EXPECT_TRUE(IsAtRest());
}

TEST_F(CupStory, ARoundOfTheLeagueThatIsCutOffIsCalledARound) {
    StartDuringLeague();
    hand.Tap("ButtonRoyalLeague");
    hand.Tap("ChiefLeagueEnterWindow/EnterButton");
    hand.ReachMenu();
    hand.EnterLevel();
    // A move is made first, so that a round is truly under way when the game is killed.
    hand.Move();
    hand.Kill();
    hand.Start();
    hand.WaitUntil("word of it", [] { return Hand::SeesText("Round 1 was interrupted"); });
}

TEST_F(CupStory, WhoJoinedWhileTheClockWasAheadJoinsThePresentCupInstead) {
    hand.SkipTo(29);
    // Sixty days ahead is another run of the cup, unlike the single day in the story above, where
    // the same cup goes on. Here the old joining must lapse and the present cup be open to join.
    hand.Pass(Hand::Days(60));
    StartInRun("king");
    Competitor::Join("king");
    hand.PlayLevel();
    hand.Quit();
    hand.Pass(-Hand::Days(60));
    StartInRun("king");
    EXPECT_FALSE(Game::Global->Cups->All.Get("king")->IsInited());
    hand.PlayLevel();
    hand.Tap("RoyalCupIcon/Button");
    hand.Tap("EventEnterWindow/PlayBtn");
    hand.ReachMenu();
    EXPECT_TRUE(Game::Global->Cups->All.Get("king")->IsInited());
    // Less than three days left shows that the present cup was joined. For the one two months
    // ahead the rest would be about 60 days.
    EXPECT_LT(Game::Global->Cups->All.Get("king")->TimeLeft(), Hand::Days(3));
    EXPECT_TRUE(IsAtRest());
}
