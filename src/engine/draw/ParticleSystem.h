#pragma once

#include "engine/draw/Graphic.h"
#include "engine/draw/Picture.h"
#include "engine/time/Curve.h"

#include <vector>

/// Draws particles, such as sparks, crumbs and confetti. A particle's position is computed when the particle
/// is drawn, so a system that isn't drawn costs nothing.
///
/// `lifetime`, `speed`, `startSize`, `rotation` and `spin` hold a least and a greatest value. Lengths are in
/// the object's local units.
class ParticleSystem final : public WorldGraphic {
    COMPONENT(ParticleSystem, WorldGraphic)

public:
    float duration = 1; ///< seconds of emission; with `loop`, the time from one burst to the next
    bool loop = false;
    bool playAtOnce = true; ///< starts by itself in OnEnabled
    bool trail = false;     ///< particles don't follow when the object moves

    int burst = 0;  ///< particles that start together
    float rate = 0; ///< particles per second, in addition to `burst`
    Vector2 lifetime{1, 1};
    Vector2 area; ///< half width and half height of the ellipse in which particles start
    Vector2 speed{1, 1};
    float direction = 90; ///< degrees: 0 is to the right, 90 up
    float spread = 360;   ///< degrees: the angle around `direction` in which particles fly
    Vector2 gravity;
    float drag = 0; ///< slows particles: after t seconds, exp(-drag * t) of `speed` is left
    Vector2 startSize{0.3f, 0.3f};
    Curve sizeOverLife; ///< factor of `startSize` over a particle's life; without keys always 1
    Vector2 rotation;   ///< degrees at a particle's start
    Vector2 spin;       ///< rotation in degrees per second
    float fadeIn = 0;   ///< share of its life in which a particle fades in
    float fadeOut = 0.3f;
    Picture picture;
    std::vector<Color> colors; ///< each particle gets one of them by chance

    void Play();
    /// Emits no more particles. Those that exist live on to the end of their lifetime.
    void Stop();
    void Clear();
    bool Emitting() const;
    /// True while Emitting() is true, or while particles may still be alive.
    bool Playing() const;
    /// A lifetime in seconds: the shortest for a share of 0, the longest for 1.
    float StartLifetime(float share) const { return lifetime.x + (lifetime.y - lifetime.x) * share; }

    void Draw(DrawList& list) override;
    void OnEnabled() override;
    void OnDisabled() override;
    void CopyState(const Component& original) override;

private:
    /// A run of the system, begun by a call of Play. A second run may begin while particles of the first one
    /// are still alive.
    struct Run {
        double start;
        double stop; ///< when Stop was called; infinite before
        double drawnUntil;
        std::uint32_t seed;
    };
    struct Birth {
        std::uint32_t number;
        std::uint32_t seed;
        double time;
        Affine place; ///< the object's transform when the particle was first drawn
    };
    double EmissionEnd(const Run& run) const;
    void DropEnded();
    /// Adds new particles of a run to `_births`.
    void CollectBirths(Run& run, const Affine& place);
    void DrawParticle(DrawList& list, const Birth& birth, const Affine& place) const;

    std::vector<Run> _runs;
    std::vector<Birth> _births;
};
