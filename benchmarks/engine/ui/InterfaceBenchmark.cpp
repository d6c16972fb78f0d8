/*
 * Times frames of the interface, and the search for what lies under a point, on the template
 * "Gallery" below a new canvas. OpenGallery resets the engine first, so no benchmark meets the
 * objects of another.
 */
#include "engine/data/Template.h"
#include "engine/scene/Object.h"
#include "engine/time/Engine.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/Text.h"

#include <benchmark/benchmark.h>

namespace {
Object* OpenGallery() {
    Engine::Reset();
    Object* canvas = Object::NewRect("Canvas");
    canvas->Add<Canvas>();
    canvas->Add<EventSystem>();
    return Template("Gallery").Make(canvas);
}

/// The whole kit stands there, and a bubble fits itself to a running number.
void FramesWithOneNumberRunning(benchmark::State& state) {
    auto* count = OpenGallery()->FindBelow("HintBubble")->Find("Label")->Get<Text>();
    int number = 0;
    for (auto _ : state) {
        // The number grows with each pass, so the label gets a new text every time.
        count->Set(std::to_string(++number));
        Engine::Frame();
    }
}
BENCHMARK(FramesWithOneNumberRunning)->Unit(benchmark::kMicrosecond);

void FramesWhereNothingHappens(benchmark::State& state) {
    OpenGallery();
    // Three untimed frames take up what opening has left to do, or it would count as a frame where
    // nothing happens.
    Engine::RunFrames(3);
    for (auto _ : state) Engine::Frame();
}
BENCHMARK(FramesWhereNothingHappens)->Unit(benchmark::kMicrosecond);

void HitsUnderAPoint(benchmark::State& state) {
    OpenGallery();
    Engine::RunFrames(3);
    for (auto _ : state) benchmark::DoNotOptimize(Pointer::HitsAt({360, 300}));
}
BENCHMARK(HitsUnderAPoint)->Unit(benchmark::kMicrosecond);
} // namespace
