/*
 * Plays timed races from joining to payout by driving the game through its windows, with hand as
 * the player and Competitor setting scores and waiting for a run to begin or end. Most stories
 * join a race, put the score one short of the goal, win a level and compare the count of a prize
 * item before and after. Between those steps they lose answers, cut the connection, shift clocks,
 * refuse disk writes or restart the game, and the prize must still come exactly once. The order of
 * steps matters: the starting count must be read before the step that may pay, and a disturbance
 * must be set before the request it should hit.
 */
#include "stories/CompetitionStory.h"

#include "core/Game.h"
#include "core/Locker.h"
#include "engine/data/Files.h"
#include "engine/device/Console.h"
#include "engine/draw/Camera.h"
#include "engine/ui/Pointer.h"
#include "events/GlobalData.h"
#include "events/cups/GlobalCups.h"
#include "events/leagues/GlobalLeagues.h"
#include "events/passes/GlobalPasses.h"
#include "events/races/GlobalRaces.h"
#include "events/races/UserEventMidnightRace.h"
#include "net/GameNetwork.h"
#include "net/IServiceProvider.h"
#include "net/records/BaseApiResponse.h"
#include "net/records/ServerRating.h"
#include "platform/notifications/MobileNotification.h"
#include "profile/UserData.h"
#include "profile/UserSettings.h"
#include "standin/InProcessTransport.h"
#include "standin/events/EventCalendar.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/hud/TutorController.h"
#include "ui/hud/tutorials/StartWindowTutors.h"
#include "ui/windows/events/common/EventEnterWindow.h"
#include "ui/windows/events/common/ParticipantView.h"
#include "ui/windows/events/pass/PassCafeWindow.h"
#include "ui/windows/events/races/DeliveryRaceInfoWindow.h"
#include "ui/windows/events/races/DeliveryRaceWindow.h"
#include "ui/windows/events/races/MidnightRaceWindow.h"
#include "ui/windows/level/start/StartLevelWindow.h"
#include "ui/windows/reward/TextRewardWindow.h"
#include "ui/windows/teams/events/CommunityEventEnterWindow.h"

namespace {
class RaceStory : public CompetitionStory {
protected:
    // Looks the race up anew at each call, so it stays usable after a restart or a change of room.
    // It dereferences the result, so a race must be current; the stories that look after a race's
    // end ask GlobalRaces::OfType instead.
    static UserRaceBase& Race() { return *GlobalRaces::CurrentRace(); }
};

// The parameters are, in order, the race's type, its icon, the button that takes the prize, and
// the prize item.
class EachRaceStory
    : public RaceStory,
      public testing::WithParamInterface<std::tuple<const char*, const char*, const char*, const char*>> {};
} // namespace

TEST_P(EachRaceStory, IsJoinedWonAndPaidOnce) {
    const auto [type, icon, takeButton, prizeItem] = GetParam();
    StartDuring(type);
    // The icon is a plain character pointer, so one side must be a std::string for the plus to
    // join them.
    hand.Tap(icon + std::string("/Button"));
    hand.Tap("DeliveryRaceInfoWindow/PlayBtn");
    Reach<RaceWindow>();
    EXPECT_EQ(Race().Room.RatingData.GetUsers().size(), 5u);
    hand.ReachMenu();

    hand.PlayLevel(); // the mouse needs a bonus to begin with
    // One point is left for the level that Win plays, so the goal is reached by playing and not by
    // the helper.
    Competitor::SetScore(type, Race().NeedScores - 1);
    Win();
    Reach<RaceWindow>();
    // Read after the win but before the tap. If 3 are saved here, the tap must raise the saved
    // number to 4 while the shown Count is still 3; after the restart Count must be 4 as well.
    const int before = Saved(prizeItem);
    hand.Tap(takeButton);
    hand.WaitUntil("the prize", [&] { return Saved(prizeItem) > before; });
    EXPECT_EQ(Count(prizeItem), before) << "it is still in the chest";
    hand.WaitFor<TextRewardWindow>();
    Reach<DeliveryRaceInfoWindow>();
    hand.ReachMenu();
    EXPECT_TRUE(IsAtRest());

    hand.Kill();
    hand.Start();
    hand.ReachMenu();
    // Exact equality catches both a prize lost by the restart and one paid a second time.
    EXPECT_EQ(Count(prizeItem), before + 1);
    EXPECT_FALSE(Race().IsInited());
}

