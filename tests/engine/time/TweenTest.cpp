/*
 * Plays tweens, delayed calls and sequences through simulated frames and checks the values they
 * write and the callbacks they run. Most tests share one counted owner, whose list of words shows
 * what came and in which order: "complete" for a full run, "end" when a tween is over for good.
 * Handles are passed by value and still mean the same tween, so callbacks added through a copy
 * count for the first one too. Time moves when a test runs frames, at sixty a second. The tests of
 * easings and curves at the end need no frames.
 */
#include "engine/time/Tween.h"
#include "EngineTest.h"
#include "engine/core/Log.h"
#include "engine/time/Clock.h"
#include "engine/time/DelayedCall.h"
#include "engine/time/ObjectTweens.h"
#include "engine/time/TweenSequence.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {
struct TweenTest : EngineTest {
    struct Owner : Counted {
        float value = 0;
        std::vector<std::string> heard;
    };
    Keep<Owner> owner = Make<Owner>();
    Object* object = Object::New("Thing");

    // Linear from 0 to 10, so the value tells how much of the time has passed: 5 is half of it.
    Tween Rise(float seconds = 1) {
        return Tween::Value(owner, 0.f, 10.f, seconds, [this](float v) { owner->value = v; })
            .Ease(Easing::Linear);
    }
    auto Say(std::string text) {
        return [this, text] { owner->heard.push_back(text); };
    }
    // Both words are needed to tell the ways of ending apart: a full run leaves "complete" and
    // "end", a kill leaves "end" alone.
    Tween Told(Tween tween) { return tween.OnComplete(owner, Say("complete")).OnEnd(owner, Say("end")); }
};
} // namespace

TEST_F(TweenTest, TakesItsTimeToTheFrame) {
    for (const float seconds : {0.05f, 0.1f, 0.3f, 0.7f, 5.f}) {
        const Tween tween = Rise(seconds);
        // Stops one frame short of the end: 0.05 seconds are 3 frames, so the tween must still run
        // after 2 and be done after the third. Rounding keeps the count whole where the product of
        // floats is not.
        Engine::RunFrames(static_cast<int>(std::lround(seconds * 60)) - 1);
        EXPECT_TRUE(tween.Active()) << seconds;
        EXPECT_LT(owner->value, 10);
        Engine::Frame();
        EXPECT_FALSE(tween.Active()) << seconds;
        EXPECT_EQ(owner->value, 10);
    }
}

TEST_F(TweenTest, CompletingRunsBothCallbacksAndAKillOnlyTheEnd) {
    Told(Rise(0.1f));
    Engine::RunSeconds(0.2);
    EXPECT_THAT(owner->heard, ElementsAre("complete", "end"));
    owner->heard.clear();

    const Tween killed = Told(Rise());
    Engine::RunSeconds(0.5);
    killed.Kill();
    // The second kill finds nothing to end, so "end" is heard once.
    killed.Kill();
    EXPECT_THAT(owner->heard, ElementsAre("end"));
    EXPECT_NEAR(owner->value, 5, 0.01);
    owner->heard.clear();

    // Completing jumps to the last value and runs both callbacks within the call, without a frame.
    Told(Rise()).Complete();
    EXPECT_EQ(owner->value, 10);
    EXPECT_THAT(owner->heard, ElementsAre("complete", "end"));
}

TEST_F(TweenTest, NoLengthStillLeavesTimeForCallbacks) {
    // Even with no length it waits for the next frame. If it ended inside Rise, callbacks added
    // afterwards would come too late to be heard.
    const Tween tween = Rise(0);
    EXPECT_EQ(owner->value, 0);
    Told(tween);
    Engine::Frame();
    EXPECT_EQ(owner->value, 10);
    EXPECT_THAT(owner->heard, ElementsAre("complete", "end"));
}

