/*
 * Checks when the player's rewards are paid, how much they bring and that they are not paid twice.
 * Pass moves the clock, Restart rebuilds the player from what was kept, and Receive or Update
 * brings in a server record. The player starts with 500 coins, which the expected sums include.
 * Windows are replaced through AnswerInstead for as long as its result lives.
 */
#include "PlayerTest.h"

#include "config/Settings.h"
#include "config/events/MarathonChests.h"
#include "config/levels/LevelProbs.h"
#include "config/levels/LevelsData.h"
#include "core/Screens.h"
#include "gameplay/level/GameStats.h"
#include "net/records/ServerGameTasks.h"
#include "profile/RewardScreens.h"
#include "profile/UserData.h"
#include "profile/UserSettings.h"
#include "profile/UserWinBonusData.h"
#include "profile/rewards/UserGameTasks.h"
#include "profile/rewards/UserMarathonChests.h"
#include "profile/rewards/UserReturnRewardTool.h"
#include "profile/rewards/UserTimeRewards.h"
#include "profile/rewards/UserWheel.h"

namespace {
constexpr int WheelToken = 90;

class UserRewardsTest : public PlayerTest {
protected:
    // Gives progress, wins needed and tokens held, in this order. It goes through User() on each
    // call, so it can be used again after Restart.
    static auto Wheel() {
        return std::tuple(User().Wheel->WheelProgress(), User().Wheel->WheelProgressNeed(),
                          Count(WheelToken));
    }
};
} // namespace

TEST_F(UserRewardsTest, WinsEarnATokenOfTheWheelAndADayLaterItBeginsAnew) {
    // Comes before level 10 is set and must not count: the first row below still expects a
    // progress of 1.
    User().Wheel->OnLevelWon();
    SetLevel(10);
    // The third win makes 3 of 3, pays a token and moves on to a step that needs 4. A fourth win
    // at the same moment changes nothing.
    for (const auto& [progress, need, tokens] : {std::tuple(1, 3, 0), {2, 3, 0}, {0, 4, 1}, {0, 4, 1}}) {
        User().Wheel->OnLevelWon();
        EXPECT_EQ(Wheel(), std::tuple(progress, need, tokens));
    }
    // After exactly 86400 seconds the wheel still needs 4; one second more takes it back to the
    // first step, which needs 3. The token stays in both cases.
    for (const auto& [seconds, need] : {std::pair(86400, 4), {1, 3}}) {
        Pass(seconds);
        Restart();
        EXPECT_EQ(Wheel(), std::tuple(0, need, 1));
    }
    User().Settings->LastWheelProgressStep = 70;
    EXPECT_EQ(User().Wheel->WheelProgressNeed(), 6);
}

TEST_F(UserRewardsTest, NeitherTheWheelNorTheDailyChestsWaitForATimeThatAWrongClockHasNoted) {
    constexpr std::int64_t nextMonth = Start + 30 * GameTime::ONE_DAY_SECONDS;
    SetLevel(10);
    // This time and the start of the wheel lie 30 days ahead. Still, the wheel must drop step 2 at
    // once, and the chests must open after one day, not after thirty-one.
    Profile().GetMarathon().LastReceiveTime = nextMonth;
    User().Settings->LastWheelProgressStep = 2;
    User().Settings->LastWheelStartTime = nextMonth;
    for (const bool isNextDay : {false, true}) {
        Restart();
        EXPECT_EQ(Wheel(), std::tuple(0, 3, 0));
        EXPECT_EQ(User().MarathonChests->HaveTodayReward(), isNextDay);
        Pass(GameTime::ONE_DAY_SECONDS);
    }
}

TEST_F(UserRewardsTest, OnUsualDaysTheDailyChestsBringWhateverTheyShow) {
    SetLevel(12);
    Give(Coins, 1000);
    std::map<std::string, int> taken, shown;
    for (int day = 0; day < 60; ++day) {
        Pass(GameTime::ONE_DAY_SECONDS);
        Restart();
        UserMarathonChests& chests = *User().MarathonChests;
        ASSERT_TRUE(chests.HaveTodayReward());
        ++taken[WriteJson(*chests.UserReward)];
        for (const auto& other : chests.OtherRewards) ++shown[WriteJson(other)];
        chests.GetReward();
    }
    // Operator [] gives 0 for a missing key, so a prize that was shown but never taken fails here
    // instead of being passed over.
    for (const auto& [prize, times] : shown) EXPECT_GT(taken[prize], 5) << prize;
}

