#include "stories/CompetitionStory.h"

#include "config/StaticData.h"
#include "config/items/Items.h"
#include "core/Game.h"
#include "events/EventRewards.h"
#include "events/GlobalData.h"
#include "events/cups/GlobalCups.h"
#include "events/races/GlobalRaces.h"
#include "events/ratings/GlobalContests.h"
#include "events/teams/UserCommunityEventTeamBattle.h"
#include "events/teams/UserCommunityEventTeamChest.h"
#include "events/teams/UserEvents.h"
#include "net/GameNetwork.h"
#include "net/IServiceProvider.h"
#include "net/records/BaseApiResponse.h"
#include "profile/UserSettings.h"
#include "social/teams/GlobalCommunities.h"
#include "social/teams/UserCommunity.h"
#include "standin/InProcessTransport.h"
#include "standin/events/EventCalendar.h"
#include "standin/teams/TeamLife.h"

namespace {
using Coins = int;

Coins CoinsIn(const std::vector<ItemCount>& prize) {
    Coins coins = 0;
    for (const ItemCount& item : prize)
        if (item.ItemId == Game::Static->Items->Money1()->Id) coins += item.Count;
    return coins;
}

Coins CoinsIn(const std::optional<ItemCount>& prize) {
    return prize ? CoinsIn(std::vector{*prize}) : 0;
}

struct LateContest {
    const char* Type;
    int Level;
    void (*Join)();
    void (*Score)(ServerGlobalData&); ///< more than anybody else has
    Coins (*Shown)();
    std::vector<const char*> Taps; ///< that take the prize

    friend void PrintTo(const LateContest& contest, std::ostream* to) { *to << contest.Type; }
};

ServerCommunityEvents& OfTeam(ServerGlobalData& global) {
    return *global.Community->Events;
}

const LateContest contests[] = {
    {"king",
     29,
     [] { Competitor::Join("king"); },
     [](ServerGlobalData& global) { global.Cups->RoyalCup->AddScores(900); },
     [] { return CoinsIn(Game::Global->Cups->All.Get("king")->CurrentReward()); },
     {"RoyalCupIcon/Button", "RoyalCupWindow/BtnContinue"}},
    {"tip",
     29,
     [] { Competitor::Join("tip"); },
     [](ServerGlobalData& global) { global.Races->Tip->AddScores(900); },
     [] {
         const UserRaceBase* race = GlobalRaces::OfType("tip");
         return race->CanTakeReward() ? CoinsIn(race->Room.RewardFor(race->Room.Place())) : 0;
     },
     {"RaceTipIcon/Button"}},
    {"weekly",
     29,
     [] { GlobalContests::Weekly()->StartEvent(); },
     [](ServerGlobalData& global) { global.Contests->Weekly->AddScores(900); },
     [] {
         const EventRoom& room = GlobalContests::Weekly()->Room;
         return CoinsIn(room.RewardFor(room.Place()));
     },
     {"RatingsButton", "ClaimButton"}},
    {"chest",
     29,
     [] { UserEvents::CommunityEventTeamChest()->StartEvent(); },
     [](ServerGlobalData& global) { OfTeam(global).TeamChestData->ProgressAdd(900); },
     [] {
         const auto* chest = UserEvents::CommunityEventTeamChest();
         Coins coins = CoinsIn(chest->GetRewardForParticipant(CurrentUid()));
         for (const auto& [number, status] : chest->GetUserChestsStatus())
             if (status == ServerCommunityEventTeamChestChestStatus::Available)
                 coins += CoinsIn(chest->RewardsOf(number));
         return coins;
     },
     {"TeamChestIcon/Button"}},
    {"battle",
     29,
     [] { UserEvents::CommunityEventTeamBattle()->StartEvent(); },
     [](ServerGlobalData& global) {
         OfTeam(global).TeamBattleData->ProgressAdd(900, Game::User->Community->Id());
     },
     [] {
         const auto* battle = UserEvents::CommunityEventTeamBattle();
         return CoinsIn(battle->TeamReward()) + CoinsIn(battle->GetRewardForParticipant(CurrentUid()));
     },
     {"TeamBattleHUDIcon/Button"}},
};

class PrizeStory : public CompetitionStory {
protected:
    void Enter(const LateContest& contest) {
        hand.SkipTo(contest.Level);
        run = EventCalendar::Upcoming(contest.Type, hand.Now());
        hand.Pass(std::max<std::int64_t>(0, run.TimeStart + 60 - hand.Now()));
        hand.Start();
        hand.ReachMenu();
        Game::User->Settings->WasCommunityJoinReward = true;
        Game::Global->Communities->GetCommunityForOffer();
        hand.Wait(2);
        hand.ReachMenu();
        contest.Join();
        hand.Wait(1);
    }
    /// And wins a level.
    void Join(const LateContest& contest) {
        Enter(contest);
        hand.PlayLevel();
        hand.Wait(6);
    }
    /// Gives what it is to bring.
    Coins WinOffline(const LateContest& contest) {
        Enter(contest);
        hand.Wait(6);
        hand.SetOnline(false);
        contest.Score(Game::ServiceProvider->Data()->GetGlobal());
        hand.PlayLevel();
        return contest.Shown();
    }
    void PassUntilNextRun(const LateContest& contest) {
        hand.Pass(EventCalendar::Upcoming(contest.Type, run.TimeEnd + 60).TimeStart + 60 - hand.Now());
    }
    void ExpectToGetWhatIsShown(const LateContest& contest) {
        const Coins shown = contest.Shown(), before = Saved("Money1");
        for (const char* button : contest.Taps) hand.Tap(button);
        hand.ReachMenu();
        EXPECT_EQ(Saved("Money1") - before, shown);
    }

