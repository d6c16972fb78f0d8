/*
 * Checks what becomes of tweens, streams, delayed calls, promises and coroutines when the object
 * they are tied to is destroyed, and how the scene copes with hooks that change it in the middle
 * of a destruction. Many tests make a Waiter, set one of its hooks or start one of its coroutines,
 * and then destroy its owner. Destroy is followed by frames that carry it out, while DestroyNow
 * acts at once. The outcome is read from the calls counter, from the locks still held and from Ref
 * and Keep handles.
 */
#include "GameTest.h"
#include "engine/core/LogRecorder.h"
#include "engine/scene/Scene.h"
#include "engine/time/DelayedCall.h"
#include "engine/time/ObjectTweens.h"
#include "engine/time/Streams.h"
#include "engine/time/TweenSequence.h"

namespace {
// A component that each test sets up for its own case. With no hook or field set, its overrides do
// nothing, so a plain Waiter ends without side effects.
class Waiter : public Component {
    COMPONENT(Waiter, Component)
public:
    Promise<> WaitInVariable() {
        // The hold lives in the coroutine frame and is given back when that frame ends, so a
        // coroutine left hanging shows up as a lock still held.
        const LockHold lock = Locker::Hold("wait");
        const Promise<> wait = DelayedCall::Wait(1, this).Then([] {});
        co_await wait;
    }
    Promise<> WaitForAnother() {
        const LockHold lock = Locker::Hold("outer");
        // The outer wait can end only through the inner coroutine, so the unwinding has to travel
        // up two levels.
        const Promise<> both = All({WaitInVariable(), Streams::NextFrame()});
        co_await both;
    }
    Promise<> WaitForOwn() {
        const LockHold lock = Locker::Hold("own");
        co_await own;
    }
    void OnDisabled() override {
        if (whenDisabled) whenDisabled();
    }
    void OnDestroyed() override {
        if (whenDestroyed) whenDestroyed();
        // Moves the saved child out of the tree while that tree is ending, so that it survives its
        // old parent.
        if (saved) saved->SetParent(nullptr);
        if (leavesSomething) left = Object::New("Left", Owner());
    }
    void OnChildrenChanged() override {
        // Runs inside the SetParent call that takes a child away, so the object being moved is
        // destroyed halfway through its move.
        if (unwanted) unwanted->DestroyNow();
    }

    Promise<> own = Promise<>::Pending();
    std::function<void()> whenDisabled, whenDestroyed;
    Ref<Object> saved;
    bool leavesSomething = false;
    // A Ref turns false once its object is destroyed, but a Keep still reaches it, so Exists can
    // be asked after the end.
    Keep<Object> left;
    Ref<Object> unwanted;
};
COMPONENT_FIELDS(Waiter);

class LifetimesTest : public GameTest {
protected:
    static Waiter* NewWaiter() { return Object::New("Waiter")->Add<Waiter>(); }
    int calls = 0;
};
} // namespace

TEST_F(LifetimesTest, WhatIsTiedToTheGoneIsOverAtOnce) {
    Object* alive = Object::New("Alive");
    const Ref<Object> gone = Object::New("Gone");
    gone->DestroyNow();
    Engine::Frame();

    // The callbacks belong to the living object, so only the tie to the dead one can keep them
    // silent.
    const auto count = [this] { ++calls; };
    ScaleTween(gone, 2, 0.1f).From(Vector3()).OnComplete(alive, count);
    MoveTween(gone, {1, 1}, 0.1f).OnComplete(alive, count).Complete();
    ShakeScaleTween(gone, 0.1f).OnComplete(alive, count);
    PathTween(gone, {{1, 1}, {}, {}}, 0.1f).OnComplete(alive, count);
    // Here the target itself is alive, and the added tie alone has to stop the tween.
    MoveTween(alive, {1, 1}, 0.1f).Tie(gone).OnComplete(alive, count);
    TweenSequence(gone).AppendCall(alive, count);
    Streams::EveryFrame(gone, count);
    Streams::NowAndInterval(0.1, gone, count);
    Streams::EveryFrame(alive, count).Tie(gone);
    DelayedCall::Wait(0.1f, gone).Then(alive, count);
    // One second is ten times the 0.1 seconds used above, so whatever had survived would have been
    // counted by now.
    Engine::RunSeconds(1);
    EXPECT_EQ(calls, 0);
}

