#pragma once

#include "engine/scene/Component.h"

/// The eye that sees scene and interface alike; there is one main camera. Three spaces: the world; the
/// screen, in pixels from its bottom left corner; and the view, from (0, 0) at the bottom left to (1, 1).
class Camera final : public Component {
    COMPONENT(Camera, Component)

public:
    /// The first active one; made at the world's origin where there is none.
    static Camera& Main();

    /// Half the height of what is seen, in world units. By itself it fits the reference canvas to the screen.
    float OrthographicSize() const;
    /// 0 or less: by itself again.
    void SetOrthographicSize(float size) { _size = size; }

    /// The depth of a point is its distance from the camera.
    Vector3 ScreenToWorld(Vector3 pixels) const;
    Vector3 WorldToScreen(Vector3 world) const;
    Vector3 ViewToWorld(Vector3 share) const;
    Vector3 WorldToView(Vector3 world) const;

    /// World places to pixels of a picture whose first row is the top one.
    Affine ToPixels() const;

private:
    float _size = 0;
};
