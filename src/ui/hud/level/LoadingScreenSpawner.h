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
    /// One at random. When that is the one shown last, its object is used again.
    void SpawnNext();
    /// Each for a second, to look them over.
    Promise<> ShowAll();
    Object* CurrentTemplate() const { return _picture; }

private:
    void Spawn(std::size_t index);

    std::vector<Template> _templates;
    std::mt19937 _random;
    Ref<Object> _picture;
    std::size_t _index = 0;
};
