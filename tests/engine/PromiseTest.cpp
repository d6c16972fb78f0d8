/*
 * Lays down how promises and the coroutines built on them behave: when handlers run, how failures
 * travel, who keeps what alive and when an error nobody heard is reported. Handlers run inside the
 * call that settles a promise, so most tests need no frames and read the result on the next line.
 * Diary and Broken are counted objects whose coroutines wait, finish or fail on demand. The
 * listener for unheard errors is shared by the whole program, so a test that sets it has to take
 * it away again.
 */
#include "engine/core/Promise.h"

#include <gmock/gmock.h>

#include <string>

namespace {
struct Diary : Counted {
    std::string text;
    // Counts destructions in a variable outside, which can still be read when the object is gone.
    int* ended = nullptr;
    ~Diary() override {
        if (ended) ++*ended;
    }
    void Finish() { End(); }
    Promise<> WaitForEver() { co_await Promise<>::Pending(); }
    Promise<int> Double(Promise<int> source) {
        const int value = co_await source;
        // Touches the object after the wait, so the coroutine needs it alive to the end.
        text += "doubled ";
        co_return value * 2;
    }
};
} // namespace

TEST(Promise, RunsHandlersAtOnceDepthFirstInOrder) {
    const auto diary = Make<Diary>();
    const auto promise = Promise<int>::Pending();
    // Everything hung below the first handler runs before the second handler of the same promise,
    // hence b and c come before d.
    promise.Then(diary, [&](int v) { diary->text += "a" + std::to_string(v); })
        .Then(diary, [&] { diary->text += "b"; })
        .Finally(diary, [&] { diary->text += "c"; });
    promise.Then(diary, [&](int) { diary->text += "d"; });
    promise.Resolve(1);
    EXPECT_EQ(diary->text, "a1bcd");
    // On a promise already settled the handler runs during the call to Then.
    promise.Then(diary, [&](int) { diary->text += "e"; });
    EXPECT_EQ(diary->text, "a1bcde");
    EXPECT_THROW(promise.Resolve(2), std::logic_error);
    // Unlike Resolve, it puts up with a promise that is already settled and changes nothing.
    promise.ResolveOnce(2);
}

TEST(Promise, WhatAHandlerSettlesIsAnsweredBeforeItGoesOn) {
    const auto diary = Make<Diary>();
    const auto outer = Promise<>::Pending(), inner = Promise<>::Pending();
    inner.Then(diary, [&]() -> int { throw Rejection(); }); // harms nobody else
    inner.Then([] {}).Then(diary, [&] { diary->text += "inner "; });
    outer.Then(diary, [&] {
        // Runs all handlers of inner before it returns, so "inner " is written ahead of "outer".
        inner.Resolve();
        diary->text += "outer";
    });
    outer.Resolve();
    EXPECT_EQ(diary->text, "inner outer");
}

TEST(Promise, FailuresTravelUntilHandledAndKeepTheirClass) {
    struct Refused : std::runtime_error {
        using runtime_error::runtime_error;
    };
    const auto diary = Make<Diary>();
    const auto promise = Promise<>::Pending();
    // The throw passes over the handler that wants an int and reaches Catch with its class kept,
    // which Is<Refused> shows. The handled failure leaves the end of the chain resolved.
    const auto end = promise.Then([]() -> int { throw Refused("no"); })
                         .Then(diary, [&](int) { diary->text += "never"; })
                         .Catch(diary, [&](const Failure& why) {
                             diary->text += why.Text() + (why.Is<Refused>() ? "!" : "?");
                         });
    promise.Resolve();
    EXPECT_EQ(diary->text, "no!");
    EXPECT_TRUE(end.IsResolved());
    EXPECT_TRUE(Promise<>::Rejected().EitherWay().IsResolved());
    // A rejection without a reason carries an empty Failure, which tests as false.
    EXPECT_FALSE(Promise<>::Rejected().Error());
}

TEST(Promise, StepsMayGivePromises) {
    const auto inner = Promise<std::string>::Pending();
    const auto diary = Make<Diary>();
    // The handler returns a promise, and the outer one takes on its ending and its value instead
    // of wrapping it.
    const auto outer = Promise<>::Resolved().Then(diary, [=] { return inner; });
    EXPECT_TRUE(outer.IsPending());
    inner.Resolve("late");
    EXPECT_EQ(outer.Get(), "late");
}

