/*
 * Checks that GenerateNewTasks deals three different tasks of the rank asked for, and that a task
 * is complete once its Count reaches NeedCount. The tables are put into Game::Static by hand after
 * Load, and one record is dealt to repeatedly, each deal replacing the last.
 */
#include "net/records/ServerGameTasks.h"

#include "config/ConfigTest.h"
#include "config/progress/GameTask.h"

#include <set>

using ServerGameTasksTest = ConfigTest;

TEST_F(ServerGameTasksTest, ThreeEasyTasksOfThreeTypesAreDealt) {
    Load("{}");
    ServerGameTasks dealt;
    dealt.GenerateNewTasks(1);
    EXPECT_TRUE(dealt.Tasks.Empty()) << "there is nothing to deal from";

    Game::Static->TaskTypes = Make<GameTaskTypes>(ReadJson<GameTaskTypes::Map>(R"({
        "1": {"id": 1, "#id": "Win_Total"}, "2": {"id": 2, "#id": "Play"},
        "3": {"id": 3, "#id": "Chest"}, "4": {"id": 4, "#id": "Money_Get"}})"));
    // In rank 1 the type equals the id and the count is ten times the id, which the checks below
    // rely on. Task 5 would break both.
    Game::Static->Tasks = Make<GameTasks>(ReadJson<GameTasks::Map>(R"({
        "1": {"id": 1, "rank": 1, "target": {"task": 1, "cnt": 10}},
        "2": {"id": 2, "rank": 1, "target": {"task": 2, "cnt": 20}},
        "3": {"id": 3, "rank": 1, "target": {"task": 3, "cnt": 30}},
        "4": {"id": 4, "rank": 1, "target": {"task": 4, "cnt": 40}},
        "5": {"id": 5, "rank": 2, "target": {"task": 1, "cnt": 99}}})"));
    std::set<int> everDealt;
    // A deal leaves out one of the four tasks, so it takes many rounds to see them all.
    for (int round = 0; round < 60; ++round) {
        dealt.GenerateNewTasks(1);
        std::set<int> ids;
        for (const auto& [slot, task] : dealt.Tasks) {
            ids.insert(task.Id);
            EXPECT_EQ(task.NeedCount, task.Id * 10);
            EXPECT_EQ(dealt.GetByType(task.Id), &task);
        }
        ASSERT_EQ(ids.size(), 3u);
        everDealt.merge(ids);
    }
    EXPECT_THAT(everDealt, testing::ElementsAre(1, 2, 3, 4));

    EXPECT_FALSE(dealt.HasCompletedTask());
    dealt.Tasks[3].Count = dealt.Tasks[3].NeedCount;
    EXPECT_TRUE(dealt.HasCompletedTask());
}
