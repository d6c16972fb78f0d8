/*
 * Measures how long a press may hold the player when the server is slow, silent or failing, and
 * checks that no prize is lost or paid twice by it. Ten presses are combined with four lines,
 * which makes forty stories from one body. It gets everything ready on a good line, spoils the
 * connection just before the press, measures for a minute, then mends the connection and counts
 * the coins. A separate story at the end follows one team chest whose answer comes late.
 */
#include "stories/PrizeStory.h"

#include "core/Locker.h"
#include "engine/time/Clock.h"
#include "engine/time/Engine.h"
#include "net/GameNetwork.h"
#include "net/ServerWait.h"
#include "net/operations/EventOperations.h"
#include "net/operations/OperationWatch.h"
#include "net/operations/UserOperations.h"
#include "standin/InProcessTransport.h"
#include "ui/framework/windows/NoConnectionWindow.h"
#include "ui/windows/reward/TextRewardWindow.h"

namespace {
/// How the server answers from a press on.
struct Line {
    const char* Name;
    float Delay;
    Mischief Trouble;

    friend void PrintTo(const Line& line, std::ostream* to) { *to << line.Name; }
};

// Slow lines answer after Delay seconds. A Dead line has no delay because no answer comes at all,
// so its limit is taken from ServerWait::Longest instead.
const Line lines[] = {
    {"Slow", 3, Mischief::None},
    {"VerySlow", 8, Mischief::None},
    {"Dead", 0, Mischief::Silent},
    {"Failing", 0, Mischief::Failing},
};

struct Press {
    const char* Name;
    // Null for a press that has nothing to do with a contest. The prize to expect is then 0.
    const LateContest* Contest; ///< that is over, and was won
    std::vector<const char*> Before;
    const char* Button;
    // Multiplies the delay in the limit for the hold. With 0, the press may hold the player no
    // longer than the screen's own motion.
    int Answers = 2; ///< that the player waits for
    bool IsAfterAbsence = false;

    friend void PrintTo(const Press& press, std::ostream* to) { *to << press.Name; }
};

// The contests are picked by their position, so changing the order of that list changes what these
// presses mean.
const Press presses[] = {
    {"CollectOfCup", &contests[0], {"RoyalCupIcon/Button"}, "RoyalCupWindow/BtnContinue"},
    {"CollectOfCupOfYesterday", &contests[0], {"RoyalCupIcon/Button"}, "RoyalCupWindow/BtnContinue", 1, true},
    {"ClosedCup", &contests[0], {"RoyalCupIcon/Button"}, "RoyalCupWindow/Close", 0},
    {"FinishedRace", &contests[1], {}, "RaceTipIcon/Button"},
    {"ClaimOfWeek", &contests[2], {"RatingsButton"}, "ClaimButton"},
    {"FinishedChest", &contests[3], {}, "TeamChestIcon/Button"},
    {"CollectOfBattle", &contests[4], {"TeamBattleHUDIcon/Button"}, "TakeButton"},
    {"Rankings", nullptr, {}, "RatingsButton", 0},
    {"JoinedTeam", nullptr, {"TeamsButton"}, "Team1/BtnJoin"},
    {"FoundTeam", nullptr, {"TeamsButton"}, "BtnAutoFind", 3},
};

class SlowLineStory : public PrizeStory, public testing::WithParamInterface<std::tuple<Press, Line>> {
protected:
    // With isAway the contest ends while the game is shut and is found over at the start.
    // Otherwise the end passes in the running game, which gets five seconds to notice.
    void WinAndPassTheEnd(const LateContest& contest, bool isAway) {
        Join(contest);
        contest.Score(Game::ServiceProvider->Data()->GetGlobal());
        hand.PlayLevel();
        hand.Wait(6);
        if (isAway) hand.Quit();
        hand.Pass(run.TimeEnd + 60 - hand.Now());
        isAway ? hand.Start() : hand.Wait(5);
        hand.ReachMenu();
    }
    /// The longest time without a pause in which a player could do anything.
    static double LongestHold(double seconds) {
        // Free moments up to this length do not end a hold. Locked from 0 to 2 and from 2.3 to 4
        // counts as 4 seconds; if the second lock begins at 2.7, it counts by itself and the
        // longest is 2.
        constexpr double pause = 0.5;
        double longest = 0, heldSince = Clock::UnscaledTime(), heldUntil = heldSince;
        // The end is fixed once, because heldSince moves on whenever a new hold begins.
        for (const double end = heldSince + seconds; Clock::UnscaledTime() < end;) {
            Engine::Frame();
            if (!Game::Locker->IsLocked) continue;
            const double now = Clock::UnscaledTime();
            // The exchange stores this moment and gives back the last locked one. Free frames are
            // skipped above, so the difference is the length of the gap.
            if (now - std::exchange(heldUntil, now) > pause) heldSince = now;
            longest = std::max(longest, now - heldSince);
        }
        return longest;
    }
};
} // namespace