TEST(Promise, CoroutineKeepsItsObjectUntilItEnds) {
    int ended = 0;
    const auto source = Promise<int>::Pending();
    Promise<int> result;
    {
        const auto diary = Make<Diary>();
        diary->ended = &ended;
        result = diary->Double(source);
        // Ended by hand and with its last outside handle leaving the scope, the diary lives on
        // only through the waiting coroutine; it is destroyed once the source gives 21 and 42 has
        // been returned.
        diary->Finish();
    }
    EXPECT_EQ(ended, 0);
    source.Resolve(21);
    EXPECT_EQ(result.Get(), 42);
    EXPECT_EQ(ended, 1);
}

TEST(Promise, DroppedUnsettledLeavesNothing) {
    int ended = 0;
    {
        const auto diary = Make<Diary>();
        diary->ended = &ended;
        // Nobody else holds the promise waited for, so letting go must free the coroutine and the
        // diary it keeps. A ring of references between them would leave ended at 0.
        diary->WaitForEver().Then(diary, [] {});
    }
    EXPECT_EQ(ended, 1);
}

TEST(Promise, LongChainsDoNotDeepenTheStack) {
    for (const bool settle : {true, false}) {
        const auto first = Promise<>::Pending();
        Promise<> last = first;
        for (int i = 0; i < 200'000; ++i) last = last.Then([] {});
        // In the second round the chain is just let go: destroying 200 000 links one inside
        // another would use up the stack as surely as resolving them that way.
        if (!settle) continue;
        first.Resolve();
        EXPECT_TRUE(last.IsResolved());
    }
}

TEST(Promise, GathersEndings) {
    const auto a = Promise<>::Pending(), b = Promise<>::Pending();
    const auto all = All({a, b}), settled = AllSettled({a, b}), race = Race({a, b});
    // One rejection settles All and Race at once, while AllSettled still waits for b.
    a.Reject(std::runtime_error("a"));
    EXPECT_TRUE(all.IsRejected() && race.IsRejected() && settled.IsPending());
    b.Resolve();
    EXPECT_TRUE(settled.IsResolved());
    EXPECT_TRUE(All(std::vector<Promise<>>()).IsResolved());
    EXPECT_EQ(All(std::vector{Promise<int>::Resolved(1), Promise<int>::Resolved(2)}).Get(),
              (std::vector{1, 2}));
}

namespace {
struct Broken : Counted {
    Promise<int> Fail() {
        co_await Promise<>::Resolved();
        throw std::runtime_error("lost ");
    }
    Promise<int> PassOn() { co_return co_await Fail(); }
    void Finish() { End(); }
    Promise<> UseOtherAfter(Promise<> wait) {
        co_await wait;
        // Uses an object marked as destroyed, which raises an error in this coroutine.
        Ref<Counted>(DestroyedMark())->Exists();
    }
    Promise<> Wait(Promise<int> failing, Promise<> first) {
        // While this waits, failing has already failed but is still held here and may yet be
        // awaited, so its error is not lost.
        co_await first;
        co_await failing;
    }
};
} // namespace

TEST(Promise, AnErrorIsReportedOnceAndOnlyWhenNobodyCanHearOfItAnyMore) {
    static std::string heard;
    SetUnhandledRejectionListener([](const Failure& why, const std::string&) { heard += why.Text(); });
    // Gives back what the listener heard from one act. An error reported twice would read "lost
    // lost ", so comparing with "lost " also proves that it came once.
    const auto ReportedAfter = [](auto&& act) {
        heard.clear();
        act();
        PromiseState::ReportUnheard();
        return heard;
    };
    const auto broken = Make<Broken>();
    EXPECT_EQ(ReportedAfter([&] { broken->PassOn().Then([](int) {}).Then([] {}); }), "lost ");
    // Two branches leave the same error unhandled, and still it is told a single time.
    EXPECT_EQ(ReportedAfter([&] {
                  const auto promise = broken->Fail();
                  promise.Then([](int) {});
                  promise.Then([](int) {});
              }),
              "lost ");
    EXPECT_EQ(ReportedAfter([&] { broken->Fail().Catch([](const Failure&) { return 0; }); }), "");
    EXPECT_EQ(ReportedAfter([&] { broken->Fail().Finally([] {}); }), "lost ") << "it only cleans up";
    EXPECT_EQ(ReportedAfter([&] {
                  const auto promise = broken->Fail();
                  promise.EitherWay();
                  EXPECT_FALSE(promise.IsResolved());
              }),
              "")
        << "somebody has asked";
    EXPECT_EQ(ReportedAfter([] { Promise<>::Rejected(); }), "") << "a plain no is an answer";
    EXPECT_EQ(ReportedAfter([] { Promise<>::Rejected(ExpectedError("offline")); }), "");

    // Tells whether a coroutine's use of a destroyed object was reported. When its own object has
    // been ended before the wait is over, the error is kept quiet.
    const auto UsesWhatIsGone = [&](bool isOverItself) {
        return !ReportedAfter([&] {
                    const auto flows = Make<Broken>();
                    const auto wait = Promise<>::Pending();
                    flows->UseOtherAfter(wait).Then([] {});
                    if (isOverItself) flows->Finish();
                    wait.Resolve();
                }).empty();
    };
    EXPECT_TRUE(UsesWhatIsGone(false));
    EXPECT_FALSE(UsesWhatIsGone(true)) << "what a flow needs may go with its own object";

    Promise<int> held;
    EXPECT_EQ(ReportedAfter([&] { held = broken->Fail(); }), "") << "its holder may still ask";
    // Letting go of the last holder is the moment from which nobody can ask any more.
    EXPECT_EQ(ReportedAfter([&] { held = nullptr; }), "lost ");
    const auto first = Promise<>::Pending();
    Promise<> late;
    // The error first waits inside the coroutine, then, after first is resolved, in late, which is
    // held here. Only the call with true reports errors that somebody still holds.
    EXPECT_EQ(ReportedAfter([&] { late = broken->Wait(broken->Fail(), first); }), "");
    EXPECT_EQ(ReportedAfter([&] { first.Resolve(); }), "");
    EXPECT_EQ(ReportedAfter([] { PromiseState::ReportUnheard(true); }), "lost ") << "nobody has asked";
    SetUnhandledRejectionListener(nullptr);
}

TEST(Promise, WaitingCoroutinesSayAtWhichLine) {
    // Places are counted from this line: the co_await in Boil stands 4 lines below and the one in
    // Serve 7. A line added or removed between them breaks the test. The co_await in Boil has a
    // line of its own to show that its place is named, not the start of the statement.
    static constexpr int line = __LINE__;
    struct Cook : Counted {
        Promise<int> Boil(Promise<int> water) {
            const int pots = 1 + //
                             co_await water;
            co_return pots;
        }
        Promise<> Serve(Promise<int> water) { co_await Boil(water); }
    };
    const auto cook = Make<Cook>();
    // Taken before anything waits here, so the last check compares with that state and not with a
    // fixed text.
    const std::string none = PromiseState::WhereFlowsWait();
    const auto water = Promise<int>::Pending();
    const Promise<> served = cook->Serve(water);
    const auto place = [](int after) { return "/PromiseTest.cpp:" + std::to_string(line + after); };
    // The outer flow comes first: Serve waits for Boil, and Boil waits for the water.
    EXPECT_THAT(PromiseState::WhereFlowsWait(),
                testing::MatchesRegex("Flows wait at\n  .*" + place(7) + "\n  .*" + place(4)));
    water.Resolve(1);
    EXPECT_EQ(PromiseState::WhereFlowsWait(), none);
}

TEST(Promise, AReportNamesWhereAnErrorComesFromAndWhereItWasLeft) {
    static std::string where;
    SetUnhandledRejectionListener([](const Failure&, const std::string& place) { where = place; });
    // The rejection is made 1 line below and left unheard by the Then 3 lines below, so no line
    // may come between them.
    const int line = __LINE__;
    const auto failed = Promise<>::Rejected(std::runtime_error("lost"));
    const auto broken = Make<Broken>();
    failed.Then([] {});
    PromiseState::ReportUnheard();
    SetUnhandledRejectionListener(nullptr);
    const auto place = [&](int after) { return "PromiseTest.cpp:" + std::to_string(line + after); };
    EXPECT_NE(where.find(place(1) + ", left at "), std::string::npos) << where;
    EXPECT_TRUE(where.ends_with(place(3))) << where;
}
