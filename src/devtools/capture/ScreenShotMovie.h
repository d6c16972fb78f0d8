#pragma once

#include "engine/scene/Component.h"

#include <string>

/// Writes the next frames as pictures with clear backgrounds, for material outside the game. The screen must
/// show the same thing twice: on the left over black, on the right over white.
class ScreenShotMovie : public Component {
    COMPONENT(ScreenShotMovie, Component)
public:
    /// Gets a number when it is there already.
    std::string folder = "ScreenshotFolder";
    int frameRate = 25;
    int framesToCapture = 25;

    void OnStart() override;

private:
    Routine Capture();

    int frame = 0;
    std::string realFolder;
};
