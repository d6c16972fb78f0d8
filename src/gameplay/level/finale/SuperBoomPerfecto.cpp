/*
 * Makes the banner from a template chosen by the kind of level, fades in its background, and plays
 * the clips of the logo and the cook while the caller's `alongside` runs. When all of these are
 * over, the banner fades out and destroys itself.
 */
#include "gameplay/level/finale/SuperBoomPerfecto.h"

#include "core/UtilsScene.h"
#include "engine/data/Template.h"
#include "engine/time/ObjectTweens.h"
#include "engine/ui/Image.h"
#include "foundation/AbstractAnimationController.h"
#include "foundation/AnimationControllerFactory.h"
#include "gameplay/level/GameStats.h"
#include "gameplay/level/PlayfieldView.h"

COMPONENT_FIELDS(SuperBoomPerfecto, FIELD(_logo), FIELD(_man), FIELD(_back));

namespace {
constexpr float BackAlpha = 0.7f, FadeSeconds = 0.3f, LeaveSeconds = 0.2f;

Promise<> PlayOnce(Object* part) {
    return AnimationControllerFactory::CreateAnimationController(part)->Play("cur");
}
} // namespace

Promise<> SuperBoomPerfecto::Show(PlayfieldView* playfield, Promise<> alongside) {
    if (!playfield->Look()) return AllSettled({alongside});
    Object* banner =
        Template(playfield->Stats()->IsBonusLevel() ? "Level/BonusBanner" : "Level/Banner").Make();
    // The banner isn't made as a child of the playfield, so this handler has to remove it when the
    // playfield is destroyed.
    playfield->Owner()->Destroyed().Add(banner, [banner] { banner->Destroy(); });
    return banner->Get<SuperBoomPerfecto>()->Play(std::move(alongside));
}

Promise<> SuperBoomPerfecto::Play(Promise<> alongside) {
    FadeTween(_back.Get(), BackAlpha, FadeSeconds);
    co_await AllSettled({PlayOnce(_logo), PlayOnce(_man), std::exchange(alongside, nullptr)});
    // The playfield may have been destroyed during the wait, and the banner with it.
    if (!Exists()) co_return;
    // Nobody waits for this fade: the promise resolves as the fade begins, not 0.2 seconds later.
    UtilsScene::DOFade(Owner(), 0, LeaveSeconds).OnComplete(this, [this] { Owner()->Destroy(); });
}