TEST_F(TweenTest, EndsAtOnceWithAnyObjectItIsTiedTo) {
    // Each round destroys another of the four objects: 0 is the one the tween moves, 1 to 3 are
    // tied to it by hand.
    for (int which = 0; which < 4; ++which) {
        Object* objects[4];
        for (Object*& tied : objects) tied = Object::New("Tied");
        Told(MoveTween(objects[0], {5, 5}, 1)).Tie(objects[1]).Tie(objects[2]).Tie(objects[3]);
        // Untied, so it plays to its end even in round 0, where its own object is destroyed. Its
        // two words are expected later, after those of the tied tween.
        Told(Tween::Value(objects[0], 0.f, 1.f, 1.f, [](float) {})).Untie();
        Engine::RunFrames(3);
        objects[which]->DestroyNow();
        EXPECT_THAT(owner->heard, ElementsAre("end")) << which;
        owner->heard.clear();
        Engine::RunSeconds(1.1);
        EXPECT_THAT(owner->heard, ElementsAre("complete", "end")) << "the untied one";
        owner->heard.clear();
    }
    object->DestroyNow();
    const Tween late = Told(MoveTween(object, {1, 1}, 1)); // made for what is gone already
    // A tween for a destroyed object still takes callbacks, and one frame later it has ended with
    // "end" and no "complete".
    Engine::Frame();
    EXPECT_FALSE(late.Active());
    EXPECT_THAT(owner->heard, ElementsAre("end"));
}

TEST_F(TweenTest, PromisesTellCompletionFromKill) {
    const Tween done = Told(Rise(0.1f)), killed = Rise();
    // Both promises are asked for while the tweens run; one asked for after the end is rejected at
    // once, as the last check shows.
    const Promise<> completion = done.Ending(), kill = killed.Ending();
    Engine::RunSeconds(0.5);
    EXPECT_TRUE(completion.IsResolved());
    EXPECT_THAT(owner->heard, ElementsAre("complete", "end"));
    killed.Kill();
    EXPECT_TRUE(kill.IsRejected());
    // A kill rejects without an error, so whoever waits can tell it from a failure.
    EXPECT_FALSE(kill.Error());
    EXPECT_TRUE(done.Ending().IsRejected()) << "nothing more comes of it";
}

TEST_F(TweenTest, KeptOnesAreRewoundAndPlayedAgain) {
    // A kept tween stays active after completing but no longer plays. Its "end" is put off until
    // somebody kills it.
    const Tween tween = Told(Rise(0.5f)).KeepAfterEnd();
    Engine::RunSeconds(1);
    EXPECT_THAT(owner->heard, ElementsAre("complete"));
    EXPECT_TRUE(tween.Active() && !tween.Playing());
    // Rewinding sets the first value at once and leaves the tween standing: the frame that follows
    // must not move it.
    tween.Rewind();
    EXPECT_EQ(owner->value, 0);
    Engine::Frame();
    EXPECT_EQ(owner->value, 0);
    tween.Play();
    Engine::RunSeconds(1);
    EXPECT_EQ(owner->value, 10);
    EXPECT_THAT(owner->heard, ElementsAre("complete", "complete"));
    tween.Kill();
    EXPECT_THAT(owner->heard, ElementsAre("complete", "complete", "end"));
}

TEST_F(TweenTest, CallbacksCanBeReadAndReplaced) {
    const Tween tween = Told(Rise(0.1f));
    // Read before OnComplete replaces it. The new callback holds this copy and calls it, so both
    // words are heard, the new one first.
    const TweenCallback before = tween.CompleteCallback();
    tween.OnComplete(owner, [this, before] {
        owner->heard.push_back("first");
        before();
    });
    // Null takes the callback away, so the list below has no "end".
    tween.OnEnd(nullptr);
    EXPECT_FALSE(tween.EndCallback());
    Engine::RunSeconds(0.2);
    EXPECT_THAT(owner->heard, ElementsAre("first", "complete"));
}

TEST_F(TweenTest, ItsOwnCallbacksMayDoAnything) {
    Tween tween = Rise();
    // The step kills the tween it belongs to and then makes 300 more before it returns. The engine
    // must get through both while it is still inside this callback.
    tween.OnStep(owner, [&] {
        if (owner->value < 5) return;
        tween.Kill();
        for (int i = 0; i < 300; ++i) Rise(0).OnComplete(owner, Say("new"));
    });
    Tween again = Rise(0.2f).KeepAfterEnd();
    int runs = 0;
    again.OnComplete(owner, [&] {
        // Replays from within its own completion: after runs 1 and 2 it starts again, after run 3
        // it stays. Three runs of 0.2 seconds fit into the second played below.
        if (++runs < 3) again.Replay();
    });
    Engine::RunSeconds(1);
    EXPECT_FALSE(tween.Active());
    EXPECT_EQ(owner->heard.size(), 300u);
    EXPECT_EQ(runs, 3);
}