TEST_F(UserRewardsTest, AWheelWithoutStepsGivesNothing) {
    Game::Settings->WheelLevels.clear();
    SetLevel(10);
    User().Wheel->OnLevelWon();
    // A need of 0 is met by any progress, so the win has to be kept from paying a token.
    EXPECT_EQ(Wheel(), std::tuple(0, 0, 0));
}

TEST_F(UserRewardsTest, TheWinBonusGrowsFromItsLevelOn) {
    UserWinBonusData& bonus = *User().MouseBonus;
    for (const auto& [level, progress, isEmpty, isMax] : {std::tuple(9, bonus.Max(), true, false),
                                                          {10, 0, true, false},
                                                          {10, 1, false, false},
                                                          {10, bonus.Max(), false, true}}) {
        SetLevel(level);
        const ServerWinBonus record{.Progress = progress};
        bonus.Update(&record);
        EXPECT_EQ(std::pair(bonus.IsEmpty(), bonus.IsMax()), std::pair(isEmpty, isMax))
            << level << " " << progress;
        // Follows the progress alone: in the first row IsEmpty is true at level 9, yet the items
        // are there.
        EXPECT_EQ(bonus.BonusItems().empty(), progress == 0);
    }
    // This is the progress of the third row; the Max of the last row has not been noted as shown.
    EXPECT_EQ(bonus.LastShownProgress, 1);
}

TEST_F(UserRewardsTest, AFullWinBonusMakesLevelsHarderForWhoIsAheadOfTheSection) {
    // Nine levels from the 11th on, for at least ten attempts.
    for (const auto& [timeToLive, attempts, extra, isHarder] :
         {std::tuple(0, 4, 0, true), {0, 5, 0, false}, {0, 5, 1, true}, {1, 4, 0, false}}) {
        // The level in the section stays at 4 while the rest varies. With 4 attempts the player is
        // ahead and levels get harder, with 5 not, and one extra required attempt makes 5 too few
        // again. A time of 1 instead of 0 turns this off even with 4 attempts.
        Profile().GetLevelData().EasyLevelIdInSection = 4;
        Profile().GetLevelData().EasyAttemptsCountInSection = attempts;
        Profile().GetLevelData().EasyAddMinAttemptsInSection = extra;
        SetLevel(11);
        const ServerWinBonus record{User().MouseBonus->Max(), timeToLive};
        User().MouseBonus->Update(&record);
        EXPECT_EQ(User().MouseBonus->NeedComplicationLevel(), isHarder) << timeToLive << attempts << extra;
    }
}

TEST_F(UserRewardsTest, AGiftForComingBackIsGivenOnceAlsoWithoutAServer) {
    int chests = 0;
    const auto chest = RewardScreens::ShowChest.AnswerInstead([&](const ChestReward&) {
        ++chests;
        return Promise<>::Resolved();
    });
    // Built once, before the clock moves, so each later Receive repeats the same two moments,
    // Start + 100 and Start + 200.
    const std::string list = R"({"user":{"return_reward":[{"tm":)" + In(100) +
                             R"(,"reward":[{"id":1,"cnt":10}]},{"tm":)" + In(200) +
                             R"(,"reward":[{"id":1,"cnt":30}]}]}})";
    Receive(list);
    // The clock reads 99, 100, 150, 200 and 1200. The gifts of 10 and 30 are due at their exact
    // second, and the repeated list must not bring them again.
    for (const auto& [seconds, coins] : {std::pair(99, 500), {1, 510}, {50, 510}, {50, 540}, {1000, 540}}) {
        Pass(seconds);
        Restart();
        Receive(list);
        UserReturnRewardTool::Check();
        EXPECT_EQ(Count(Coins), coins) << GameTime::Now() - Start;
    }
    EXPECT_EQ(chests, 2);
}

TEST_F(UserRewardsTest, TheNextGiftForComingBackComesWithoutAConnectionToo) {
    Receive(R"({"user":{"return_reward":[{"tm":)" + In(100) + R"(,"reward":[{"id":1,"cnt":10}]},{"tm":)" +
            In(200) + R"(,"reward":[{"id":1,"cnt":30}]}]}})");
    // The list came just once, so the second gift has to outlast the restarts. The first is due by
    // 101 seconds, the second by 202, and at 303 none is left.
    for (const int coins : {510, 540, 540}) {
        Pass(101);
        Restart();
        UserReturnRewardTool::Check();
        EXPECT_EQ(Count(Coins), coins);
    }
}

