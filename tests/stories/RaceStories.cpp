#include "core/Game.h"
#include "devtools/hand/Competitor.h"
#include "engine/device/Console.h"
#include "engine/ui/Text.h"
#include "events/GlobalData.h"
#include "events/cups/GlobalCups.h"
#include "events/leagues/GlobalLeague.h"
#include "events/leagues/GlobalLeagues.h"
#include "events/passes/GlobalPasses.h"
#include "events/races/GlobalRaces.h"
#include "events/races/UserEventMidnightRace.h"
#include "net/IServiceProvider.h"
#include "net/records/BaseApiResponse.h"
#include "profile/locations/UserLocations.h"
#include "social/AccountSwitch.h"
#include "standin/InProcessTransport.h"
#include "standin/events/EventCalendar.h"
#include "stories/StoryTest.h"
#include "ui/framework/windows/NoConnectionWindow.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/windows/events/common/EventEnterWindow.h"
#include "ui/windows/events/cups/ChiefLeagueEnterWindow.h"
#include "ui/windows/events/cups/ChiefLeagueRankingWindow.h"
#include "ui/windows/events/cups/RoyalCupWindow.h"
#include "ui/windows/events/dig/CaribbeanPartyEnterWindow.h"
#include "ui/windows/events/pass/PassCafeWindow.h"
#include "ui/windows/events/races/DeliveryRaceInfoWindow.h"
#include "ui/windows/events/races/DeliveryRaceWindow.h"
#include "ui/windows/events/races/MidnightRaceWindow.h"
#include "ui/windows/level/lose/LooseLevelScreen.h"
#include "ui/windows/level/start/StartLevelWindow.h"
#include "ui/windows/level/win/WinLevelScreen.h"
#include "ui/windows/reward/TextRewardWindow.h"
#include "ui/windows/reward/YouGotWindow.h"
#include "ui/windows/teams/events/CommunityEventEnterWindow.h"

namespace {
class RaceStory : public StoryTest {
protected:
    void StartDuring(const std::string& type, int level = 29) {
        hand.SkipTo(level);
        StartInRun(type);
    }
    /// The league is for those who have won all levels.
    void StartDuringLeague(int levelsLeft = 0) {
        hand.SkipToEnd(levelsLeft);
        StartInRun("royal");
    }
    void StartInRun(const std::string& type) {
        Competitor::WaitForRun(hand, type);
        hand.Start();
        hand.ReachMenu();
    }
    void JoinAtStart(const std::string& type) {
        StartDuring(type);
        Competitor::Join(type);
    }
    /// Past whatever else comes first.
    template <class Window>
    void Reach() {
        for (int glance = 0; glance < 200 && !dynamic_cast<Window*>(hand.ReadyWindow()); ++glance) {
            hand.Wait(0.25);
            if (hand.ReadyWindow() && !dynamic_cast<Window*>(hand.ReadyWindow())) {
                hand.Back();
                if (dynamic_cast<RewardAbstractWindow*>(hand.ReadyWindow())) hand.TapAt();
            }
        }
        hand.WaitFor<Window>(1);
    }
    void Win() {
        hand.EnterLevel();
        hand.WinLevel();
    }
    static UserRaceBase& Race() { return *GlobalRaces::CurrentRace(); }
};

class EachRaceStory
    : public RaceStory,
      public testing::WithParamInterface<std::tuple<const char*, const char*, const char*, const char*>> {};
} // namespace

TEST_P(EachRaceStory, IsJoinedWonAndPaidOnce) {
    const auto [type, icon, takeButton, prizeItem] = GetParam();
    StartDuring(type);
    hand.Tap(icon + std::string("/Button"));
    hand.Tap("DeliveryRaceInfoWindow/PlayBtn");
    Reach<RaceWindow>();
    EXPECT_EQ(Race().Room.RatingData.GetUsers().size(), 5u);
    hand.ReachMenu();

    hand.PlayLevel(); // the mouse needs a bonus to begin with
    Competitor::SetScore(type, Race().NeedScores - 1);
    Win();
    Reach<RaceWindow>();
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
    EXPECT_EQ(Count(prizeItem), before + 1);
    EXPECT_FALSE(Race().IsInited());
}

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
    hand.Connection().Unknown = {"online", "profile"};
    const int before = Saved("boost_lightball");
    hand.Tap("BtnOpenReward");
    hand.WaitUntil("the prize", [&] { return Saved("boost_lightball") > before; });
}

