/*
 * Checks that finished tasks and timed chests pay once. TaskStory starts the game and reaches the
 * menu, then the stories call the models and let Succeeds turn their promises into yes or no, and
 * balances are compared as saved and as shown.
 */
#include "stories/StoryTest.h"

#include "config/StaticData.h"
#include "config/items/Items.h"
#include "net/operations/ItemOperations.h"
#include "profile/SendAndApply.h"
#include "profile/UserData.h"
#include "profile/rewards/UserGameTasks.h"
#include "profile/rewards/UserTimeRewards.h"

namespace {
/// No screen shows the server's tasks and chests, so the models are asked.
class TaskStory : public StoryTest {
protected:
    TaskStory() {
        hand.StartAt(4);
        hand.ReachMenu();
    }
    template <class T>
    bool Succeeds(Promise<T> request) {
        // The game has to go on running for the request to settle, so this waits through hand
        // instead of blocking. A rejected promise ends the wait too and gives false.
        hand.WaitUntil("the server", [&] { return !request.IsPending(); });
        return request.IsResolved();
    }
};
} // namespace

TEST_F(TaskStory, WhatWasDoneInADayIsPaidOnce) {
    UserGameTasks& tasks = *Game::User->Tasks;
    ASSERT_TRUE(Succeeds(tasks.GenerateTasksIfNeeded()));
    EXPECT_FALSE(tasks.HasAnyFinished());
    hand.Give(Item::BOOST_GLOVE, 2);
    for (int i = 0; i < 2; ++i)
        SendAndApply(ItemUseOperation(Game::Static->Items->Get(Item::BOOST_GLOVE), 1));
    hand.Wait(6);

    tasks.TEST_TIME();
    ASSERT_TRUE(Succeeds(tasks.GenerateTasksIfNeeded()));
    EXPECT_TRUE(tasks.HasAnyFinished());
    const int coins = Saved(Item::MONEY1);
    // The second round has nothing left to pay, yet its request must succeed as well: with 500
    // coins at first, both rounds expect 600.
    for (int i = 0; i < 2; ++i) {
        ASSERT_TRUE(Succeeds(tasks.GetRewardsForFinishedTasksIfAny()));
        EXPECT_EQ(Saved(Item::MONEY1), coins + 100);
    }
    EXPECT_EQ(Count(Item::MONEY1), coins + 100);
}

TEST_F(TaskStory, AChestIsEmptyUntilItsTimeHasCome) {
    UserTimeRewards& chests = *Game::User->TimeRewards;
    const int coins = Saved(Item::MONEY1);
    EXPECT_TRUE(Succeeds(chests.GetReward("hourly")));
    EXPECT_GT(chests.GetTimeLeft("hourly"), 3500);
    EXPECT_EQ(chests.GetProgress("hourly"), 0) << "no table says how long it takes";
    Expect("Wrong time");
    EXPECT_FALSE(Succeeds(chests.GetReward("hourly")));
    EXPECT_EQ(Saved(Item::MONEY1), coins + 10);
    EXPECT_EQ(Count(Item::MONEY1), coins + 10);
}
