#pragma once

#include "config/items/ItemCount.h"
#include "engine/time/Tween.h"

class AbstractAnimationController;
class Object;

/// How items and cards behave in every reward window.
class RewardMoves {
public:
    static constexpr float PER_ITEM_DELAY = 0.1f;
    /// From taking off until the last of them has landed.
    static constexpr float FLY_OUT_TIME = 1.6f;

    /// It drifts a little around where it is now.
    static void StartWiggle(Object* view);
    static void StopWiggle(Object* view);
    /// Out of its window and to the HUD, taking this scale on the way. Coins fly as piles and the view fades;
    /// without a view the reward flies from the middle of the screen.
    static void FlyOut(const ItemCount& reward, Object* view, float scale);

    /// The rays behind a reward open and turn; they fold, and are hidden.
    static void OpenRays(AbstractAnimationController* rays);
    static void FoldRays(AbstractAnimationController* rays);
};
