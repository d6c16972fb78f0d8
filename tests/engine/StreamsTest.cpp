/*
 * Checks when frame streams, intervals and waits tick and when they stop. Subscriptions belong to
 * an owner, here a counted Ears object that adds up what it hears, and the tests move time on by
 * frames or seconds.
 */
#include "engine/time/Streams.h"
#include "EngineTest.h"
#include "engine/time/Clock.h"
#include "engine/time/DelayedCall.h"

using StreamsTest = EngineTest;

namespace {
struct Ears : Counted {
    int heard = 0;
    Subscription inner;
};
} // namespace

TEST_F(StreamsTest, FramesNeverTickInTheFrameOfSubscribing) {
    const auto ears = Make<Ears>();
    Streams::EveryFrame(ears, [&] {
        // Subscribed during the first frame, the inner stream is heard from the second.
        if (!ears->inner.Active()) ears->inner = Streams::EveryFrame(ears, [&] { ++ears->heard; });
    });
    Engine::Frame();
    EXPECT_EQ(ears->heard, 0);
    Engine::Frame();
    EXPECT_EQ(ears->heard, 1);
    ears->inner.End();
    Engine::Frame();
    EXPECT_EQ(ears->heard, 1);
}

TEST_F(StreamsTest, WhatAnEndedStreamHeldMayStartOthersAsItGoes) {
    const auto ears = Make<Ears>();
    for (int i = 0; i < 40; ++i) {
        // The deleter runs when the last copy goes, that of the ended handler included, and
        // subscribes nine more streams. Each of the 360 is heard once within the two frames.
        const std::shared_ptr<int> held(new int, [e = ears.Get()](int* last) {
            delete last;
            for (int more = 0; more < 9; ++more) Streams::EveryFrame(e, [e] { ++e->heard; });
        });
        Streams::EveryFrame(ears, [held] {}).End();
    }
    Engine::RunFrames(2);
    EXPECT_EQ(ears->heard, 40 * 9);
}

TEST_F(StreamsTest, WaitsCountFramesAndScaledSeconds) {
    EXPECT_TRUE(Streams::NextFrame(0).IsResolved());
    const auto third = Streams::NextFrame(3), negative = DelayedCall::Wait(-1, nullptr),
               second = DelayedCall::Wait(1, nullptr);
    Engine::RunFrames(2);
    EXPECT_TRUE(third.IsPending() && negative.IsResolved());
    Engine::Frame();
    EXPECT_TRUE(third.IsResolved());
    Clock::SetTimeScale(0);
    // With time scaled to 0 these two seconds bring the wait no nearer to its end.
    Engine::RunSeconds(2);
    EXPECT_TRUE(second.IsPending());
    Clock::SetTimeScale(1);
    Engine::RunSeconds(1);
    EXPECT_TRUE(second.IsResolved());
}

TEST_F(StreamsTest, IntervalsTickAfterEachPeriodUntilTheirOwnerEnds) {
    auto ears = Make<Ears>();
    // Ticks at 0, 0.5, 1 and 1.5 seconds, four times in 1.6. The handler holds a plain pointer
    // because a counted one would keep its own owner alive.
    Streams::NowAndInterval(0.5, ears, [e = ears.Get()] { ++e->heard; });
    Engine::RunSeconds(1.6);
    EXPECT_EQ(ears->heard, 4);
    // Does not keep the object, only tells whether it is still there.
    const Ref<Ears> gone = ears;
    ears = nullptr;
    Engine::RunSeconds(1);
    EXPECT_FALSE(gone);
}
