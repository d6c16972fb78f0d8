#include "ui/hud/level/LoadingScreenSpawner.h"

#include "engine/time/DelayedCall.h"
#include "foundation/GameTime.h"

COMPONENT_FIELDS(LoadingScreenSpawner, FIELD(_templates));

/// Seeded by the clock, or every visit would begin with the same advice.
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
    if (_picture && index == _index) return _picture->SetActive(true);
    if (_picture) _picture->Destroy();
    _index = index;
    _picture = _templates[index].Make(Owner());
}