TEST_F(LifetimesTest, AWaitThatCanNoLongerEndUnwindsWhoeverAwaitsIt) {
    const std::pair<const char*, void (*)(Waiter*)> waits[] = {
        {"in a variable", [](Waiter* w) { w->WaitInVariable(); }},
        {"through another", [](Waiter* w) { w->WaitForAnother(); }},
        {"its own, awaited", [](Waiter* w) { w->WaitForOwn(); }},
        {"its own, in steps", [](Waiter* w) { w->own.Then(w, [] {}).Finally(w, [] {}); }},
    };
    for (const auto& [name, wait] : waits) {
        SCOPED_TRACE(name);
        // Taken before the Waiter is made, so equal numbers afterwards show that neither the
        // component nor a coroutine frame was left behind.
        const int objects = Counted::Living(), coroutines = PromiseState::livingCoroutines;
        Waiter* waiter = NewWaiter();
        wait(waiter);
        waiter->Owner()->Destroy();
        Engine::RunFrames(3);
        EXPECT_EQ(Game::Locker->GetAllLocksString(), "");
        EXPECT_EQ(Counted::Living(), objects);
        EXPECT_EQ(PromiseState::livingCoroutines, coroutines);
    }
}

TEST_F(LifetimesTest, ADestroyedObjectStillHearsOfItsOwnPromiseWhileThatCanEnd) {
    Waiter* byItself = NewWaiter();
    byItself->own.Then(byItself, [this] { ++calls; });
    // This call comes half a second after the owner is destroyed and can still settle the promise,
    // so the continuation has to stay in place until then.
    DelayedCall::Untied(byItself, 0.5f, [byItself] { byItself->own.Resolve(); });
    Waiter* byAnother = NewWaiter();
    byAnother->own.Then(byAnother, [this] { ++calls; });
    // The copy shares its state with the member, so resolving it later still runs the
    // continuation: one call from each Waiter makes 2.
    const Promise<> copy = byAnother->own;

    byItself->Owner()->Destroy();
    byAnother->Owner()->Destroy();
    Engine::RunSeconds(1);
    copy.Resolve();
    EXPECT_EQ(calls, 2);
}

TEST_F(LifetimesTest, ATweenStartedWhileAChainUnwindsRuns) {
    Object* moved = Object::New("Moved");
    // Unwinding the coroutine gives its lock back, which calls this subscriber, so the tween
    // starts from inside the clean-up.
    Game::Locker->IsLocked.SubscribeChanges(moved, [moved](bool locked) {
        if (!locked) MoveTween(moved, {1, 0}, 0.1f);
    });
    Waiter* waiter = NewWaiter();
    waiter->WaitInVariable();
    waiter->Owner()->Destroy();
    // The wait itself would last one second, so within half a second only the unwinding can have
    // unlocked, and the 0.1 second tween has had time to reach 1.
    Engine::RunSeconds(0.5);
    EXPECT_EQ(moved->Position().x, 1);
}

TEST_F(LifetimesTest, ATweenMayEndItselfInItsCallbacks) {
    Object* object = Object::New("Object");
    const Tween hasty = MoveTween(object, {1, 0}, 10);
    // Completes a ten second tween from within its own step callback; OnComplete still has to run
    // exactly once.
    hasty.OnStep(object, [hasty] { hasty.Complete(); }).OnComplete(object, [this] { ++calls; });
    const Promise<> ending =
        ScaleTween(object, 2, 0.1f).OnComplete(object, [object] { object->DestroyNow(); }).Ending();
    Engine::RunSeconds(0.5);
    EXPECT_EQ(calls, 1);
    EXPECT_TRUE(ending.IsResolved());
}

