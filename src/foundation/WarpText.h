#pragma once

#include "engine/scene/Component.h"
#include "engine/time/Curve.h"

class Text;

/// Bends the text of the same object along a curve. Each letter is raised by the curve's height at the
/// letter's position, and rotated by the curve's slope there. The curve is as wide as the text.
class WarpTextUpdate : public Component {
    COMPONENT(WarpTextUpdate, Component)
public:
    Curve VertexCurve{{0, 0}, {0.25f, 2}, {0.5f, 0}, {0.75f, 2}, {1, 0}};
    float CurveScale = 1; ///< canvas units for a curve's height of 1

    void UpdateWarp();
    void OnEnabled() override;
    void OnLateUpdate() override;
    void OnRectChanged() override { UpdateWarp(); }

protected:
    /// The rectangle whose width the curve spans, in the text's coordinates.
    virtual Rect Extent() const;

    Ref<Text> _text;

private:
    int _layout = -1;
    float _oldScale = 0;
    Curve _oldCurve;
};

/// Bends a text along a curve that spans the object's whole rectangle, so that a short word covers only a
/// part of the curve.
class WarpTextUpdate2 : public WarpTextUpdate {
    COMPONENT(WarpTextUpdate2, WarpTextUpdate)
public:
    WarpTextUpdate2() { VertexCurve = Curve{{0, 1}, {0.5f, 0}, {1, 1}}; }

protected:
    Rect Extent() const override;
};
