/*
 * Converts frame counts at normal speed to the present speed, rounding up: 7 frames at speed 2
 * become 4.
 */
#include "gameplay/board/GamePlayConst.h"

#include "engine/time/Clock.h"
#include "engine/time/Engine.h"

#include <cmath>

static const bool KNOWN = RegisterReset([] { GamePlayConst::SetTimeScale(1); });

int GamePlayConst::Frames(float atNormalSpeed) {
    const float speed = _timeScale * Clock::TimeScale();
    // At speed 0 there is nothing to divide by.
    return speed > 0 ? static_cast<int>(std::ceil(atNormalSpeed / speed)) : 1;
}
