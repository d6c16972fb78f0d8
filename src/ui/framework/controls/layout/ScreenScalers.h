#pragma once

#include "engine/scene/Object.h"

class BoxCollider2D;
class Camera;

// Things of the scene and the interface that follow the size of the screen.

/// Makes a picture of the world, as large as its box says, fill the view or fit into it.
class ScaleToFitScreen : public Component {
    COMPONENT(ScaleToFitScreen, Component)
public:
    bool KeepAspectRatio = true;
    bool ExpandWithAspect = true; ///< covers the whole view, and is cut; otherwise lies inside it
    float addBorder = 0;          ///< more than the view, in world units
    bool centered = true;         ///< moves to the middle of the view

    void SetSizeCollider(BoxCollider2D* box);
    void Resize();
    void OnStart() override;

private:
    Ref<Object> target;              ///< the component's own object when not set
    Ref<BoxCollider2D> sizeCollider; ///< that of the target when not set
};

/// The same for a picture that stays where it is, and reaches a little over the edges.
class ScaleToFitScreenAnyCam : public ScaleToFitScreen {
    COMPONENT(ScaleToFitScreenAnyCam, ScaleToFitScreen)
public:
    ScaleToFitScreenAnyCam() {
        addBorder = 0.2f;
        centered = false;
    }
};

/// Grows with the height of the canvas.
class FixedScreenScaler : public Component {
    COMPONENT(FixedScreenScaler, Component)
public:
    void CalculateScale(bool force = false);
    void OnCreated() override { CalculateScale(true); }
    void OnUpdate() override { CalculateScale(); }

private:
    float _height = 0;
};

/// On a camera: sees as much as another one.
class OrthographicCamScaler : public Component {
    COMPONENT(OrthographicCamScaler, Component)
public:
    void OnUpdate() override;

private:
    Ref<Camera> targetCam;
};