TEST_P(EachRaceStory, PaysTheSecondPrizeAfterItsEndToo) {
    const auto [type, icon, takeButton, prizeItem] = GetParam();
    StartDuring(type);
    // Counts the credited ids of this race type, for example those that begin with "tip_prize:".
    // The setting is read again at each call, so the same lambda follows the number from 0 through
    // 1 to 2. Copying type gives the inner lambda an ordinary variable to capture instead of a
    // structured binding.
    const auto prizes = [type = type] {
        const Json& credited = Game::ServiceProvider->Data()->Setting("credited_drops");
        return std::ranges::count_if(credited.Elements(), [&](const Json& id) {
            return id.Text().starts_with(type + std::string("_prize:"));
        });
    };
    Competitor::Join(type);
    Competitor::SetScore(type, Race().NeedScores);
    hand.Tap(icon + std::string("/Button"));
    hand.Tap(takeButton);
    hand.WaitUntil("the prize", [&] { return prizes() == 1; });
    // The server hears that it has come when the player is in the next room already.
    Competitor::Join(type);
    Competitor::SetScore(type, Race().NeedScores);
    Win();
    hand.Wait(10);
    // The second room is won by now but must not be credited yet. An assertion, because the rest
    // of the story makes sense only if that prize is still owed when the race ends.
    ASSERT_EQ(prizes(), 1);
    Competitor::WaitForEnd(hand, type);
    hand.Wait(5); // it hears of the next timetable
    hand.Kill();
    hand.Start();
    hand.ReachMenu();
    // Tapping is needed only while the second prize is missing.
    if (prizes() == 1) hand.Tap(icon + std::string("/Button")); // or the window has come by itself
    hand.ReachMenu();
    EXPECT_EQ(prizes(), 2);
}

TEST_P(EachRaceStory, HasRoomForAllPlayersOfALargerRoom) {
    JoinAtStart(std::get<0>(GetParam()));
    ServerUserRatingData more;
    // A joined room has 5 players, so 15 guests make the 20 that are expected below.
    for (int guest = 0; guest < 15; ++guest) {
        const std::string uid = "guest" + std::to_string(guest);
        more.Data[uid] = {};
        // A guest needs a score in the room as well as an entry in the data passed to UpdateUsers.
        Race().Room.RatingData.UsersScores[uid] = 1;
    }
    Race().Room.RatingData.UpdateUsers(more, true);
    // The same room is shown in two places: first in the window behind the icon, then in the panel
    // before a level.
    for (const bool isBeforeALevel : {false, true}) {
        isBeforeALevel ? Game::TryStartLevel() : Race().OnIconClick({});
        hand.Wait(2);
        const auto players = Scene::All<ParticipantView>();
        EXPECT_EQ(players.size(), 20u);
        if (isBeforeALevel) {
            std::string places;
            // The texts are joined in the order in which FindAll returns the places, so "321"
            // means third, second, first.
            for (const Object* place : Hand::FindAll("BottomPanelRace/Place"))
                places += place->Get<Text>()->Get();
            EXPECT_EQ(places, "321") << "the leader stands at the right";
        }
        for (const ParticipantView* player : players) {
            const Rect place = player->Owner()->OwnRect();
            // The left and right edges are turned from the player's own coordinates into world and
            // then view coordinates, where 0 to 1 spans the screen's width. A right edge at 1.02
            // would fail, even if the player's middle were visible. Height isn't checked.
            for (const float side : {place.x, place.Right()}) {
                const Vector3 world = player->Owner()->ToWorld(Vector3(side, 0));
                EXPECT_THAT(Camera::Main().WorldToView(world).x,
                            testing::AllOf(testing::Ge(0), testing::Le(1)));
            }
        }
        hand.ReachMenu();
    }
}

// The first element also becomes the test's name, as in IsJoinedWonAndPaidOnce/tip, so for a new
// race it must be unique and consist of letters, digits or underscores.
INSTANTIATE_TEST_SUITE_P(
    Races, EachRaceStory,
    testing::Values(std::tuple("delivery", "RaceDeliveryIcon", "BtnOpenReward", "boost_lightball"),
                    std::tuple("tip", "RaceTipIcon", "BtnOpenReward", "boost_lightball"),
                    std::tuple("mouse", "RaceMouseIcon", "BtnOpenReward", "boost_lightball"),
                    std::tuple("midnight", "RaceMidnightIcon", "ButtonGetRwrd", "boost_tnt"),
                    std::tuple("picnic", "RacePicnicIcon", "ButtonGetRwrd", "boost_tnt")),
    [](const auto& info) { return std::get<0>(info.param); });

