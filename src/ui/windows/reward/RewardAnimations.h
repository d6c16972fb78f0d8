#pragma once

#include "config/items/ItemCount.h"
#include "engine/time/Tween.h"

class AbstractAnimationController;
class Object;

/// Animations of items and cards in the reward windows.
class RewardAnimations {
public:
    static constexpr float PER_ITEM_DELAY = 0.1f;
    /// Seconds that a window waits after FlyOut. Most rewards have landed by then.
    static constexpr float FLY_OUT_TIME = 1.6f;

    /// Lets a view drift slightly around its present position.
    static void StartWiggle(Object* view);
    static void StopWiggle(Object* view);
    /// Lets a reward fly from its window to the HUD. If `view` is null, the reward flies from the middle of
    /// the screen.
    static void FlyOut(const ItemCount& reward, Object* view, float scale);

    /// Shows the turning rays behind a reward (OpenRays), or hides them again (FoldRays).
    static void OpenRays(AbstractAnimationController* rays);
    static void FoldRays(AbstractAnimationController* rays);
};
