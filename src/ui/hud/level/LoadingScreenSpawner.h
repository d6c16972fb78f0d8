#pragma once

#include "engine/core/Promise.h"
#include "engine/data/Template.h"

#include <random>

/// Shows one of the pictures of the loading screen. Each is a template with its own title, read only when its
/// turn comes.
class LoadingScreenSpawner : public Component {
    COMPONENT(LoadingScreenSpawner, Component)

public:
    void OnCreated() override;
    /// Shows a random picture. If it is the same as the last time, its object is reused.
    void SpawnNext();
    /// Shows each picture for a second, so that a developer can check them all.
    Promise<> ShowAll();
    Object* CurrentTemplate() const { return _picture; }

private:
    void Spawn(std::size_t index);

    std::vector<Template> _templates;
    std::mt19937 _random;
    Ref<Object> _picture;
    std::size_t _index = 0;
};
