/*
 * Builds a triangular heap of random pictures, each dropped from above onto a place worked out
 * beforehand. Fall() runs at the start and on each click, and clears the former heap through
 * _fallen before it makes the next.
 */
#include "welcome/Welcome.h"

#include "engine/core/Random.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/Object.h"
#include "engine/time/ObjectTweens.h"
#include "engine/ui/Button.h"

COMPONENT_FIELDS(WelcomeRain, FIELD(_again), FIELD(_pictures));

namespace {
constexpr int Count = 100;
// Each row holds one fewer than the row below, so 15 leaves room for 15 + 14 + ... + 1 = 120
// pictures. Count must not exceed that.
constexpr int InTheLowestRow = 15;
constexpr float Step = 0.66f; ///< from one to the next in a row, in world units
constexpr float RowHeight = 0.3f;
constexpr float FallSeconds = 0.7f;
} // namespace

void WelcomeRain::OnStart() {
    if (_again) _again->OnClick(this, [this] { Fall(); });
    Fall();
}

void WelcomeRain::Fall() {
    for (Object* old : _fallen)
        if (old) old->Destroy();
    _fallen.clear();
    int row = 0, column = 0;
    for (int i = 0; i < Count && !_pictures.empty(); ++i, ++column) {
        if (column == InTheLowestRow - row) ++row, column = 0;
        // Centres the row at x = 0. The lowest row has its middle at 7 and the next at 6.5, so the
        // pictures of each row stand over the gaps of the one below.
        const float middle = static_cast<float>(InTheLowestRow - row - 1) / 2;
        const Vector2 place{(static_cast<float>(column) - middle) * Step,
                            static_cast<float>(row) * RowHeight};
        Object* one = Object::New("Fallen", Owner());
        auto* sprite = one->Add<SpriteRenderer>();
        sprite->picture =
            _pictures[static_cast<std::size_t>(Random::Whole(0, static_cast<int>(_pictures.size())))];
        sprite->order = Count - i; // the lower ones lie in front
        one->SetLocalPosition({place.x, 13});
        one->SetRotation(Random::Real(-25.f, 25.f));
        const float wait = static_cast<float>(row) * 0.12f + Random::Real(0.f, 0.25f);
        LocalMoveTween(one, {place.x, place.y}, FallSeconds).Delay(wait).Ease(Easing::InQuad);
        ScaleTween(one, Vector3(1.15f, 0.8f, 1), 0.07f).Delay(wait + FallSeconds);
        // Starts 0.08 s after the landing, just past the 0.07 s of the squash, so the two tweens
        // don't scale the picture at once.
        ScaleTween(one, 1, 0.4f).Delay(wait + FallSeconds + 0.08f).Ease(Easing::OutElastic);
        _fallen.emplace_back(one);
    }
}