    ServerScheduleItem run;
};

class LateWinStory : public PrizeStory, public testing::WithParamInterface<std::tuple<LateContest, bool>> {};
} // namespace

/// Levels were won offline, and the server hears of them when the event is over.
TEST_P(LateWinStory, PaysWhatIsShown) {
    const auto& [contest, doesCount] = GetParam();
    Join(contest);

    hand.SetOnline(false);
    contest.Score(Game::ServiceProvider->Data()->GetGlobal());
    hand.PlayLevel();
    const Coins ofFirst = contest.Shown();
    hand.Pass(run.TimeEnd + 60 - hand.Now());
    for (int i = 0; i < 50 && !doesCount; ++i) hand.Connection().AnswerOnce("{}", "profile");
    hand.SetOnline(true);
    hand.WaitUntil("the connection", [] { return !Game::Network->IsOffline(); }, 120);
    hand.Wait(10);
    hand.ReachMenu();

    EXPECT_EQ(contest.Shown() == ofFirst, doesCount);
    ExpectToGetWhatIsShown(contest);
}

INSTANTIATE_TEST_SUITE_P(Events, LateWinStory, testing::Combine(testing::ValuesIn(contests), testing::Bool()),
                         [](const auto& info) {
                             const char* verdict = std::get<1>(info.param) ? "Counts" : "DoesNotCount";
                             return std::get<0>(info.param).Type + std::string(verdict);
                         });

/// Levels were won offline, and the server hears of them when the next run has begun: of that the device
/// would hear before it has told of its own points.
TEST_P(LateWinStory, IsPaidDuringTheNextRun) {
    const auto& [contest, isAnswerLate] = GetParam();
    const Coins won = WinOffline(contest), before = Saved("Money1");
    hand.Quit();
    PassUntilNextRun(contest);
    hand.SetOnline(isAnswerLate);
    hand.Launch();
    if (isAnswerLate) hand.Connection().Once(Mischief::Late, "info_server");
    hand.WaitUntilEntered();
    hand.Wait(5);
    hand.SetOnline(true);
    hand.Wait(20);
    hand.ReachMenu();
    if (contest.Shown() > 0) ExpectToGetWhatIsShown(contest); // or its window has come by itself
    EXPECT_GE(Saved("Money1") - before, won);
}

TEST_P(LateWinStory, IsPaidDuringTheNextRunAlsoWhenTheFirstReportOfItFails) {
    const auto& [contest, isSilent] = GetParam();
    const Coins won = WinOffline(contest), before = Saved("Money1");
    PassUntilNextRun(contest);
    hand.Connection().Once(isSilent ? Mischief::Silent : Mischief::Failing, "profile");
    hand.SetOnline(true);
    hand.Wait(40);
    hand.ReachMenu();
    if (contest.Shown() > 0) ExpectToGetWhatIsShown(contest);
    EXPECT_GE(Saved("Money1") - before, won);
}

/// Pushes may be lost, and a server needn't send any.
TEST_F(PrizeStory, ATeamChestKnowsWhatTheOthersHaveWonBeforeItShowsAPrize) {
    const LateContest& contest = contests[3];
    Join(contest);
    hand.Pass(run.TimeEnd + 60 - hand.Now());
    hand.Wait(10);
    hand.ReachMenu();
    const Coins due = contest.Shown();

    ServerGlobalData& known = Game::ServiceProvider->Data()->GetGlobal();
    for (auto& [uid, points] : OfTeam(known).TeamChestData->UsersScore)
        if (uid != CurrentUid()) points = 0;
    Game::Global->Update(&known, false);
    EXPECT_GT(contest.Shown(), due);
    EventRewards::PrepareEnd(run.TimeEnd);
    hand.Wait(2);
    EXPECT_EQ(contest.Shown(), due);
    ExpectToGetWhatIsShown(contest);
}

TEST_F(PrizeStory, WhoJoinedTheNextRunWhileTheClockWasAheadIsPaidForThePresentOne) {
    const LateContest& contest = contests[3];
    Enter(contest);
    hand.Pass(Hand::Days(7));
    hand.Wait(5);
    contest.Join();
    hand.Wait(5);
    hand.Pass(-Hand::Days(7));
    hand.Wait(5);
    contest.Score(Game::ServiceProvider->Data()->GetGlobal());
    hand.PlayLevel();
    hand.Pass(run.TimeEnd + 60 - hand.Now());
    hand.Wait(10);
    hand.ReachMenu();
    ASSERT_GT(contest.Shown(), 0);
    ExpectToGetWhatIsShown(contest);
}

TEST_F(PrizeStory, PointsStayWithTheTeamThatTheyWereEarnedFor) {
    const LateContest& contest = contests[4];
    Join(contest);
    EXPECT_GT(UserEvents::CommunityEventTeamBattle()->Score(), 0);

    // Another device of the player changes teams.
    hand.SetOnline(false);
    const StandInTeams teams(hand.Server());
    const int former = Game::User->Community->Id(), next = former == 1 ? 2 : 1;
    TeamLife(hand.Server(), teams.Require(former), hand.Now()).Leave(CurrentUid());
    TeamLife(hand.Server(), teams.Require(next), hand.Now()).Enter(CurrentUid());
    hand.SetOnline(true);
    hand.WaitUntil("the next team", [&] { return Game::User->Community->Id() == next; }, 120);
    contest.Join();
    hand.Wait(3);
    EXPECT_EQ(UserEvents::CommunityEventTeamBattle()->Score(), 0);
}
