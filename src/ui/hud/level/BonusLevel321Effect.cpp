/*
 * Makes the countdown from a template on the HUD's top layer, plays it to its end and removes it.
 */
#include "ui/hud/level/BonusLevel321Effect.h"

#include "foundation/AbstractAnimationController.h"
#include "foundation/AnimationControllerFactory.h"
#include "gameplay/level/LevelScreens.h"
#include "ui/hud/HUDController.h"

COMPONENT_FIELDS(BonusLevel321Effect);

static const bool KNOWN = LevelScreens::ShowCountdown.Answer(BonusLevel321Effect::Show);

Promise<> BonusLevel321Effect::Show() {
    // Without a HUD the promise resolves at once, so the caller isn't held up.
    if (!Game::HUD) co_return;
    const Ref<Object> effect = Template("Hud/Level/Countdown").Make(Game::HUD->HudTopLayerNotSafe());
    co_await AnimationControllerFactory::CreateAnimationController(effect)->Play("3-2-1");
    // The effect may have been destroyed with its layer while the animation played.
    if (effect) effect->Destroy();
}
