/*
 * Tries the event bus with one event type, one derived from it, and a listener that writes down
 * what it hears. Listeners are registered by object and method; TriggerEvent calls them at once,
 * and QueueEvent keeps an event for a coming frame. The tests add, remove and destroy listeners
 * around and during a call, then read the recorded string.
 */
#include "core/EventController.h"
#include "GameTest.h"
#include "core/GameEvents.h"
#include "core/Subscriber.h"
#include "engine/core/LogRecorder.h"

using EventControllerTest = GameTest;

namespace {
struct Rang : EventController::Event {
    int number = 0;
    explicit Rang(int n)
        : number(n) {}
};
struct RangTwice : Rang {
    using Rang::Rang;
};

struct Ears : Counted {
    std::string heard;
    // Runs inside the handler, so a test can change the listeners while an event is being
    // delivered.
    std::function<void()> then = [] {};

    void OnRang(const Rang& rang) {
        heard += std::to_string(rang.number);
        then();
    }
    void OnRangToo(const Rang& rang) { heard += "!"; }
    void OnReload(const GameEvents::DeleteDataOnGameReload&) { heard += "r"; }
};
} // namespace

TEST_F(EventControllerTest, ListenersHearExactlyTheirType) {
    const auto ears = Make<Ears>();
    EventController::AddListener(ears.Get(), &Ears::OnRang);
    EventController::AddListener(ears.Get(), &Ears::OnRang);
    EventController::AddListenerOnce(ears.Get(), &Ears::OnRang); // stays a lasting one
    EventController::AddListener(ears.Get(), &Ears::OnReload);
    EventController::TriggerEvent(Rang(1));
    // A derived event is not delivered to listeners of its base, which is why no 2 is heard; 1 and
    // 3 come once each although the method was added twice.
    EventController::TriggerEvent(RangTwice(2));
    EventController::TriggerEvent(Rang(3));
    EXPECT_EQ(ears->heard, "13");
    EventController::RemoveListener(ears.Get(), &Ears::OnRang);
    EXPECT_FALSE(EventController::HasListener(ears.Get(), &Ears::OnRang));
    EXPECT_TRUE(EventController::HasListener(ears.Get(), &Ears::OnReload));
}

TEST_F(EventControllerTest, OneShotListenersAreCalledOnceAndNeverLost) {
    const auto ears = Make<Ears>(), late = Make<Ears>();
    EventController::AddListenerOnce(ears.Get(), &Ears::OnRang);
    // Added in the middle of a delivery, late misses event 1 and hears 2, and its single call is
    // then used up before 3.
    ears->then = [&] { EventController::AddListenerOnce(late.Get(), &Ears::OnRang); };
    EventController::TriggerEvent(Rang(1));
    EXPECT_FALSE(EventController::HasListener(ears.Get(), &Ears::OnRang));
    EXPECT_TRUE(EventController::HasListener(late.Get(), &Ears::OnRang));
    EventController::TriggerEvent(Rang(2));
    EventController::TriggerEvent(Rang(3));
    EXPECT_EQ(ears->heard, "1");
    EXPECT_EQ(late->heard, "2");
}

TEST_F(EventControllerTest, ListenersMayLeaveWhileTheyAreCalled) {
    const auto ears = Make<Ears>();
    EventController::AddListener(ears.Get(), &Ears::OnRang);
    EventController::AddListener(ears.Get(), &Ears::OnRangToo);
    // Leaving during the call does not make the second method miss event 1: "1!" comes first, then
    // "!" alone.
    ears->then = [&] { EventController::RemoveListener(ears.Get(), &Ears::OnRang); };
    EventController::TriggerEvent(Rang(1));
    EventController::TriggerEvent(Rang(2));
    EXPECT_EQ(ears->heard, "1!!");
}

TEST_F(EventControllerTest, QueuedEventsComeWithTheNextFrame) {
    EventController* bus = EventController::Create();
    EXPECT_FALSE(bus->QueueEvent(Rang(1)));
    auto ears = Make<Ears>();
    EventController::AddListener(ears.Get(), &Ears::OnRang);
    for (int i = 1; i <= 5; ++i) EXPECT_TRUE(bus->QueueEvent(Rang(i)));
    EXPECT_EQ(ears->heard, "");
    // The limit lets one of the five through in this frame; without it the next frame delivers the
    // remaining four in order.
    bus->LimitQueueProcesing = true;
    Engine::Frame();
    EXPECT_EQ(ears->heard, "1");
    bus->LimitQueueProcesing = false;
    Engine::Frame();
    EXPECT_EQ(ears->heard, "12345");
    // Dropping the hold on the listener ends its registration too, so the queue has nobody to keep
    // event 6 for.
    ears = nullptr;
    EXPECT_FALSE(bus->QueueEvent(Rang(6)));
}

TEST_F(EventControllerTest, ThereIsOneBusForTheWholeRun) {
    const auto log = Make<LogRecorder>();
    const Ref<EventController> first = EventController::Create();
    EXPECT_EQ(EventController::Create(), first.Get());
    EXPECT_EQ(first->Owner()->Name(), "(singleton) EventController");
    Scene::Clear();
    Engine::Frame();
    EXPECT_TRUE(first);
    first->Owner()->DestroyNow();
    EXPECT_EQ(EventController::Instance(), nullptr);

    const auto* found = Object::New("placed")->Add<EventController>();
    EXPECT_EQ(EventController::Create(), found);
    EXPECT_TRUE(log->Has("Using instance already created: placed"));
    EXPECT_EQ(log->Count(LogKind::Error), 0);
}

TEST_F(EventControllerTest, ASubscriberNeverSubscribesTwice) {
    int subscribed = 0;
    Subscriber subscriber([&] { ++subscribed; }, [&] { --subscribed; });
    // Unsubscribing before anything was subscribed must do nothing, or the count would already
    // stand at -1.
    subscriber.Unsubscribe();
    subscriber.Subscribe();
    subscriber.Subscribe();
    EXPECT_EQ(subscribed, 1);
    subscriber.Unsubscribe();
    subscriber.Unsubscribe();
    EXPECT_EQ(subscribed, 0);
}