TEST_F(RaceStory, AServerThatRefusesWhatItIsToldBeforePaysAllTheSame) {
    JoinAtStart("tip");
    hand.PlayLevel();
    Competitor::SetScore("tip", Race().NeedScores - 1);
    Win();
    Reach<RaceWindow>();
    // Set when the winner's window is open already, so that the refusal hits what is sent from the
    // tap onwards and not the join or the level.
    hand.Connection().Unknown = {"online", "profile"};
    const int before = Saved("boost_lightball");
    hand.Tap("BtnOpenReward");
    hand.WaitUntil("the prize", [&] { return Saved("boost_lightball") > before; });
}

TEST_F(RaceStory, WhoReadsAboutARaceWhileTheyRunIsPromisedNoSecondPresent) {
    JoinAtStart("tip");
    hand.Quit();
    hand.Start();
    hand.ReachMenu();
    hand.Tap("RaceTipIcon/Button");
    hand.Tap("InfoBtn");
    hand.WaitFor<DeliveryRaceInfoWindow>();
    // The present for joining was due at the first join; the same info window, opened during the
    // race, must not offer it again.
    EXPECT_FALSE(hand.Sees("StartReward"));
    EXPECT_FALSE(hand.SeesText("to take part!"));
}

TEST_F(RaceStory, WhoComesBackAfterTheEndSeesItAndIsInvitedToTheNext) {
    StartDuring("tip");
    // Joining this late leaves the player in a race that ends while the game is closed.
    hand.Pass(Hand::Hours(46)); // the others sleep until the end
    Competitor::Join("tip");
    hand.Quit();
    Competitor::WaitForEnd(hand, "tip");
    hand.Pass(Hand::Days(2)); // there is none meanwhile
    hand.Start();
    hand.Tap("Chest1/Button"); // of the day
    hand.Wait(3);
    hand.TapAt();
    // No icon is tapped here: the result has to open by itself, and the invitation has to follow
    // it in that order.
    Reach<RaceWindow>();
    EXPECT_TRUE(hand.SeesText("Finished"));
    Reach<DeliveryRaceInfoWindow>();
    hand.ReachMenu();
    EXPECT_FALSE(hand.Sees("RaceTipIcon"));
    EXPECT_TRUE(IsAtRest());
}

TEST_F(RaceStory, TheInvitationBeforeALevelGoesWithTheRace) {
    StartDuring("tip");
    hand.Tap("BtnPlay");
    hand.WaitFor<StartLevelWindow>();
    EXPECT_TRUE(hand.CanTap("BottomPanelRace/InitBtn"));
    Competitor::WaitForEnd(hand, "tip");
    hand.Wait(1);
    EXPECT_FALSE(hand.Sees("BottomPanelRace"));
    // Losing the panel must not take the rest of the start window with it.
    EXPECT_TRUE(hand.CanTap("StartLevelWindow/BtnPlay"));
}

TEST_F(RaceStory, TheInvitationBeforeALevelComesWithTheRaceButNotUnderTheFinger) {
    StartDuring("tip");
    Competitor::WaitForEnd(hand, "tip");
    hand.ReachMenu();
    hand.Tap("BtnPlay");
    hand.WaitFor<StartLevelWindow>();
    EXPECT_FALSE(hand.Sees("BottomPanelRace"));
    // The finger is held down on the boosts while the race begins. The panel must stay away as
    // long as the press lasts, since its arrival could shift what is under the finger.
    Pointer::Press(*hand.PointOn(*Hand::FindAll("BoostPanel").front()));
    Competitor::WaitForRun(hand, "tip");
    hand.Wait(2);
    EXPECT_FALSE(hand.Sees("BottomPanelRace"));
    Pointer::Cancel();
    // The press is over, so the panel has to appear within about a second.
    hand.Wait(1.1);
    EXPECT_TRUE(hand.CanTap("BottomPanelRace/InitBtn"));
}

TEST_F(RaceStory, RivalsTakeAllPrizesWhileTheWindowIsOpen) {
    JoinAtStart("delivery");
    const int coins = Count("Money1");
    hand.Tap("RaceDeliveryIcon/Button");
    hand.WaitFor<DeliveryRaceWindow>();
    // Long enough for the rivals to take the prizes while the player has no points.
    hand.Pass(Hand::Hours(46));
    hand.WaitUntil("the word of it", [] { return Hand::SeesText("No prize this time."); });
    // The message must stay readable: two seconds after it appears the race window is still open,
    // and only then does the info window take over.
    hand.Wait(2);
    EXPECT_TRUE(hand.Sees("DeliveryRaceWindow"));
    hand.WaitFor<DeliveryRaceInfoWindow>();
    // Fifth is the last place in a room of five.
    EXPECT_TRUE(hand.SeesText("You finished #5. Better luck next time!"));
    hand.ReachMenu();
    EXPECT_TRUE(IsAtRest());
    EXPECT_EQ(Count("Money1"), coins);
}