TEST_F(LifetimesTest, ASubscriberKeepsWhatItLearnedInItsFirstCall) {
    Observable<int> value;
    // The count lives inside the lambda. Subscribing calls it at once, giving 1, and the
    // assignment calls it again, giving 2; a first call made on a copy would leave calls at 1.
    value.Subscribe(Game::Locker, [this, heard = 0](int) mutable { calls = ++heard; });
    value = 1;
    EXPECT_EQ(calls, 2);
}

TEST_F(LifetimesTest, AnEndingObjectMaySaveAChildAndOutlivesAThrowingListener) {
    const auto log = Make<LogRecorder>();
    Waiter* waiter = NewWaiter();
    const Ref<Object> child = waiter->saved = Object::New("Child", waiter->Owner());
    const Ref<Waiter> part = child->Add<Waiter>();
    waiter->Owner()->Destroyed().Add([] { throw std::runtime_error("listener"); });
    waiter->Owner()->Destroy();
    EXPECT_NO_THROW(Engine::Frame());
    ASSERT_TRUE(child && part);
    EXPECT_TRUE(part->ActiveAndEnabled());
}

TEST_F(LifetimesTest, WhatAnEndingObjectIsGivenEndsWithIt) {
    const Keep<Waiter> waiter = NewWaiter();
    waiter->leavesSomething = true;
    waiter->Owner()->DestroyNow();
    ASSERT_TRUE(waiter->left);
    EXPECT_FALSE(waiter->left->Exists());
}

TEST_F(LifetimesTest, NoHookWakesWhatIsEndingOrLeavesItAwakeWhereNothingIs) {
    const Keep<Waiter> removed = NewWaiter();
    removed->whenDisabled = [&] {
        // Switching the component off and on from its own hook must not bring it back while it is
        // being removed.
        removed->SetEnabled(false);
        removed->SetEnabled(true);
    };
    removed->Remove();
    Engine::Frame();
    EXPECT_FALSE(removed->ActiveAndEnabled());

    Object* closed = Object::New("Closed");
    const Keep<Waiter> child = NewWaiter();
    child->Owner()->SetParent(closed);
    closed->SetActive(false);
    const Keep<Object> ending = child->Owner().Get();
    // The parent wakes while its child is being destroyed: the parent becomes active, but the
    // ending child must not follow.
    child->whenDestroyed = [closed] { closed->SetActive(true); };
    ending->DestroyNow();
    EXPECT_TRUE(closed->Active());
    EXPECT_FALSE(ending->Active());

    closed->SetActive(false);
    Waiter* above = NewWaiter();
    const Ref<Waiter> saved = Object::New("Saved", above->Owner())->Add<Waiter>();
    // Moves the child from an active tree to an inactive one during the destruction. It survives,
    // but has to be asleep in its new place.
    above->whenDisabled = [&] { saved->Owner()->SetParent(closed); };
    above->Owner()->DestroyNow();
    ASSERT_TRUE(saved);
    EXPECT_FALSE(saved->ActiveAndEnabled());
}

TEST_F(LifetimesTest, AnObjectThatEndsWhileItIsMovedIsNowhereAfterwards) {
    Waiter* waiter = NewWaiter();
    Object* child = Object::New("Child", waiter->Owner());
    waiter->unwanted = child;
    // Counted while the child still hangs under the Waiter. It ends during its move to the root,
    // so the number must not grow.
    const std::size_t roots = Scene::Roots().size();
    child->SetParent(nullptr);
    EXPECT_FALSE(waiter->unwanted);
    EXPECT_EQ(Scene::Roots().size(), roots);
}

TEST_F(LifetimesTest, NoChainGoesOnWhileEverythingIsTakenApart) {
    const auto ended = Promise<>::Pending();
    const Keep<Object> listener = Object::NewApart("Listener");
    NewWaiter()->Owner()->Destroyed().Add(listener, [ended] { ended.Resolve(); });
    ended.Then(nullptr, [this] { ++calls; });
    // Taking the scene apart destroys the Waiter, whose listener resolves the promise, yet the
    // continuation must not run any more.
    Engine::Reset();
    EXPECT_TRUE(ended.IsResolved());
    EXPECT_EQ(calls, 0);
}
