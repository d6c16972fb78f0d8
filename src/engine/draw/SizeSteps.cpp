/*
 * Picks the pixel size for something scalable: the exact size at rest or once it has been asked
 * for in three successive frames, and a coarser step before that. The count rests on the frame
 * counter, which BeginFrame has to advance once per frame; counter, density and exact mode are
 * shared by all objects.
 */
#include "engine/draw/SizeSteps.h"

#include <algorithm>
#include <cmath>

namespace {
constexpr unsigned FramesUntilSteady = 3;
unsigned frame = 1;
float density = 1;
bool exactAtOnce = false;

int Whole(float size) {
    return std::max(1, static_cast<int>(std::lround(size)));
}
} // namespace

int SizeSteps::Choose(float wanted, float own) {
    const int size = Whole(wanted);
    const float rest = own * density; // its size when nothing scales it
    if (exactAtOnce || size == Whole(rest)) return size;
    auto asked =
        std::find_if(_asked.begin(), _asked.end(), [=](const Asked& one) { return one.size == size; });
    if (asked == _asked.end()) {
        std::erase_if(_asked, [](const Asked& one) { return one.last + 1 < frame; });
        asked = _asked.insert(_asked.end(), {size, 0, 0});
    }
    if (asked->last != frame) {
        // A skipped frame starts the count again at 1.
        asked->frames = asked->last + 1 == frame ? asked->frames + 1 : 1;
        asked->last = frame;
    }
    if (asked->frames >= FramesUntilSteady) return size;
    // Steps are rounded up: with rest 100, wanted 130 gives 2^(2/4), so 141. Subtracting 0.1 lets
    // 120 still use the step at 119.
    return Whole(rest * std::exp2(std::ceil(std::log2(wanted / rest) * 4 - 0.1f) / 4));
}

int SizeSteps::AtRest(float own) {
    return Whole(own * density);
}

void SizeSteps::BeginFrame() {
    ++frame;
}
unsigned SizeSteps::Frame() {
    return frame;
}
void SizeSteps::SetDensity(float value) {
    if (value > 0) density = value;
}
void SizeSteps::SetExactAtOnce(bool on) {
    exactAtOnce = on;
}