TEST_F(RaceStory, APrizeOutlastsItsRaceAClosedGameAndALostAnswer) {
    JoinAtStart("tip");
    Competitor::SetScore("tip", Race().NeedScores - 1);
    hand.PlayLevel();
    const int before = Count("boost_lightball");
    hand.Quit();
    Competitor::WaitForEnd(hand, "tip");
    // Launch and WaitUntilEntered stand apart here so that the fault is in place before the game
    // enters and can send its first race_end.
    hand.Launch();
    hand.Connection().Once(Mischief::LosingAnswer, "race_end");
    hand.WaitUntilEntered();
    hand.ReachMenu();
    // The window may have come by itself, and have made the first attempt.
    for (int attempt = 0; attempt < 2 && hand.Sees("RaceTipIcon"); ++attempt) {
        EXPECT_EQ(Count("boost_lightball"), before);
        hand.Tap("RaceTipIcon/Button");
        hand.Wait(5);
        hand.ReachMenu();
    }
    EXPECT_EQ(Count("boost_lightball"), before + 1);
    EXPECT_FALSE(hand.Sees("RaceTipIcon"));
    EXPECT_TRUE(IsAtRest());
}

TEST_F(RaceStory, ARaceThatWasWonWhileTheDiskTookNothingPaysAfterItsEnd) {
    // The first is the system's text for EROFS, the error with which the writes are refused below.
    for (const char* words : {"Read-only file system", "Can't remove"}) Expect(words);
    StartDuring("tip");
    hand.Wait(10);
    const int before = Saved("boost_lightball");
    // Refuses writes outside the server's own folder and lets reads pass, 0 meaning no error. The
    // server can therefore still record the win while the game can't save it, and the prize has to
    // be recovered from the server. The folder is captured by value, because the function outlives
    // this statement.
    Files::PretendRefusal([own = StandInServer::UsualFolder()](const std::string& path, bool isToBeWritten) {
        return isToBeWritten && !path.starts_with(own) ? EROFS : 0;
    });
    Competitor::Join("tip");
    Competitor::SetScore("tip", Race().NeedScores);
    hand.EnterLevel();
    hand.LoseLevel(); // by which the server hears of the points
    hand.Kill();
    // An empty function ends the refusal; it must be gone before the restart, which needs to save
    // the prize.
    Files::PretendRefusal({});
    Competitor::WaitForEnd(hand, "tip");
    hand.Start();
    hand.ReachMenu();
    if (Saved("boost_lightball") == before) { // unless the window has come by itself
        hand.Tap("RaceTipIcon/Button");
        hand.Tap("BtnOpenReward");
        hand.ReachMenu();
    }
    EXPECT_EQ(Saved("boost_lightball"), before + 1);
}

TEST_F(RaceStory, APrizeThatCanNoLongerBeFetchedComesWithTheNextRace) {
    JoinAtStart("tip");
    Competitor::SetScore("tip", Race().NeedScores - 1);
    hand.PlayLevel();
    hand.Wait(10);
    const int before = Saved("boost_lightball");
    EventCalendar::LetGo(*hand.Server().Accounts.Find(CurrentUid()),
                         "tip"); // as former versions did too soon
    Competitor::WaitForEnd(hand, "tip");
    hand.Wait(5);
    hand.Kill();
    // The next run begins while the game is closed, so that the game starts straight into it.
    Competitor::WaitForRun(hand, "tip");
    hand.Start();
    Competitor::Join("tip");
    hand.Wait(15);
    // No prize button is tapped: joining the next race has to bring the old prize along.
    EXPECT_EQ(Saved("boost_lightball"), before + 1);
}

TEST_F(RaceStory, ARaceThatWasWonWhileTheClockWasWeeksAheadPaysWhenItIsRight) {
    hand.SkipTo(29);
    // The jump comes before the start, so the whole race is joined and won at the later time.
    hand.Pass(Hand::Days(20));
    StartInRun("tip");
    Competitor::Join("tip");
    Competitor::SetScore("tip", Race().NeedScores - 1);
    hand.PlayLevel();
    hand.Wait(6);
    const int before = Saved("boost_lightball");
    hand.Quit();
    // Takes back the twenty days, after which the win lies in the future by the clock. It must be
    // paid nevertheless.
    hand.Pass(-Hand::Days(20));
    hand.Start();
    hand.Wait(15);
    EXPECT_EQ(Saved("boost_lightball"), before + 1);
}