TEST_F(RaceStory, WhoComesBackAfterTheEndSeesItAndIsInvitedToTheNext) {
    StartDuring("tip");
    hand.Pass(Hand::Hours(37)); // too late for anybody to finish
    Competitor::Join("tip");
    hand.Quit();
    Competitor::WaitForEnd(hand, "tip");
    hand.Pass(Hand::Days(2)); // there is none meanwhile
    hand.Start();
    hand.Tap("Chest1/Button"); // of the day
    hand.Wait(3);
    hand.TapAt();
    Reach<RaceWindow>();
    EXPECT_TRUE(hand.SeesText("Finished"));
    Reach<DeliveryRaceInfoWindow>();
    hand.ReachMenu();
    EXPECT_FALSE(hand.Sees("RaceTipIcon"));
    EXPECT_TRUE(IsAtRest());
}

TEST_F(RaceStory, AnInvitationToTheLeagueLeadsToTheSeasonThatHasBegunMeanwhile) {
    StartDuringLeague();
    hand.Tap("ButtonRoyalLeague");
    hand.WaitFor<ChiefLeagueEnterWindow>();
    Competitor::WaitForEnd(hand, "royal");
    hand.Wait(2);
    hand.Tap("ChiefLeagueEnterWindow/EnterButton");
    hand.ReachMenu();
    EXPECT_TRUE(GlobalLeagues::Joined());
}

