#include "engine/draw/ScreenEffect.h"

#include "engine/draw/Spans.h"

#include <algorithm>
#include <cmath>

COMPONENT_FIELDS(ScreenEffect);

namespace {
std::vector<ScreenEffect*> active;
}

const std::vector<ScreenEffect*>& ScreenEffect::Active() {
    return active;
}
void ScreenEffect::OnEnabled() {
    active.push_back(this);
}
void ScreenEffect::OnDisabled() {
    std::erase(active, this);
}

void BendThroughLens(const Bitmap& drawn, Bitmap& result, Vector2 middle, float radius, float power) {
    if (!(radius >= 1) || !(power > -0.9f)) return;
    const auto bound = [](float at, int last) {
        return static_cast<int>(std::clamp(at, 0.f, static_cast<float>(last)));
    };
    for (int y = bound(middle.y - radius, drawn.Height()); y < bound(middle.y + radius + 1, drawn.Height());
         ++y)
        for (int x = bound(middle.x - radius, drawn.Width()); x < bound(middle.x + radius + 1, drawn.Width());
             ++x) {
            const Vector2 way = Vector2(static_cast<float>(x), static_cast<float>(y)) - middle;
            const float share = way.Length() / radius;
            if (share >= 1) continue;
            const float bulge = 1 - share * share;
            const Vector2 from = middle + way / (1 + power * bulge * bulge);
            const auto fixed = [](float at, int size) {
                return static_cast<std::int32_t>(std::clamp(at, 0.f, static_cast<float>(size - 1)) * 65536);
            };
            Spans::Sample(result.Row(y) + x, drawn,
                          {fixed(from.x, drawn.Width()), fixed(from.y, drawn.Height()), 0, 0}, 1);
        }
}