TEST_F(RaceStory, WhoWinsWhileTheDevicesClockIsAheadIsNotOvertakenByWhoFinishesLater) {
    JoinAtStart("tip");
    Competitor::SetScore("tip", Race().NeedScores - 1);
    const int before = Saved("boost_lightball");
    hand.EnterLevel();
    // Moved between entering and winning, so the win is stamped 40 hours late. Ranked by that
    // time, rivals who finish later would seem to have been faster.
    hand.SetClockAhead(Hand::Hours(40));
    GameTime::MarkNotActual(); // as after any push
    hand.WinLevel();
    Game::GetServerUserInfo();
    hand.Wait(2);
    hand.Quit();
    hand.SetClockAhead(0);
    Competitor::WaitForEnd(hand, "tip");
    hand.Start();
    hand.ReachMenu();
    if (hand.Sees("RaceTipIcon")) hand.Tap("RaceTipIcon/Button"); // or the window has come by itself
    hand.ReachMenu();
    EXPECT_EQ(Saved("boost_lightball"), before + 1);
}

TEST_F(RaceStory, ThePresentForJoiningOutlastsALostAnswer) {
    StartDuring("tip");
    const int before = Count("boost_linebomb");
    hand.Connection().Once(Mischief::LosingAnswer, "race_init");
    // The first attempt loses its answer and the second asks again. The present must then have
    // come once: before + 1, not before and not before + 2.
    for (int attempt = 0; attempt < 2; ++attempt) {
        hand.Tap("RaceTipIcon/Button");
        hand.Tap("DeliveryRaceInfoWindow/PlayBtn");
        hand.Wait(2);
        hand.ReachMenu();
        hand.Wait(10); // until the connection is back
    }
    EXPECT_EQ(Saved("boost_linebomb"), before + 1);
}

TEST_F(RaceStory, AClockThatIsSetAheadEndsNothing) {
    const auto isRacing = [] { return Race().IsInited() && Race().IsAvailable(); };
    // Each row holds the type, the level to start at, the button to tap and the check that the
    // player still takes part. A level of 0 selects the league's own start. The lambdas capture
    // nothing, so they convert to plain function pointers.
    const std::tuple<const char*, int, const char*, bool (*)()> events[] = {
        {"tip", 29, "RaceTipIcon/Button", isRacing},
        {"midnight", 29, "RaceMidnightIcon/Button", isRacing},
        {"king", 60, "RoyalCupIcon/Button", [] { return Game::Global->Cups->HasActiveCup() != nullptr; }},
        {"royal", 0, "ButtonRoyalLeague", &GlobalLeagues::IsPlayerInLeague},
    };
    for (const auto& [type, level, button, isIn] : events) {
        SCOPED_TRACE(type);
        level ? StartDuring(type, level) : StartDuringLeague();
        Competitor::Join(type);
        hand.ReachMenu();
        hand.SetClockAhead(Hand::Days(8));
        hand.Tap(button);
        hand.Wait(1);
        hand.ReachMenu();
        // Asked while the clock is still eight days ahead and after the event has been opened,
        // when a wrong end would show.
        EXPECT_TRUE(isIn());
        hand.SetClockAhead(0);
        hand.Quit();
    }
}

TEST_F(RaceStory, ALevelThatIsWonAfterTheEndBringsNoPoint) {
    JoinAtStart("tip");
    const int score = Race().NeedScores - 1, before = Saved("boost_linebomb");
    Competitor::SetScore("tip", score);
    hand.EnterLevel();
    Competitor::WaitForEnd(hand, "tip");
    hand.WinLevel();
    // The level was entered in time but won too late, so the score must stay one short of the
    // goal.
    EXPECT_EQ(GlobalRaces::OfType("tip")->Room.Scores(), score);
    hand.ReachMenu();
    EXPECT_EQ(Saved("boost_linebomb"), before);
    EXPECT_TRUE(IsAtRest());
}

TEST_F(RaceStory, AStageThatWasWonOfflineSurvivesALostLevel) {
    JoinAtStart("midnight");
    Competitor::SetScore("midnight", Race().NeedScores - 1);
    hand.Connection().SetOnline(false);
    // This win completes the stage offline. The level lost next would normally cost the room, but
    // it must not cost a stage already won.
    hand.PlayLevel();
    hand.EnterLevel();
    hand.LoseLevel();
    hand.ReachMenu();
    const int before = Saved("boost_tnt");

    hand.Quit();
    hand.Start();
    hand.ReachMenu();
    if (Saved("boost_tnt") == before) { // unless the window has come by itself
        hand.Tap("RaceMidnightIcon/Button");
        hand.Tap("ButtonGetRwrd");
        hand.ReachMenu();
    }
    EXPECT_EQ(Saved("boost_tnt"), before + 1);
}