TEST_F(TweenTest, AnErrorInAStepEndsOnlyThatTween) {
    std::vector<std::string> lines;
    const auto log = LogLines().Add(owner, [&](const LogLine& line) { lines.push_back(line.text); });
    // It throws in its first step and is ended there, with "end" but no "complete". One line in
    // the log shows that the step was not tried again, and the tween beside it still reaches 10.
    Told(Tween::Value(owner, 0.f, 1.f, 1.f, [](float) { throw std::runtime_error("broken step"); }));
    Rise(0.1f);
    Engine::RunSeconds(0.2);
    EXPECT_EQ(owner->value, 10);
    EXPECT_THAT(owner->heard, ElementsAre("end"));
    ASSERT_EQ(lines.size(), 1u);
    EXPECT_THAT(lines[0], testing::HasSubstr("broken step"));
}

TEST_F(TweenTest, StartsFromWhereThingsAreWhenItBegins) {
    object->SetPosition({1, 1});
    // The start is read when the delay is over, not here. By then the object has moved to (2, 2),
    // so going (4, 0) further leads to (6, 2); read at once, it would have led to (5, 1).
    LocalMoveTween(object, {4, 0}, 0.1f).Delay(0.5f).Relative();
    Engine::RunSeconds(0.25);
    object->SetPosition({2, 2});
    Engine::RunSeconds(0.5);
    EXPECT_EQ(object->Position(), Vector3(6, 2));

    // From is the exception to the late start: it sets the first value in the call, before the
    // delay has passed.
    ScaleTween(object, 1, 0.1f).Delay(0.5f).From(Vector3(0, 0, 0));
    EXPECT_EQ(object->Scale(), Vector3(0, 0, 0)) << "hidden until it begins";
    // Two tweens share one position. Each must leave the other's axis alone, or the later one
    // would overwrite x with its own.
    MoveTween(object, {10, 10}, 0.1f).OnlyX();
    MoveTween(object, {20, 20}, 0.1f).OnlyY();
    Engine::RunSeconds(0.2);
    EXPECT_EQ(object->Position(), Vector3(10, 20));
}

TEST_F(TweenTest, TurnsTheShortWayOrAllTheWay) {
    object->SetRotation(350);
    // From 350 to 30 the short way is 40 degrees forward, over the full circle. Half of it gives
    // 370, which is read as 10; the long way would pass 190.
    RotateTween(object, 30, 1).Ease(Easing::Linear);
    Engine::RunSeconds(0.5);
    EXPECT_NEAR(object->Rotation(), 10, 0.01);
    Engine::RunSeconds(0.5);
    TurnTween(object, 720, 1).Ease(Easing::Linear);
    Engine::RunSeconds(0.125);
    // An eighth of 720 degrees is 90. At 12 degrees a frame, 0.125 seconds fall between 7 and 8
    // frames, so the turn is 84 or 96, and 7 allows for both.
    EXPECT_NEAR(object->Rotation(), 30 + 90, 7);
    Engine::RunSeconds(1);
    EXPECT_NEAR(object->Rotation(), 30, 0.01);
}

TEST_F(TweenTest, RepeatsBackAndForthAndForEver) {
    std::vector<float> seen;
    // Two passes of half a second, one up and one down. The samples every quarter second give 5
    // and 10, then 5 and 0, and the tween is over with the second pass.
    const Tween tween = Rise(0.5f).BackAndForth(2).OnComplete(owner, Say("complete"));
    for (int i = 0; i < 4; ++i) {
        Engine::RunSeconds(0.25);
        seen.push_back(std::round(owner->value));
    }
    EXPECT_THAT(seen, ElementsAre(5, 10, 5, 0));
    EXPECT_FALSE(tween.Active());
    const Tween endless = Rise(0.5f).Loops(Tween::Endless);
    // 200 full loops of half a second and half of another, so the value stands at 5. Complete
    // changes nothing there, as an endless tween has no last value to jump to.
    Engine::RunSeconds(100.25);
    endless.Complete();
    EXPECT_TRUE(endless.Active());
    EXPECT_NEAR(owner->value, 5, 0.01);
}

