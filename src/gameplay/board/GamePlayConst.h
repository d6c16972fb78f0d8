#pragma once

#include "config/levels/LevelSizes.h"

/// Constants that the whole board shares, such as its largest size and the drawing orders of its chips.
class GamePlayConst : public LevelSizes {
public:
    static constexpr int DEFAULT_HIDDEN_BOTTOM_CHIP_SORT = 70;
    static constexpr int DEFAULT_BOTTOM_CHIP_SORT = 80;
    static constexpr int DEFAULT_CHIP_SORT = 100;
    static constexpr int DEFAULT_CHIP_SORT_ON_COLLECT = 110;
    static constexpr int BOMB_SORT = 121;
    static constexpr int DEFAULT_TOP_CHIP_SORT = 130;
    static constexpr int BOMB_SORT_ON_COLLECT = 140;
    static constexpr int PARTICLES_SORT = 200;
    static constexpr int TRANSFER_CHIPS_SORT = 350;

    /// Returns 1 in normal play. At 0 the board is headless: nothing is drawn, and no rule waits for an
    /// animation.
    static float TIME_SCALE() { return _timeScale; }
    static void SetTimeScale(float scale) { _timeScale = scale; }
    static bool IsHeadless() { return _timeScale == 0; }
    static bool IsForceAnimation() { return IsHeadless(); } ///< another name for `IsHeadless`

    // The number of frames in which a falling chip moves on by one cell. The fall begins with START frames.
    // After each cell, the number is lowered by DECREASE, as long as it is above MIN.
    static int FRAMES_MOVE_CHIP_START() { return Frames(7); }
    static int DECREASE_FRAMES_COUNT_ON_MOVE_CHIP() { return Frames(1); }
    static int FRAMES_MOVE_CHIP_START_MIN() { return Frames(3); }

    static float TIME_SWAP_CHIPS() { return 0.1f * _timeScale; }
    static float TIME_TO_FREE_CELL() { return 0.2f * _timeScale; }
    static float TIME_REMOVE_COMMON_CHIP() { return 0.2f * _timeScale; }

private:
    static int Frames(float atNormalSpeed);
    static inline float _timeScale = 1;
};