TEST_F(RaceStory, ARaceThatWasFinishedOfflinePaysWhenTheConnectionIsBack) {
    JoinAtStart("tip");
    Competitor::SetScore("tip", Race().NeedScores - 1);
    hand.SetOnline(false);
    hand.PlayLevel();
    const int before = Saved("boost_lightball");
    hand.SetOnline(true);
    // Gives the game time to report the offline win before the icon is tapped.
    hand.Wait(15);
    hand.ReachMenu();
    hand.Tap("RaceTipIcon/Button");
    hand.Tap("BtnOpenReward");
    hand.ReachMenu();
    EXPECT_EQ(Saved("boost_lightball"), before + 1);
}

TEST_F(RaceStory, ALostLevelMeansARestAndThenANewRoom) {
    JoinAtStart("midnight");
    hand.PlayLevel();
    // Kept to prove later that the player got another room and not the old one with its points
    // cleared.
    const int firstRoom = Race().Room.RoomId;
    hand.EnterLevel();
    hand.LoseLevel();
    hand.WaitFor<MidnightRaceWindow>();
    hand.ReachMenu();
    const auto reminder = std::ranges::find(MobileNotification::All(), "notification_race_midnight_end",
                                            &MobileNotification::Name);
    EXPECT_EQ(reminder->Time(), Race().Room.RoomTimeEnd) << "the rest after a loss isn't the race's end";

    hand.Kill();
    hand.Start();
    hand.ReachMenu();
    hand.Tap("RaceMidnightIcon/Button");
    hand.WaitFor<MidnightRaceCooldownWindow>();
    // The rest has survived the restart, as the cooldown window showed; a quarter of an hour is
    // enough to end it.
    hand.Pass(Hand::Minutes(15));
    hand.ReachMenu();
    hand.Tap("RaceMidnightIcon/Button");
    hand.Tap("DeliveryRaceInfoWindow/PlayBtn");
    hand.WaitFor<MidnightRaceWindow>();
    EXPECT_NE(Race().Room.RoomId, firstRoom);
    EXPECT_EQ(Race().Room.Scores(), 0);
    hand.ReachMenu();
    EXPECT_TRUE(IsAtRest());
}

TEST_F(RaceStory, ARestWithoutAConnectionIsFollowedByANewRoomToo) {
    JoinAtStart("midnight");
    const int firstRoom = Race().Room.RoomId;
    hand.SetOnline(false);
    hand.EnterLevel();
    hand.LoseLevel();
    hand.ReachMenu();
    // The whole rest passes offline, so its end can't depend on an answer from the server.
    hand.Pass(Hand::Minutes(15));
    hand.SetOnline(true);
    hand.ReachMenu();
    hand.Tap("RaceMidnightIcon/Button");
    hand.Tap("DeliveryRaceInfoWindow/PlayBtn");
    hand.WaitFor<MidnightRaceWindow>();
    EXPECT_NE(Race().Room.RoomId, firstRoom);
}

TEST_F(RaceStory, ARestThatOutlastsTheRaceDisturbsNobodyWithoutAConnection) {
    JoinAtStart("midnight");
    // Jumps to five minutes before the end: with 47 hours left it passes 46 hours and 55 minutes.
    // The rest that follows the lost level then reaches beyond the race.
    hand.Pass(EventCalendar::Upcoming("midnight", hand.Now()).TimeEnd - Hand::Minutes(5) - hand.Now());
    hand.EnterLevel();
    hand.LoseLevel();
    hand.ReachMenu();
    hand.EnterLevel();
    hand.SetOnline(false);
    // Ten minutes from five before the end lead to five after it, in the middle of a level and
    // offline. No window may open there.
    hand.Pass(Hand::Minutes(10));
    EXPECT_FALSE(Hand::ReadyWindow());
    hand.SetOnline(true);
    hand.WaitUntil("the end of the race", [] {
        const UserRaceBase* race = GlobalRaces::OfType("midnight");
        // A race that is gone and one that is no longer joined both count as ended.
        return !race || !race->IsInited();
    });
}

TEST_F(RaceStory, ARestThatBeganByAWrongClockIsNoLonger) {
    JoinAtStart("midnight");
    hand.SetOnline(false);
    hand.SetClockAhead(Hand::Hours(40));
    hand.EnterLevel();
    hand.LoseLevel();
    hand.ReachMenu();
    // A rest dated by the wrong clock would now seem to lie 40 hours ahead. The icon must lead to
    // the info window, not to the cooldown.
    hand.SetClockAhead(0);
    hand.SetOnline(true);
    hand.Wait(10);
    hand.ReachMenu();
    hand.Tap("RaceMidnightIcon/Button");
    hand.WaitFor<DeliveryRaceInfoWindow>();
}