TEST_F(UserRewardsTest, ANewerListDoesNotPushBackAGiftThatIsDue) {
    for (const int seconds : {0, 500})
        Receive(R"({"user":{"return_reward":[{"tm":)" + In(seconds) + R"(,"reward":[{"id":1,"cnt":10}]}]}})");
    {
        // Holds until the end of this block. A running lesson delays the gift but must not lose
        // it.
        const auto lesson = Screens::IsAnyTutorActive.AnswerInstead([] { return true; });
        UserReturnRewardTool::Check();
        EXPECT_EQ(Count(Coins), 500);
    }
    UserReturnRewardTool::Check();
    EXPECT_EQ(Count(Coins), 510);
    EXPECT_EQ(UserReturnRewardTool::GetCurrent().at(0).TimeWhen, Start + 500);
}

TEST_F(UserRewardsTest, TheThreeChestsComeToThoseWhoHavePlayedAndPayOnce) {
    const auto window =
        UserMarathonChests::ShowWindow.AnswerInstead([] { return User().MarathonChests->GetReward(); });
    Profile().GetMarathon().UserReward = {{Coins, 40}};
    User().MarathonChests->Update(&Profile().GetMarathon());
    User().WasRegisterFromServer = false;
    // Level 1 pays nothing, level 2 pays the 40, and level 3 finds them already taken. Check
    // resolves in all three rows.
    for (const auto& [level, coins] : {std::pair(1, 500), {2, 540}, {3, 540}}) {
        SetLevel(level);
        EXPECT_TRUE(User().MarathonChests->Check().IsResolved());
        EXPECT_EQ(Count(Coins), coins);
    }
    EXPECT_TRUE(User().MarathonChests->RewardsReceived());
}

TEST_F(UserRewardsTest, TasksArePaidBeforeNewOnesComeAndAFailureHoldsNothingUp) {
    UserGameTasks& tasks = *User().Tasks;
    EXPECT_TRUE(tasks.GenerateTasksIfNeeded().IsRejected());
    // Called to empty the record of sent requests, so that the checks below see only later ones.
    server->Sent();
    server->Answers = {{"task_generate", "{}"}, {"task_rwrd", "{}"}};
    // Task 1 stands at 2 of 3 and task 2 at 3 of 3, so just the second has a reward waiting.
    const auto record =
        ReadJson<ServerGameTasks>(R"({"tasks":{"1":{"need_cnt":3,"cnt":2},"2":{"need_cnt":3,"cnt":3}}})");
    tasks.Update(&record);

    EXPECT_TRUE(tasks.GenerateTasksIfNeeded().IsResolved());
    EXPECT_EQ(server->Sent(), "");
    EXPECT_TRUE(tasks.GetRewardsForFinishedTasksIfAny().IsResolved());
    EXPECT_EQ(server->Sent(), "task_rwrd task_generate");
    EXPECT_EQ(server->RequestOf("task_rwrd")["id"].Integer(), 2);
}

TEST_F(UserRewardsTest, HardLevelsAreJudgedByTheirOwnAttempts) {
    // Two of them from the 21st on, for at least three attempts.
    Game::Static->LevelProbs->Get(21)->Hard = true;
    const ServerWinBonus full{User().MouseBonus->Max()};
    User().MouseBonus->Update(&full);
    for (const auto& [attempts, isHarder] : {std::pair(0, true), {1, false}}) {
        // The bonus is full in both rows, so the answer turns on this count: 0 is too few, 1 is
        // enough.
        Profile().GetLevelData().HardAttemptsCountInSection = attempts;
        SetLevel(21);
        EXPECT_EQ(User().MouseBonus->NeedComplicationLevel(), isHarder) << attempts;
    }
}

TEST_F(UserRewardsTest, TheChestsOfAPlaceFillWithTheClock) {
    UserTimeRewards& chests = *User().TimeRewards;
    const ServerTimeRewards record{{{"hourly", Start + 10}, {"daily", Start + 500}}};
    chests.Update(&record);
    // At 9 seconds neither chest is ready, at 10 the hourly one is. One ready chest is enough, as
    // the daily one comes at 500.
    for (const auto& [seconds, isFull] : {std::pair(9, false), {1, true}}) {
        Pass(seconds);
        EXPECT_EQ(chests.CanGetReward(), isFull);
    }
    // The answer holds both the drop of 5 and the resulting balance, so the coins must end at 505
    // and not at 510.
    server->Answers["time_rwrd_get"] = R"({"drop":[{"drop":[{"id":1,"cnt":5}]}],"user":{"items":{"1":505}}})";
    EXPECT_EQ(chests.GetReward("hourly").Get().at(0).Count, 5);
    EXPECT_EQ(Count(Coins), 505);
}
