#include "ui/hud/level/LoadingScreenSpawner.h"

#include "engine/time/DelayedCall.h"
#include "engine/time/ObjectTweens.h"
#include "foundation/GameTime.h"

COMPONENT_FIELDS(LoadingScreenSpawner, FIELD(_templates));

/// Seconds until the first detail of a picture appears, and from each detail to the next.
static constexpr float FirstThing = 0.3f, NextThing = 0.1f;

/// Seeds the random numbers with the time, because the first picture would otherwise be the same at each
/// start of the game.
void LoadingScreenSpawner::OnCreated() {
    _random.seed(static_cast<std::uint32_t>(GameTime::Now()));
}

void LoadingScreenSpawner::SpawnNext() {
    if (!_templates.empty()) Spawn(_random() % _templates.size());
}

Promise<> LoadingScreenSpawner::ShowAll() {
    for (std::size_t i = 0; i < _templates.size(); ++i) {
        Spawn(i);
        co_await DelayedCall::Wait(1, this);
    }
}

void LoadingScreenSpawner::Spawn(std::size_t index) {
    if (!_picture || index != _index) {
        if (_picture) _picture->Destroy();
        _index = index;
        _picture = _templates[index].Make(Owner());
    }
    _picture->SetActive(true);
    float delay = FirstThing;
    for (const auto& thing : _picture->FindBelow("Things")->Children())
        ScaleTween(thing, 1, 0.35f)
            .From(Vector3())
            .Ease(Easing::OutBack)
            .Delay(std::exchange(delay, delay + NextThing));
}
