#pragma once

#include "devtools/wander/Fingers.h"
#include "devtools/wander/Temper.h"

class Sights;
class Twins;
class Watch;
class World;

/// Plays the whole game without a plan. Its `Fingers` tap whatever can be tapped, the `World` misbehaves, and
/// each `Watch` looks at something that must hold all the same. The same seed gives the same walk.
class Wanderer {
public:
    explicit Wanderer(std::uint64_t seed);
    ~Wanderer();

    /// Throws, with the seed, the last steps and a picture, when something doesn't hold. The comparisons
    /// change nothing in the walk, so it is the same however often they come.
    void Run(int taps, int tapsBetweenComparisons);
    /// How far it has walked, and which windows and operations it has met, and which never.
    std::string Report() const;

private:
    void Begin(int tapsBetweenComparisons);
    void Step();
    /// Until the menu has been still for a moment; false when it asks something of the player instead.
    bool Rest();
    /// One more start, in a world that behaves: whatever is still owed must come now.
    void End();

    const Keep<Walk> _walk;
    const Temper _temper;
    Fingers _fingers;
    Keep<World> _world;
    Keep<Sights> _sights;
    std::vector<Keep<Watch>> _watches;
    Keep<Twins> _twins;
    int _stepsSinceRest = 0;
};
