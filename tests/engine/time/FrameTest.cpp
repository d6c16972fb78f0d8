/*
 * Checks the order of what happens in a frame by letting the parts write a word each and comparing
 * the whole line. Component callbacks, routines, registered steps, streams and tweens all go
 * through Write into the string of the running test. Take empties that string, so a check reads
 * what came since the one before.
 */
#include "EngineTest.h"
#include "engine/scene/Component.h"
#include "engine/time/Streams.h"
#include "engine/time/Tween.h"

namespace {
// Null while no test of this fixture lives, so steps that run in other tests' frames write
// nothing.
std::string* frameDiary = nullptr;
void Write(const char* what) {
    if (frameDiary) *frameDiary += std::string(what) + " ";
}

class Clockwork : public Component {
    COMPONENT(Clockwork, Component)
public:
    void OnFixedStep() override { Write("fixed"); }
    void OnUpdate() override { Write("update"); }
    void OnLateUpdate() override { Write("late"); }
    void OnDestroyed() override { Write("destroyed"); }
    Routine EveryFrame() {
        // The word stands in the loop's last part, so it is written on waking and not when the
        // routine starts.
        for (;; Write("routine")) co_await NextFrameWait();
    }
    Routine EveryEnd() {
        for (;; Write("end")) co_await EndOfFrameWait();
    }
    Routine StopAtEnd(Clockwork* other) {
        co_await EndOfFrameWait();
        other->StopRoutines();
    }
};
COMPONENT_FIELDS(Clockwork);

const bool KNOWN[] = {
    RegisterStep(Engine::Phase::Input, [] { Write("input"); }),
    RegisterStep(Engine::Phase::Layout, [] { Write("layout"); }),
    RegisterStep(Engine::Phase::Draw, [] { Write("draw"); }),
};

class FrameTest : public EngineTest {
protected:
    FrameTest() { frameDiary = &_text; }
    // Runs before _text is destroyed, so no later frame writes into a dead string.
    ~FrameTest() override { frameDiary = nullptr; }
    std::string Take() { return std::exchange(_text, ""); }

private:
    std::string _text;
};
} // namespace

TEST_F(FrameTest, HasOneOrder) {
    auto* clockwork = Object::New("clockwork")->Add<Clockwork>();
    clockwork->StartRoutine(clockwork->EveryEnd());
    clockwork->StartRoutine(clockwork->EveryFrame());
    Streams::Interval(0.001, clockwork, [] { Write("interval"); });
    Tween::Value(clockwork, 0.f, 1.f, 1, [](float) { Write("tween"); });
    Streams::EveryFrame(clockwork, [] { Write("stream"); });
    Engine::Frame(); // too short for a fixed step
    // The tween comes before the interval though it was made after it.
    EXPECT_EQ(Take(), "input update stream routine tween interval late layout draw end ");
    clockwork->Owner()->Destroy();
    Engine::Frame();
    EXPECT_EQ(Take(), "fixed input update stream routine tween interval late layout draw end destroyed ");
}

TEST_F(FrameTest, ARoutineMayStopTheOthers) {
    auto* stopped = Object::New("stopped")->Add<Clockwork>();
    auto* other = Object::New("other")->Add<Clockwork>();
    // Started first, so that it wakes before the routine it stops, which then gets no word in even
    // in the first frame.
    other->StartRoutine(other->StopAtEnd(stopped));
    stopped->StartRoutine(stopped->EveryEnd());
    other->StartRoutine(other->EveryEnd());
    for (int frame = 0; frame < 2; ++frame) {
        Engine::Frame();
        const std::string text = Take();
        EXPECT_EQ(text.find("end"), text.rfind("end")) << text;
    }
}
