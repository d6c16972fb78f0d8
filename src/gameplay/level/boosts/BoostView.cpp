/*
 * Plays the clips of a booster's figure with the matching particles, and looks up the template for
 * such a figure.
 */
#include "gameplay/level/boosts/BoostView.h"

#include "engine/core/Log.h"
#include "engine/data/EnumText.h"
#include "foundation/AbstractAnimationController.h"
#include "foundation/AnimationControllerFactory.h"

COMPONENT_FIELDS(BoostView, FIELD(_content), FIELD(_particles));
COMPONENT_FIELDS(BoostsFactory, FIELD(_boosts));

Promise<> BoostView::Play(const std::string& clip, bool loop) {
    // Also switches off the particles of the preceding clip. A clip without a child of its name
    // shows none.
    for (const auto& sparks : _particles->Children()) sparks->SetActive(sparks->Name() == clip);
    return AnimationControllerFactory::CreateAnimationController(_content)->Play(clip, loop);
}

const Template* BoostsFactory::GetBoostTemplate(BoostType type) const {
    const Template* view = _boosts.Find(type);
    if (!view) LogWarning("No template for the booster " + EnumText(type));
    return view;
}
