#pragma once

#include "engine/scene/Component.h"

#include <string>

/// Saves the next frames as pictures with a transparent background. The screen must show the same scene
/// twice: on a black background in its left half, and on a white one in its right half.
class ScreenShotMovie : public Component {
    COMPONENT(ScreenShotMovie, Component)
public:
    /// The folder for the pictures. If it exists already, a number is added to its name.
    std::string folder = "ScreenshotFolder";
    int frameRate = 25;
    int framesToCapture = 25;

    void OnStart() override;

private:
    Routine Capture();

    int frame = 0;
    std::string realFolder;
};
