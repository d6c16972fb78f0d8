/*
 * Decides when a length has stayed the same long enough for an exact bitmap, and which rounded
 * length serves until then. BeginFrame advances the frame number by which IsSteady recognises
 * requests in successive frames; CountFrame uses the same number to date old bitmaps.
 */
#include "engine/draw/BitmapSizes.h"

#include "engine/time/Engine.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace {
constexpr unsigned FramesBetweenSweeps = 3600;

unsigned frame = 1, forgotten = 0;
float density = 1;
bool exactAtOnce = false;

const bool KNOWN = RegisterReset([] {
    frame += 2; // so that no bitmap counts as shown in the last frame
    density = 1;
    exactAtOnce = false;
});
} // namespace

int BitmapSizes::Whole(float size) {
    return std::max(1, static_cast<int>(std::lround(size)));
}

bool BitmapSizes::IsSteady(float wanted, float own, Patience patience) {
    const int size = Whole(wanted);
    if (exactAtOnce || size == AtRest(own)) return true;
    auto asked = std::ranges::find_if(_asked, [=](const Asked& one) { return one.size == size; });
    if (asked == _asked.end()) {
        std::erase_if(_asked, [](const Asked& one) { return one.last + 1 < frame; });
        asked = _asked.insert(_asked.end(), {size, 0, 0});
    }
    if (asked->last != frame) {
        // A frame without a request starts the count again at 1. With Patience::Little, the third
        // successive frame is the first steady one.
        asked->frames = asked->last + 1 == frame ? asked->frames + 1 : 1;
        asked->last = frame;
    }
    return asked->frames >= static_cast<unsigned>(patience);
}

int BitmapSizes::Step(float wanted, float own) {
    const float rest = own * density; // the length in pixels if nothing is scaled
    // Rounds up to a quarter power of two: 130 pixels with a rest of 100 give 100 * 2^0.5, so 141.
    // Subtracting 0.1 lets a length just above a step still use that step.
    return Whole(rest * std::exp2(std::ceil(std::log2(wanted / rest) * 4 - 0.1f) / 4));
}

int BitmapSizes::AtRest(float own) {
    return Whole(own * density);
}

std::size_t BitmapSizes::RoomFor(std::size_t bytes) {
    return static_cast<std::size_t>(static_cast<float>(bytes) * std::max(1.f, density * density));
}

void BitmapSizes::BeginFrame() {
    ++frame;
}
unsigned BitmapSizes::Frame() {
    return frame;
}
void BitmapSizes::CountFrame() {
    static unsigned count = 0, seenBefore = 0;
    // A sweep returns the frame noted at the sweep before it, so the first sweep returns 0.
    forgotten = ++count % FramesBetweenSweeps == 0 ? std::exchange(seenBefore, frame - 1) : 0;
}
unsigned BitmapSizes::Forgotten() {
    return forgotten;
}
void BitmapSizes::SetDensity(float value) {
    if (value > 0) density = value;
}
void BitmapSizes::SetExactAtOnce(bool on) {
    exactAtOnce = on;
}
