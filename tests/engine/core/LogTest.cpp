/*
 * Checks that log lines and queued actions reach their receivers on the main thread. Work from
 * there runs at once, while work from another thread waits for DrainMainThreadQueue. Each thread
 * is joined before the checks, so the queue is complete by then.
 */
#include "LogRecorder.h"
#include "engine/core/Failure.h"
#include "engine/core/MainThread.h"

#include <gtest/gtest.h>
#include <thread>

TEST(Log, LinesArriveAtOnceWithKindAndPlace) {
    const auto log = Make<LogRecorder>();
    LogWarning("one");
    ASSERT_EQ(log->lines.size(), 1u);
    LogException("two", std::runtime_error("broken"));
    LogMessage("three");
    ASSERT_EQ(log->lines.size(), 3u);
    EXPECT_EQ(log->lines[0].kind, LogKind::Warning);
    EXPECT_NE(log->lines[0].place.find("LogTest.cpp:"), std::string::npos);
    EXPECT_EQ(log->lines[1].text, "two: broken");
    // Both calls stand in the same file, so the places differ only if the line is part of them.
    EXPECT_NE(log->lines[1].place, log->lines[0].place);
}

TEST(Log, LinesOfOtherThreadsArriveOnTheMainThread) {
    const auto log = Make<LogRecorder>();
    std::thread([] { LogWarning("far"); }).join();
    EXPECT_TRUE(log->lines.empty());
    DrainMainThreadQueue();
    EXPECT_TRUE(log->Has("far"));
}

TEST(Log, ListenersThatThrowOrLogDoNoHarm) {
    // Logging from within a listener would go round endlessly if that listener were told of its
    // own line again.
    Subscription noisy = LogLines().Add([](const LogLine&) { LogWarning("again"); });
    Subscription broken = LogLines().Add([](const LogLine&) { throw std::runtime_error("listener"); });
    EXPECT_NO_THROW(LogWarning("first"));
    noisy.End();
    broken.End();
}

TEST(MainThread, RunsAtOnceHereAndInOrderFromOtherThreads) {
    static std::string order;
    // A static outlives the test, so a repeated run would begin with the old letters.
    order.clear();
    RunOnMainThread([] { order += "a"; });
    EXPECT_EQ(order, "a");
    std::thread([] {
        EXPECT_FALSE(IsMainThread());
        for (const char letter : {'b', 'c', 'd'}) RunOnMainThread([letter] { order += letter; });
    }).join();
    EXPECT_EQ(order, "a");
    DrainMainThreadQueue();
    EXPECT_EQ(order, "abcd");
}

TEST(MainThread, AnActionThatThrowsLeavesTheLaterOnes) {
    static int done;
    done = 0;
    std::thread([] {
        RunOnMainThread([] { throw std::runtime_error("first"); });
        RunOnMainThread([] { ++done; });
    }).join();
    // The throw ends this drain, but the second action stays queued for the next one.
    EXPECT_THROW(DrainMainThreadQueue(), std::runtime_error);
    EXPECT_EQ(done, 0);
    DrainMainThreadQueue();
    EXPECT_EQ(done, 1);
}