TEST_F(RaceStory, AnAnswerThatWasSecondsUnderWayEndsNoRest) {
    JoinAtStart("midnight");
    hand.EnterLevel();
    // Set just before the loss, so that the rest begins under a two-second difference between
    // device and server; three seconds later it must still hold.
    StandInServer::DeviceIsAhead = 2;
    hand.LoseLevel();
    hand.Wait(3);
    // The cast relies on the current race being the midnight one joined above.
    EXPECT_TRUE(static_cast<UserEventMidnightRace&>(Race()).IsLose());
}

TEST_F(RaceStory, AStageThatIsEnteredAgainBecauseTheFirstAnswerIsLatePays) {
    StartDuring("midnight");
    hand.Connection().Once(Mischief::Late, "race_init");
    Race().StartEvent();
    // Half a second is too short for the late answer, so the reload happens while the first
    // request is still open and the stage is entered a second time.
    hand.Wait(0.5);
    Game::Reload(true, true);
    hand.WaitUntilEntered();
    Race().StartEvent();
    hand.ReachMenu();
    // Lets the late answer arrive before the score is set, so that it can do its harm, if any,
    // before the prize is fetched.
    hand.Wait(InProcessTransport::LateSeconds);
    Competitor::SetScore("midnight", Race().NeedScores);
    const int before = Saved("boost_tnt");
    hand.Tap("RaceMidnightIcon/Button");
    hand.Tap("ButtonGetRwrd");
    hand.ReachMenu();
    EXPECT_EQ(Saved("boost_tnt"), before + 1);
}

TEST_F(RaceStory, WhoClosesAStageThatWasWonWaitsForNobodyAndGetsThePrize) {
    JoinAtStart("midnight");
    Competitor::SetScore("midnight", Race().NeedScores);
    const int before = Saved("boost_tnt");
    hand.Tap("RaceMidnightIcon/Button");
    hand.WaitFor<MidnightRaceWindow>();
    hand.Wait(2);
    // Answers now take 3 seconds, and the lock is checked 1 second after closing. An unlocked game
    // at that moment shows that closing didn't wait for the server.
    hand.Connection().Delay = 3;
    hand.Tap("MidnightRaceWindow/Close");
    hand.Wait(1);
    EXPECT_FALSE(Game::Locker->IsLocked);
    hand.WaitFor<TextRewardWindow>();
    hand.ReachMenu();
    EXPECT_EQ(Saved("boost_tnt"), before + 1);
    EXPECT_TRUE(IsAtRest());
}

TEST_F(RaceStory, APrizeIsShownWhileATutorialWaitsForItsWindow) {
    JoinAtStart("midnight");
    // Marks the tutorial as not yet done, so that OnInMenu can start it; the assertion makes sure
    // that one is active when the prize arrives.
    Game::User->Settings->Set(ChoosePowerUpTutor::KEY, 0);
    Game::TutorController->OnInMenu();
    ASSERT_TRUE(Game::TutorController->IsAnyTutorActive());
    Competitor::SetScore("midnight", Race().NeedScores);
    const int before = Count("boost_tnt");
    hand.Tap("RaceMidnightIcon/Button");
    hand.WaitFor<MidnightRaceWindow>();
    hand.Wait(2);
    hand.Tap("MidnightRaceWindow/Close");
    hand.WaitFor<TextRewardWindow>();
    hand.ReachMenu();
    EXPECT_EQ(Count("boost_tnt"), before + 1);
}

TEST_F(RaceStory, EachStagePaysWhatWasShownForIt) {
    StartDuring("midnight");
    // After the third stage the first comes round again, and it must pay as it did before.
    for (const int stage : {1, 2, 3, 1}) {
        SCOPED_TRACE(stage);
        Competitor::Join("midnight");
        const auto& race = static_cast<UserEventMidnightRace&>(Race());
        // A copy, since taking the prize moves the race on before the coins are compared.
        const std::vector<ItemCount> promised = race.AllStagesReward.Get(stage);
        ASSERT_GT(promised.size(), 1u);
        EXPECT_TRUE(std::ranges::equal(race.Room.RewardFor(1), promised, &ItemCount::Equals));
        const int coins = Saved("Money1");
        Competitor::SetScore("midnight", race.NeedScores);
        hand.Tap("RaceMidnightIcon/Button");
        hand.Tap("ButtonGetRwrd");
        Reach<DeliveryRaceInfoWindow>();
        // The first item of the promise is the coins. If it says 50, the saved coins must rise by
        // exactly 50.
        EXPECT_EQ(Saved("Money1") - coins, promised[0].Count);
        hand.ReachMenu();
    }
}

