#pragma once

#include "engine/core/Promise.h"
#include "engine/data/Template.h"

#include <random>

/// Shows one of the pictures of the loading screen. Each picture is a template of its own.
class LoadingScreenSpawner : public Component {
    COMPONENT(LoadingScreenSpawner, Component)

public:
    void OnCreated() override;
    /// Shows a random picture.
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
