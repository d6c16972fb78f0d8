#pragma once

#include "core/BoostType.h"
#include "engine/core/OrderedMap.h"
#include "engine/core/Promise.h"
#include "engine/data/Template.h"

class AbstractAnimationController;

/// A booster at work on the board: a figure that plays clips, and sparks that go with some of them. Of the
/// children of `_particles` the one that is named like the running clip is shown.
class BoostView : public Component {
    COMPONENT(BoostView, Component)

public:
    Promise<> Play(const std::string& clip, bool loop = false);

private:
    Ref<Object> _content;
    Ref<Object> _particles;
};

/// Says what each booster looks like in use. It stands beside the level's PlayfieldView.
class BoostsFactory : public Component {
    COMPONENT(BoostsFactory, Component)

public:
    /// Null, with a log line, for a booster without a look.
    const Template* GetBoostTemplate(BoostType type) const;

private:
    OrderedMap<BoostType, Template> _boosts;
};
