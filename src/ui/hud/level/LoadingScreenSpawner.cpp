#include "ui/hud/level/LoadingScreenSpawner.h"

#include "engine/time/DelayedCall.h"
#include "ui/framework/controls/effects/Chance.h"

COMPONENT_FIELDS(LoadingScreenSpawner, FIELD(_templates));

void LoadingScreenSpawner::SpawnNext() {
    if (!_templates.empty()) Spawn(Chance::Below(_templates.size()));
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