TEST_P(SlowLineStory, HoldsNobodyForLongAndCostsNothing) {
    const auto& [press, line] = GetParam();
    if (press.Contest) {
        WinAndPassTheEnd(*press.Contest, press.IsAfterAbsence);
    } else {
        hand.StartAt(30);
        hand.ReachMenu();
        hand.Wait(6);
        Game::User->Settings->WasCommunityJoinReward = true;
    }
    const Coins shown = press.Contest ? press.Contest->Shown() : 0, before = Saved("Money1");
    for (const char* button : press.Before) hand.Tap(button);
    if (!press.Before.empty()) hand.Wait(1);

    // Spoiled only now, so that the way to the button is not slowed and the measure covers this
    // press alone.
    hand.Connection().Delay = line.Delay;
    hand.Connection().FromNowOn(line.Trouble);
    hand.Tap(press.Button);
    constexpr double inMotion = 1.5; // what moves on the screen holds the input, too
    // For Slow and two answers the limit is 3 * 2 + 1.5 = 7.5 seconds, unless ServerWait::Longest
    // is less than 6. For Failing it is just the 1.5.
    const float each = line.Trouble == Mischief::Silent ? ServerWait::Longest : line.Delay;
    EXPECT_LE(LongestHold(60),
              inMotion + std::min(ServerWait::Longest, each * static_cast<float>(press.Answers)));

    hand.Connection().Delay = 0;
    hand.Connection().FromNowOn(Mischief::None);
    hand.ReachMenu();
    hand.WaitUntil("the connection", [] { return !Game::Network->IsOffline(); }, 120);
    // An answer that is only late must bring the prize without another press. After a lost or
    // failed one the player may have to press again, which the next lines do if coins are missing.
    if (line.Trouble == Mischief::None && shown > 0) EXPECT_GT(Saved("Money1"), before) << "by itself";
    if (Saved("Money1") - before < shown)
        for (const char* button : press.Contest->Taps) hand.Tap(button);
    hand.ReachMenu();
    // An exact match, so the second round of presses cannot have paid again. Without a contest it
    // means that the press cost nothing.
    EXPECT_EQ(Saved("Money1") - before, shown);
    EXPECT_TRUE(IsAtRest());
}

INSTANTIATE_TEST_SUITE_P(Lines, SlowLineStory,
                         testing::Combine(testing::ValuesIn(presses), testing::ValuesIn(lines)),
                         [](const auto& info) {
                             // Joins both names, for example CollectOfCup and Slow to
                             // CollectOfCupSlow, so they have to be valid in a test name.
                             return std::string(std::get<0>(info.param).Name) + std::get<1>(info.param).Name;
                         });

TEST_F(PrizeStory, ThePrizeOfATeamChestsPlaceIsShownAlsoWhenItsAnswerComesLate) {
    const LateContest& contest = contests[3];
    Join(contest);
    contest.Score(Game::ServiceProvider->Data()->GetGlobal());
    hand.PlayLevel();
    hand.Wait(6);
    hand.Pass(run.TimeEnd + 60 - hand.Now());
    hand.Wait(5);
    hand.ReachMenu();
    const Coins shown = contest.Shown(), before = Saved("Money1");
    // Slows the line at the very moment the reward is asked for, so what came before is not
    // delayed. The extra request then queues up behind it.
    OperationWatch::Asked.Add(log, [this](const Operation& operation) {
        if (!operation.Is<EventRewardOperation>()) return;
        hand.Connection().Delay = 9;
        Game::ServiceProvider->RequestPromise(OnlineOperation(), false); // and what is asked behind it waits
    });
    hand.Tap("TeamChestIcon/Button");
    // The delay lasts long enough for the window about the connection to come first. Its button is
    // pressed, and the prize must still be shown, paid once, and its icon gone.
    Reach<NoConnectionWindow>();
    hand.Tap("NoConnectionWindow/Btn");
    hand.WaitFor<TextRewardWindow>();
    hand.ReachMenu();
    EXPECT_EQ(Saved("Money1") - before, shown);
    EXPECT_FALSE(Hand::Sees("TeamChestIcon"));
    EXPECT_TRUE(IsAtRest());
}
