/*
 * Moves, wiggles and lights up the views of rewards for the windows that show them. It keeps no
 * state of its own: a wiggle lives in a component on the view, and the rays keep theirs in their
 * controller.
 */
#include "ui/windows/reward/RewardAnimations.h"

#include "config/items/Item.h"
#include "core/Util.h"
#include "core/Utils.h"
#include "engine/time/ObjectTweens.h"
#include "foundation/AbstractAnimationController.h"
#include "ui/framework/controls/effects/Wigglers.h"
#include "ui/hud/HUDController.h"
#include "ui/hud/drops/DropController.h"

void RewardAnimations::StartWiggle(Object* view) {
    auto* wiggler = view->GetOrAdd<IconCircleWiggler>();
    wiggler->Wiggle = IconCircleWiggler::WiggleType::InsideCircle;
    wiggler->Radius = 4;
    wiggler->MoveSpeed = 12;
}

void RewardAnimations::StopWiggle(Object* view) {
    // Looks the component up without adding it, so a view that never wiggled stays unchanged.
    if (auto* wiggler = view->Get<IconCircleWiggler>()) wiggler->SetEnabled(false);
}

void RewardAnimations::FlyOut(const ItemCount& reward, Object* view, float scale) {
    DropController* drops = DropController::Current();
    if (!drops || !reward.Item()) return;
    if (!view) return drops->DropItem(reward);

    // The wiggler moves the view too, so it has to stop before the flight.
    StopWiggle(view);
    view->MoveTo(Game::HUD->HudTopLayer());
    drops->DropItemsWithTransform(reward, view, view->Position());
    // Only a money view is destroyed here, after fading for a second.
    if (reward.Item()->IsMoney1())
        Utils::DOFade(view, 0, 1).OnComplete(view, [view] { view->Destroy(); });
    else
        ScaleTween(view, scale, 0.9f).Ease(Easing::OutCubic);
}

void RewardAnimations::OpenRays(AbstractAnimationController* rays) {
    if (!rays) return;
    rays->Owner()->SetActive(true);
    rays->PlaySequence({"appear", "idle_2"}, true);
}

void RewardAnimations::FoldRays(AbstractAnimationController* rays) {
    if (!rays || !rays->Owner()->Active()) return;
    // The rays are hidden only after "collect" has played, or the folding wouldn't be seen.
    rays->Play("collect").Then(rays, [rays] { Util::SetActive(rays->Owner().Get(), false); });
}
