#pragma once

#include "engine/scene/Object.h"

class BoxCollider2D;
class Camera;

// Components that adapt an object to the size of the screen, or a camera to another camera.

/// Scales a picture in the world so that it fills the camera's view or fits into it. The picture's size is
/// that of a BoxCollider2D.
class ScaleToFitScreen : public Component {
    COMPONENT(ScaleToFitScreen, Component)
public:
    bool KeepAspectRatio = true;
    /// True to cover the whole view, even if the picture is cut off; false to fit into it.
    bool ExpandWithAspect = true;
    float addBorder = 0;  ///< added to the view's width and height, in world units
    bool centered = true; ///< true to move the picture to the middle of the view

    void SetSizeCollider(BoxCollider2D* box);
    void Resize();
    void OnStart() override;

private:
    Ref<Object> target;              ///< the picture's object; by default the component's own
    Ref<BoxCollider2D> sizeCollider; ///< the box with the picture's size; by default the target's own
};

/// A ScaleToFitScreen that doesn't move its picture, and makes it a little larger than the view.
class ScaleToFitScreenAnyCam : public ScaleToFitScreen {
    COMPONENT(ScaleToFitScreenAnyCam, ScaleToFitScreen)
public:
    ScaleToFitScreenAnyCam() {
        addBorder = 0.2f;
        centered = false;
    }
};

/// Scales its object in proportion to the height of the canvas.
class FixedScreenScaler : public Component {
    COMPONENT(FixedScreenScaler, Component)
public:
    void CalculateScale(bool force = false);
    void OnCreated() override { CalculateScale(true); }
    void OnUpdate() override { CalculateScale(); }

private:
    float _height = 0;
};

/// Makes its camera show as large a part of the world as `targetCam` does.
class OrthographicCamScaler : public Component {
    COMPONENT(OrthographicCamScaler, Component)
public:
    void OnUpdate() override;

private:
    Ref<Camera> targetCam;
};
