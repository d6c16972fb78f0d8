#pragma once

#include "devtools/wander/Fingers.h"
#include "devtools/wander/RunSettings.h"

class Sights;
class RestartComparison;
class Watch;
class World;

/// Tests the whole game by random taps. `Fingers` taps whatever can be tapped, `World` simulates mishaps such
/// as a lost connection, and each `Watch` checks a rule that must always hold. The same seed gives the same
/// run.
class Wanderer {
public:
    explicit Wanderer(std::uint64_t seed);
    ~Wanderer();

    /// Makes this many taps. Throws if a rule is broken; the text has the seed, the last steps and the file
    /// name of a picture. Now and then, also compares two copies of the game, which doesn't influence the
    /// run.
    void Run(int taps, int tapsBetweenComparisons);
    /// A summary of the run, with lists of the windows and operations that it has reached, and of the others.
    std::string Report() const;

private:
    void Begin(int tapsBetweenComparisons);
    void Step();
    /// Waits until nothing has happened in the menu for some seconds. False as soon as a window, a tutorial,
    /// a level or an input lock is in the way.
    bool Rest();
    /// Starts the game once more, without any mishaps, and makes the last checks.
    void End();

    const Keep<Walk> _walk;
    const RunSettings _temper;
    Fingers _fingers;
    Keep<World> _world;
    Keep<Sights> _sights;
    std::vector<Keep<Watch>> _watches;
    Keep<RestartComparison> _twins;
    int _stepsSinceRest = 0;
};
