#pragma once

#include "core/BoostType.h"
#include "engine/core/OrderedMap.h"
#include "engine/core/Promise.h"
#include "engine/data/Template.h"

class AbstractAnimationController;

/// Draws a booster that is used on the board: an animated figure, and particles for some of its clips. The
/// child of `_particles` that has the name of the running clip is visible.
class BoostView : public Component {
    COMPONENT(BoostView, Component)

public:
    Promise<> Play(const std::string& clip, bool loop = false);

private:
    Ref<Object> _content;
    Ref<Object> _particles;
};

/// Stores the template of each booster's figure. This component is on the same object as the level's
/// PlayfieldView.
class BoostsFactory : public Component {
    COMPONENT(BoostsFactory, Component)

public:
    /// The template of this booster's figure. Null if there is none, which is logged.
    const Template* GetBoostTemplate(BoostType type) const;

private:
    OrderedMap<BoostType, Template> _boosts;
};