TEST_F(RaceStory, RivalsTakeAllPrizesWhileTheWindowIsOpen) {
    JoinAtStart("delivery");
    const int coins = Count("Money1");
    hand.Tap("RaceDeliveryIcon/Button");
    hand.WaitFor<DeliveryRaceWindow>();
    hand.Pass(Hand::Hours(46));
    hand.WaitUntil("the word of it", [] { return Hand::SeesText("No prize this time."); });
    hand.Wait(2);
    EXPECT_TRUE(hand.Sees("DeliveryRaceWindow"));
    hand.WaitFor<DeliveryRaceInfoWindow>();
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

TEST_F(RaceStory, APrizeIsPaidOnceAlsoWhenAReloadHasMadeThePlayerAskAgain) {
    JoinAtStart("king");
    Competitor::SetScore("king", 500);
    hand.Give("Money1", 1);
    Competitor::WaitForEnd(hand, "king");
    const auto take = [] { Game::Global->Cups->All.Get("king")->End(); };
    const int balls = Saved("boost_lightball");
    hand.Connection().Once(Mischief::Late, "cup_end");
    take();
    hand.Wait(0.5);
    Game::Reload(true, true);
    hand.WaitUntilEntered();
    take();
    hand.Wait(InProcessTransport::LateSeconds);
    EXPECT_EQ(Saved("boost_lightball"), balls + 1);
}

TEST_F(RaceStory, WhoIsAskedAboutAnotherSaveWhenACupEndsHearsOfNoLostConnection) {
    JoinAtStart("king");
    hand.PlayLevel();
    Competitor::WaitForEnd(hand, "king");
    hand.ReachMenu();
    hand.Give("Money1", 1); // that the other one lacks
    hand.Connection().AnswerOnce(R"({"profile_changed":true,"remote_profile":{"level":9,"money":50}})",
                                 "profile");
    hand.Tap("RoyalCupIcon/Button");
    hand.Tap("RoyalCupWindow/BtnContinue");
    hand.WaitUntil("the choice", [] { return Hand::Sees("ChooseSaveWindow"); });
    hand.Connection().Once(Mischief::Late, "profile");
    hand.Tap("ChooseSaveWindow/CancelButton");
    hand.Wait(1);
    EXPECT_FALSE(Hand::Sees("NoConnectionWindow"));
}

TEST_F(RaceStory, AnAnswerToTheFormerAccountEndsNoCupOfTheNext) {
    JoinAtStart("king");
    Competitor::WaitForEnd(hand, "king");
    hand.Connection().Once(Mischief::Late, "cup_end");
    const auto cup = [] { return Game::Global->Cups->All.Get("king"); };
    cup()->End().Catch([](const Failure&) {});
    hand.Wait(0.5);
    const StandInAccount& next = hand.Server().Accounts.Create();
    const BaseApiResponse profile = *Game::ServiceProvider->Data();
    AccountSwitch{next.Uid, next.AuthKey, profile.User, profile.Global}.Apply();
    Game::Reload(true, true);
    hand.WaitUntilEntered();
    hand.Wait(InProcessTransport::LateSeconds);
    EXPECT_TRUE(cup() && cup()->IsInited());
}

TEST_F(RaceStory, ThePresentForJoiningOutlastsALostAnswer) {
    StartDuring("tip");
    const int before = Count("boost_linebomb");
    hand.Connection().Once(Mischief::LosingAnswer, "race_init");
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
    EXPECT_EQ(GlobalRaces::OfType("tip")->Room.Scores(), score);
    hand.ReachMenu();
    EXPECT_EQ(Saved("boost_linebomb"), before);
    EXPECT_TRUE(IsAtRest());
}

TEST_F(RaceStory, AStageThatWasWonOfflineSurvivesALostLevel) {
    JoinAtStart("midnight");
    Competitor::SetScore("midnight", Race().NeedScores - 1);
    hand.Connection().SetOnline(false);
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
    hand.Wait(15);
    hand.ReachMenu();
    hand.Tap("RaceTipIcon/Button");
    hand.Tap("BtnOpenReward");
    hand.ReachMenu();
    EXPECT_EQ(Saved("boost_lightball"), before + 1);
}

TEST_F(RaceStory, CupPointsThatWereWonOfflineCountAfterTheEnd) {
    JoinAtStart("king");
    hand.SetOnline(false);
    Competitor::SetScore("king", 500);
    hand.PlayLevel();
    hand.Quit();
    Competitor::WaitForEnd(hand, "king");
    hand.SetOnline(true);
    hand.Start();
    hand.ReachMenu();
    const int coins = Saved("Money1");
    hand.Tap("RoyalCupIcon/Button");
    hand.Tap("RoyalCupWindow/BtnContinue");
    hand.ReachMenu();
    EXPECT_EQ(Saved("Money1"), coins + 400);
}

TEST_F(RaceStory, PointsOfTheLastSecondsOutlastNewsThatWasWrittenBefore) {
    JoinAtStart("king");
    hand.Pass(EventCalendar::Upcoming("king", hand.Now()).TimeEnd - 4 - hand.Now());
    hand.Connection().Once(Mischief::Late, "info_server");
    Game::GetServerUserInfo();
    hand.Wait(0.5);
    Competitor::SetScore("king", 500);
    hand.Wait(InProcessTransport::LateSeconds);
    EXPECT_EQ(Game::Global->Cups->All.Get("king")->Room.Scores(), 500);
}

TEST_F(RaceStory, NoPrizeIsAskedForBeforeTheServerKnowsThePoints) {
    JoinAtStart("king");
    Competitor::SetScore("king", 500);
    hand.Give("Money1", 1);
    Competitor::WaitForEnd(hand, "king");
    hand.ReachMenu();
    const int balls = Saved("boost_lightball");
    hand.Connection().Once(Mischief::Failing, "profile");
    hand.Tap("RoyalCupIcon/Button");
    hand.Tap("RoyalCupWindow/BtnContinue");
    hand.WaitFor<NoConnectionWindow>();
    hand.ReachMenu();
    hand.Tap("RoyalCupIcon/Button");
    hand.Tap("RoyalCupWindow/BtnContinue");
    hand.ReachMenu();
    EXPECT_EQ(Saved("boost_lightball"), balls + 1);
}

TEST_F(RaceStory, LeaguePointsThatWereWonOfflineStay) {
    StartDuringLeague();
    Competitor::Join("royal");
    hand.Connection().SetOnline(false);
    hand.PlayLevel();
    const int score = GlobalLeagues::Joined()->Room.Scores();
    ASSERT_GT(score, 0);
    hand.Kill();
    hand.Start();
    hand.ReachMenu();
    EXPECT_EQ(GlobalLeagues::Joined()->Room.Scores(), score);
}

TEST_F(RaceStory, ALostLevelMeansARestAndThenANewRoom) {
    JoinAtStart("midnight");
    hand.PlayLevel();
    const int firstRoom = Race().Room.RoomId;
    hand.EnterLevel();
    hand.LoseLevel();
    hand.WaitFor<MidnightRaceWindow>();
    hand.ReachMenu();

    hand.Kill();
    hand.Start();
    hand.ReachMenu();
    hand.Tap("RaceMidnightIcon/Button");
    hand.WaitFor<MidnightRaceCooldownWindow>();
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
    hand.Pass(EventCalendar::Upcoming("midnight", hand.Now()).TimeEnd - Hand::Minutes(5) - hand.Now());
    hand.EnterLevel();
    hand.LoseLevel();
    hand.ReachMenu();
    hand.EnterLevel();
    hand.SetOnline(false);
    hand.Pass(Hand::Minutes(10));
    EXPECT_FALSE(Hand::ReadyWindow());
    hand.SetOnline(true);
    hand.WaitUntil("the end of the race", [] {
        const UserRaceBase* race = GlobalRaces::OfType("midnight");
        return !race || !race->IsInited();
    });
}

TEST_F(RaceStory, ARestThatBeganByAWrongClockIsNoLonger) {
    JoinAtStart("midnight");
    hand.SetOnline(false);
    hand.SetClockAhead(Hand::Hours(5));
    hand.EnterLevel();
    hand.LoseLevel();
    hand.ReachMenu();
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
    StandInServer::DeviceIsAhead = 2;
    hand.LoseLevel();
    hand.Wait(3);
    EXPECT_TRUE(static_cast<UserEventMidnightRace&>(Race()).IsLose());
}

TEST_F(RaceStory, AStageThatIsEnteredAgainBecauseTheFirstAnswerIsLatePays) {
    StartDuring("midnight");
    hand.Connection().Once(Mischief::Late, "race_init");
    Race().StartEvent();
    hand.Wait(0.5);
    Game::Reload(true, true);
    hand.WaitUntilEntered();
    Race().StartEvent();
    hand.ReachMenu();
    hand.Wait(InProcessTransport::LateSeconds);
    Competitor::SetScore("midnight", Race().NeedScores);
    const int before = Saved("boost_tnt");
    hand.Tap("RaceMidnightIcon/Button");
    hand.Tap("ButtonGetRwrd");
    hand.ReachMenu();
    EXPECT_EQ(Saved("boost_tnt"), before + 1);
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

TEST_F(RaceStory, TheWinnersWindowWaitsUntilTheLadderOfThePassIsClosed) {
    StartDuring("delivery", 32);
    Competitor::Join("delivery");
    GlobalPasses::CurrentCafe()->StartEvent();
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

TEST_F(RaceStory, TheCupEndsWhileItsWindowIsOpenAndPaysThePlace) {
    StartDuring("king");
    hand.Tap("RoyalCupIcon/Button");
    hand.Tap("EventEnterWindow/PlayBtn");
    hand.WaitFor<StartLevelWindow>();
    Competitor::SetScore("king", 500);
    hand.PlayLevel();
    EXPECT_GT(Game::Global->Cups->HasActiveCup()->Room.Scores(), 500);

    const std::vector<ItemCount> shown = Game::Global->Cups->HasActiveCup()->CurrentReward();
    const int coins = Count("Money1"), balls = Count("boost_lightball");
    hand.Tap("RoyalCupIcon/Button");
    hand.WaitFor<RoyalCupWindow>();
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

TEST_F(RaceStory, TheLeagueFollowsTheLastPlaceAndPaysAfterTheGameWasOff) {
    StartDuringLeague();
    hand.Tap("ButtonRoyalLeague");
    hand.Tap("ChiefLeagueEnterWindow/EnterButton");
    hand.ReachMenu();
    Competitor::SetScore("royal", 500);
    const int level = Game::User->Level();
    hand.PlayLevel();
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

TEST_F(RaceStory, LevelsArePlayedUntilTheNextLeagueBegins) {
    StartDuringLeague(1);
    const int lastLevel = Game::User->Level();
    Hand::Give(Item::STAR, 10); // more than levels have paid: the last place is done before the last level
    Game::User->Locations->TryEndLocation(true);
    Hand::Tap("ButtonBuild");
    Hand::ReachMenu();
    ServerScheduleItem& next = Game::Global->Leagues->Schedule.at(0);
    next.TimeStart = next.TimeEnd - Hand::Hours(1);
    hand.PlayLevel();
    EXPECT_EQ(Game::User->Level(), lastLevel + 1);
}

TEST_F(RaceStory, WhoHasNoLevelLeftBetweenTwoLeaguesIsToldWhatToWaitFor) {
    StartDuringLeague();
    hand.SetOnline(false);
    Competitor::WaitForEnd(hand, "royal");
    hand.ReachMenu();
    hand.Tap("BtnPlay");
    const auto words = [](const Text* text) { return text->Get() == "The league is resting"; };
    hand.WaitUntil("them beside the button's own",
                   [&] { return std::ranges::count_if(Hand::Texts(), words) == 2; });
}

TEST_F(RaceStory, WhoJoinsTheCupIsNotCalledAwayAndHearsOfTheDigLater) {
    StartDuring("fire", 52);
    hand.EnterLevel();
    Competitor::WaitForRun(hand, "king");
    hand.WinLevel();
    const auto invites = [&] { return hand.WaitFor<EventEnterWindow>()->Event()->Type(); };
    for (Reach<EventEnterWindow>(); invites() != "king"; Reach<EventEnterWindow>()) hand.Back();
    hand.Tap("EventEnterWindow/PlayBtn");
    hand.WaitFor<StartLevelWindow>();
    hand.EnterLevel();
    hand.WinLevel();
    Reach<CaribbeanPartyEnterWindow>();
}

TEST_F(RaceStory, NothingPopsUpWhileALevelIsOnItsWay) {
    StartDuring("fire", 52);
    hand.EnterLevel();
    Competitor::WaitForRun(hand, "king");
    hand.WinLevel();
    Reach<EventEnterWindow>();
    hand.Tap("EventEnterWindow/PlayBtn"); // that of the pass, which comes before the others
    hand.WaitFor<PassCafeWindow>();
    Game::TryStartLevel(); // as the play button of its rules does
    hand.WaitFor<StartLevelWindow>();
    hand.Tap("StartLevelWindow/BtnPlay");
    Hand::WaitUntil("the level", [] {
        EXPECT_FALSE(Game::Windows->GetOpenWindow<CommunityEventEnterWindow>());
        return Game::IsInGame();
    });
}

TEST_F(RaceStory, ACupThatIsLostEndsWithoutAPrize) {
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

    hand.Kill();
    hand.Start();
    hand.ReachMenu();
    EXPECT_FALSE(hand.Sees("RoyalCupIcon"));
}

TEST_F(RaceStory, ALeagueThatIsLostPaysNothingAndTheNextCanBeJoined) {
    StartDuringLeague();
    Competitor::Join("royal");
    hand.PlayLevel();
    hand.Quit();
    Competitor::WaitForEnd(hand, "royal");
    hand.Start();
    hand.ReachMenu();
    const GlobalLeague* league = GlobalLeagues::Joined();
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
    EXPECT_EQ(GlobalLeagues::Joined()->Room.Scores(), 0);
    EXPECT_TRUE(IsAtRest());
}
