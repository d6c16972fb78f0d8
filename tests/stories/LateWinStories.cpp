/*
 * Has points won offline, or a team changed, around the end of an event's run, and checks that the
 * prize that is shown is the prize that is paid. Typically a story joins a contest, scores, moves
 * the clock past run.TimeEnd, lets the connection come back in a chosen way and compares
 * contest.Shown with the saved coins. The order matters: what goes wrong with the connection is
 * set up before the request that it is meant for.
 */
#include "stories/PrizeStory.h"

#include "events/EventRewards.h"
#include "net/GameNetwork.h"
#include "standin/InProcessTransport.h"
#include "standin/teams/TeamChanges.h"
#include "ui/windows/teams/team/CommunityConfirmWindow.h"

namespace {
// The bool means something else in each test: whether the points count, whether an answer is late,
// whether a report stays silent. The names of the cases, Counts and DoesNotCount, follow the first
// of them.
class LateWinStory : public PrizeStory, public testing::WithParamInterface<std::tuple<LateContest, bool>> {};
class TeamPrizeStory : public PrizeStory, public testing::WithParamInterface<LateContest> {};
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
    // Only where the points shall not count: 50 empty answers stand ready for the reports. They
    // are lined up while offline, before the first report can go out.
    for (int i = 0; i < 50 && !doesCount; ++i) hand.Connection().AnswerOnce("{}", "profile");
    hand.SetOnline(true);
    hand.WaitUntil("the connection", [] { return !Game::Network->IsOffline(); }, 120);
    hand.Wait(10);
    hand.ReachMenu();

    // Points that count leave the shown prize as it was; otherwise it must change.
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
    // Either the game starts connected and an answer is held back, or it starts without a
    // connection.
    hand.SetOnline(isAnswerLate);
    hand.Launch();
    if (isAnswerLate) hand.Connection().Once(Mischief::Late, "info_server");
    hand.WaitUntilEntered();
    hand.Wait(5);
    hand.SetOnline(true);
    hand.Wait(20);
    hand.ReachMenu();
    if (contest.Shown() > 0) ExpectToGetWhatIsShown(contest); // or its window has come by itself
    // The coins from before were read ahead of the quit, so that a prize counts however it was
    // paid.
    EXPECT_GE(Saved("Money1") - before, won);
}

TEST_P(LateWinStory, IsPaidDuringTheNextRunAlsoWhenTheFirstReportOfItFails) {
    const auto& [contest, isSilent] = GetParam();
    const Coins won = WinOffline(contest), before = Saved("Money1");
    PassUntilNextRun(contest);
    // Set while offline, so that it meets the first report after the connection returns.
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
    // Makes the device forget the others' points, as if no push had come.
    for (auto& [uid, points] : OfTeam(known).TeamChestData->UsersScore)
        if (uid != CurrentUid()) points = 0;
    Game::Global->Update(&known, false);
    // With the others at zero the prize looks too large, until PrepareEnd has brought their points
    // back.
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
    // Back in the present run, with the next one already joined; the points below belong to the
    // present.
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
    // Switches between teams 1 and 2: from 1 to 2, from any other to 1.
    const int former = Game::User->Community->Id(), next = former == 1 ? 2 : 1;
    TeamChanges(hand.Server(), teams.Require(former), hand.Now()).Leave(CurrentUid());
    TeamChanges(hand.Server(), teams.Require(next), hand.Now()).Enter(CurrentUid());
    hand.SetOnline(true);
    hand.WaitUntil("the next team", [&] { return Game::User->Community->Id() == next; }, 120);
    contest.Join();
    hand.Wait(3);
    EXPECT_EQ(UserEvents::CommunityEventTeamBattle()->Score(), 0);
}

TEST_P(TeamPrizeStory, ComesByItselfWhenThePlayerLeavesAndIsOfferedNoMore) {
    const LateContest& contest = GetParam();
    const std::string icon = contest.Taps.front();
    Join(contest);
    hand.Pass(run.TimeEnd + 60 - hand.Now());
    hand.Wait(10);
    hand.ReachMenu();
    const Coins due = contest.Shown(), before = Saved("Money1");
    // Without a prize on offer at this point, its coming by itself would prove nothing.
    ASSERT_TRUE(due > 0 && hand.Sees(icon));
    CommunityConfirmWindow::AskAndLeave();
    hand.Tap("BtnConfirm");
    hand.Wait(3);
    hand.ReachMenu();
    EXPECT_EQ(Saved("Money1") - before, due);
    EXPECT_FALSE(hand.Sees(icon));
}

INSTANTIATE_TEST_SUITE_P(Of, TeamPrizeStory, testing::Values(contests[3], contests[4]),
                         [](const auto& info) { return std::string(info.param.Type); });