TEST_F(TweenTest, HeldTimeHoldsAllButTheUnscaled) {
    Clock::SetTimeScale(0);
    Told(Rise(0.1f));
    DelayedCall::Tied(owner, 0.1f, Say("unscaled")).Unscaled();
    Engine::RunSeconds(1);
    EXPECT_THAT(owner->heard, ElementsAre("unscaled"));
    Clock::SetTimeScale(2);
    // At double speed three frames count as six, which is the 0.1 seconds the tween needs. It had
    // gained nothing in the second before, while time was held.
    Engine::RunFrames(3);
    EXPECT_THAT(owner->heard, ElementsAre("unscaled", "complete", "end"));
}

TEST_F(TweenTest, AllTweensOfATargetCanBeKilled) {
    Told(MoveTween(object, {1, 1}, 1));
    Told(ScaleTween(object, 2, 1));
    // Rise belongs to the owner by itself, as the surviving one below shows; Target moves this one
    // over to the object, so it is killed with the rest.
    Told(Rise()).Target(object);
    const Tween other = Rise();
    DelayedCall::Tied(object, 0.1f, [] {});
    Tween::KillAll(object);
    EXPECT_THAT(owner->heard, ElementsAre("end", "end", "end"));
    EXPECT_TRUE(other.Active());
}

TEST_F(TweenTest, FollowsAPathAtAnEvenPace) {
    // A long straight piece and a short one.
    const auto point = [](float x) { return Vector3(x, 0); };
    // Ten units in one second are 2.5 in each quarter, whatever the lengths of the pieces. With
    // half the time for each piece, the long one would be finished by the middle, far past 5.
    PathTween(object, {point(9), point(3), point(6), point(10), point(9), point(10)}, 1).Ease(Easing::Linear);
    for (const float expected : {2.5f, 5.f, 7.5f, 10.f}) {
        Engine::RunSeconds(0.25);
        EXPECT_NEAR(object->Position().x, expected, 0.02);
    }
}

