#pragma once

#include "engine/scene/Component.h"
#include "engine/time/Curve.h"

class Text;

/// Bends the text beside it along a curve, for titles on ribbons: each letter is lifted by the curve's height
/// at its place and turned to the slope there. The curve spans the letters themselves. It bends anew whenever
/// the text, its look or the curve is another.
class WarpTextUpdate : public Component {
    COMPONENT(WarpTextUpdate, Component)
public:
    Curve VertexCurve{{0, 0}, {0.25f, 2}, {0.5f, 0}, {0.75f, 2}, {1, 0}};
    float CurveScale = 1; ///< canvas units for a height of 1

    void UpdateWarp();
    void OnEnabled() override;
    void OnLateUpdate() override;
    void OnRectChanged() override { UpdateWarp(); }

protected:
    /// The curve goes from its left edge to its right one; in the text's own units.
    virtual Rect Extent() const;

    Ref<Text> _text;

private:
    int _layout = -1;
    float _oldScale = 0;
    Curve _oldCurve;
};

/// The curve spans the whole rectangle, so that a short word lies on a part of the arc.
class WarpTextUpdate2 : public WarpTextUpdate {
    COMPONENT(WarpTextUpdate2, WarpTextUpdate)
public:
    WarpTextUpdate2() { VertexCurve = Curve{{0, 1}, {0.5f, 0}, {1, 1}}; }

protected:
    Rect Extent() const override;
};
