#pragma once

#include "engine/scene/Object.h"
#include "engine/time/Tween.h"

// Components that keep an icon moving a little.

/// Moves its object from one random point to the next. The points lie on a circle, or inside it.
class IconCircleWiggler : public Component {
    COMPONENT(IconCircleWiggler, Component)
public:
    enum class WiggleType { OnCircle = 0, InsideCircle = 1 };

    float Radius = 10;
    float MoveSpeed = 20; ///< in canvas units per second
    WiggleType Wiggle = WiggleType::OnCircle;
    Easing Ease = Easing::Linear;

    /// Makes the object's present position the centre of its movement.
    void ResetLocalPos();
    void OnStart() override { ResetLocalPos(); }
    void OnDisabled() override { _move.Kill(); }
    void OnUpdate() override;

private:
    Vector2 _center;
    Tween _move;
};
ENUM_NAMES(IconCircleWiggler::WiggleType, ENUM_NAME(OnCircle), ENUM_NAME(InsideCircle));

/// Swings its object up and down about its parent's origin, and sideways by random distances.
class IconWiggler : public Component {
    COMPONENT(IconWiggler, Component)
public:
    float horizontalAmplitude = 5;
    float verticalAmplitude = 10;
    float horizontalTime = 1;
    float verticalTime = 2;
    float delay = 0;
    Easing needEasing = Easing::OutSine;

    void Stop();
    void Play() { _isStopped = false; }
    void OnUpdate() override;

protected:
    virtual Easing VerticalEasing() const { return {}; }
    virtual float SidewaysShare() const;

private:
    float _currentDelay = 0;
    Tween _horTween;
    Tween _vertTween;
    bool _isStopped = false;
};

/// An IconWiggler that always swings by the whole `horizontalAmplitude`, and not by a random part of it.
class SimpleMoveAnimationSelf : public IconWiggler {
    COMPONENT(SimpleMoveAnimationSelf, IconWiggler)
protected:
    Easing VerticalEasing() const override { return needEasing; }
    float SidewaysShare() const override { return 1; }
};