TEST_F(RaceStory, AStageThatAnotherHasWonLeadsToTheRest) {
    JoinAtStart("picnic");
    Competitor::SetRivalsScore("picnic", Race().NeedScores);
    hand.Tap("RacePicnicIcon/Button");
    hand.Tap("ButtonEndEvent");
    hand.WaitFor<MidnightRaceCooldownWindow>();
    hand.ReachMenu();
    EXPECT_TRUE(IsAtRest());
}

TEST_F(RaceStory, WhoHasLostAStageWaitsForNobody) {
    for (const bool staysThere : {false, true}) {
        SCOPED_TRACE(staysThere);
        const char* type = staysThere ? "midnight" : "picnic";
        JoinAtStart(type);
        Competitor::SetRivalsScore(type, Race().NeedScores);
        hand.Tap(staysThere ? "RaceMidnightIcon/Button" : "RacePicnicIcon/Button");
        hand.WaitFor<MidnightRaceWindow>();
        hand.Wait(2);
        // With answers 8 seconds away, an unlocked game after 1.5 seconds means that the player
        // can go on at once.
        hand.Connection().Delay = 8;
        hand.Tap("ButtonEndEvent");
        hand.Wait(1.5f);
        EXPECT_FALSE(Game::Locker->IsLocked);
        if (!staysThere) hand.Tap("TeamsButton");
        hand.Wait(40);
        // By now the answer has long arrived. The cooldown window may open for a player who
        // stayed, but must not follow one who went to the teams.
        EXPECT_EQ(hand.Sees("MidnightRaceCooldownWindow"), staysThere);
        hand.Connection().Delay = 0;
        hand.ReachMenu();
        hand.Quit();
    }
}

TEST_F(RaceStory, WhoHasLostARaceIsNotHeldByItsEnd) {
    JoinAtStart("tip");
    Competitor::WaitForEnd(hand, "tip");
    hand.Connection().FromNowOn(Mischief::Silent);
    hand.Tap("RaceTipIcon/Button");
    // The connection is silent, so the message must come from what the game knows itself, and
    // within 3 seconds.
    hand.WaitUntil("the word of it", [] { return Hand::SeesText("No prize this time."); }, 3);
    hand.Wait(4);
    EXPECT_FALSE(Game::Locker->IsLocked);
    hand.Wait(30);
    // Some 34 seconds of silence have passed, and the player must not be bothered about the
    // connection for a race already lost.
    EXPECT_FALSE(hand.Sees("NoConnectionWindow"));
    hand.Connection().FromNowOn(Mischief::None);
    hand.WaitUntil("the connection", [] { return !Game::Network->IsOffline(); }, 120);
    // The race couldn't be closed while nothing answered; this second tap completes it and removes
    // the icon.
    hand.Tap("RaceTipIcon/Button");
    hand.WaitUntil("the end", [] { return !Hand::Sees("RaceTipIcon"); });
    hand.ReachMenu();
    EXPECT_TRUE(IsAtRest());
}

TEST_F(RaceStory, TheWinnersWindowWaitsUntilTheLadderOfThePassIsClosed) {
    StartDuring("delivery", 32);
    Competitor::Join("delivery");
    GlobalPasses::CurrentCafe()->StartEvent();
    // Gives the pass points of its own, so that its window and the race's both have a reason to
    // open after the win.
    ASSERT_TRUE(Console::Run("pass_score 12"));
    Competitor::SetScore("delivery", Race().NeedScores - 1);
    Win();
    Reach<PassCafeWindow>();
    hand.Wait(2);
    hand.Tap("PassCafeWindow/Close");
    hand.WaitFor<DeliveryRaceWindow>();
    hand.ReachMenu();
    EXPECT_TRUE(IsAtRest());
}

TEST_F(RaceStory, NothingPopsUpWhileALevelIsOnItsWay) {
    StartDuring("fire", 52);
    hand.EnterLevel();
    // The second event begins while the level is being played, so several invitations are waiting
    // when the player returns.
    Competitor::WaitForRun(hand, "king");
    hand.WinLevel();
    Reach<EventEnterWindow>();
    hand.Tap("EventEnterWindow/PlayBtn"); // that of the pass, which comes before the others
    hand.WaitFor<PassCafeWindow>();
    Game::TryStartLevel(); // as the play button of its rules does
    hand.WaitFor<StartLevelWindow>();
    hand.Tap("StartLevelWindow/BtnPlay");
    Hand::WaitUntil("the level", [] {
        // Checked at each poll and not just at the end, so a window that opens only briefly on the
        // way to the level fails too.
        EXPECT_FALSE(Game::Windows->GetOpenWindow<CommunityEventEnterWindow>());
        return Game::IsInGame();
    });
}
