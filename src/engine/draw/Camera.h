#pragma once

#include "engine/scene/Component.h"

/// The camera through which scene and interface are seen. It converts between three coordinate systems: the
/// world; the screen, in pixels from its bottom left corner; and the view, from (0, 0) at the bottom left to
/// (1, 1) at the top right.
class Camera final : public Component {
    COMPONENT(Camera, Component)

public:
    /// The scene's active camera. If there is none, creates one in front of the world's origin.
    static Camera& Main();

    /// Half the height of the visible area, in world units. By default, the canvas of the interface fits the
    /// screen exactly.
    float OrthographicSize() const;
    /// Sets half the height of the visible area. 0 or less restores the default.
    void SetOrthographicSize(float size) { _size = size; }

    /// Converts a point from one coordinate system to another. On the screen and in the view, z is the
    /// distance from the camera.
    Vector3 ScreenToWorld(Vector3 pixels) const;
    Vector3 WorldToScreen(Vector3 world) const;
    Vector3 ViewToWorld(Vector3 share) const;
    Vector3 WorldToView(Vector3 world) const;

    /// The transform from world coordinates to pixels of a picture that has row 0 at the top.
    Affine ToPixels() const;

private:
    float _size = 0;
};