TEST_F(TweenTest, WholeNumbersAreExact) {
    std::int64_t coins = 0;
    // 16,777,217 is the first whole number a float cannot hold. Were the values passed through
    // floats, neither the start nor the end would come out exactly.
    Tween::Value(owner, std::int64_t(16'777'217), 123'456'789'012, 0.5f, [&](std::int64_t v) { coins = v; });
    Engine::Frame();
    EXPECT_GT(coins, 16'777'217);
    Engine::RunSeconds(1);
    EXPECT_EQ(coins, 123'456'789'012);
}

TEST_F(TweenTest, DelayedCallsComeInTheOrderMadeAndNeverWithinTheAsking) {
    DelayedCall::Untied(owner, 0, [this] {
        owner->heard.push_back("1");
        // Asked for while the frame's calls are being run, so it waits for the next frame.
        // Otherwise a call that asks for another one could keep a frame from ending.
        DelayedCall::Untied(owner, 0, Say("in the next frame"));
    });
    DelayedCall::Untied(owner, 0, Say("2"));
    DelayedCall::Tied(object, 0, Say("3"));
    EXPECT_TRUE(owner->heard.empty());
    Engine::Frame();
    EXPECT_THAT(owner->heard, ElementsAre("1", "2", "3"));
    Engine::Frame();
    EXPECT_EQ(owner->heard.back(), "in the next frame");
}

TEST_F(TweenTest, DelayedCallsEndWithTheirObjectUnlessUntied) {
    struct Window : Counted {
        using Counted::End;
        int* credited = nullptr;
    };
    int credited = 0;
    auto window = Make<Window>();
    window->credited = &credited;
    // Holds a plain pointer, so the closure itself keeps no window alive. Calls that must not come
    // add 100 and the one that must adds 1, so the sum of 1 tells exactly which ran.
    DelayedCall::Tied(window, 0.1f, [w = window.Get()] { *w->credited += 100; });
    DelayedCall::Untied(window, 0.1f, [w = window.Get()] { *w->credited += 1; });
    const Promise<> tied = DelayedCall::Wait(0.1f, window);
    window->End();
    // Made after the window has ended, so it must not run even with no delay.
    DelayedCall::Tied(Ref<Window>(window.Get()), 0, [w = window.Get()] { *w->credited += 100; });
    // Drops the test's own reference. The untied call reads the window 0.1 seconds later, so it
    // depends on the window being held until then.
    window = nullptr;
    Engine::RunSeconds(1);
    EXPECT_EQ(credited, 1);
    // The end of the object neither resolves nor rejects the wait, so nothing that follows it
    // runs.
    EXPECT_TRUE(tied.IsPending());
}

// --- Sequences ---

TEST_F(TweenTest, SequencesPlayInOrder) {
    TweenSequence sequence(owner);
    // The move takes 0 to 0.1 and the scale starts with it and lasts until 0.2. The call comes
    // after the longer of the two, the pause goes to 0.3 and the second move to 0.4. The inserted
    // call stands at 0.05 and adds no length.
    sequence.Append(LocalMoveTween(object, {10, 0}, 0.1f))
        .Join(ScaleTween(object, 2, 0.2f))
        .AppendCall(owner, Say("grown"))
        .AppendPause(0.1f)
        .Append(LocalMoveTween(object, {5, 0}, 0.1f).Relative())
        .InsertCall(0.05f, owner, Say("early"));
    Told(sequence);
    EXPECT_FLOAT_EQ(sequence.Duration(), 0.4f);
    Engine::RunSeconds(0.1);
    EXPECT_EQ(object->Position(), Vector3(10, 0));
    EXPECT_THAT(owner->heard, ElementsAre("early"));
    Engine::RunSeconds(0.3);
    // The relative move counts from where the first one left the object, so 10 and 5 make 15.
    EXPECT_EQ(object->Position(), Vector3(15, 0));
    EXPECT_EQ(object->Scale(), Vector3(2, 2, 2));
    EXPECT_THAT(owner->heard, ElementsAre("early", "grown", "complete", "end"));
}

TEST_F(TweenTest, SequencesRepeatFromTheirStart) {
    for (const bool back : {false, true}) {
        object->SetPosition({});
        owner->heard.clear();
        TweenSequence sequence(object);
        sequence.Append(LocalMoveTween(object, {1, 0}, 0.1f))
            .AppendCall(owner, Say("call"))
            .Append(TweenSequence(object).Append(LocalMoveTween(object, {2, 0}, 0.1f)));
        if (back)
            sequence.BackAndForth(2);
        else
            sequence.Loops(2);
        // One pass is 12 frames, so this is one frame before the turn.
        Engine::RunFrames(11);
        EXPECT_NEAR(object->Position().x, 2, 0.1);
        Engine::RunFrames(4);
        // Three frames into the second pass a move of six frames is half done, and the default
        // easing is then at 0.75. Forwards that is 0.75 of the first move, backwards 1.75 within
        // the second.
        EXPECT_NEAR(object->Position().x, back ? 1.75 : 0.75, 0.05);
        Engine::RunSeconds(0.15);
        EXPECT_NEAR(object->Position().x, back ? 0 : 2, 0.001);
        // The call is passed once in each pass, also on the way back.
        EXPECT_THAT(owner->heard, ElementsAre("call", "call"));
        EXPECT_FALSE(sequence.Active());
    }
}

TEST_F(TweenTest, SequencesAreKeptCompletedAndKilledLikeTweens) {
    TweenSequence sequence(owner);
    sequence.Append(MoveTween(object, {4, 0}, 1)).AppendCall(owner, Say("call"));
    Told(sequence.KeepAfterEnd());
    // Completing a sequence also runs the calls it jumps over, before its own "complete". As it is
    // kept, "end" waits for the kill.
    sequence.Complete();
    EXPECT_EQ(object->Position(), Vector3(4, 0));
    EXPECT_THAT(owner->heard, ElementsAre("call", "complete"));
    sequence.Rewind();
    EXPECT_EQ(object->Position(), Vector3());
    sequence.Play();
    Engine::RunSeconds(2);
    EXPECT_THAT(owner->heard, ElementsAre("call", "complete", "call", "complete"));
    sequence.Kill();
    EXPECT_EQ(owner->heard.back(), "end");
    Engine::RunFrames(2);
}

TEST_F(TweenTest, ASequenceNeverPlaysItself) {
    const auto held = std::make_shared<int>();
    TweenSequence outer(owner), middle(owner), inner(owner);
    outer.Append(middle).AppendCall(owner, [held] {});
    middle.Append(inner);
    // Closes a ring through all three and adds the sequence to itself. If the parts held each
    // other for good, the closure with held would never be freed and the count would stay above 1.
    inner.Append(outer).Append(inner);
    Engine::RunSeconds(0.1);
    EXPECT_EQ(held.use_count(), 1) << "it ended, and was let go of";
}

TEST_F(TweenTest, ASequenceOutlivesTheObjectsOfItsParts) {
    Object* other = Object::New("Other");
    TweenSequence sequence(owner);
    sequence.Append(MoveTween(object, {4, 0}, 0.5f)).Append(MoveTween(other, {4, 0}, 0.5f));
    Told(sequence);
    Engine::RunSeconds(0.25);
    // Destroyed in the middle of the first part. The sequence is tied to the owner, so it goes on
    // to the second part and completes, where a single tween would have ended.
    object->DestroyNow();
    Engine::RunSeconds(1);
    EXPECT_EQ(other->Position(), Vector3(4, 0));
    EXPECT_THAT(owner->heard, ElementsAre("complete", "end"));
}

// --- Easings and curves ---

TEST(EasingTest, AllWaysLeadFromStartToEndAndAreKnownByName) {
    // Own stands behind the named ways, so it serves as their count. A new name must go before it
    // to be checked here.
    for (int i = 0; i < Easing::Own; ++i) {
        const auto name = static_cast<Easing::Name>(i);
        EXPECT_NEAR(Easing::At(name, 0), 0, 1e-3) << i;
        EXPECT_NEAR(Easing::At(name, 1), 1, 1e-3) << i;
        if (i % 3 == 0) { // in-out ways turn in the middle
            EXPECT_NEAR(Easing::At(name, 0.5f), 0.5f, 1e-4) << i;
        }
        Easing easing;
        EXPECT_TRUE(TextForm<Easing>::Parse(easing, TextForm<Easing>::Print(name)));
        EXPECT_EQ(easing, Easing(name));
    }
    EXPECT_FLOAT_EQ(Easing().At(0.5f), 0.75f); // out-quad
    EXPECT_FLOAT_EQ(Easing(Easing::InCubic).At(0.5f), 0.125f);
    // These two leave the range on purpose: one overshoots its end, the other dips below its
    // start. Code that uses an easing cannot rely on 0 to 1.
    EXPECT_GT(Easing(Easing::OutBack).At(0.7f), 1.05f);
    EXPECT_LT(Easing(Easing::InElastic).At(0.85f), -0.1f);
}

TEST(EasingTest, CurvesAreSmoothBetweenKeysAndLevelBeyond) {
    Easing easing;
    // A key is a time, a value and up to two slopes, and those at the end may be left out.
    ASSERT_TRUE(TextForm<Easing>::Parse(easing, "0,0,0,0; 1,2,0; 3,2"));
    const Curve curve = *easing.OwnCurve();
    EXPECT_EQ(curve.At(-5), 0);
    EXPECT_EQ(curve.At(9), 2);
    EXPECT_FLOAT_EQ(curve.At(0.5f), 1);
    // Between level keys the curve is the height times 3t² - 2t³. With a height of 2 and t at 0.25
    // that is 2 * 0.15625 = 0.3125.
    EXPECT_FLOAT_EQ(curve.At(0.25f), 2 * (3 / 16.f - 2 / 64.f));
    // Slopes of 1 at both ends of a rise of 1 make a straight line.
    EXPECT_FLOAT_EQ(Curve({{0, 0, 1, 1}, {1, 1, 1, 1}}).At(0.3f), 0.3f);
    Easing again;
    ASSERT_TRUE(TextForm<Easing>::Parse(again, TextForm<Easing>::Print(easing)));
    EXPECT_EQ(again, easing);
    // Refused are an empty text, an unknown name, a time without a value, a letter for a number
    // and a fifth number.
    for (const char* bad : {"", "OutWard", "1", "0,a", "0,0,0,0,0"})
        EXPECT_FALSE(TextForm<Easing>::Parse(easing, bad)) << bad;
}
