/*
 * Feeds a pass to the client as server JSON and checks what its model makes of points, premium and
 * time. Running builds that message for the tests that vary the points, and Cafe() then reads the
 * model which came of it. The test that takes rewards puts the same pass into Profile() as well,
 * so that both sides start alike.
 */
#include "PlayerTest.h"
#include "engine/time/Engine.h"
#include "events/passes/GlobalPasses.h"
#include "net/operations/PassOperations.h"

namespace {
class UserPass : public PlayerTest {
protected:
    /// Steps end at 0, 10, 30 and, for want of a number, 30 again; those of the cash box at 35 and 45.
    void Running(int points, bool isPremium) {
        // Lies 100 ahead, so Pass(101) goes just beyond the end of the pass.
        const std::int64_t end = GameTime::Now() + 100;
        Receive(R"({"global":{"pass":{"schedule":[{"id":5,"type":"cafe","stime":1,"etime":)" +
                std::to_string(end) + R"(}],"cafe":{"id":5,"c":)" + std::to_string(points) + R"(,"p":)" +
                (isPremium ? "true" : "false") +
                R"(,"cr":{"0":true},"trh":{"i":3,"need":[0,10,20],"cashbox_need":[5,10]}}}}})");
    }
    // Dereferences the current pass, so a message with a schedule must have been received before.
    static UserPassCafe& Cafe() { return *GlobalPasses::CurrentCafe(); }
};

// 34 points are 4 into the cash box's first step of 5, and 35 fill it. The cash box itself counts
// only whole steps: 0 at 34, 5 at 35 and 15 at 45. Points beyond 45 add nothing.
TEST_F(UserPass, PointsFallIntoTheSavedStepsAndThenIntoTheCashbox) {
    const struct {
        int points;
        const char* stage;
        int progress, need, inCashbox;
    } rows[] = {{0, "1", 0, 10, 0}, {9, "1", 9, 10, 0}, {10, "2", 0, 20, 0},  {30, "", 0, 5, 0},
                {34, "", 4, 5, 0},  {35, "", 0, 10, 5}, {45, "", 10, 10, 15}, {99, "", 10, 10, 15}};
    for (const auto& row : rows) {
        SCOPED_TRACE(row.points);
        Running(row.points, true);
        EXPECT_EQ(Cafe().GetStage(row.points), row.stage);
        EXPECT_EQ(Cafe().GetThresholdProgress(row.points), row.progress);
        EXPECT_EQ(Cafe().GetThresholdNeed(row.points), row.need);
        EXPECT_EQ(Cafe().Cashbox.Progress(), row.inCashbox);
        EXPECT_EQ(Cafe().IsTotalCompleted(), row.points >= 45);
        EXPECT_EQ(Cafe().Cashbox.CanTakeReward(), row.points >= 45);
        // Index 3 has no number in "need" and ends at 30 like the step before it.
        EXPECT_EQ(Cafe().GetThresholdAt(3)->Premium.CanTake(), row.points >= 30);
    }
}

TEST_F(UserPass, WithoutPremiumItsRewardsAndTheCashboxStayLocked) {
    // 9 points reach only the step at 0, which the message already marks under "cr".
    Running(9, false);
    EXPECT_FALSE(Cafe().CanTakeReward());
    Running(99, false);
    EXPECT_TRUE(Cafe().GetThresholdAt(1)->Regular.CanTake());
    EXPECT_FALSE(Cafe().GetThresholdAt(1)->Premium.CanTake());
    EXPECT_FALSE(Cafe().Cashbox.CanTakeReward());
}

TEST_F(UserPass, WhoHasTheAvatarGetsCoinsAndIsToldSo) {
    constexpr int Avatar = 105;
    // One avatar, or 500 coins for a player who has it already.
    const std::string step = R"([{"id":105,"cnt":1,"alt":{"id":1,"cnt":500}}])";
    const std::string passes = R"({"schedule":[{"id":5,"type":"cafe","stime":1,"etime":)" + In(100) +
                               R"(}],"cafe":{"id":5,"c":99,"trh":{"i":2,"need":[0,10,20],"reward":[)" + step +
                               "," + step + "," + step + "]}}}";
    Profile().GetPasses() = ReadJson<ServerPasses>(passes);
    Receive(R"({"global":{"pass":)" + passes + "}}");
    const int coinsBefore = Count(Coins);
    const auto shown = [](const std::vector<ItemCount>& reward) {
        return reward.at(0).CheckAlternatives().ItemId;
    };
    EXPECT_EQ(shown(Cafe().TakeReward(Cafe().GetThresholdAt(0)->Regular).Get()), Avatar);
    EXPECT_EQ(shown(Cafe().TakeReward(Cafe().GetThresholdAt(1)->Regular).Get()), Coins);
    // Ending the pass gives the third step, which nobody took. With the second step that makes the
    // 1000 coins below.
    EXPECT_EQ(shown(SendAndApply(PassEndOperation(5, "cafe")).Get()->Reward), Coins);
    EXPECT_EQ(Count(Avatar), 1);
    EXPECT_EQ(Count(Coins), coinsBefore + 1000);
}

TEST_F(UserPass, AHalfFullCashboxOpensWhenTheTimeIsOver) {
    // Past the first step of the cash box at 35, but short of the last at 45.
    Running(36, true);
    EXPECT_FALSE(Cafe().Cashbox.CanTakeReward());
    Pass(101);
    EXPECT_TRUE(Cafe().Cashbox.CanTakeReward());
    EXPECT_TRUE(Cafe().NeedShowIcon());
}

TEST_F(UserPass, ItsTutorialDoesNotWaitForAnIconThatNeverComes) {
    const auto needed = UserPassCafe::IsTutorNeed.AnswerInstead([] { return true; });
    Receive(R"({"global":{"pass":{"schedule":[{"id":5,"type":"cafe","stime":1,"etime":)" + In(100) + "}]}}}");
    const Promise<> afterLevel = Cafe().OnLevelEnd();
    // Time enough for the wait to end by itself. A promise still pending here would hold up what
    // follows the level.
    Engine::RunSeconds(3);
    EXPECT_TRUE(Cafe().IsActive());
    EXPECT_TRUE(afterLevel.IsResolved());
}
} // namespace
