#pragma once

#include "engine/draw/Graphic.h"
#include "engine/draw/Picture.h"
#include "engine/time/Curve.h"

#include <vector>

/// Sparks, crumbs, confetti. Nothing is moved from frame to frame: where a particle is follows from its
/// number and its age, worked out when it is drawn. So a system costs nothing while nobody looks, and its
/// times hold without any drawing. Its draws are its own, never the game's.
///
/// Pairs are least and greatest values; lengths are the object's own units.
class ParticleSystem final : public WorldGraphic {
    COMPONENT(ParticleSystem, WorldGraphic)

public:
    float duration = 1; ///< how long it emits
    bool loop = false;
    bool playAtOnce = true; ///< starts anew whenever it is switched on
    bool trail = false;     ///< particles stay behind when the object moves

    int burst = 0;  ///< at the start, and of each round of a loop
    float rate = 0; ///< a second
    Vector2 lifetime{1, 1};
    Vector2 area; ///< half sizes of the ellipse they come from
    Vector2 speed{1, 1};
    float direction = 90; ///< degrees from x towards y
    float spread = 360;   ///< degrees, around the direction
    Vector2 gravity;
    float drag = 0; ///< share of the speed lost in a second
    Vector2 startSize{0.3f, 0.3f};
    Curve sizeOverLife; ///< none: always 1
    Vector2 rotation;   ///< at the start, in degrees
    Vector2 spin;       ///< degrees a second
    float fadeIn = 0;   ///< shares of the life
    float fadeOut = 0.3f;
    Picture picture;
    std::vector<Color> colors; ///< each particle takes one

    void Play();
    /// No new ones; those that live end by themselves.
    void Stop();
    void Clear();
    bool Emitting() const;
    /// Emitting, or some still live.
    bool Playing() const;
    /// The least life at share 0, the greatest at 1.
    float StartLifetime(float share) const { return lifetime.x + (lifetime.y - lifetime.x) * share; }

    void Draw(DrawList& list) override;
    void OnEnabled() override;
    void OnDisabled() override;
    void CopyState(const Component& original) override;

private:
    /// From one Play to the next.
    struct Run {
        double start;
        double stop; ///< when it was told to stop
        double drawnUntil;
        std::uint32_t seed;
    };
    struct Birth {
        std::uint32_t number;
        std::uint32_t seed;
        double time;
        Affine place; ///< of the object then
    };
    double EmissionEnd(const Run& run) const;
    void DropEnded();
    /// Everything of a run that came since it was last drawn.
    void CollectBirths(Run& run, const Affine& place);
    void DrawParticle(DrawList& list, const Birth& birth, const Affine& place) const;

    std::vector<Run> _runs;
    std::vector<Birth> _births;
};
